#pragma once

#include <vector>

#include "level/core/GameContext.h"

namespace level {

// Does what the module asks of itself: each action signal is answered by one command, or by one task.
class GameActionMediator {
public:
    explicit GameActionMediator(GameContext& context);

private:
    template <class Command, class... Args>
    void execute(Signal<Args...>& signal);
    template <class Task, class... Args>
    void start(Signal<Args...>& signal, int label);
    template <class... Args, class Phase>
    void process(Signal<Args...>& signal, int label, Phase phase, bool TaskConfigs::* useThread);

    void executeCommands();
    void startTasks();

    GameContext& _context;
    std::vector<platform::Connection> _connections;
};

}  // namespace level
