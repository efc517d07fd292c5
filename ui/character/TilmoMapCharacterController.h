#pragma once

#include <functional>

#include "platform/animation/Skeleton.h"

namespace ui {

enum class TilmoMapCharacterState { None, Greeting, Idle, LevelComplete };

// Tilmo in the lobby: he greets, cheers a level that was won, and idles in between. His document is
// "character/OnMap".
class TilmoMapCharacterController : public platform::Component {
public:
    using State = TilmoMapCharacterState;

    platform::Handle<platform::Skeleton> skeletonAnimator;

    // Plays at once when he idles or when it is forced; otherwise after what is playing. The callback comes at the
    // next end of an animation, whichever that is; without one the last one stays.
    void changeState(State to, bool forceChange, std::function<void()> onAnimationCompleted = {});

protected:
    void created() override;

private:
    void enter(State state);
    void onCompleted();

    State _currentCharacterState = State::None;
    State _nextCharacterState = State::None;
    std::function<void()> _animationCompletedCallback;
};
const platform::Type& typeOf(const TilmoMapCharacterController*);

}  // namespace ui
