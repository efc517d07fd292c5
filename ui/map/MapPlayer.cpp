#include "ui/map/MapPlayer.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "platform/scene/Fields.h"
#include "ui/map/MapComponent.h"

namespace ui {

using namespace platform;

BOOST_DESCRIBE_STRUCT(MapPlayer, (), (mapComponent, avatar, motion, playerImage, playerPhoto))
const Type& typeOf(const MapPlayer*) { return record<MapPlayer>("MapPlayer"); }

void MapPlayer::enabled() {
    _following = mapComponent->onChangeLocation.connect([this](int current) { changeLocation(current); });
}

void MapPlayer::standAt(int location, Vec2 position) {
    _locationBelong = location;
    avatar->setPosition(position);
    changeLocation(mapComponent->currentLocation());
}

void MapPlayer::walkTo(Vec2 position, float seconds, std::function<void()> arrived) {
    auto done = [this, arrived = std::move(arrived)] {
        motion->play("Rest");
        arrived();
    };
    motion->play("Walk");
    _walk.stop();
    _walk = play(*this, Tween(moveTo(*avatar, Vec3(position)),
                              {.seconds = seconds, .ease = Ease::InOutSine, .done = std::move(done)}));
}

void MapPlayer::setPlayerImage(const Picture* photo) { showPhoto(*playerPhoto, photo); }

void MapPlayer::changeLocation(int current) {
    const int pages = _locationBelong - current;
    object().setPosition(Vec2{float(std::clamp(pages, -1, 1)) * MapComponent::backWidth, 0});
    avatar->setActive(std::abs(pages) <= 1);
}

void showPhoto(Image& image, const Picture* photo) {
    image.picture = photo;
    image.setEnabled(photo != nullptr);
}

}  // namespace ui
