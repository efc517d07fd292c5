/*
 * Decides how each kind of package is shown. A table leads from a package's type, and its match
 * shape or power, to a task label, a way to handle scores and a layout function; PackageKind::of
 * searches it. A layout function gets the ActionPackageTask, puts effects into its timeline and
 * hands the units to handleAction, each with a time. Shared helpers find the cursor and spread the
 * units, all at once or by distance. Some layouts split a unit's parts, so that actions come first
 * and chains later.
 */
#include "level/tasks/PackageKind.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "level/core/EffectConfigs.h"
#include "level/tasks/ActionPackageTask.h"

namespace level {

using engine::PVector2;
using engine::TypeActionPackage;
using engine::TypeMatchShape;
using engine::TypePower;
using platform::Vec2;

namespace {

using Task = ActionPackageTask;

// Starts at time 0 of the task's timeline; an effect that must begin later has to be inserted
// directly.
void showEffect(const Task& task, int label, Vec2 position, const EffectLook& look = {}) {
    task.timeline().insert(0, task.context().presentation.effect(label, position, look));
}

Vec2 positionOf(const Task& task, PVector2 cell) { return task.context().models.field.grid.position(cell); }

// Where a booster, a combination or a power-up went off, and what stood there.
struct Cursor {
    PVector2 cell;
    int color = 0;
    TypePower power = TypePower::NO_POWER;
};

// The cursor's element is read first, then the package unit it points to, which overrides cell and
// colour. The power comes from the element alone. Without a cursor at this index the defaults come
// back, so callers need no check of their own.
Cursor cursorOf(const Task& task, std::size_t index = 0) {
    const engine::Package& package = *task.package();
    Cursor found;
    if (index >= package.cursorsUnits.size()) return found;
    const engine::CursorUnit& cursor = package.cursorsUnits[index];
    if (cursor.element)
        found = {cursor.element->position.value_or(PVector2()), cursor.element->color, cursor.element->power};
    // A negative index means that the cursor points to no unit.
    if (cursor.packageUnit < 0) return found;
    const engine::ActionUnit& unit = package.packageUnits[std::size_t(cursor.packageUnit)];
    found.cell = unit.getPosition().value_or(found.cell);
    found.color = unit.color;
    return found;
}

// The colour that a super booster clears: that of the first cell it hits.
int superColorOf(const Task& task) {
    // With one unit or none there is no such cell, and the cursor's colour has to do.
    return task.unitsCount() > 1 ? task.package()->packageUnits[1].color : cursorOf(task).color;
}

// From the cursor outwards: the cursor's own cell has a time of its own, the others go from the nearest to the
// farthest.
void layOutByDistance(Task& task, AnimationTimeline& timeline, float atCursor, float from, float to,
                      int parts = Task::Full) {
    const PVector2 center = cursorOf(task).cell;
    // Measured between positions on the stage, not in cells. A unit without a position counts as
    // standing at the cursor, at distance 0.
    auto distanceOf = [&](std::size_t k) {
        const PVector2 cell = task.package()->packageUnits[k].getPosition().value_or(center);
        return (positionOf(task, cell) - positionOf(task, center)).length();
    };
    float farthest = 0;
    for (std::size_t k = 0; k < task.unitsCount(); ++k) farthest = std::max(farthest, distanceOf(k));
    for (std::size_t k = 0; k < task.unitsCount(); ++k) {
        const float distance = distanceOf(k);
        // The test for 0 also prevents a division by zero, for farthest is 0 only when all
        // distances are. If the farthest is 4 away, a unit at 2 gets the share 0.5 between the two
        // times and one at 1 gets 0.25, so even the nearest goes a little after from.
        const float atTime = distance == 0 ? atCursor : platform::mix(from, to, distance / farthest);
        task.handleAction(timeline, atTime, unitOf(task.package(), k), parts);
    }
}

// No parts are named, so handleAction falls back on its default for them.
void layOutAll(Task& task, float atTime) {
    for (std::size_t k = 0; k < task.unitsCount(); ++k)
        task.handleAction(task.timeline(), atTime, unitOf(task.package(), k));
}

void atOnce(Task& task) { layOutAll(task, 0); }

// A line booster sweeps outwards in both directions.
void hvBooster(Task& task) {
    const bool isHorizontal = task.package()->typePower == TypePower::BOOSTER_LINE_HOR;
    const Cursor cursor = cursorOf(task);
    showEffect(task, EntityLabels::HVBoosterActivationEffect, positionOf(task, cursor.cell),
               {.color = cursor.color, .isHorizontal = isHorizontal});
    for (std::size_t k = 0; k < task.unitsCount(); ++k) {
        const PVector2 offset = task.package()->packageUnits[k].offsetPosition.value_or(PVector2());
        // Only the offset along the line counts, and without its sign: cells at -3 and 3 both go
        // after three delays. A missing offset counts as 0 and goes at once.
        const int distance = std::abs(isHorizontal ? offset.j : offset.i);
        task.handleAction(task.timeline(), float(distance) * EffectConfigs::hvBoosterActivationActionDelayTime,
                          unitOf(task.package(), k));
    }
}

void bomb(Task& task, bool isLarge) {
    const Cursor cursor = cursorOf(task);
    showEffect(task, EntityLabels::BBoosterActivationEffect, positionOf(task, cursor.cell),
               {.color = cursor.color, .isLarge = isLarge});
    // The effect starts at 0 and the cells wait for its action time, the same for both sizes.
    layOutAll(task, EffectConfigs::bBoosterActivationActionTime);
}
void bBooster(Task& task) { bomb(task, false); }
void bbCombo(Task& task) { bomb(task, true); }

void sBooster(Task& task) {
    showEffect(task, EntityLabels::SBoosterActivationEffect, positionOf(task, cursorOf(task).cell),
               {.color = superColorOf(task)});
    // The cursor's own cell goes at 0, the farthest at 0.43.
    layOutByDistance(task, task.timeline(), 0, 0, 0.43f);
}

// One line each way, whatever the two boosters were.
void hvhvCombo(Task& task) {
    const Cursor first = cursorOf(task), second = cursorOf(task, 1);
    // The first booster alone sets the directions, and the second line takes the other one. Two
    // horizontal boosters thus still make a cross.
    const bool isHorizontal = first.power == TypePower::BOOSTER_LINE_HOR;
    // Both lines run through the first cursor's cell, each in the colour of its own booster.
    for (auto [color, horizontal] : {std::pair(first.color, isHorizontal), std::pair(second.color, !isHorizontal)})
        showEffect(task, EntityLabels::HVBoosterActivationEffect, positionOf(task, first.cell),
                   {.color = color, .isHorizontal = horizontal});
    layOutAll(task, EffectConfigs::hvBoosterActivationActionTime);
}

// A line and a bomb: up to three lines side by side, those that hit something.
void hvbCombo(Task& task) {
    const Cursor first = cursorOf(task), second = cursorOf(task, 1);
    // The two can come in either order. When the first is not the bomb, the second is taken for
    // it.
    const bool isBombFirst = first.power == TypePower::BOOSTER_BOMB_3x3;
    const Cursor& line = isBombFirst ? second : first;
    const Cursor& bomb = isBombFirst ? first : second;
    const bool isHorizontal = line.power == TypePower::BOOSTER_LINE_HOR;
    showEffect(task, EntityLabels::BBoosterActivationEffect, positionOf(task, first.cell), {.color = bomb.color});
    for (int side : {-1, 0, 1}) {
        // Lines side by side differ in i when they are horizontal and in j when they are vertical.
        // With a horizontal line and the first cell at (4, 2), the rows 3, 4 and 5 are tried.
        const PVector2 cell = first.cell + (isHorizontal ? PVector2{side, 0} : PVector2{0, side});
        auto isHit = [&](const engine::ActionUnit& unit) {
            const std::optional<PVector2> hit = unit.getPosition();
            return hit && (isHorizontal ? hit->i == cell.i : hit->j == cell.j);
        };
        // The middle line is shown in any case. A side line needs a unit in it, so one beyond the
        // edge, where no unit stands, gets no effect.
        if (side == 0 || std::ranges::any_of(task.package()->packageUnits, isHit))
            showEffect(task, EntityLabels::HVBoosterActivationEffect, positionOf(task, cell),
                       {.color = line.color, .isHorizontal = isHorizontal});
    }
    // The cells wait for the bomb's action time, not for that of the lines.
    layOutAll(task, EffectConfigs::bBoosterActivationActionTime);
}

// A super booster with another: all are turned into boosters first, and then go off one after the other.
void hvbsCombo(Task& task) {
    showEffect(task, EntityLabels::SBoosterActivationEffect, positionOf(task, cursorOf(task).cell),
               {.color = superColorOf(task)});
    // Kept apart from the task's timeline at first, so that its own length can be measured.
    const TimelinePtr actions = task.context().animationManager.timeline();
    layOutByDistance(task, *actions, 0.1f, 0.04f, 0.46f, Task::Action | Task::Scores);
    // The chains wait for the real end of the actions, which may lie after 0.46, since what
    // handleAction inserts has a length too. If the actions last 0.9, unit 0 sets off its chain at
    // 0.9 and unit 5 at 1.0.
    const float chains = actions->totalDuration();
    task.timeline().insert(0, actions);
    for (std::size_t k = 0; k < task.unitsCount(); ++k)
        task.handleAction(task.timeline(), chains + 0.02f * float(k), unitOf(task.package(), k), Task::Chain);
}

// The effect shows the two boosters as they draw together, so the pieces themselves go at once. The second has given
// its power away: it is a jewel without a colour now.
void ssCombo(Task& task) {
    const PVector2 first = cursorOf(task).cell;
    for (const engine::ActionUnit& unit : task.package()->packageUnits) {
        if (!unit.element || unit.element->type() != engine::TypeElement::JEWEL || unit.element->color != 0) continue;
        // A colourless jewel that still has a power is hidden only in the first cursor's cell; one
        // without a power is hidden wherever it stands.
        if (unit.element->power != TypePower::NO_POWER && unit.element->position != first) continue;
        // The actor is looked up when the callback runs, and it may be gone by then.
        task.timeline().insertCallback(0, [&context = task.context(), id = unit.element->id] {
            if (DisplayActor* booster = context.presentation.element(id)) booster->object().setActive(false);
        });
    }
    showEffect(task, EntityLabels::SSComboActivationEffect, positionOf(task, cursorOf(task).cell));
    // The units wait for the effect: the cursor's cell goes at 0.3 and the farthest at 0.76.
    layOutByDistance(task, task.timeline(), 0.3f, 0.4f, 0.76f);
}

// The moves that are left become boosters, one after the other, and then these go off.
void fireworks(Task& task) {
    GameContext& context = task.context();
    const TimelinePtr conversions = context.animationManager.timeline();
    for (std::size_t k = 0; k < task.unitsCount(); ++k) {
        const float atTime = float(k) * EffectConfigs::fireworksActionPerItemDelay;
        task.handleAction(*conversions, atTime, unitOf(task.package(), k), Task::Action | Task::Scores);
        // The counter of moves drops by one as each unit's conversion begins, in step with what is
        // seen.
        conversions->insertCallback(
            atTime, [&context] { context.progress.changePlayerMoves(-1, MovesChangeType::BoosterConversion); });
    }
    // The chains may begin before the conversions have ended, by an eighth of a second for each
    // unit: 8 units and 3 seconds of conversions give 2. The lower bound keeps many units with a
    // short timeline from giving a negative time.
    const float chains = std::max(conversions->totalDuration() - 0.125f * float(task.unitsCount()), 0.0f);
    task.timeline().insert(0, conversions);
    for (std::size_t k = 0; k < task.unitsCount(); ++k)
        task.handleAction(task.timeline(), chains + float(k) * EffectConfigs::fireworksChainPerItemDelay,
                          unitOf(task.package(), k), Task::Chain);
}

// Only the action is played, with neither scores nor chains, which fits the scores handling of
// none in the table.
void placedBoosters(Task& task) {
    for (std::size_t k = 0; k < task.unitsCount(); ++k)
        task.handleAction(task.timeline(), float(k) * EffectConfigs::placeBoostersActionPerItemDelay,
                          unitOf(task.package(), k), Task::Action);
}

void removeOnePowerup(Task& task) {
    if (task.unitsCount() == 0) return;
    const UnitPtr unit = unitOf(task.package(), 0);
    showEffect(task, EntityLabels::RemoveOnePowerupEffect, positionOf(task, unit->getPosition().value_or(PVector2())),
               {.color = unit->color});
    task.handleAction(task.timeline(), EffectConfigs::removeOnePowerupActionTime, unit);
}

// The power-up's actor travels along the line, from beside it to beyond it, and each cell goes as it passes.
void removeLinePowerup(Task& task) {
    // The first unit is read below to find the line, so an empty package has to leave here.
    if (task.unitsCount() == 0) return;
    const bool isHorizontal = task.package()->typePower == TypePower::POWER_UP_LINE_HOR;
    const RectGrid& grid = task.context().models.field.grid;
    const PVector2 line = task.package()->packageUnits[0].getPosition().value_or(PVector2());
    const int length = isHorizontal ? grid.colsCount() : grid.rowsCount();
    // Also used with indices outside the field: -1 lies one cell before the line and length one
    // cell beyond it.
    auto at = [&](int index) {
        return grid.position(isHorizontal ? PVector2{line.i, index} : PVector2{index, line.j});
    };

    constexpr float start = EffectConfigs::removeLinePowerupMoveStartDelayTime;
    Presentation& presentation = task.context().presentation;
    const auto effect = presentation.removeLinePowerupEffect(at(-1), isHorizontal);
    task.timeline().insert(0, effect);
    // Without an actor there is no movement to show, but the cells still go at their times.
    if (DisplayActor* actor = effect->effectActor())
        task.timeline().insert(start, presentation.removeLinePowerupMoveAnimation(*actor, at(length)));
    // Hiding begins 0.2 before the move ends, while the actor is still on its way.
    task.timeline().insertCallback(start + EffectConfigs::removeLinePowerupMoveTime - 0.2f,
                                   [effect] { effect->playHide(); });

    // From -1 to length the actor crosses length + 1 cells. If 8 cells were crossed in 0.9, a step
    // would be 0.1, and cell 3 would go 0.3 after the start, plus the action delay.
    const float step = EffectConfigs::removeLinePowerupMoveTime / float(length + 1);
    for (std::size_t k = 0; k < task.unitsCount(); ++k) {
        // A unit without a position is treated as if it stood in the first unit's cell.
        const PVector2 cell = task.package()->packageUnits[k].getPosition().value_or(line);
        task.handleAction(
            task.timeline(),
            step * float(isHorizontal ? cell.j : cell.i) + start + EffectConfigs::removeLinePowerupActionDelayTime,
            unitOf(task.package(), k));
    }
}

void remove3Group3x3Powerup(Task& task) {
    float atTime = 0;
    for (const std::vector<const engine::ActionUnit*>& area : task.package()->glimmerdewParts()) {
        // An empty area takes up no interval, and it would divide by zero below.
        if (area.empty()) continue;
        Vec2 center;
        for (const engine::ActionUnit* unit : area)
            center += positionOf(task, unit->getPosition().value_or(PVector2()));
        // The effect stands at the mean of the units' positions, which need not be the middle of a
        // cell.
        task.timeline().insert(atTime, task.context().presentation.effect(EntityLabels::Remove3Group3x3PowerupEffect,
                                                                          center / float(area.size()), {}));
        for (const engine::ActionUnit* unit : area)
            task.handleAction(task.timeline(), atTime + EffectConfigs::remove3Group3x3PowerupActionTime,
                              UnitPtr(task.package(), unit));
        // The next area that has units starts one interval later, whether this one has finished or
        // not.
        atTime += EffectConfigs::remove3Group3x3PowerupInterval;
    }
}

// A shape of a match or a power, or all from one to another.
struct Range {
    // The default takes values from 0 to 255, for rows where the type alone decides.
    int from = 0, to = 255;

    constexpr Range() = default;
    // Not explicit, so that a row can name a single shape or power and have it turned into a
    // range.
    constexpr Range(auto only) : Range(only, only) {}
    // Both ends belong to the range, and they are compared as numbers. The order of the enum's
    // values therefore matters: with from above to, nothing fits.
    constexpr Range(auto from, auto to) : from(int(from)), to(int(to)) {}
    constexpr bool contains(auto value) const { return int(value) >= from && int(value) <= to; }
};

constexpr auto none = PackageScoresHandlingType::None;
constexpr auto matchCenter = PackageScoresHandlingType::MatchCenter;
constexpr auto unitCenter = PackageScoresHandlingType::UnitCenter;

using enum TypeActionPackage;
using enum TypeMatchShape;
using enum TypePower;

// clang-format off
const struct {
    TypeActionPackage type;
    Range which;  // shape of a match, power of anything else
    // Callers get pointers to this, so the rows must stay where they are as long as the program
    // runs.
    PackageKind kind;
} rows[] = {
    {MATCH, MASK_MATCH3, {EntityLabels::Match3Task, matchCenter, atOnce}},
    {MATCH, {MASK_MATCH4_HOR, MASK_MATCH4_VER}, {EntityLabels::Match4Task, matchCenter, atOnce}},
    {MATCH, {MASK_MATCH5_HOR, MASK_MATCH5_VER}, {EntityLabels::Match5Task, matchCenter, atOnce}},
    {MATCH, {MASK_T, MASK_L}, {EntityLabels::MatchLTTask, matchCenter, atOnce}},

    {BOOSTER, {BOOSTER_LINE_VER, BOOSTER_LINE_HOR}, {EntityLabels::HVBoosterTask, unitCenter, hvBooster}},
    {BOOSTER, BOOSTER_BOMB_3x3, {EntityLabels::BBoosterTask, unitCenter, bBooster}},
    {BOOSTER, BOOSTER_SUPER, {EntityLabels::SBoosterTask, unitCenter, sBooster}},

    {BOOSTER_COMBO, COMBO_CROSS_LINE, {EntityLabels::HVHVComboTask, unitCenter, hvhvCombo}},
    {BOOSTER_COMBO, {COMBO_LINE_3_HOR, COMBO_LINE_3_VER}, {EntityLabels::HVBComboTask, unitCenter, hvbCombo}},
    {BOOSTER_COMBO, {COMBO_BOMB_6x5, COMBO_BOMB_5x6}, {EntityLabels::BBComboTask, unitCenter, bbCombo}},
    {BOOSTER_COMBO, COMBO_SUPER_LINES, {EntityLabels::HVSComboTask, unitCenter, hvbsCombo}},
    {BOOSTER_COMBO, COMBO_SUPER_BOMB, {EntityLabels::BSComboTask, unitCenter, hvbsCombo}},
    {BOOSTER_COMBO, COMBO_SUPER_DUPER, {EntityLabels::SSComboTask, unitCenter, ssCombo}},

    {POWER_UP, POWER_UP_REMOVE_ONE, {EntityLabels::RemoveOnePowerupTask, unitCenter, removeOnePowerup}},
    {POWER_UP, {POWER_UP_LINE_HOR, POWER_UP_LINE_VER}, {EntityLabels::RemoveLinePowerupTask, unitCenter, removeLinePowerup}},
    {POWER_UP, POWER_UP_AREA_3, {EntityLabels::Remove3Group3x3PowerupTask, unitCenter, remove3Group3x3Powerup}},

    {FIREWORKS, {}, {EntityLabels::FireworksTask, unitCenter, fireworks}},
    {PLAGUE_GROW, {}, {EntityLabels::PlagueGrowTask, unitCenter, atOnce}},
    {GRAB_BOOTS, {}, {EntityLabels::BottomRowTask, unitCenter, atOnce}},
    {PLACE_BOOSTERS, {}, {EntityLabels::PlaceBoostersTask, none, placedBoosters}},
};
// clang-format on

}  // namespace

// The first row that fits wins, so where ranges overlap their order decides. The pointer leads
// into the static table, and the caller neither owns nor frees it.
const PackageKind* PackageKind::of(const engine::Package& package) {
    for (const auto& [type, which, kind] : rows)
        if (package.typePackage == type &&
            (type == MATCH ? which.contains(package.typeMatch) : which.contains(package.typePower)))
            return &kind;
    // No row fits; HandlePackagesTask then makes no task for the package and logs an error.
    return nullptr;
}

}  // namespace level
