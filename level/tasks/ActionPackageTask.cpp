#include "level/tasks/ActionPackageTask.h"

#include <optional>

namespace level {

using engine::TypeModified;

void ActionPackageTask::run() {
    _context.events.packageHandlingStartedSignal.dispatch(_package);
    if (!isActive()) return;
    _timeline = _context.animationManager.timeline();
    _kind.layOut(*this);
    const bool isForAll = _kind.scores == PackageScoresHandlingType::MatchCenter ||
                          _kind.scores == PackageScoresHandlingType::CursorCenter;
    if (const int score = _package->totalScore(); isForAll && score != 0)
        _timeline->insert(
            0, _context.presentation.animateScoresAction(_package, _kind.scores, [&context = _context, score] {
                context.progress.changePlayerScores(score);
            }));
    _context.animationManager.start(_timeline);
}

void ActionPackageTask::handleAction(AnimationTimeline& timeline, float atTime, const UnitPtr& unit, int parts) const {
    GameContext& context = _context;
    if (parts & Action) {
        const std::optional<engine::ActionUnitSub>& floor = unit->actionSubstrate;
        if (floor && floor->substrate && floor->typeModified != TypeModified::NO_MODIFIED)
            timeline.insert(atTime, context.presentation.animateSubstrateAction(
                                        unit, report([&context, unit] {
                                            context.progress.updateTargetFloorsProgress(*unit->actionSubstrate);
                                        })));
        handleElementAction(timeline, atTime, unit);
        for (const engine::ActionUnit& impact : unit->impactItems)
            handleAction(timeline, atTime, UnitPtr(unit, &impact));
    }
    if (parts & Chain && unit->chain)
        timeline.insertCallback(
            atTime, report([&context, unit] { context.models.handling.handlingPackages.emplace_back(chainOf(unit)); }));
    if (parts & Scores && _kind.scores == PackageScoresHandlingType::UnitCenter && unit->score() != 0)
        timeline.insert(atTime, context.presentation.animateScoresAction(
                                    unit, [&context, unit] { context.progress.changePlayerScores(unit->score()); }));
}

void ActionPackageTask::handleElementAction(AnimationTimeline& timeline, float atTime, const UnitPtr& unit) const {
    Presentation::Callback handled =
        report([&context = _context, unit] { context.progress.updateTargetElementsProgress(*unit); });
    switch (unit->typeModified) {
        case TypeModified::CREATE:
        case TypeModified::UPDATE:
        case TypeModified::UPDATE_POWER:
        case TypeModified::UPDATE_PROPERTY:
        case TypeModified::UPDATE_PROPERTY_LAYER:
        case TypeModified::DELETE:
            timeline.insert(atTime, _context.presentation.animateElementAction(unit, std::move(handled)));
            break;
        default: timeline.insertCallback(atTime, std::move(handled));  // there is nothing to see
    }
}

// Effects go on when the task is over, so their callbacks hold the count and not the task.
Presentation::Callback ActionPackageTask::report(std::function<void()> action) const {
    ++*_reports;
    return [reports = _reports, action = std::move(action)] {
        action();
        --*reports;
    };
}

void ActionPackageTask::release() {
    _package = nullptr;
    _timeline = nullptr;
    GameTask::release();
}

}  // namespace level
