#pragma once

#include <algorithm>
#include <memory>
#include <vector>

namespace level {

// Tasks that are ticked every frame, in the order in which they came. A new task is ticked from the next frame on, and
// an ended one is removed then. So nothing that a task does invalidates the iteration.
template <class Task>
class TaskList {
public:
    void add(std::shared_ptr<Task> task) { _coming.push_back(std::move(task)); }

    void tick() {
        std::move(_coming.begin(), _coming.end(), std::back_inserter(_tasks));
        _coming.clear();
        std::erase_if(_tasks, [](const auto& task) { return !task->isActive(); });
        for (const auto& task : _tasks)
            if (task->isActive()) task->tick();
    }

    // Stops, without completing them, all that match, including those added in this frame.
    template <class Condition>
    void stopIf(Condition condition) {
        for (auto* tasks : {&_tasks, &_coming}) {
            for (std::size_t i = 0; i < tasks->size(); ++i) {
                const std::shared_ptr<Task> task = (*tasks)[i];
                if (task->isActive() && condition(*task)) task->stop(false);
            }
        }
    }

    std::size_t size() const { return _tasks.size() + _coming.size(); }

private:
    std::vector<std::shared_ptr<Task>> _tasks;   // changes between two walks only
    std::vector<std::shared_ptr<Task>> _coming;  // since the last tick
};

}  // namespace level
