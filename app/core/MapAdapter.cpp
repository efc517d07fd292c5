#include "app/core/MapAdapter.h"

#include <algorithm>

#include "app/models/AppModelScope.h"

namespace app {

namespace {

NodeType nodeTypeOf(const Level* level, const Player& player) {
    if (level && level->isCompleted()) return NodeType::Completed;
    // The next level opens when the marker arrives.
    return level && level->isCurrent && !player.isMoveToNextNode ? NodeType::Current : NodeType::Loked;
}

}  // namespace

void MapAdapter::setup(LevelMap& map) {
    _map = map;
    map.initialize(_inputManager);
    map.setupCamera(_app.settingsModel.getCameraSize());
    subscribe();
}

void MapAdapter::clear() {
    unsubscribe();
    if (_map) _map->release();
    _map = nullptr;
}

void MapAdapter::subscribe() {
    if (!_map) return;
    _clicks = _map->mapNodeClicked.connect([this](int node) { nodeClicked.raise(node); });
    _arrivals = _map->mapNodePlayerArrived.connect([this](int node) { playerArrived.raise(node); });
}

void MapAdapter::unsubscribe() {
    _clicks.end();
    _arrivals.end();
}

void MapAdapter::setupMap() {
    setupLevels();
    setupPlayer();
    setupFriends();
    focusToNode();
}

void MapAdapter::setupLevels() { _map->setupLevels(_app.player(), _app.levelModel.getLevels()); }
void MapAdapter::setupPlayer() { _map->setupPlayer(_app.player()); }
void MapAdapter::setupFriends() { _map->setupFriends(_app.friendModel.getAllFriends()); }

void MapAdapter::focusToNode() {
    Player& player = _app.player();
    const int node = unlockedNode();
    if (node < 0) return;
    _map->setFocusAtNode(node);

    if (player.isMoveToNextNode) {
        const bool willWalk = node > 0 && player.lastUnlockedLevel <= getLevelsCount();
        return _map->setPlayerToNode(willWalk ? node - 1 : node);
    }
    _map->setPlayerToNode(node);
    // Behind the last level there is no next one, and who has logged in meanwhile may not have come as far.
    player.levelFocusTo = player.levelFocusTo < 0 ? node : std::min(player.levelFocusTo, node);
    _map->setFocusAtNode(player.levelFocusTo);
}

void MapAdapter::setupUser(const User& user) { _map->setupUser(_app.player(), user); }
void MapAdapter::movePlayer() { _map->movePlayer(_app.player()); }

void MapAdapter::someLevelsUpdateMethod() {
    Player& player = _app.player();
    const int levelsCount = _app.levelModel.getLevelsCount();
    for (int node = 0; node < _map->mapNodesCount(); ++node) {
        const int number = node + 1;
        const Level* level = _app.levelModel.getLevel(number);
        const NodeType type = nodeTypeOf(level, player);
        _map->setLevel(node, number, type, level ? level->amountStars() : 0);
        if (type == NodeType::Completed && number == player.lastUnlockedLevel && number < levelsCount)
            ++player.lastUnlockedLevel;
    }
    if (const int node = unlockedNode(); node >= 0) {
        _map->setFocusAtNode(node);
        _map->setPlayerToNode(node);
        _map->setType(node, NodeType::Current);
    }
    _app.storageService.savePlayer();
}

int MapAdapter::unlockedNode() const { return std::min(_app.player().lastUnlockedLevel, getLevelsCount()) - 1; }

}  // namespace app
