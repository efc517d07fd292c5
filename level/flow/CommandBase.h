#pragma once

#include "level/core/GameContext.h"

namespace level {

// A command does one thing at once when its signal is raised. It keeps nothing, never calls another command, and does
// nothing in a state in which it makes no sense.
class CommandBase {
public:
    explicit CommandBase(GameContext& context)
        : _context(context), _models(context.models), _actions(context.actions), _events(context.events) {}

protected:
    GameContext& _context;
    ModelScope& _models;
    ActionSignalScope& _actions;
    EventSignalScope& _events;
};

}  // namespace level
