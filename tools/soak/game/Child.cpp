#include "tools/soak/game/Child.h"

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <sys/wait.h>
#include <system_error>
#include <unistd.h>
#include <utility>

#include "platform/scene/Log.h"

namespace tools {

bool Child::End::isKill() const { return signal == SIGKILL; }

Child::Child(const std::function<void(int)>& work) {
    int ends[2];
    std::fflush(nullptr);  // or both would print what is still buffered
    if (pipe(ends) != 0 || (_id = fork()) < 0) throw std::system_error(errno, std::generic_category(), "fork");
    if (_id == 0) {
        close(ends[0]);
        platform::guarded("the game's process", [&] { work(ends[1]); });
        std::_Exit(1);
    }
    close(ends[1]);
    _pipe = fdopen(ends[0], "r");
}

Child::~Child() {
    if (_id != 0) {
        kill();
        awaitEnd();
    }
    std::fclose(_pipe);
}

std::optional<std::string> Child::nextLine() {
    std::string line;
    for (int letter; (letter = getc_unlocked(_pipe)) != '\n'; line += char(letter))
        if (letter == EOF) return std::nullopt;
    return line;
}

void Child::kill() const {
    if (_id != 0) ::kill(_id, SIGKILL);
}

Child::End Child::awaitEnd() {
    int status = 0;
    waitpid(std::exchange(_id, 0), &status, 0);
    return WIFSIGNALED(status) ? End{.signal = WTERMSIG(status)} : End{.status = WEXITSTATUS(status)};
}

std::string endOfLog(std::string_view log) {
    constexpr std::size_t most = 6000;
    return std::string(log.substr(log.size() - std::min(log.size(), most)));
}

}  // namespace tools
