/*
 * Records the state, the control and the progress of the goals in the models, and tells listeners
 * of each change. The models are written before the signals go out, so a listener reads the new
 * values. The goal check compares the engine's answer with the cached one, and that decides
 * whether an end is announced or played out. The progress commands count units towards the goals
 * and stay silent once a goal is complete.
 */
#include "level/flow/StateCommands.h"

#include <optional>

namespace level {

using engine::LevelState;
using engine::TrSetting;
using engine::TypeElement;
using engine::TypeModified;

// Initialized and Released return before the core loop is asked for its target. The later tests
// look at the parameter, because a listener may have changed the model by then.
void ChangeGameStateCommand::execute(GameStateType state) const {
    _models.gameState.state = state;
    if (state == GameStateType::Initialized) return _events.gameInitializedSignal.dispatch();
    if (state == GameStateType::Released) return _events.gameReleasedSignal.dispatch();
    const engine::Target target = _context.core.loop().target();
    if (state == GameStateType::Started) _events.gameStartedSignal.dispatch(target, _models.gameState.isContinue);
    if (state == GameStateType::Finished) _events.gameFinishedSignal.dispatch(target);
}

void ChangeGameControlCommand::execute(GameControlType control) const {
    _models.gameState.control = control;
    _events.gameControlChangedSignal.dispatch(control);
}

void CheckGameTargetStateCommand::execute() const {
    if (_models.gameState.state != GameStateType::Started) return;
    const engine::Target target = _context.core.loop().target();
    const LevelState state = _context.core.loop().isLevelComplete();
    // The new state is cached before any signal. A listener that asks for another check from
    // inside one is thus taken as the second look.
    const LevelState previous = std::exchange(_models.gameCache.targetState, state);
    const bool isChanged = state != previous;
    // Copied, so that the signals below carry the packages of this check even if a listener
    // changes the process model.
    const PackageList packages = _models.coreProcess.packages;
    const auto isOn = _context.thisPlay();

    _events.gameTargetStateCheckedSignal.dispatch(target);
    if (!isOn()) return;
    switch (state) {
        case LevelState::FIREWORK:
        case LevelState::COMPLETE: {
            if (state == LevelState::FIREWORK) _models.gameState.needFireworks = true;
            // From STILL_PLAYING to FIREWORK is changed and announced, so just the completed
            // signal goes out. A second look at FIREWORK is unchanged and sends the success
            // completion. From FIREWORK to COMPLETE is changed but not announced, so both signals
            // go out in one look.
            const bool isAnnounced = isChanged && previous != LevelState::FIREWORK;
            if (isAnnounced) _models.gameState.turnLoop = TurnLoopType::AwaitingTargetCheck;
            if (isChanged) _events.gameTargetCompletedSignal.dispatch(target, state);
            if (!isAnnounced && isOn()) _events.gameSuccessCompletionSignal.dispatch(packages);
            return;
        }
        case LevelState::STILL_PLAYING: return _events.gameStillPlayingSignal.dispatch(packages);
        case LevelState::FAIL:
        case LevelState::NO_MORE_MOVES:
            if (isChanged) _events.gameTargetFailedSignal.dispatch(target, state);
            // The flag is false at the look that found the failure and true at later ones.
            if (isOn()) _events.gameFailureCompletionSignal.dispatch(packages, !isChanged);
            return;
        case LevelState::NO_STATE: return;
    }
}

// Without a score goal, or with a complete one, points are neither added nor reported.
void UpdateTargetScoresProgressCommand::execute(int deltaCount) const {
    std::optional<TrSetting>& progress = _models.gameProgress.targetScoresProgress;
    if (!progress || progress->complete) return;
    progress->setCollected(progress->collected + deltaCount);
    _events.targetScoresProgressChangedSignal.dispatch(deltaCount, TrSetting(*progress));
}

// Each DELETE or UPDATE of a floor counts one, so a floor that is first updated and then deleted
// adds two.
void UpdateTargetFloorsProgressCommand::execute(const engine::ActionUnitSub& packageUnitSubstrate) const {
    std::optional<TrSetting>& progress = _models.gameProgress.targetFloorsProgress;
    const TypeModified modified = packageUnitSubstrate.typeModified;
    if (!progress || progress->complete || !packageUnitSubstrate.substrate) return;
    if (modified != TypeModified::DELETE && modified != TypeModified::UPDATE) return;
    progress->setCollected(progress->collected + 1);
    _events.targetFloorsProgressChangedSignal.dispatch(*packageUnitSubstrate.substrate, TrSetting(*progress));
}

namespace {

// Collectables count whenever they leave, the others only when the engine says so.
bool isCounted(const engine::ActionUnit& unit, TypeElement type) {
    switch (type) {
        case TypeElement::GRAB:
        case TypeElement::GRAB_1:
        case TypeElement::GRAB_2:
        case TypeElement::GRAB_3: return true;
        case TypeElement::JEWEL:
        case TypeElement::MOSSBEARDS:
        case TypeElement::STONE:
        case TypeElement::STOPPER: return unit.isChangeRecipeTarget;
        // A type that is not listed does not count, even if a goal names it.
        default: return false;
    }
}

}  // namespace

void UpdateTargetElementsProgressCommand::execute(const engine::ActionUnit& packageUnit) const {
    // lastState goes before element when both are there. Type and colour for the match below come
    // from whichever was taken.
    const std::optional<engine::GElement>& element =
        packageUnit.lastState ? packageUnit.lastState : packageUnit.element;
    if (packageUnit.typeModified != TypeModified::DELETE || !element) return;
    if (!isCounted(packageUnit, element->type())) return;
    for (TrSetting& setting : _models.gameProgress.targetElementsProgress) {
        if (!setting.component || setting.component->typeElement != element->type() ||
            setting.component->color != element->color)
            continue;
        // The first goal with this type and colour decides. If it is complete, the search ends
        // without trying a later one.
        if (setting.complete) return;
        setting.setCollected(setting.collected + 1);
        // Leaving the loop here counts a unit once, and keeps the loop from going on over a list
        // that a listener may have replaced.
        return _events.targetElementsProgressChangedSignal.dispatch(*element, TrSetting(setting));
    }
}

}  // namespace level
