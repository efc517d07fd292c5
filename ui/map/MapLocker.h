#pragma once

#include <vector>

#include "platform/ui/Image.h"

namespace ui {

class MapNode;

// The gate before a page's first level. All gates of the game stand open, as their document has them.
class MapLocker : public platform::Component {
public:
    platform::Handle<MapNode> firstNode;
    platform::Handle<platform::Object> lockedImage, unlockedImage, collider, fireFlies;
    std::vector<platform::Handle<platform::Object>> friendBadges;  // of those who help to open it
    std::vector<platform::Handle<platform::Image>> friendImages;
    const platform::Picture* emptyAvatar = nullptr;

    platform::Event<> lockerClicked;

    bool isLocked() const { return lockedImage->isActive(); }
    void setLocked() { show(true, false); }
    void setUnlocked() { show(false, true); }
    void setDisabled() { show(false, false); }
    void onClick() { lockerClicked.raise(); }

    void setFriendImage(int index, const platform::Picture* picture);  // an index beyond them is the nearest
    void clearFriends();

protected:
    void created() override { hideFriends(); }

private:
    void show(bool isLocked, bool isUnlocked);
    void hideFriends();
};
const platform::Type& typeOf(const MapLocker*);

}  // namespace ui
