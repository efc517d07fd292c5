#include "ui/character/TilmoGameCharacterController.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "platform/scene/Fields.h"

namespace ui {

using namespace platform;

BOOST_DESCRIBE_STRUCT(TilmoGameCharacterController, (), (skeletonAnimator, sinewClick, materials))
const Type& typeOf(const TilmoGameCharacterController*) {
    return record<TilmoGameCharacterController>("TilmoGameCharacterController");
}

namespace {

using enum TilmoGameCharacterState;

struct Animation {
    TilmoGameCharacterState state;
    const char* name;
    bool loops = false;
};

constexpr Animation animations[] = {
    {Idle, "Idle", true},
    {Booster, "Booster"},
    {Combo, "Combo"},
    {Waiting, "Waiting"},
    {WithHammer, "Hammer"},
    {WithTeeth, "Teeth"},
    {WithPaw, "Paw"},
    {Popper, "Popper"},
    {Whisk, "Whisk"},
    {Tap, "Tap"},
    {VictoryBegin, "Victory"},
    {VictoryLoop, "Victory_loop", true},
    {VictoryLoop02, "Victory_loop_02", true},
};

constexpr std::string_view actionEvents[] = {"Act_teeth", "Act_paw", "Act_hammer", "Act_popper", "Act_whisk"};

const Animation& animationOf(TilmoGameCharacterState state) {
    const Animation* found = std::ranges::find(animations, state, &Animation::state);
    return found == std::end(animations) ? animations[0] : *found;
}

}  // namespace

void TilmoGameCharacterController::created() {
    sinewClick->actionSinewTap.connect(*this, [this] {
        if (!_lockInput) actionCharacterTap.raise();
    });
    skeletonAnimator->happened.connect(*this, [this](const auto&, const std::string& name) { onEvent(name); });
    skeletonAnimator->completed.connect(*this, [this](const auto&) { onCompleted(); });
    skeletonAnimator->set(0, animationOf(_currentCharacterState).name, animationOf(_currentCharacterState).loops);
}

void TilmoGameCharacterController::changeState(State to, bool forceChange) {
    const State current = _currentCharacterState;
    const bool isDancing = current == VictoryLoop || current == VictoryLoop02;
    if (current == Idle || forceChange) {
        if (to == Tap && current == Tap) return;
        if (to == VictoryBegin && (current == VictoryBegin || isDancing)) return;
        enter(to);
    } else if (!isDancing) {
        _nextCharacterState = to == current ? Idle : to;
    }
}

void TilmoGameCharacterController::setColors(Colour tint, Colour rim) {
    for (const auto& material : materials) {
        material->mainColour = tint;
        material->rimColour = rim;
    }
}

TilmoGameCharacterState TilmoGameCharacterController::getFixedState(State state) { return animationOf(state).state; }

void TilmoGameCharacterController::enter(State state) {
    _currentCharacterState = state;
    _nextCharacterState = None;
    const Animation& animation = animationOf(state);
    skeletonAnimator->set(0, animation.name, animation.loops);
    onAnimationStateChanged.raise(animation.state);
}

void TilmoGameCharacterController::onCompleted() {
    switch (_currentCharacterState) {
        case VictoryLoop02: return;
        case VictoryLoop: return enter(VictoryLoop02);
        case VictoryBegin: return enter(VictoryLoop);
        case Idle: return onAnimationStateChanged.raise(Idle);  // it loops by itself, and nothing queues behind it
        default: return enter(_nextCharacterState == None ? Idle : _nextCharacterState);
    }
}

void TilmoGameCharacterController::onEvent(const std::string& name) {
    if (std::ranges::find(actionEvents, name) == std::end(actionEvents)) return;
    if (auto callback = std::exchange(_actionOnceCallback, nullptr)) callback();
}

}  // namespace ui
