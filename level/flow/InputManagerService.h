#pragma once

#include <optional>

#include "level/core/GameContext.h"

namespace level {

// Takes the touches on the field, in the stage's coordinates, and finds the cells under them. What they mean is up to
// the FilterInputCommand.
class InputManagerService {
public:
    explicit InputManagerService(GameContext& context) : _context(context) {}

    void touchStart(platform::Vec2 position);
    void touchUp(platform::Vec2 position);
    void swipeStart();
    void swipe(platform::Vec2 position);
    void swipeEnd();

    static constexpr float swipeDistance = 0.25f;  // that a swipe goes before it counts

private:
    std::optional<engine::PVector2> hitTest(platform::Vec2 position) const;
    bool isSubscribed() const;

    GameContext& _context;
};

}  // namespace level
