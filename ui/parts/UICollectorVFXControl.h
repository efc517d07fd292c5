#pragma once

#include "platform/animation/Animator.h"
#include "platform/render/ParticleSystem.h"

namespace ui {

// The bounce and the flash of a picture at which something arrives. Its animator has the state "UICollect".
class UICollectorVFXControl : public platform::Component {
public:
    platform::Handle<platform::ParticleSystem> flash;
    platform::Handle<platform::Animator> animation;
    platform::Colour elementColor;
    float aSpeed = 1;

    void init();
    void startCountAnimation(float speed);
    void playAnimation();

protected:
    void created() override { init(); }
};
const platform::Type& typeOf(const UICollectorVFXControl*);

}  // namespace ui
