#include "tools/soak/game/GameProcess.h"

#include <algorithm>
#include <csignal>
#include <cstring>
#include <fcntl.h>
#include <stdexcept>
#include <unistd.h>
#include <utility>

#include "platform/data/Json.h"
#include "platform/data/Resources.h"

namespace tools {
namespace {

using Kind = Entry::Kind;

constexpr std::size_t entriesTold = 60;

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
    : _folder(std::move(folder)), _child([&](int journal) {
          const int log = open((_folder / "log").c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
          dup2(log, STDOUT_FILENO);
          dup2(log, STDERR_FILENO);
          play(journal);
      }) {}

bool GameProcess::watch(const Reader& read) {
    bool isMeantToEnd = false;
    while (const std::optional<std::string> text = _child.nextLine()) {
        const auto entry = platform::fromJson<Entry>(*text);
        if (entry.kind == Kind::Fault) report(entry.subject + "\nOn the screen:\n" + entry.detail);
        isMeantToEnd |= entry.kind == Kind::Ended;
        if (std::string line = lineOf(entry); !line.empty()) _entries.push_back(std::move(line));
        try {
            read(entry);
        } catch (const std::exception& error) {
            report(error.what());
        }
    }
    const Child::End end = _child.awaitEnd();
    const std::string log = platform::readFile(_folder / "log").value_or("");
    if (log.find("Sanitizer") != log.npos || log.find("runtime error: ") != log.npos) report("a sanitizer objects");
    if (isMeantToEnd && (end.isKill() || end.isClean())) return end.isKill();
    if (end.signal == 0) report("the game has ended with " + std::to_string(end.status));
    report(end.signal == SIGALRM ? "the game is frozen" : std::string("a crash: ") + strsignal(end.signal));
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
    throw std::runtime_error(text + "The end of the log:\n" +
                             endOfLog(platform::readFile(_folder / "log").value_or("")));
}

}  // namespace tools
