#pragma once

#include "level/flow/GameActions.h"

namespace level {

// The switchboard of the turn loop: it answers what happened with what comes next. A phase of the engine begins only
// when the one before and all that it led to are over.
//
//     fill -> matches -> look at the goal -> play the packages -> fill ... until nothing is left
//          -> possible moves (or a shuffle) -> the player's turn -> input -> matches ...
class GameEventMediator : public platform::Tracked {
public:
    GameEventMediator(GameContext& context, GameActions& actions);

private:
    void listenToInput();
    void listenToPhases();
    void listenToGoal();
    void listenToHandling();
    void giveControlToPlayer();
    void finishFireworks();

    GameContext& _context;
    EventSignalScope& _events;
    GameActions& _actions;
};

}  // namespace level
