#include "ui/parts/BoosterVFXControl.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "platform/scene/Fields.h"
#include "platform/scene/Log.h"

namespace ui {

using namespace platform;
using EffectMode = BoosterVFXControl::EffectMode;
using AnimationState = BoosterVFXControl::AnimationState;

BOOST_DESCRIBE_ENUM(EffectMode, Default, Vertical, Horizontal, Large, Normal, PortalIn, PortalOut)
BOOST_DESCRIBE_ENUM(AnimationState, None, PlagueDestruct, PlagueAppear, StoneDestruct, FreezeDestroy001,
                    FreezeDestroy002, FreezeDestroy003, BoosterLine, BoosterBomb, BoosterSuper, BoosterLineActive,
                    BoosterBombActive, BoosterSuperActive, BoosterSuperSuper, PowerupOne, PowerupLineStart,
                    PowerupLineEnd, PowerupShuffle, PowerupSwap, PowerupPortal, Match, CollectBottom, Fireworks,
                    DoneCheck, BombBlink, BombIdle, Shake, PowerupSelect)
BOOST_DESCRIBE_STRUCT(BoosterVFXControl, (),
                      (points, scorePrefab, scoreColor, scoreDelay, lifetime, particles, animation, animationState,
                       effectMode, editableTransform, isOverrideColor, overrideColor, renderers, isDesyncAnimation,
                       isPlay, animationName))
BOOST_DESCRIBE_STRUCT(ScoreAnimationControl, (),
                      (alphaAnimation, scaleAniamtion, translateYAnimation, animationSpeed, textMesh, isPlay,
                       playPrefab))
static const Type& typeOf(const EffectMode*) { return enumeration<EffectMode>("EffectMode"); }
static const Type& typeOf(const AnimationState*) { return enumeration<AnimationState>("AnimationState"); }
const Type& typeOf(const BoosterVFXControl*) { return record<BoosterVFXControl>("BoosterVFXControl"); }
const Type& typeOf(const ScoreAnimationControl*) { return record<ScoreAnimationControl>("ScoreAnimationControl"); }

namespace {

// All other states of an animator are named like their enumerator.
constexpr std::pair<AnimationState, std::string_view> namedApart[] = {
    {AnimationState::FreezeDestroy001, "FreezeDestroy1"},
    {AnimationState::FreezeDestroy002, "FreezeDestroy2"},
    {AnimationState::FreezeDestroy003, "FreezeDestroy3"},
    {AnimationState::DoneCheck, "UIDone"},
};

std::string_view animatorState(AnimationState state) {
    for (const auto& [named, name] : namedApart)
        if (named == state) return name;
    return nameOf(state);
}

}  // namespace

void BoosterVFXControl::created() {
    if (animation) animation->setEnabled(false);
}

void BoosterVFXControl::update() {
    if (std::exchange(isPlay, false)) playVFX(isDesyncAnimation);
}

void BoosterVFXControl::playVFX(bool desync) {
    animationSwitch();
    effectModeSwitch();  // first, since a portal brings its colour
    if (isOverrideColor) paint();
    for (const auto& system : particles)
        if (system) system->play();
    if (animation) playAnimation(desync);
    if (lifetime != 0) start(expire());
    if (scorePrefab) spawnPrefab();
}

void BoosterVFXControl::animationSwitch() {
    if (!animation) return;
    animation->setEnabled(false);
    if (animationState == AnimationState::None)
        log(LogLevel::Error, object().name() + " No Animation Assign");
    else if (animationState <= AnimationState::PowerupSelect)
        animationName = animatorState(animationState);
}

void BoosterVFXControl::effectModeSwitch() {
    if (effectMode == EffectMode::Default) return;
    if (!editableTransform) return log(LogLevel::Error, object().name() + " No Editabe Transform Assign");
    const auto bePortal = [this](Colour colour, float y) {
        isOverrideColor = true;
        overrideColor = colour;
        editableTransform->setPosition(Vec3{0, y, 0});
    };
    switch (effectMode) {
        case EffectMode::Vertical: return editableTransform->setWorldRotation(0);
        case EffectMode::Horizontal: return editableTransform->setWorldRotation(90);
        case EffectMode::Large: return editableTransform->setScale({1.5f, 1.5f, 1});
        case EffectMode::Normal: return editableTransform->setScale(1);
        case EffectMode::PortalIn: return bePortal({0.45f, 0.6f, 1, 1}, -0.6f);
        case EffectMode::PortalOut: return bePortal({0.75f, 0.45f, 1, 1}, 0.6f);
        case EffectMode::Default: return;
    }
}

void BoosterVFXControl::paint() {
    for (const auto& renderer : renderers) renderer->ownMaterial().colour = overrideColor;
    for (const auto& system : particles)
        if (system) system->startColour = overrideColor;
}

void BoosterVFXControl::playAnimation(bool desync) {
    animation->setEnabled(true);
    if (desync) animation->setFloat("sync", 0.3f * float(world().random.fraction()));
    animation->play(animationName);
}

Routine BoosterVFXControl::expire() {
    co_await seconds(lifetime);
    object().destroy();
}

// Beside the effect, so that it outlives it.
void BoosterVFXControl::spawnPrefab() {
    Object& made = scorePrefab.create(*object().parent());
    made.setWorldPosition(object().worldPosition());
    auto& score = *made.get<ScoreAnimationControl>();
    score.textMesh->text = std::to_string(points);
    score.textMesh->colour = scoreColor;
    score.playPrefabAfter(scoreDelay);
}

// ---------------------------------------------------------------------------------------------------

void ScoreAnimationControl::playPrefabAfter(float delay) {
    start([this, delay]() -> Routine {
        co_await seconds(delay);
        playPrefab();
    });
}

void ScoreAnimationControl::update() {
    if (!isPlay) return;
    if (_step > 1) return object().destroy();
    const float scale = scaleAniamtion.at(_step);
    object().setWorldPosition(object().worldPosition() + Vec3{0, translateYAnimation.at(_step), 0});
    object().setScale({scale, scale, 1});
    textMesh->colour.a = alphaAnimation.at(_step);
    _step += world().delta() * animationSpeed;
}

}  // namespace ui
