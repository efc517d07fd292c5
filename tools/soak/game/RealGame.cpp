#include "tools/soak/game/RealGame.h"

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <sys/wait.h>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <utility>

namespace tools {
namespace {

constexpr std::size_t logTail = 3000;

[[noreturn]] void becomeGame(std::vector<std::string> options, int log) {
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("gemwend");
    options.insert(options.begin(), {program, "--headless"});
    std::vector<char*> arguments;
    for (std::string& option : options) arguments.push_back(option.data());
    arguments.push_back(nullptr);
    dup2(log, STDERR_FILENO);
    execv(program.c_str(), arguments.data());
    std::perror(program.c_str());
    std::_Exit(1);
}

}  // namespace

RealGameEnd runRealGame(std::vector<std::string> options, std::optional<Kill> kill) {
    int ends[2];
    pid_t game = 0;
    if (pipe(ends) != 0 || (game = fork()) < 0) throw std::system_error(errno, std::generic_category(), "fork");
    if (game == 0) becomeGame(std::move(options), ends[1]);
    close(ends[1]);

    RealGameEnd end;
    std::string log;
    for (char letters[256];;) {
        if (kill && end.logLines >= kill->afterLogLines) {
            std::this_thread::sleep_for(std::exchange(kill, {})->delay);
            ::kill(game, SIGKILL);
        }
        const ssize_t count = read(ends[0], letters, sizeof letters);
        if (count <= 0) break;
        log.append(letters, std::size_t(count));
        end.logLines += int(std::count(letters, letters + count, '\n'));
    }
    close(ends[0]);

    int status = 0;
    waitpid(game, &status, 0);
    end.wasKilled = WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
    if (status != 0 && !end.wasKilled)
        throw std::runtime_error("gemwend has failed:\n" + log.substr(log.size() - std::min(log.size(), logTail)));
    return end;
}

}  // namespace tools
