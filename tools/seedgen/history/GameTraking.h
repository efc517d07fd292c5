#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/CoreLogic.h"
#include "tools/seedgen/bot/SGStepMatch.h"

// Follows a play of a level move by move and says how well the player has used what the board offered.
// No caller yet.
namespace tools {

// Moves of a play by what they were.
struct GameDataOfStep {
    std::int32_t numberComboBooster = 0;
    std::int32_t numberMatchToBooster = 0;
    std::int32_t numberMatchWithBooster = 0;
    std::int32_t numberMatchToTarget = 0;
    std::int32_t numberMatchEmpty = 0;  // nothing for the target, though another move had something
    std::int32_t numberPowerUp = 0;
    std::int32_t numberCompelledMatchEmpty = 0;  // nothing for the target, and no other move either

    void setStepMatch(const StepMatchInfo& step);
    bool operator==(const GameDataOfStep&) const = default;
};

// One move.
struct GameHistoryState {
    std::int32_t numberStep = 0;
    engine::Direction directionStep = engine::Direction::DIR_NON;
    std::optional<engine::PVector2> stepPointA, stepPointB;
    engine::TypeActionPackage typeMatch = engine::TypeActionPackage::NO_ACTION;
    std::vector<std::int8_t> colors;  // of the cells after the move, row by row; -1: empty
};

struct GameHistory {
    std::int32_t levelId = 0;
    std::int32_t seedId = 0;
    float progress = 0;  // the caller's, like the next
    engine::LevelState levelState = engine::LevelState::NO_STATE;
    GameDataOfStep dataOfSteps;
    std::vector<GameHistoryState> states;

    void reset();  // the counters go on: they span the plays
};

// What the caller knows about a move.
struct GHArgs {
    std::int32_t numberStep = 0;
    engine::Direction direction = engine::Direction::DIR_NON;
    engine::TypeActionPackage typeMatch = engine::TypeActionPackage::NO_ACTION;
    std::vector<engine::PVector2> poitnts;  // the two cells of a swap
};

class GameTraking {
public:
    void createNewHistory(int levelId, int seedId);
    const GameHistory& history() const { return _history; }

    // For each move, in this order: on the board before it; false when there is no move.
    bool findAllStepMatch(engine::CoreLogic& core);
    void createNewState(const GHArgs& args);
    // On the board after it.
    void addColorsToCurrectState(const engine::CoreLogic& core);

private:
    GameHistory _history;
    std::vector<StepMatchInfo> _cacheCurrectSteps;  // of the move that is being recorded
};

}  // namespace tools
