#pragma once

#include <functional>
#include <memory>

#include "level/core/GameContext.h"
#include "level/tasks/PackageKind.h"

namespace level {

// Plays one package: a match, a booster, a power-up. It is done when every cell has reported that it is, which is long
// before the last effect has faded.
class ActionPackageTask : public GameTask {
public:
    ActionPackageTask(GameContext& context, PackagePtr package, const PackageKind& kind)
        : GameTask(context), _package(std::move(package)), _kind(kind) {}

    // --- for those who lay it out in time

    enum Parts { Action = 1, Chain = 2, Scores = 4, Full = Action | Chain | Scores };

    GameContext& context() const { return _context; }
    const PackagePtr& package() const { return _package; }
    AnimationTimeline& timeline() const { return *_timeline; }
    std::size_t unitsCount() const { return _package->packageUnits.size(); }

    // Puts a unit into a timeline. Action: what happens to its floor, its element and those beside that felt it. Chain:
    // what it set off is played next.
    void handleAction(AnimationTimeline& timeline, float atTime, const UnitPtr& unit, int parts = Full) const;

protected:
    void run() override;
    bool checkCompletion() const override { return *_reports == 0; }
    void complete() override { _context.events.packageHandlingSuccessSignal.dispatch(_package); }
    void release() override;

private:
    void handleElementAction(AnimationTimeline& timeline, float atTime, const UnitPtr& unit) const;
    Presentation::Callback report(std::function<void()> action) const;

    PackagePtr _package;
    const PackageKind& _kind;
    TimelinePtr _timeline;
    std::shared_ptr<int> _reports = std::make_shared<int>(0);  // that are still to come
};

// Puts the boosters on the field that the player brings along.
class PlaceBoostersTask : public ActionPackageTask {
public:
    PlaceBoostersTask(GameContext& context, const PackagePtr& package)
        : ActionPackageTask(context, package, *PackageKind::of(*package)) {}

protected:
    void complete() override { _context.events.placeBoostersHandlingSuccessSignal.dispatch(); }
};

}  // namespace level
