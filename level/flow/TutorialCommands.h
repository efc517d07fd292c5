#pragma once

#include "level/flow/CommandBase.h"

// The steps of a level's tutorial, the cells that are highlighted, and boosters that are placed for the player.
namespace level {

// From the given step on, at most once in a play.
struct StartTutorialCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(int step) const;
};

struct StartTutorialStepCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

struct EndTutorialStepCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

// Goes on to the next step without a turn.
struct ChangeTutorialStepCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

struct HighlightTutorialHintsCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

struct ChangeHighlightCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(HighlightType highlight, bool highlightSelection) const;
};

// Shows which cells the line power-up would clear.
struct HighlightPowerUpAffectCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

struct PlaceBoostersCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(const BoostersToPlace& boostersToPlace) const;
};

}  // namespace level
