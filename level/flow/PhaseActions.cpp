/*
 * Starts the tasks that carry a turn through the engine, and those that take over its results. The
 * process methods build an engine phase and hand it to one common helper, while the handle methods
 * give finished instructions or packages straight to a task. All of them return nothing, so a
 * caller must learn the outcome by another way.
 */
#include "level/flow/GameActions.h"
#include "level/tasks/ActionPackageTask.h"
#include "level/tasks/FillTask.h"
#include "level/tasks/HandlePackagesTask.h"
#include "level/tasks/ProcessPacketTask.h"
#include "level/tasks/ShuffleTask.h"

namespace level {

// The phase is taken by value and moved on, so callers can pass a temporary. They read useThread
// from the configuration at each call, and a changed setting counts from the next phase on.
void GameActions::process(int label, CoreProviderService::Phase phase, bool useThread) {
    _context.taskManager.start<ProcessPacketTask>(label, std::move(phase), useThread);
}

void GameActions::processFill() {
    process(EntityLabels::ProcessFillPacketTask, phases::fill(), _context.taskConfigs.processFillTaskUseThread);
}

void GameActions::processMatches() {
    process(EntityLabels::ProcessMatchesPacketTask, phases::matches(),
            _context.taskConfigs.processMatchesTaskUseThread);
}

void GameActions::processBoosters() {
    process(EntityLabels::ProcessBoostersPacketTask, phases::boosters(),
            _context.taskConfigs.processBoostersTaskUseThread);
}

void GameActions::processFireworks() {
    process(EntityLabels::ProcessFireworksPacketTask, phases::fireworks(),
            _context.taskConfigs.processFireworksTaskUseThread);
}

// Here the phase is built from the caller's data, as in processInput. The other phases take no
// arguments.
void GameActions::processPlaceBoosters(const BoostersToPlace& boostersToPlace) {
    process(EntityLabels::ProcessPlaceBoostersPacketTask, phases::placeBoosters(boostersToPlace),
            _context.taskConfigs.processPlaceBoostersTaskUseThread);
}

void GameActions::processInput(const CoreInput& input) {
    process(EntityLabels::ProcessInputPacketTask, phases::input(input), _context.taskConfigs.processInputTaskUseThread);
}

void GameActions::processPossibleSteps() {
    process(EntityLabels::ProcessPossibleStepsPacketTask, phases::possibleSteps(),
            _context.taskConfigs.processPossibleStepsTaskUseThread);
}

void GameActions::processShuffle() {
    process(EntityLabels::ProcessShufflePacketTask, phases::shuffle(),
            _context.taskConfigs.processShuffleTaskUseThread);
}

// Handling goes past process: there is no phase and no thread setting, just the data and a label.
void GameActions::handleFill(const FillInstructions& fillInstructions) {
    _context.taskManager.start<FillTask>(EntityLabels::FillTask, fillInstructions);
}

void GameActions::handleShuffle(const ShuffleElements& elements) {
    _context.taskManager.start<ShuffleTask>(EntityLabels::ShuffleTask, elements);
}

void GameActions::handlePlaceBoosters(const PackagePtr& package) {
    _context.taskManager.start<PlaceBoostersTask>(EntityLabels::PlaceBoostersTask, package);
}

void GameActions::handlePackages(const PackageList& packages) {
    _context.taskManager.start<HandlePackagesTask>(EntityLabels::HandlePackagesTask, packages);
}

}  // namespace level
