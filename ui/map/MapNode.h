#pragma once

#include <memory>
#include <vector>

#include "app/models/Records.h"
#include "platform/render/SpriteRenderer.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"

namespace ui {

class MapPlayer;

// A level on the map, with its number, its stars, a friend who has come as far, and the path that leads to it. It is a
// direct child of its page's panel.
class MapNode : public platform::Component {
public:
    static constexpr float moveSeconds = 1.9f;

    int location = 0;  // its page
    platform::Handle<MapPlayer> playerComtroller;

    platform::Handle<platform::Image> nodeImage;
    std::vector<const platform::Picture*> nodesTextures;  // by `NodeType`
    platform::Handle<platform::Object> currentLight;
    platform::Handle<platform::Label> levelText;
    std::vector<platform::Handle<platform::Object>> starsActive, starsDisabled;
    std::vector<platform::Handle<platform::SpriteRenderer>> pathImage;
    std::vector<const platform::Picture*> pathTextures;  // to a locked node, and to an open one
    platform::Handle<platform::Object> friendBadge;
    platform::Handle<platform::Image> friendPhoto;

    platform::Event<> nodeClicked;
    platform::Event<> nodePlayerArrived;

    // A node for which there is no level stays locked and silent, whatever it is told.
    void setHasLevel(bool hasLevel) { _hasLevel = hasLevel; }
    void setPath(MapNode& prevNode) { _prevNode = prevNode; }
    void setLevel(int level, app::NodeType type, int starsCount);
    void setType(app::NodeType type);
    void setStars(int count);  // without any, the empty ones are hidden too
    void activatePath(bool isActive);

    void showFriends(int count) { friendBadge->setActive(count > 0); }
    void setFriend(std::shared_ptr<const app::Friend> shown);
    const app::Friend* getFriend() const { return _friend.get(); }
    void setFriendImage(const platform::Picture* photo);

    void setPressed(bool isPressed);
    void onClick();

    void setFocusAtNode();
    void setPlayerToNode();
    void movePlayerToNode();  // from the node before; `nodePlayerArrived` follows

private:
    platform::Vec2 placeOfPlayer() const;
    void showPath(bool isOpen);

    bool _hasLevel = true;
    platform::Handle<MapNode> _prevNode;
    std::shared_ptr<const app::Friend> _friend;
};
const platform::Type& typeOf(const MapNode*);

}  // namespace ui
