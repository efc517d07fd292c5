/*
 * Turns the engine's packages into running tasks, at most one in each tick. The constructor moves
 * them from the core process into the handling queue; a tick takes the front one, and makeTask
 * picks the task that shows it. The queue and the count of running tasks together decide when all
 * is done, so what is queued meanwhile is played too.
 */
#include "level/tasks/HandlePackagesTask.h"

#include <deque>
#include <variant>

#include "level/tasks/ActionPackageTask.h"
#include "level/tasks/MovingPowerupTasks.h"
#include "platform/scene/Log.h"

namespace level {

HandlePackagesTask::HandlePackagesTask(GameContext& context, const PackageList& packages) : GameTask(context) {
    context.models.handling.handlingPackages.assign(packages.begin(), packages.end());
    context.models.coreProcess.packages.clear();  // nothing is left of them for another look at the goal
}

void HandlePackagesTask::tickEnter(float deltaTime) {
    GameTask::tickEnter(deltaTime);
    std::deque<AnyPackage>& packages = _context.models.handling.handlingPackages;
    if (packages.empty()) return;
    // Copied, because the pop destroys the element in the queue.
    const AnyPackage package = packages.front();
    packages.pop_front();
    const std::shared_ptr<GameTask> task = makeTask(package);
    // A package without a task is dropped uncounted, so it can't hold up the end.
    if (!task) return platform::log(platform::LogLevel::Error, "the engine did something that can't be shown");
    // Counted before the start, so that a task completing during it still brings the count back to
    // zero.
    ++_playing;
    task->setOnComplete([this] { --_playing; });
    _context.taskManager.start(task);
}

std::shared_ptr<GameTask> HandlePackagesTask::makeTask(const AnyPackage& package) const {
    TaskManagerService& tasks = _context.taskManager;
    // What only moves elements has a task of its own.
    if (const auto* shuffle = std::get_if<ShufflePackagePtr>(&package))
        return tasks.make<ShufflePowerupTask>(EntityLabels::ShufflePowerupTask, *shuffle);
    const PackagePtr& plain = std::get<PackagePtr>(package);
    // The swap is picked out before the table of package kinds is asked.
    if (plain->typePackage == engine::TypeActionPackage::POWER_UP &&
        plain->typePower == engine::TypePower::POWER_UP_SWAP)
        return tasks.make<SwapTwoPowerupTask>(EntityLabels::SwapTwoPowerupTask, plain);
    const PackageKind* kind = PackageKind::of(*plain);
    return kind ? tasks.make<ActionPackageTask>(kind->label, plain, *kind) : nullptr;
}

}  // namespace level
