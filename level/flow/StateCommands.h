#pragma once

#include "level/flow/CommandBase.h"

// How the level stands, who has control, and how far the goals are.
namespace level {

struct ChangeGameStateCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(GameStateType state) const;
};

struct ChangeGameControlCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(GameControlType control) const;
};

// Looks whether the level is won, lost or still played, and says so.
//
// A victory is only announced at first, and the turn loop waits: the application shows it and then asks again, and what
// is left of the level is played out. A failure waits for nobody, and ends the level at the second look.
struct CheckGameTargetStateCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

struct UpdateTargetScoresProgressCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(int deltaCount) const;
};

struct UpdateTargetFloorsProgressCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(const engine::ActionUnitSub& packageUnitSubstrate) const;
};

struct UpdateTargetElementsProgressCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(const engine::ActionUnit& packageUnit) const;
};

}  // namespace level
