#pragma once

#include <cstdint>
#include <functional>
#include <memory>

namespace level {

class GameContext;

enum class TaskState : std::int16_t { None, Started, Running, Stopped, Completed };

// Anything that takes time in a level: a step of its course, an animation. A task is made for one use, runs once and is
// held by the manager that ticks it. Main thread only.
//
// A state machine: it goes from None to Started, after its delay to Running, and ends as Stopped or, when it has done
// its work, by way of Stopped as Completed. Every change is announced by a signal, then comes the task's own hook, then
// the callback.
class TaskBase : public std::enable_shared_from_this<TaskBase> {
public:
    using Callback = std::function<void()>;

    explicit TaskBase(GameContext& context);
    virtual ~TaskBase() = default;
    TaskBase(const TaskBase&) = delete;
    TaskBase& operator=(const TaskBase&) = delete;

    int id() const { return _id; }  // unique among a level's tasks, in the order in which they were made
    void setId(int id) { _id = id; }
    int label() const { return _label; }  // its kind, of EntityLabels
    void setLabel(int label) { _label = label; }

    TaskState state() const { return _state; }
    bool isActive() const { return _state == TaskState::Started || _state == TaskState::Running; }

    float delay() const { return _delay; }
    void setDelay(float seconds) { _delay = seconds; }
    bool isTickOnStart() const { return _tickOnStart; }  // otherwise it begins with the next tick
    virtual void setTickOnStart(bool tickOnStart) { _tickOnStart = tickOnStart; }
    bool isPermanent() const { return _isPermanent; }  // survives a restart of the level
    void setPermanent(bool isPermanent) { _isPermanent = isPermanent; }

    // To be set before the start. The initialize callback comes first, the release callback last.
    void setOnInitialize(Callback callback) { _callbacks.initialize = std::move(callback); }
    void setOnStart(Callback callback) { _callbacks.start = std::move(callback); }
    void setOnRun(Callback callback) { _callbacks.run = std::move(callback); }
    void setOnStop(Callback callback) { _callbacks.stop = std::move(callback); }
    void setOnComplete(Callback callback) { _callbacks.complete = std::move(callback); }
    void setOnRelease(Callback callback) { _callbacks.release = std::move(callback); }

    virtual void start();
    // With `complete` the work counts as done. A task that has ended already takes no notice.
    virtual void stop(bool complete);
    virtual void tick();  // every frame: waits out the delay, then runs until the work is done

    // Whether it acts on an actor.
    virtual bool containsTarget(int /*actorId*/) const { return false; }

protected:
    struct Callbacks {
        Callback initialize, start, run, stop, complete, release;
    };

    // Subclasses call these three on their base too: initialize first, release last. A task that never started is
    // released as well.
    virtual void initialize();
    virtual void release();
    virtual void tickEnter(float deltaTime) { _elapsedTime += deltaTime; }

    virtual void run() {}       // the work begins
    virtual void complete() {}  // the work is done
    virtual bool checkCompletion() const { return _conditionComplete; }

    void changeState(TaskState state);
    virtual void announce(TaskState state);
    // Each is called once at most, and may end the task that holds it.
    static void call(Callback callback) {
        if (callback) callback();
    }

    GameContext& _context;
    double _startTime = 0;   // when it was started, then when it began to run
    float _elapsedTime = 0;  // since it began to run
    bool _conditionComplete = false;
    Callbacks _callbacks;

private:
    int _id = 0;
    int _label = 0;
    int _play;  // in which it was made
    TaskState _state = TaskState::None;
    float _delay = 0;
    bool _tickOnStart = true;
    bool _isPermanent = false;
};

// A step of a level's course. It is made, configured and started in one go; see TaskManagerService.
class GameTask : public TaskBase {
public:
    using TaskBase::TaskBase;

    // Does its whole work in one call of `execute` as soon as it runs.
    bool isOneShot() const { return _isOneShot; }
    void setOneShot(bool isOneShot) { _isOneShot = isOneShot; }

protected:
    virtual void execute() {}
    void tickEnter(float deltaTime) override;
    void release() override;

private:
    bool _isOneShot = false;
};

}  // namespace level
