#pragma once

#include "level/core/Models.h"

namespace level {

class GameContext;

// Counts what the player sees of his progress: moves, points with their stars, and goals. Each change raises its event.
// The engine counts on its own.
class GameProgress {
public:
    explicit GameProgress(GameContext& context);

    void begin(const engine::Target& target);
    void changePlayerMoves(int deltaCount, MovesChangeType changeType);
    void changePlayerScores(int deltaCount);  // also a goal's
    void updateTargetFloorsProgress(const engine::ActionUnitSub& packageUnitSubstrate);
    void updateTargetElementsProgress(const engine::ActionUnit& packageUnit);

private:
    void updateTargetScoresProgress(int deltaCount);

    GameContext& _context;
    GameProgressModel& _progress;
};

}  // namespace level
