#include "level/flow/TutorialCommands.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace level {

using engine::GElement;
using engine::PVector2;
using engine::SGTutorial;
using engine::TypeTutorial;

namespace {

bool lightsCells(const SGTutorial& step) {
    return step.type == TypeTutorial::MATCH_SET || step.type == TypeTutorial::POWER_UP_SET ||
           step.type == TypeTutorial::BACKLIGHT;
}

template <class Action>
void forEachCell(const std::vector<std::optional<GElement>>& elements, Action action) {
    for (const std::optional<GElement>& element : elements)
        if (element && element->position) action(*element->position);
}

}  // namespace

void StartTutorialCommand::execute(int step) const {
    TutorialModel& tutorial = _models.tutorial;
    if (!_models.needTutorial || tutorial.isTutorialStarted) return;
    engine::CoreLogic& core = _context.core.core();
    core.setTutorialMode(true);
    tutorial.isTutorialStarted = true;
    tutorial.tutorialStartTurnNumber = _models.playerActivity.turnNumber;
    const int last = int(core.getAllTutorialConfigs().size()) - 1;
    tutorial.tutorialStep = core.changeTutorialConfigByStep(std::clamp(step, 0, last)).value_or(SGTutorial());
    _events.tutorialStartedSignal.dispatch(tutorial.tutorialStartTurnNumber);
}

void StartTutorialStepCommand::execute() const {
    if (!_models.isTutorialMode()) return;
    const engine::CoreLogic& core = _context.core.core();
    TutorialModel& tutorial = _models.tutorial;
    tutorial.isFirstTutorialStep = !core.getPrevTutorialConfig();
    tutorial.isLastTutorialStep = !core.getNextTutorialConfig();
    tutorial.tutorialStep = core.getCurrentTutorialConfig().value_or(SGTutorial());
    if (lightsCells(tutorial.tutorialStep)) _actions.highlightTutorialHintsSignal.dispatch();
    _events.tutorialStepStartedSignal.dispatch(_models.playerActivity.turnNumber, SGTutorial(tutorial.tutorialStep),
                                               tutorial.isFirstTutorialStep);
}

void HighlightTutorialHintsCommand::execute() const {
    if (!_models.isTutorialMode()) return;
    const SGTutorial& step = _models.tutorial.tutorialStep;
    _context.removeHighlight();
    forEachCell(step.inputElements, [&](PVector2 cell) { _context.addHighlight(cell); });
    forEachCell(step.backlightElements, [&](PVector2 cell) { _context.presentation.setMasked(cell, true); });
}

void EndTutorialStepCommand::execute() const {
    if (!_models.isTutorialMode()) return;
    TutorialModel& tutorial = _models.tutorial;
    const int turn = _models.playerActivity.turnNumber;
    const bool isLast = tutorial.isLastTutorialStep;
    if (lightsCells(tutorial.tutorialStep)) _context.removeMasks();

    const auto isOn = _context.thisPlay();
    _events.tutorialStepEndedSignal.dispatch(turn, SGTutorial(tutorial.tutorialStep), isLast);
    if (!isOn()) return;
    if (!isLast) {
        _context.core.core().nextTutorialConfig();
        return;
    }
    _context.core.core().setTutorialMode(false);
    tutorial.isTutorialEnded = true;
    tutorial.tutorialEndTurnNumber = turn;
    _events.tutorialEndedSignal.dispatch(turn);
}

void ChangeTutorialStepCommand::execute() const {
    const auto isOn = _context.thisPlay();
    _actions.endTutorialStepSignal.dispatch();
    if (!isOn()) return;
    const bool needContinue = _models.needTutorial && !_models.tutorial.isTutorialEnded;
    _events.tutorialStepChangedSignal.dispatch(_models.playerActivity.turnNumber, needContinue,
                                               SGTutorial(_models.tutorial.tutorialStep));
}

void ChangeHighlightCommand::execute(HighlightType highlight, bool highlightSelection) const {
    _models.highlight = {highlight, highlightSelection};
}

void HighlightPowerUpAffectCommand::execute() const {
    if (_models.powerUp.activePowerUp != engine::TypePower::POWER_UP_LINE) return;
    if (const auto affect = _context.core.loop().powerUpSelected(_models.inputSelection.selection))
        for (PVector2 cell : affect->positions) _context.addHighlight(cell);
}

void PlaceBoostersCommand::execute(const BoostersToPlace& boostersToPlace) const {
    int count = 0;
    for (const auto& [power, number] : boostersToPlace) count += number;
    if (!_models.gameState.isPlayersMove() || count == 0) return;
    const auto isOn = _context.thisPlay();
    _models.gameState.turnLoop = TurnLoopType::Working;
    _actions.changeGameControlSignal.dispatch(GameControlType::Game);
    if (isOn()) _actions.processPlaceBoostersSignal.dispatch(boostersToPlace);
}

}  // namespace level
