#pragma once

#include <memory>

#include "level/core/GameContext.h"

namespace level {

// Plays what a phase of the engine did: one package a frame, and those that they set off after them. It is done when
// all of them are.
class HandlePackagesTask : public GameTask {
public:
    HandlePackagesTask(GameContext& context, const PackageList& packages);

protected:
    void tickEnter(float deltaTime) override;
    bool checkCompletion() const override { return _playing == 0 && _context.models.handling.handlingPackages.empty(); }
    void complete() override { _context.events.packagesHandlingSuccessSignal.dispatch(); }

private:
    std::shared_ptr<GameTask> makeTask(const AnyPackage& package) const;

    int _playing = 0;
};

}  // namespace level
