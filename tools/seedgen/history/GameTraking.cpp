#include "tools/seedgen/history/GameTraking.h"

#include <algorithm>

namespace tools {

using namespace engine;

void GameDataOfStep::setStepMatch(const StepMatchInfo& step) {
    if (step.isCombo) {
        ++numberComboBooster;
    } else {
        numberMatchToBooster += step.isMatchOfBooster;
        numberMatchWithBooster += step.isHaveBooster || step.isSuperBooster;
    }
    numberMatchToTarget += step.isChangeTarget;
}

void GameHistory::reset() {
    levelId = seedId = 0;
    states.clear();
}

void GameTraking::createNewHistory(int levelId, int seedId) {
    _history.reset();
    _history.levelId = levelId;
    _history.seedId = seedId;
}

bool GameTraking::findAllStepMatch(CoreLogic& core) {
    const auto& steps = core.searchSteps().findAllStepMatch(core.play().state.board, false, TypePriority::ALL);
    if (steps.empty()) return false;
    _cacheCurrectSteps = StepMatchInfo::createStepMatchData(Candidates::ofHistory(steps), core.play());
    return true;
}

void GameTraking::createNewState(const GHArgs& args) {
    GameHistoryState& state = _history.states.emplace_back();
    state.numberStep = args.numberStep;
    state.directionStep = args.direction;
    state.typeMatch = args.typeMatch;
    const std::vector<StepMatchInfo> steps = std::exchange(_cacheCurrectSteps, {});
    GameDataOfStep& data = _history.dataOfSteps;
    if (args.typeMatch == TypeActionPackage::POWER_UP) {
        ++data.numberPowerUp;
        return;
    }
    if (!args.poitnts.empty()) state.stepPointA = args.poitnts[0];
    if (args.poitnts.size() < 2) return;
    state.stepPointB = args.poitnts[1];

    const auto made = std::ranges::find_if(steps, [&](const StepMatchInfo& step) {
        const Direction direction = step.stepMatch.actionDirection;
        return (direction == args.direction || direction == reverse(args.direction)) &&
               step.isActivePoint(*state.stepPointA, *state.stepPointB);
    });
    if (made == steps.end()) return;
    data.setStepMatch(*made);
    if (made->isChangeTarget) return;
    const bool isCompelled = std::ranges::none_of(steps, &StepMatchInfo::isChangeTarget);
    ++(isCompelled ? data.numberCompelledMatchEmpty : data.numberMatchEmpty);
}

void GameTraking::addColorsToCurrectState(const CoreLogic& core) {
    if (_history.states.empty()) return;
    const auto colors = core.field().colorsState();
    _history.states.back().colors.assign(colors.begin(), colors.begin() + core.field().size());
}

}  // namespace tools
