#pragma once

#include <optional>

#include "level/flow/CommandBase.h"

// From gestures on the field to an input of the engine.
//
// A swap is chosen with two presses, or with a press and a swipe, and goes to the engine at once. The cells of a
// power-up are chosen in the same way, and when the finger is lifted the application is asked to approve its use.
namespace level {

// What the armed power-up, or a swap without one, takes as its input.
CoreInputType coreInputType(const PowerUpModel& powerUp);

struct FilterInputCommand : CommandBase {
    using CommandBase::CommandBase;
    // With the cell under the finger, which is absent beside the field.
    void execute(GestureInputType gesture, std::optional<engine::PVector2> cell) const;

private:
    void filterInput(GestureInputType gesture, engine::PVector2 cell) const;
    void filterInputEnd(bool isOverField) const;
    void tryInput(engine::PVector2 cell) const;
    void tryInputByDirection(engine::PVector2 cell) const;
};

struct TrySelectInputCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(engine::PVector2 inputCoord) const;
};

struct ApproveInputSelectionCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(bool isApproved) const;
};

struct ResetInputSelectionCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

// Answers what the engine said to the input.
struct HandleInputCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(const CoreInput& input, engine::TypeInputResult inputResult) const;
};

struct ActivatePowerUpCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute(engine::TypePower typePower) const;
};

struct DeactivatePowerUpCommand : CommandBase {
    using CommandBase::CommandBase;
    void execute() const;
};

}  // namespace level
