#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "platform/animation/Skeleton.h"
#include "platform/render/Material.h"
#include "ui/character/SinewClick.h"

namespace ui {

enum class TilmoGameCharacterState {
    None,
    Idle,
    Booster,
    Combo,
    Waiting,
    WithHammer,
    WithTeeth,
    WithPaw,
    Popper,
    Whisk,
    Tap,
    VictoryBegin,
    VictoryLoop,
    VictoryLoop02,
};

// Tilmo beside the field: a state machine with one queued state. Every state is an animation, after which he goes
// on to the queued one or idles. Only the victory lasts, until a change is forced. His document is
// "character/InLevel".
class TilmoGameCharacterController : public platform::Component {
public:
    using State = TilmoGameCharacterState;

    platform::Handle<platform::Skeleton> skeletonAnimator;
    platform::Handle<SinewClick> sinewClick;
    std::vector<std::shared_ptr<platform::Material>> materials;

    platform::Event<State> onAnimationStateChanged;  // also at each new round of "Idle"
    platform::Event<> actionCharacterTap;

    // Plays at once when he idles or when it is forced; otherwise after what is playing.
    void changeState(State to, bool forceChange);
    // Is called once, when the next power-up animation comes to its action.
    void setActionOnceCallback(std::function<void()> callback) { _actionOnceCallback = std::move(callback); }
    void lockInput(bool locked) { _lockInput = locked; }
    // The light of a place: the tint multiplies his fur; the rim lies on its edges, as strongly as its alpha says.
    void setColors(platform::Colour tint, platform::Colour rim);

    static State getFixedState(State state);  // `Idle` for what has no animation

protected:
    void created() override;

private:
    void enter(State state);
    void onCompleted();
    void onEvent(const std::string& name);

    State _currentCharacterState = State::None;
    State _nextCharacterState = State::Idle;
    bool _lockInput = false;
    std::function<void()> _actionOnceCallback;
};
const platform::Type& typeOf(const TilmoGameCharacterController*);

}  // namespace ui
