#include "level/core/TaskManagerService.h"

#include "level/core/GameContext.h"

namespace level {

TaskManagerService::TaskManagerService(GameContext& context)
    : _context(context),
      _taskStarting(
          context.events.taskStartingSignal.connect([this](TaskBase& task) { _tasks.add(task.shared_from_this()); })) {}

void TaskManagerService::stopAll(bool includePermanent) {
    const auto isOn = _context.thisPlay();
    _tasks.stopIf([&](const TaskBase& task) { return isOn() && (includePermanent || !task.isPermanent()); });
}

}  // namespace level
