#include "ui/map/MapLocker.h"

#include <algorithm>

#include "platform/scene/Fields.h"
#include "ui/map/MapNode.h"

namespace ui {

using namespace platform;

BOOST_DESCRIBE_STRUCT(MapLocker, (),
                      (firstNode, lockedImage, unlockedImage, collider, fireFlies, friendBadges, friendImages,
                       emptyAvatar))
const Type& typeOf(const MapLocker*) { return record<MapLocker>("MapLocker"); }

void MapLocker::setFriendImage(int index, const Picture* picture) {
    if (friendImages.empty()) return;
    friendImages[std::size_t(std::clamp(index, 0, int(friendImages.size()) - 1))]->picture = picture;
}

void MapLocker::clearFriends() {
    for (const auto& image : friendImages) image->picture = emptyAvatar;
}

void MapLocker::show(bool isLocked, bool isUnlocked) {
    for (const auto& part : {lockedImage, collider, fireFlies}) part->setActive(isLocked);
    unlockedImage->setActive(isUnlocked);
    firstNode->activatePath(!isLocked);
    if (!isLocked) hideFriends();
}

void MapLocker::hideFriends() {
    for (const auto& badge : friendBadges) badge->setActive(false);
}

}  // namespace ui
