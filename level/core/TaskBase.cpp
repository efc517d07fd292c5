#include "level/core/TaskBase.h"

#include "level/core/GameContext.h"

namespace level {

TaskBase::TaskBase(GameContext& context) : _context(context), _play(context.playNumber) {}

void TaskBase::start() {
    initialize();
    call(std::move(_callbacks.initialize));
    changeState(TaskState::Started);
    if (_tickOnStart) tick();
}

void TaskBase::tick() {
    if (_state == TaskState::Started) {
        if (_context.time() < _startTime + _delay) return;
        _startTime = _context.time();
        changeState(TaskState::Running);
    }
    if (_state != TaskState::Running) return;
    tickEnter(_context.deltaTime());
    if (checkCompletion()) stop(true);
}

void TaskBase::stop(bool complete) {
    if (_state == TaskState::Stopped || _state == TaskState::Completed) return;
    const auto self = shared_from_this();  // whoever hears of it may let go of it
    changeState(TaskState::Stopped);
    if (complete) changeState(TaskState::Completed);
    call(std::move(_callbacks.release));
    release();
}

void TaskBase::initialize() {
    _state = TaskState::None;
    _elapsedTime = 0;
    _startTime = _context.time();
}

void TaskBase::release() {
    _startTime = _elapsedTime = _delay = 0;
    _tickOnStart = true;
    _isPermanent = _conditionComplete = false;
    _callbacks = {};
}

void TaskBase::changeState(TaskState state) {
    _state = state;
    announce(state);
    // Who heard of it may have stopped the task or begun the level anew. Then it has no say any more.
    if (_state != state || (!_isPermanent && _play != _context.playNumber)) return;
    switch (state) {
        case TaskState::Started: return call(std::move(_callbacks.start));
        case TaskState::Running: return run(), call(std::move(_callbacks.run));
        case TaskState::Stopped: return call(std::move(_callbacks.stop));
        case TaskState::Completed: return complete(), call(std::move(_callbacks.complete));
        case TaskState::None: return;
    }
}

void TaskBase::announce(TaskState state) {
    EventSignalScope& events = _context.events;
    switch (state) {
        case TaskState::Started: return events.taskStartingSignal.dispatch(*this);
        case TaskState::Running: return events.taskRunningSignal.dispatch(*this);
        case TaskState::Stopped: return events.taskStoppingSignal.dispatch(*this);
        case TaskState::Completed: return events.taskCompletingSignal.dispatch(*this);
        case TaskState::None: return;
    }
}

void GameTask::tickEnter(float deltaTime) {
    TaskBase::tickEnter(deltaTime);
    if (!_isOneShot) return;
    _conditionComplete = true;  // before the work, which may end this task
    execute();
}

void GameTask::release() {
    _isOneShot = false;
    TaskBase::release();
}

}  // namespace level
