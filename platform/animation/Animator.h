#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/animation/Clip.h"
#include "platform/data/OrderedMap.h"
#include "platform/scene/Component.h"

namespace platform {

struct AnimatorState {
    ClipPointer clip;
    float speed = 1;
    std::string start;  // names a number (`setFloat`) that says where in the clip it begins, from 0 to 1
    std::string next;   // the state that follows when the clip is over; without one the clip's end stays
};
const Type& typeOf(const AnimatorState*);

// A state machine for an effect, each state a clip: it is in one of them while it runs. What a clip doesn't move is as
// it was before the animator began.
class Animator : public Component {
public:
    OrderedMap<std::string, AnimatorState> states;  // begins in the first one whenever it begins to run
    OrderedMap<std::string, std::string> triggers;  // the state that each of them leads to
    float speed = 1;

    void play(const std::string& state = "");  // without a name the first one
    void playHash(std::int32_t stateHash);     // the same by `hash`; 0 is the first one
    void rebind() { play(); }                  // as if nothing had been played
    void setTrigger(const std::string& trigger);
    void setFloat(const std::string& name, float value);  // counts from the next state on
    const std::string& state() const { return _state; }

    static std::int32_t hash(std::string_view state);

    // A clip's events, by their names.
    Event<const std::string&> happened;

protected:
    void enabled() override { play(); }
    void update() override;
    void disabled() override { _run.stop(); }

private:
    std::string _state;
    OrderedMap<std::string, float> _numbers;
    ClipRun _run;
};
const Type& typeOf(const Animator*);

}  // namespace platform
