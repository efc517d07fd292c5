#include "tools/soak/game/GameProcess.h"

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <stdexcept>
#include <sys/wait.h>
#include <system_error>
#include <unistd.h>
#include <utility>

#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "platform/scene/Log.h"

namespace tools {
namespace {

using Kind = Entry::Kind;

constexpr std::size_t entriesTold = 60;
constexpr std::size_t logBytesTold = 6000;

// Forms and replies hold keys; of an answer only an error is told.
std::string lineOf(const Entry& entry) {
    if (entry.kind == Kind::Answered && !entry.isError()) return {};
    std::string line =
        std::to_string(entry.frame) + ' ' + std::string(platform::nameOf(entry.kind)) + ' ' + entry.subject;
    if (entry.kind != Kind::Sent) line += ' ' + entry.detail;
    std::ranges::replace(line, '\n', ';');
    return "  " + line + '\n';
}

}  // namespace

GameProcess::GameProcess(std::filesystem::path folder, const std::function<void(int)>& play)
    : _folder(std::move(folder)) {
    int ends[2];
    std::fflush(nullptr);
    if (pipe(ends) != 0 || (_child = fork()) < 0) throw std::system_error(errno, std::generic_category(), "fork");
    if (_child == 0) {
        close(ends[0]);
        const int log = open((_folder / "log").c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
        dup2(log, STDOUT_FILENO);
        dup2(log, STDERR_FILENO);
        platform::guarded("the game's process", [&] { play(ends[1]); });
        std::_Exit(1);
    }
    close(ends[1]);
    _journal = fdopen(ends[0], "r");
}

GameProcess::~GameProcess() {
    if (_child > 0) {
        ::kill(_child, SIGKILL);
        awaitEnd();
    }
    std::fclose(_journal);
}

bool GameProcess::watch(const Reader& read) {
    bool isMeantToEnd = false;
    while (const std::optional<Entry> entry = nextEntry()) {
        if (entry->kind == Kind::Fault) report(entry->subject + "\nOn the screen:\n" + entry->detail);
        isMeantToEnd |= entry->kind == Kind::Ended;
        if (std::string line = lineOf(*entry); !line.empty()) _entries.push_back(std::move(line));
        try {
            read(*entry);
        } catch (const std::exception& error) {
            report(error.what());
        }
    }
    const int status = awaitEnd();
    const std::string log = platform::readFile(_folder / "log").value_or("");
    if (log.find("Sanitizer") != log.npos || log.find("runtime error: ") != log.npos) report("a sanitizer objects");
    const bool isKilled = WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
    if (isMeantToEnd && (isKilled || status == 0)) return isKilled;
    if (WIFEXITED(status)) report("the game has ended with " + std::to_string(WEXITSTATUS(status)));
    report(WTERMSIG(status) == SIGALRM ? "the game is frozen" : std::string("a crash: ") + strsignal(WTERMSIG(status)));
}

// A line that a crash has cut off is none.
std::optional<Entry> GameProcess::nextEntry() {
    std::string line;
    for (int letter; (letter = getc_unlocked(_journal)) != '\n'; line += char(letter))
        if (letter == EOF) return std::nullopt;
    return platform::fromJson<Entry>(line);
}

int GameProcess::awaitEnd() {
    int status = 0;
    waitpid(std::exchange(_child, 0), &status, 0);
    return status;
}

void GameProcess::report(const std::string& fault) {
    std::string text = fault + "\nThe last steps, by their frames:\n";
    std::string all;
    for (std::size_t i = 0; i < _entries.size(); ++i) {
        all += _entries[i];
        if (i + entriesTold >= _entries.size()) text += _entries[i];
    }
    platform::writeFile(_folder / "steps", all);
    text += "All steps of this start, its log and its data are kept in " + _folder.string() + '\n';
    const std::string log = platform::readFile(_folder / "log").value_or("");
    throw std::runtime_error(text + "The end of the log:\n" +
                             log.substr(log.size() - std::min(log.size(), logBytesTold)));
}

}  // namespace tools
