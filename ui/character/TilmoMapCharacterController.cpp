#include "ui/character/TilmoMapCharacterController.h"

#include <utility>

#include "platform/scene/Fields.h"

namespace ui {

using namespace platform;

BOOST_DESCRIBE_STRUCT(TilmoMapCharacterController, (), (skeletonAnimator))
const Type& typeOf(const TilmoMapCharacterController*) {
    return record<TilmoMapCharacterController>("TilmoMapCharacterController");
}

void TilmoMapCharacterController::created() {
    skeletonAnimator->completed.connect(*this, [this](const auto&) { onCompleted(); });
    if (_currentCharacterState == State::None) skeletonAnimator->set(0, "Idle", true);
}

void TilmoMapCharacterController::changeState(State to, bool forceChange, std::function<void()> onAnimationCompleted) {
    if (onAnimationCompleted) _animationCompletedCallback = std::move(onAnimationCompleted);
    if (_currentCharacterState == State::Idle || forceChange)
        enter(to);
    else
        _nextCharacterState = to == _currentCharacterState ? State::Idle : to;
}

void TilmoMapCharacterController::enter(State state) {
    _currentCharacterState = state;
    _nextCharacterState = State::None;
    switch (state) {
        case State::None: return;
        case State::Greeting: return skeletonAnimator->set(0, "Greeting", false);
        case State::Idle: return skeletonAnimator->set(0, "Idle", true);
        case State::LevelComplete: return skeletonAnimator->set(0, "Level_complete", false);
    }
}

void TilmoMapCharacterController::onCompleted() {
    if (auto callback = std::exchange(_animationCompletedCallback, nullptr)) callback();
    if (_currentCharacterState == State::Idle) return;  // it loops by itself, and nothing queues behind it
    enter(_nextCharacterState == State::None ? State::Idle : _nextCharacterState);
}

}  // namespace ui
