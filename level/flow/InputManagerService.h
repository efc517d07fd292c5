#pragma once

#include <optional>

#include "level/flow/GameActions.h"

namespace level {

// Takes the touches on the field, in the stage's coordinates, finds the cells under them, and chooses these for a swap
// or for the power-up in hand.
//
// A swap is chosen with two presses, or with a press and a swipe. The cells of a power-up are chosen in the same way,
// and when the finger is lifted the application is asked to approve its use.
class InputManagerService {
public:
    InputManagerService(GameContext& context, GameActions& actions)
        : _context(context), _models(context.models), _actions(actions) {}

    void touchStart(platform::Vec2 position);
    void touchUp(platform::Vec2 position);
    void swipeStart();
    void swipe(platform::Vec2 position);
    void swipeEnd();

    static constexpr float swipeDistance = 0.25f;  // that a swipe goes before it counts

private:
    bool isSubscribed() const;
    std::optional<engine::PVector2> hitTest(platform::Vec2 position) const;  // absent beside the field
    void choose(GestureInputType gesture, std::optional<engine::PVector2> cell);
    void tryInput(engine::PVector2 cell);
    void tryInputByDirection(engine::PVector2 cell);
    void lift(bool isOverField);

    GameContext& _context;
    ModelScope& _models;
    GameActions& _actions;
};

}  // namespace level
