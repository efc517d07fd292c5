#include <algorithm>
#include <optional>
#include <vector>

#include "level/flow/GameActions.h"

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

void GameActions::startTutorial(int step) {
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

void GameActions::startTutorialStep() {
    if (!_models.isTutorialMode()) return;
    const engine::CoreLogic& core = _context.core.core();
    TutorialModel& tutorial = _models.tutorial;
    tutorial.isFirstTutorialStep = !core.getPrevTutorialConfig();
    tutorial.isLastTutorialStep = !core.getNextTutorialConfig();
    tutorial.tutorialStep = core.getCurrentTutorialConfig().value_or(SGTutorial());
    if (lightsCells(tutorial.tutorialStep)) highlightTutorialHints();
    _events.tutorialStepStartedSignal.dispatch(_models.playerActivity.turnNumber, SGTutorial(tutorial.tutorialStep),
                                               tutorial.isFirstTutorialStep);
}

void GameActions::highlightTutorialHints() {
    if (!_models.isTutorialMode()) return;
    const SGTutorial& step = _models.tutorial.tutorialStep;
    _context.removeHighlight();
    forEachCell(step.inputElements, [&](PVector2 cell) { _context.addHighlight(cell); });
    forEachCell(step.backlightElements, [&](PVector2 cell) { _context.presentation.setMasked(cell, true); });
}

void GameActions::endTutorialStep() {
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

void GameActions::changeTutorialStep() {
    const auto isOn = _context.thisPlay();
    endTutorialStep();
    if (!isOn()) return;
    const bool needContinue = _models.needTutorial && !_models.tutorial.isTutorialEnded;
    _events.tutorialStepChangedSignal.dispatch(_models.playerActivity.turnNumber, needContinue,
                                               SGTutorial(_models.tutorial.tutorialStep));
}

}  // namespace level
