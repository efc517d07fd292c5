#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <optional>
#include <type_traits>
#include <utility>

#include "platform/scene/Handle.h"

// Routines are coroutines that wait for frames:
//
//     Routine Popup::closeSoon() {
//         co_await seconds(0.3f);
//         hide();
//     }
//
// A component starts them: start(closeSoon()). Pass them values: what a reference points to may be gone
// when they resume.
//
// g++ 12 destroys twice what a lambda within a co_await has captured by value (a string, a handle). Capture by
// reference there, as the routine keeps its locals, or give the lambda a name in the line before.
namespace platform {

class Component;
class World;
class Running;

// An awaitable: something that a routine waits for. Other rooms add their own: a tween, a download.
class Wait {
public:
    virtual ~Wait() = default;

    // Whether the routine goes on. Asked once a frame, from the next frame on.
    virtual bool isOver(const World& world) = 0;
    virtual bool isAtFrameEnd() const { return false; }  // asked after drawing, this frame included

    bool await_ready() const { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> routine) {
        routine.promise().run->_wait = this;
    }
    void await_resume() const {}
};

class Routine {
public:
    struct promise_type {
        Running* run = nullptr;
        std::coroutine_handle<promise_type> caller;  // who waits for this one
        std::exception_ptr error;

        Routine get_return_object() { return Routine(Coroutine::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        auto final_suspend() noexcept { return End{}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
    };
    using Coroutine = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_coroutine, other._coroutine);
        return *this;
    }
    ~Routine() {
        if (_coroutine) _coroutine.destroy();
    }

    // co_await another(): goes on when that one has ended. Its error comes out here.
    bool await_ready() const { return false; }
    void await_suspend(Coroutine caller);
    void await_resume() const {
        if (_coroutine.promise().error) std::rethrow_exception(_coroutine.promise().error);
    }

private:
    friend class Running;

    struct End {
        bool await_ready() noexcept { return false; }
        void await_suspend(Coroutine ended) noexcept;
        void await_resume() noexcept {}
    };

    explicit Routine(Coroutine coroutine) : _coroutine(coroutine) {}

    Coroutine _coroutine;
};

// A routine on its way. Its component starts it, the world drives it.
class Running : public Tracked {
public:
    void stop();  // also from inside the routine itself, which then ends at its next wait

private:
    friend class Component;
    friend class Routine;
    friend class Wait;
    friend class World;

    Running(Component& owner, std::function<Routine()> function, std::optional<Routine> routine);

    void ask();  // whether the wait is over
    void resume();
    void end();

    Component& _owner;
    std::function<Routine()> _function;  // with all that a lambda captured
    std::optional<Routine> _routine;     // absent once it has ended
    Routine::Coroutine _current;         // the innermost of those that wait for each other
    Wait* _wait = nullptr;
    std::int64_t _since = 0;  // the frame in which the wait began
    bool _isInside = false;   // the routine is on the stack
    bool _isStopped = false;
};

namespace detail {

struct Frames : Wait {
    int left;

    explicit Frames(int count) : left(count) {}
    bool isOver(const World&) override { return --left <= 0; }
};

struct Seconds : Wait {
    double left;

    explicit Seconds(float time) : left(time) {}
    bool isOver(const World& world) override;
};

template <class Condition>
struct Until : Wait {
    Condition condition;

    explicit Until(Condition condition) : condition(std::move(condition)) {}
    bool await_ready() { return condition(); }
    bool isOver(const World&) override { return condition(); }
};

struct FrameEnd : Wait {
    bool isOver(const World&) override { return true; }
    bool isAtFrameEnd() const override { return true; }
};

}  // namespace detail

// co_await frame(): goes on in the next frame, or so many frames later.
inline detail::Frames frame(int count = 1) { return detail::Frames(count); }

// co_await seconds(0.5f), by the frame clock; in the next frame at the earliest.
inline detail::Seconds seconds(float time) { return detail::Seconds(time); }

// co_await until([&] { return isLoaded; }): asked at once, then every frame.
template <class Condition>
auto until(Condition&& condition) {
    using Kept = std::remove_cvref_t<Condition>;
    static_assert(std::is_lvalue_reference_v<Condition> || std::is_trivially_destructible_v<Kept>,
                  "capture by reference, or name the condition in the line before: see above");
    return detail::Until<Kept>(std::forward<Condition>(condition));
}

// co_await endOfFrame(): goes on when this frame has been drawn.
inline detail::FrameEnd endOfFrame() { return {}; }

}  // namespace platform
