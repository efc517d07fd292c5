#pragma once

#include <vector>

#include "level/flow/CommandBase.h"

// The player's turns, moves and points.
namespace level {

struct StartPlayerTurnCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(const std::vector<engine::StepMatch>& possibleSteps) const;
};

struct EndPlayerTurnCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

struct ChangePlayerMovesCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(int deltaCount, MovesChangeType changeType) const;
};

struct AddPlayerExtraMovesCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(bool isDefaultCount, int movesCount) const;
};

struct ChangePlayerScoresCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(int deltaCount) const;
};

struct UpdatePlayerActivityCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

}  // namespace level
