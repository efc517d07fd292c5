#include "ui/map/MapNode.h"

#include <cmath>
#include <string>
#include <utility>

#include "platform/scene/Fields.h"
#include "ui/map/MapComponent.h"
#include "ui/map/MapPlayer.h"

namespace ui {

using namespace platform;
using app::NodeType;

BOOST_DESCRIBE_STRUCT(MapNode, (),
                      (location, playerComtroller, nodeImage, nodesTextures, currentLight, levelText, starsActive,
                       starsDisabled, pathImage, pathTextures, friendBadge, friendPhoto))
const Type& typeOf(const MapNode*) { return record<MapNode>("MapNode"); }

void MapNode::setLevel(int level, NodeType type, int starsCount) {
    levelText->text = std::to_string(level);
    setType(type);
    setStars(starsCount);
}

void MapNode::setType(NodeType type) {
    const bool isKnown = std::size_t(type) < nodesTextures.size();
    if (!isKnown || !_hasLevel) type = NodeType::Loked;
    nodeImage->picture = nodesTextures[std::size_t(type)];
    currentLight->setActive(type == NodeType::Current);
    showPath(type != NodeType::Loked);
}

void MapNode::setStars(int count) {
    for (int i = 0; const auto& star : starsActive) star->setActive(i++ < count);
    for (int i = 0; const auto& star : starsDisabled) star->setActive(i++ >= count && count > 0);
}

void MapNode::activatePath(bool isActive) {
    for (const auto& piece : pathImage) piece->object().setActive(isActive);
}

void MapNode::setFriend(std::shared_ptr<const app::Friend> shown) {
    _friend = std::move(shown);
    setFriendImage(_friend->photo);
}

void MapNode::setFriendImage(const Picture* photo) { showPhoto(*friendPhoto, photo); }

void MapNode::setPressed(bool isPressed) { nodeImage->object().setScale(isPressed ? 0.9f : 1); }

void MapNode::onClick() {
    if (_hasLevel) nodeClicked.raise();
}

void MapNode::setFocusAtNode() {
    MapComponent& map = *playerComtroller->mapComponent;
    map.setLocation(location);
    map.setMapPos(object().worldPosition());
}

void MapNode::setPlayerToNode() { playerComtroller->standAt(location, placeOfPlayer()); }

void MapNode::movePlayerToNode() {
    MapNode& previous = _prevNode ? *_prevNode : *this;
    const Vec2 pages{float(previous.location - location) * MapComponent::backWidth, 0};
    previous.setType(NodeType::Completed);
    showPath(true);
    playerComtroller->standAt(location, previous.placeOfPlayer() + pages);
    playerComtroller->walkTo(placeOfPlayer(), moveSeconds, [this] {
        setPlayerToNode();
        setType(NodeType::Current);
        nodePlayerArrived.raise();
    });
}

// On the node, or a little aside where the avatar would cover the number of a node above it.
Vec2 MapNode::placeOfPlayer() const {
    constexpr float apart = 110;  // half of the avatar, and half of a number
    constexpr float lowest = 100, highest = 230;
    const Vec2 place = object().position().flat();
    for (const auto& other : object().parent()->children()) {
        const Vec2 way = other->position().flat() - place;
        if (other->get<MapNode>() && std::abs(way.x) < apart && way.y > lowest && way.y < highest)
            return {place.x + way.x - std::copysign(apart, way.x), place.y};
    }
    return place;
}

void MapNode::showPath(bool isOpen) {
    for (const auto& piece : pathImage) piece->picture = pathTextures[isOpen ? 1 : 0];
}

}  // namespace ui
