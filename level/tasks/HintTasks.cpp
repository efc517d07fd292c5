/*
 * Watches for a player who has stopped acting and starts the hints. A tick in the player's move
 * has to pass the inactivity delay and the settings' switch, and then goes on to match hints or
 * tutorial hints, each with an interval of its own. The hint tasks write their count and end time
 * into the shared hint model, and from these the watcher tells when the next one is due.
 */
#include "level/tasks/HintTasks.h"

#include <optional>

namespace level {

using engine::TypePower;
using engine::TypeTutorial;

void WatchPlayerActivityTask::tickEnter(float deltaTime) {
    GameTask::tickEnter(deltaTime);
    const ModelScope& models = _context.models;
    if (!models.gameState.isPlayersMove()) return;
    const bool isTutorial = models.isTutorialMode();
    const HintsSettings& settings = isTutorial ? models.settings.tutorialHintsSettings : models.settings.hintsSettings;
    // Inactivity is watched first, so its signal goes out even when hints are switched off.
    if (!watchInactivity(settings.lastActivityDelay) || !settings.isEnabled) return;
    if (isTutorial)
        watchTutorialHints();
    else
        watchMatchHints();
}

bool WatchPlayerActivityTask::watchInactivity(float lastActivityDelay) {
    PlayerActivityModel& activity = _context.models.playerActivity;
    // The flag lets the signal go out once; until it is cleared, later ticks pass straight on to
    // the hints.
    if (activity.isInactivityOccurred) return true;
    if (_context.time() - activity.lastActivityTime < lastActivityDelay) return false;
    activity.isInactivityOccurred = true;
    _context.events.playerInactivityOccurredSignal.dispatch(lastActivityDelay);
    // A listener may have ended this task, and then no hint may follow.
    return isActive();
}

// The first hint of a turn comes at once, each further one a while after the one before.
bool WatchPlayerActivityTask::watchHintsTime(int hintsCount, double lastHintsTime, float intervalTime) const {
    // If the last hint ended at 20 and the interval is 5, the next is due from 25 on.
    return hintsCount == 0 || _context.time() - lastHintsTime >= intervalTime;
}

void WatchPlayerActivityTask::watchMatchHints() {
    const ModelScope& models = _context.models;
    const HintModel& hint = models.hint;
    if (!models.powerUp.hasActivePowerUp() &&
        watchHintsTime(hint.matchHintsCount, hint.lastMatchHintsEndTime, models.settings.hintsSettings.intervalTime))
        _context.taskManager.start<MatchHintTask>(EntityLabels::MatchHintTask, models.handling.handlingPossibleMatches);
}

void WatchPlayerActivityTask::watchTutorialHints() {
    const ModelScope& models = _context.models;
    const HintModel& hint = models.hint;
    if (!watchHintsTime(hint.tutorialHintsCount, hint.lastTutorialHintsEndTime,
                        models.settings.tutorialHintsSettings.intervalTime))
        return;
    const engine::SGTutorial& step = models.tutorial.tutorialStep;
    // In a power-up step the hint waits for an active power-up and stops once the selection is
    // validated. It comes only for the three powers named here.
    const bool wantsTarget =
        step.type == TypeTutorial::POWER_UP_SET && models.powerUp.hasActivePowerUp() &&
        !models.inputSelection.isValidated &&
        (step.activePowerUp == TypePower::POWER_UP_REMOVE_ONE || step.activePowerUp == TypePower::POWER_UP_LINE ||
         step.activePowerUp == TypePower::POWER_UP_SWAP);
    if (step.type == TypeTutorial::MATCH_SET || wantsTarget)
        _context.taskManager.start<TutorialHintTask>(EntityLabels::TutorialHintTask);
}

void MatchHintTask::run() {
    std::optional<engine::StepMatch>& shown = _context.models.handling.handlingHintMatch;
    if (!shown && _possibleMatches.empty()) return;
    // The choice is written through the reference into the handling model, so it outlives this
    // task and the next hint finds it again.
    if (!shown) shown = _possibleMatches[std::size_t(_context.rng.below(int(_possibleMatches.size())))];

    const TimelinePtr timeline = _context.animationManager.timeline();
    timeline->setLabel(EntityLabels::HintAnimation);
    for (engine::PVector2 cell : shown->elements) {
        // What stands there may have become a booster since the moves were found.
        const std::optional<engine::GElement> element = _context.core.core().getGElement(cell);
        // A cell without an element or a view is left out, and the others still shine.
        DisplayActor* view = element ? _context.presentation.element(element->id) : nullptr;
        if (!view) continue;
        timeline->insert(0, _context.presentation.matchHintShakeAnimation(*view));
        timeline->insert(0, _context.presentation.matchHintShineAnimation(*view));
    }
    HintModel& hint = _context.models.hint;
    hint.lastMatchHintsStartTime = _context.time();
    // This lies ahead, at the end of the timeline, so the interval counts from there: a hint of 2
    // seconds begun at 10 with an interval of 5 is followed at 17 at the earliest.
    hint.lastMatchHintsEndTime = _context.time() + timeline->totalDuration();
    ++hint.matchHintsCount;
    play(timeline);
    if (isActive()) _context.events.matchHintHandlingStartedSignal.dispatch(hint.matchHintsCount);
}

void TutorialHintTask::run() {
    // Nothing plays here, so the hint ends the moment it begins, and the next interval counts from
    // now.
    _context.models.hint.lastTutorialHintsEndTime = _context.time();
    ++_context.models.hint.tutorialHintsCount;
    _conditionComplete = true;
}

}  // namespace level
