#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "platform/animation/Ease.h"
#include "platform/scene/Component.h"
#include "platform/scene/Geometry.h"

namespace platform {

struct TweenSettings {
    float seconds = 0;
    Ease ease = Ease::Linear;
    float delay = 0;            // before it begins
    int loops = 1;              // each takes `seconds`
    bool thereAndBack = false;  // every other loop runs backwards
    std::function<void()> done = {};
};

// A change that takes its time. It is driven in one of three ways:
//
//     Tween fall(moveTo(gem, {0, 2}), {.seconds = 0.4f, .ease = Ease::OutBounce});
//     fall.advance(delta);   // by its owner's own tick
//     play(*this, fall);     // by the frame, as long as the component runs
//     co_await fall;         // by a routine that goes on when it has ended
//
// Copies are one and the same tween.
class Tween : public Wait {
public:
    // Gets how far the change has come, mostly from 0 to 1. Where the change sets out from is read at the first step.
    using Step = std::function<void(float progress)>;

    Tween() = default;  // has ended
    Tween(Step step, TweenSettings settings);
    // One after the other.
    static Tween inTurn(std::vector<Tween> tweens, std::function<void()> done = {});

    bool isRunning() const;       // or waits for its first tick
    bool advance(float seconds);  // whether it is still running

    // What it changes stays where it is; `done` is not called.
    void stop();
    // What it changes jumps to where it would have ended.
    enum class Tell { Done, Nobody };
    void finish(Tell tell = Tell::Done);

    bool await_ready() { return !advance(0); }
    bool isOver(const World& world) override;

private:
    struct State;

    std::shared_ptr<State> _state;
};

// Drives a tween by the frame, from this frame on. It stops silently when the component stops running.
Tween play(Component& owner, Tween tween);

// --- what a tween can change. Places and scales are those in the parent. An object that is gone is left out.

Tween::Step moveTo(Object& object, Vec3 position);
Tween::Step riseTo(Object& object, float y);
Tween::Step scaleTo(Object& object, Vec3 scale);
Tween::Step turnBy(Object& object, float degrees);

enum class Path { Straight, Smooth };
const Type& typeOf(const Path*);
// Through all the points at an even pace; a smooth path is a Catmull-Rom spline. `reached` gets the number of each
// point that is passed, from 0.
Tween::Step follow(Object& object, std::vector<Vec3> points, Path path, std::function<void(int)> reached = {});

// From one value to another: a number, a vector, a colour.
template <class T, class Set>
Tween::Step change(T from, T to, Set set) {
    return [=](float progress) { set(progress == 1 ? to : mix(from, to, progress)); };
}

// From the value that `get` gives when the tween begins.
template <class Get, class T, class Set>
    requires std::is_invocable_r_v<T, Get>
Tween::Step change(Get get, T to, Set set) {
    return [=, from = std::optional<T>()](float progress) mutable {
        if (!from) from = get();
        set(progress == 1 ? to : mix(*from, to, progress));
    };
}

// A field of a component, from what it is when the tween begins: fieldTo(panel, &Element::opacity, 0).
template <class C, class Owner, class T>
Tween::Step fieldTo(C& component, T Owner::* field, std::type_identity_t<T> to) {
    return [=, component = Handle<C>(component), from = std::optional<T>()](float progress) mutable {
        if (!component) return;
        if (!from) from = (*component).*field;
        (*component).*field = progress == 1 ? to : mix(*from, to, progress);
    };
}

}  // namespace platform
