#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/animation/Animator.h"
#include "platform/animation/Curve.h"
#include "platform/render/ParticleSystem.h"
#include "platform/render/TextMesh.h"
#include "platform/scene/Scenes.h"

namespace ui {

// An effect that is put together in its document: a state of an animator, particles, and a number that rises from it.
class BoosterVFXControl : public platform::Component {
public:
    enum class EffectMode : std::int32_t { Default, Vertical, Horizontal, Large, Normal, PortalIn, PortalOut };
    enum class AnimationState : std::int32_t {
        None,
        PlagueDestruct,
        PlagueAppear,
        StoneDestruct,
        FreezeDestroy001,
        FreezeDestroy002,
        FreezeDestroy003,
        BoosterLine,
        BoosterBomb,
        BoosterSuper,
        BoosterLineActive,
        BoosterBombActive,
        BoosterSuperActive,
        BoosterSuperSuper,
        PowerupOne,
        PowerupLineStart,
        PowerupLineEnd,
        PowerupShuffle,
        PowerupSwap,
        PowerupPortal,
        Match,
        CollectBottom,
        Fireworks,
        DoneCheck,
        BombBlink,
        BombIdle,
        Shake,
        PowerupSelect,
    };

    int points = 0;
    platform::Template scorePrefab;  // with a `ScoreAnimationControl`; without one no number rises
    platform::Colour scoreColor;
    float scoreDelay = 0;  // seconds
    float lifetime = 0;    // seconds from its play to its object's end; 0: it stays
    std::vector<platform::OptionalHandle<platform::ParticleSystem>> particles;
    platform::OptionalHandle<platform::Animator> animation;
    AnimationState animationState = AnimationState::None;
    EffectMode effectMode = EffectMode::Default;
    platform::OptionalHandle<platform::Object> editableTransform;  // what the mode turns, scales or moves
    bool isOverrideColor = false;
    platform::Colour overrideColor;
    std::vector<platform::Handle<platform::Visible>> renderers;
    bool isDesyncAnimation = false;  // the animator's number "sync" is drawn anew for each play
    bool isPlay = false;             // plays once, in the next frame
    std::string animationName;

    void playVFX(bool desync);
    void animationSwitch();
    void effectModeSwitch();
    void spawnPrefab();

protected:
    void created() override;
    void update() override;

private:
    void paint();
    void playAnimation(bool desync);
    platform::Routine expire();
};
const platform::Type& typeOf(const BoosterVFXControl*);

// A number that floats up, fades and destroys its object. The curves run from 0 to 1.
class ScoreAnimationControl : public platform::Component {
public:
    platform::Curve alphaAnimation, scaleAniamtion;
    platform::Curve translateYAnimation;  // the way of each frame
    float animationSpeed = 1;
    platform::Handle<platform::TextMesh> textMesh;
    bool isPlay = false;

    void playPrefab() { isPlay = true; }
    void playPrefabAfter(float delay);

protected:
    void update() override;

private:
    float _step = 0;
};
const platform::Type& typeOf(const ScoreAnimationControl*);

}  // namespace ui
