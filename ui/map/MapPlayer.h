#pragma once

#include <functional>

#include "platform/animation/ClipPlayer.h"
#include "platform/animation/Tween.h"
#include "platform/ui/Image.h"

namespace ui {

class MapComponent;

// The player's avatar on the map. Its object is shifted like the panel of the page that it stands on, so a node's
// position is also the avatar's.
class MapPlayer : public platform::Component {
public:
    platform::Handle<MapComponent> mapComponent;
    platform::Handle<platform::Object> avatar;
    platform::Handle<platform::ClipPlayer> motion;  // "Rest" and "Walk"
    platform::Handle<platform::Image> playerImage;  // the frame
    platform::Handle<platform::Image> playerPhoto;

    void standAt(int location, platform::Vec2 position);
    // In a straight line, in place of an earlier walk. It goes on while its page is scrolled out of sight.
    void walkTo(platform::Vec2 position, float seconds, std::function<void()> arrived);

    void setPlayerFrame(const platform::Picture* frame) { playerImage->picture = frame; }
    void setPlayerImage(const platform::Picture* photo);

protected:
    void enabled() override;
    void disabled() override { _following.end(); }

private:
    void changeLocation(int current);

    int _locationBelong = 0;
    platform::Tween _walk;
    platform::Connection _following;
};
const platform::Type& typeOf(const MapPlayer*);

// Without a photo, what lies behind the image is seen.
void showPhoto(platform::Image& image, const platform::Picture* photo);

}  // namespace ui
