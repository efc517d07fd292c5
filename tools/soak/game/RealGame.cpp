#include "tools/soak/game/RealGame.h"

#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <thread>
#include <unistd.h>

#include "tools/soak/game/Child.h"

namespace tools {
namespace {

// Returns only if there is no such program.
void becomeGame(std::vector<std::string> options, int log) {
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("gemwend");
    options.insert(options.begin(), {program, "--headless"});
    std::vector<char*> arguments;
    for (std::string& option : options) arguments.push_back(option.data());
    arguments.push_back(nullptr);
    dup2(log, STDERR_FILENO);
    execv(program.c_str(), arguments.data());
    std::perror(program.c_str());
}

}  // namespace

RealGameEnd runRealGame(const std::vector<std::string>& options, std::optional<Kill> kill) {
    Child game([&](int log) { becomeGame(options, log); });
    std::string log;
    int lines = 0;
    for (;; ++lines) {
        if (kill && lines == kill->afterLogLines) {
            std::this_thread::sleep_for(kill->delay);
            game.kill();
        }
        const std::optional<std::string> line = game.nextLine();
        if (!line) break;
        log += *line + '\n';
    }
    const Child::End end = game.awaitEnd();
    if (!end.isClean() && !end.isKill()) throw std::runtime_error("gemwend has failed:\n" + endOfLog(log));
    return {.logLines = lines, .wasKilled = end.isKill()};
}

}  // namespace tools
