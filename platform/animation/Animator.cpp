#include "platform/animation/Animator.h"

#include "platform/scene/Fields.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(AnimatorState, (), (clip, speed, start, next))
BOOST_DESCRIBE_STRUCT(Animator, (), (states, triggers, speed, happened, play, setTrigger, setFloat))
const Type& typeOf(const AnimatorState*) { return record<AnimatorState>("AnimatorState"); }
const Type& typeOf(const Animator*) { return record<Animator>("Animator"); }

std::int32_t Animator::hash(std::string_view state) {
    std::uint32_t hash = 2166136261;
    for (unsigned char letter : state) hash = (hash ^ letter) * 16777619;
    return std::int32_t(hash ? hash : 1);
}

void Animator::play(const std::string& name) {
    const AnimatorState* state = name.empty() && !states.empty() ? &states.begin()->second : states.find(name);
    if (!state) return log(LogLevel::Warning, object().path() + " has no state " + name);
    if (!isRunning()) return;
    _state = name.empty() ? states.begin()->first : name;
    _run.undo();
    _run = ClipRun();
    if (!state->clip) return;
    _run = ClipRun(state->clip, object(), state->clip->loops);
    if (const float* start = _numbers.find(state->start)) _run.seek(*start * state->clip->length);
}

void Animator::playHash(std::int32_t stateHash) {
    if (stateHash == 0) return play();
    for (const auto& [name, state] : states)
        if (hash(name) == stateHash) return play(name);
    log(LogLevel::Warning, object().path() + " has no state of the hash " + std::to_string(stateHash));
}

void Animator::setTrigger(const std::string& trigger) {
    const std::string* state = triggers.find(trigger);
    if (!state) return log(LogLevel::Warning, object().path() + " has no trigger " + trigger);
    play(*state);
}

void Animator::setFloat(const std::string& name, float value) { _numbers[name] = value; }

void Animator::update() {
    const AnimatorState* state = states.find(_state);
    if (!state) return;
    _run.advance(
        world().delta() * speed * state->speed, [this](const std::string& event) { happened.raise(event); },
        [this, state] {
            if (!state->next.empty()) play(state->next);
        });
}

}  // namespace platform
