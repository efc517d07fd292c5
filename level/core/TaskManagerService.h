#pragma once

#include <memory>

#include "level/core/TaskBase.h"
#include "level/core/TaskList.h"
#include "platform/scene/Event.h"

namespace level {

// Makes, starts and ticks the steps of a level's course.
class TaskManagerService {
public:
    explicit TaskManagerService(GameContext& context);

    // A new task with the next id, to be configured and started.
    template <class Task, class... Args>
    std::shared_ptr<Task> make(int label, Args&&... args) {
        auto task = std::make_shared<Task>(_context, std::forward<Args>(args)...);
        task->setId(++_lastTaskId);
        task->setLabel(label);
        return task;
    }
    void start(const std::shared_ptr<TaskBase>& task) { task->start(); }
    // Makes and starts one that needs no more than its arguments.
    template <class Task, class... Args>
    void start(int label, Args&&... args) {
        start(make<Task>(label, std::forward<Args>(args)...));
    }

    void stopAll(bool includePermanent);  // of this play: whoever hears of it may begin another one
    void tick() { _tasks.tick(); }
    void resetIds() { _lastTaskId = 0; }

private:
    GameContext& _context;
    TaskList<TaskBase> _tasks;
    int _lastTaskId = 0;
    platform::Connection _taskStarting;
};

}  // namespace level
