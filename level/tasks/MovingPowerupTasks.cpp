/*
 * Plays the shuffle and the swap. Both announce their package, build one timeline from its units
 * and hand it to play. The shuffle sends the elements' own actors along computed paths, while the
 * swap has effects carry them, steered by callbacks at fixed times. A listener to the start signal
 * may end the task, so both look at isActive before they go on.
 */
#include "level/tasks/MovingPowerupTasks.h"

#include <cmath>
#include <numbers>

#include "level/core/EffectConfigs.h"
#include "level/core/SortingLayers.h"

namespace level {

using platform::Vec2;

void ShufflePowerupTask::run() {
    _context.events.packageHandlingStartedSignal.dispatch(_package);
    if (!isActive()) return;
    Presentation& presentation = _context.presentation;
    const RectGrid& grid = _context.models.field.grid;
    const TimelinePtr timeline = _context.animationManager.timeline();
    for (const engine::ShuffleUnit& unit : _package->units) {
        DisplayActor* view = presentation.element(unit.gElementA.id);
        if (!view) continue;
        // An animation still running on this actor could pull against the path.
        _context.animationManager.stopByTargetId(view->id());
        if (!isActive()) return;
        setDepth(view, SortingLayers::caseShuffleAnimation);
        timeline->insert(EffectConfigs::shufflePowerupStartTime,
                         presentation.shuffleMovePathAnimation(
                             *view, path(grid.position(unit.startPos), grid.position(unit.finishPos))));
    }
    timeline->insert(0, presentation.effect(EntityLabels::ShufflePowerupEffect, {}, {}));
    play(timeline);
}

// The middle is the origin. Each half circle gives points at 45, 90 and 135 degrees and then its
// end, eight in all without the start. From (4, 0) the first half goes by (3.41, 1.41), (2, 2) and
// (0.59, 1.41) to (0, 0).
std::vector<Vec2> ShufflePowerupTask::path(Vec2 from, Vec2 to) {
    std::vector<Vec2> points;
    for (auto [start, end] : {std::pair(from, Vec2()), std::pair(Vec2(), to)}) {
        const Vec2 center = (start + end) / 2, arm = start - center;
        for (int i = 1; i <= 3; ++i) {
            const float angle = std::numbers::pi_v<float> * float(i) / 4;
            const float c = std::cos(angle), s = std::sin(angle);
            points.push_back(center + Vec2(arm.x * c - arm.y * s, arm.x * s + arm.y * c));
        }
        // The end is added as it is, not rotated, so rounding can't shift the final cell.
        points.push_back(end);
    }
    return points;
}

void ShufflePowerupTask::release() {
    if (_package)
        for (const engine::ShuffleUnit& unit : _package->units)
            setDepth(_context.presentation.element(unit.gElementA.id), SortingLayers::defaultLayer);
    // Let go of only now, since the units were needed to put the depths back. A second release
    // finds null and skips the loop.
    _package = nullptr;
    TimelineTask::release();
}

void SwapTwoPowerupTask::run() {
    _context.events.packageHandlingStartedSignal.dispatch(_package);
    if (!isActive()) return;
    Presentation& presentation = _context.presentation;
    const RectGrid& grid = _context.models.field.grid;
    const TimelinePtr timeline = _context.animationManager.timeline();
    const std::vector<engine::ActionUnit>& units = _package->packageUnits;
    // With fewer than two units no effect is made, and the timeline is played empty.
    for (std::size_t i = 0; units.size() > 1 && i < 2; ++i) {
        // Each element still stands where the other one belongs now.
        const engine::GElement& element = *units[i].element;
        // For i = 0 the effect starts at unit 1's position and ends at that of unit 0. Both units
        // need an element with a position.
        const Vec2 from = grid.position(*units[1 - i].element->position), to = grid.position(*element.position);
        const auto effect = presentation.swapTwoPowerupEffect(from);
        timeline->insert(0, effect);
        // The view is looked up by id when the callback runs, not when the timeline is built.
        timeline->insertCallback(EffectConfigs::swapTwoPowerupGetTime, [&presentation, effect, id = element.id] {
            effect->setTarget(presentation.element(id));
        });
        timeline->insertCallback(EffectConfigs::swapTwoPowerupHideTime, [effect, to] {
            if (DisplayActor* actor = effect->effectActor()) actor->object().setPosition(to);
        });
        timeline->insertCallback(EffectConfigs::swapTwoPowerupPutTime, [effect] { effect->resetTarget(); });
    }
    play(timeline);
}

}  // namespace level
