#include "ui/map/MapController.h"

#include <algorithm>
#include <set>

#include "platform/scene/Fields.h"
#include "ui/map/MapComponent.h"
#include "ui/map/MapEnvironment.h"
#include "ui/map/MapNode.h"
#include "ui/map/MapPlayer.h"

namespace ui {

using namespace platform;
using app::NodeType;

BOOST_DESCRIBE_STRUCT(MapController, (), (mapComponent, mapEnvironment, mapPlayer))
const Type& typeOf(const MapController*) { return record<MapController>("MapController"); }

namespace {

// The level that was just unlocked looks locked until the avatar has walked there.
NodeType typeFor(const app::Level& level, const app::Player& player) {
    if (level.isCompleted()) return NodeType::Completed;
    return level.isCurrent && !player.isMoveToNextNode ? NodeType::Current : NodeType::Loked;
}

}  // namespace

void MapController::initialize(framework::TapwiseInputManager& inputManager) {
    mapComponent->initialize(inputManager);
    _nodeEvents.clear();
    for (int index = 0; index < mapNodesCount(); ++index) {
        MapNode& node = mapNode(index);
        _nodeEvents.push_back(node.nodeClicked.connect([this, index] { mapNodeClicked.raise(index); }));
        _nodeEvents.push_back(node.nodePlayerArrived.connect([this, index] { mapNodePlayerArrived.raise(index); }));
    }
}

void MapController::release() {
    _nodeEvents.clear();
    mapComponent->release();
}

void MapController::setupCamera(float size) { mapComponent->setCameraSize(size); }
float MapController::getCameraSize() const { return mapComponent->mapCamera->size; }
void MapController::setEnvironmentBackground(const Picture* background) { mapEnvironment->setBackground(background); }
void MapController::setEnvironmentCharacter(const Picture* character) { mapEnvironment->setCharacter(character); }

void MapController::setupLevels(const app::Player& player, const std::vector<app::Level>& levels) {
    for (int index = 0; index < mapNodesCount(); ++index) {
        MapNode& node = mapNode(index);
        const auto level = std::ranges::find(levels, index + 1, &app::Level::number);
        const bool hasLevel = level != levels.end();
        node.setHasLevel(hasLevel);
        node.setPath(mapNode(std::max(0, index - 1)));
        node.setLevel(index + 1, hasLevel ? typeFor(*level, player) : NodeType::Loked,
                      hasLevel ? level->amountStars() : 0);
        node.showFriends(0);
    }
}

void MapController::setupPlayer(const app::Player& player) {
    if (player.lastUnlockedLevel >= 1) mapPlayer->setPlayerImage(player.photo);
}

void MapController::setupFriends(const app::Friends& friends) {
    std::set<int> taken;
    for (const auto& one : friends) {
        const int level = one->lastUnlockedLevel;
        // Whoever is still at level 1 has not set out.
        if (level < 2 || level > mapNodesCount() || !taken.insert(level).second) continue;
        mapNode(level - 1).showFriends(1);
        mapNode(level - 1).setFriend(one);
    }
}

void MapController::setupUser(const app::Player& player, const app::User& user) {
    const int level = std::min(user.lastUnlockedLevel, mapNodesCount());
    if (level < 1) return;
    MapNode& node = mapNode(level - 1);
    if (node.getFriend() && node.getFriend()->socialId == user.socialId)
        node.setFriendImage(user.photo);
    else if (player.socialId == user.socialId)
        mapPlayer->setPlayerImage(user.photo);
}

void MapController::movePlayer(app::Player& player) {
    const int level = player.lastUnlockedLevel;
    if (level < 1 || level > mapNodesCount() || !player.isMoveToNextNode) return;
    mapNode(level - 1).setType(NodeType::Loked);
    mapNode(level - 1).movePlayerToNode();
    player.isActivateNextLevel = false;
}

int MapController::mapNodesCount() const { return int(mapComponent->levelNodes.size()); }
MapNode& MapController::mapNode(int node) const { return *mapComponent->levelNodes.at(std::size_t(node)); }

void MapController::setLevel(int node, int level, NodeType type, int starsCount) {
    mapNode(node).setLevel(level, type, starsCount);
}
void MapController::setType(int node, NodeType type) { mapNode(node).setType(type); }
void MapController::setPlayerToNode(int node) { mapNode(node).setPlayerToNode(); }
void MapController::setFocusAtNode(int node) { mapNode(node).setFocusAtNode(); }

}  // namespace ui
