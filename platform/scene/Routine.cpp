/*
 * Drives coroutines that may wait for one another. A run knows the innermost coroutine and what it
 * waits for: ask polls the wait, resume goes on to the next one, and end frees the coroutine and
 * logs its error. Both set _isInside, which puts off a stop from within.
 */
#include "platform/scene/Routine.h"

#include "platform/scene/World.h"

namespace platform {

void Routine::await_suspend(Coroutine caller) {
    promise_type& promise = _coroutine.promise();
    promise.run = caller.promise().run;
    promise.caller = caller;
    // Nothing is resumed here; the loop in resume takes up the awaited coroutine, as _wait is
    // still null.
    promise.run->_current = _coroutine;
}

void Routine::End::await_suspend(Coroutine ended) noexcept {
    if (Coroutine caller = ended.promise().caller) ended.promise().run->_current = caller;
}

bool detail::Seconds::isOver(const World& world) { return (left -= world.delta()) <= 0; }

Running::Running(Component& owner, std::function<Routine()> function, std::optional<Routine> routine)
    : _owner(owner), _function(std::move(function)), _routine(std::move(routine)) {
    if (!_routine) _routine = _function();
    _current = _routine->_coroutine;
    _current.promise().run = this;
    ++_owner._routines;
}

// The answer may stop the routine, which has to be there until it is given.
void Running::ask() {
    bool isOver = false;
    _isInside = true;
    try {
        isOver = _wait->isOver(_owner.world());
    } catch (...) {
        logException(_owner.object().path() + ": what a routine waits for");
        _isStopped = true;
    }
    _isInside = false;
    if (_isStopped)
        end();
    else if (isOver)
        resume();
}

void Running::resume() {
    _wait = nullptr;
    _isInside = true;
    while (!_wait && !_isStopped && !_current.done()) _current.resume();
    _isInside = false;
    _since = _owner.world().frame();
    if (_current.done() || _isStopped) end();
}

void Running::stop() {
    _isStopped = true;
    // A coroutine on the stack can't be destroyed; ask or resume ends it on return.
    if (!_isInside) end();
}

void Running::end() {
    if (!_routine) return;
    // Taken first, since the reset below destroys the promise that holds it.
    std::exception_ptr error = _routine->_coroutine.promise().error;
    vanish();
    --_owner._routines;
    _wait = nullptr;
    _routine.reset();
    _function = nullptr;
    if (error) guarded(_owner.object().path() + ": a routine", [&] { std::rethrow_exception(error); });
}

}  // namespace platform
