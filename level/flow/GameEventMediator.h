#pragma once

#include <vector>

#include "level/core/GameContext.h"

namespace level {

// The switchboard of the turn loop: it answers what happened with what comes next. A phase of the engine begins only
// when the one before and all that it led to are over.
//
//     fill -> matches -> look at the goal -> play the packages -> fill ... until nothing is left
//          -> possible moves (or a shuffle) -> the player's turn -> input -> matches ...
class GameEventMediator {
public:
    explicit GameEventMediator(GameContext& context);

private:
    template <class... Args, class Answer>
    void on(Signal<Args...>& signal, Answer answer) {
        _connections.push_back(signal.connect(std::move(answer)));
    }
    void listenToInput();
    void listenToPhases();
    void listenToGoal();
    void listenToHandling();
    void giveControlToPlayer();
    void finishFireworks();

    GameContext& _context;
    EventSignalScope& _events;
    ActionSignalScope& _actions;
    std::vector<platform::Connection> _connections;
};

}  // namespace level
