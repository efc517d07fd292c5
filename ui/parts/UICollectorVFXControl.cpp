#include "ui/parts/UICollectorVFXControl.h"

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(UICollectorVFXControl, (), (flash, animation, elementColor, aSpeed))
const platform::Type& typeOf(const UICollectorVFXControl*) {
    return platform::record<UICollectorVFXControl>("UICollectorVFXControl");
}

void UICollectorVFXControl::init() {
    animation->setEnabled(false);
    flash->startColour = elementColor;
}

void UICollectorVFXControl::startCountAnimation(float speed) {
    aSpeed = speed;
    playAnimation();
}

void UICollectorVFXControl::playAnimation() {
    animation->setEnabled(true);
    animation->speed = aSpeed;
    animation->play("UICollect");
    flash->play();
}

}  // namespace ui
