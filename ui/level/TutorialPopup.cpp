#include "ui/level/TutorialPopup.h"

#include <array>

#include "platform/scene/Fields.h"
#include "ui/parts/Placed.h"

namespace ui {

using platform::record;
using platform::Type;
using platform::Vec2;
using platform::Vec3;

BOOST_DESCRIBE_STRUCT(ArrowControl, (), (arrowImage))
const Type& typeOf(const ArrowControl*) { return record<ArrowControl>("ArrowControl"); }

BOOST_DESCRIBE_STRUCT(ContentPanel, (), (messageText, nextButtonRectTransform))
const Type& typeOf(const ContentPanel*) { return record<ContentPanel>("ContentPanel"); }

BOOST_DESCRIBE_STRUCT(TutorialPopup, (framework::UIPopupView),
                      (catImage, topMarginContainer, contentPanel, arrowControl, nextButtonClicked))
const Type& typeOf(const TutorialPopup*) { return record<TutorialPopup>("TutorialPopup"); }

namespace {

struct Orientation {
    Vec2 direction;  // from the target to the arrow
    float degrees;
    float mirror;
};

const Orientation& orientationOf(ArrowPositioningType side) {
    static const std::array<Orientation, 4> orientations{
        {{{1, 0}, 0, 1}, {{0, 1}, 90, 1}, {{-1, 0}, 180, -1}, {{0, -1}, 270, 1}}};
    return orientations.at(std::size_t(side));
}

Vec3 pointBeside(const platform::Element& target, Vec2 direction, float spacing) {
    const Vec3 centre = target.object().worldPosition(), scale = target.object().worldScale();
    const Vec2 size = target.size();
    return {centre.x + direction.x * (size.x / 2 + spacing) * scale.x,
            centre.y + direction.y * (size.y / 2 + spacing) * scale.y, 0};
}

}  // namespace

void ArrowControl::positioningArrow(ArrowPositioningType side, Place place) {
    _side = side;
    _place = std::move(place);
    setVisible(true);
}

void ArrowControl::delayedPositioningArrow(Delay delay, ArrowPositioningType side, Place place) {
    stopRoutines();
    start(placeLater(delay, side, std::move(place)));
}

platform::Routine ArrowControl::placeLater(Delay delay, ArrowPositioningType side, Place place) {
    if (delay.seconds > 0) co_await platform::seconds(delay.seconds);
    if (!delay.frames) co_await platform::endOfFrame();
    if (delay.frames > 0) co_await platform::frame(*delay.frames);
    positioningArrow(side, std::move(place));
}

void ArrowControl::setVisible(bool isVisible) {
    stopRoutines();
    _isVisible = isVisible;
    follow();
}

void ArrowControl::follow() {
    const auto* beside = std::get_if<Beside>(&_place);
    const bool isSeen = _isVisible && (!beside || (beside->target && beside->target->object().isActiveInTree()));
    arrowImage->setActive(isSeen);
    if (!isSeen) return;
    const bool isElsewhere = beside && beside->wideSide && isWide(world());
    const Orientation& orientation = orientationOf(isElsewhere ? *beside->wideSide : _side);
    arrowImage->setScale({orientation.mirror, 1, 1});
    object().setWorldRotation(orientation.degrees);
    object().setWorldPosition(beside ? pointBeside(*beside->target, orientation.direction, beside->spacing)
                                     : std::get<Vec3>(_place));
}

void TutorialPopup::setDialogActive(bool isActive) {
    catImage->setActive(isActive);
    contentPanel->setVisible(isActive);
}

}  // namespace ui
