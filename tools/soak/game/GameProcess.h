#pragma once

#include <cstdio>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <sys/types.h>
#include <vector>

#include "tools/soak/game/Journal.h"

namespace tools {

// A child process in which a game runs, as its parent sees it: by its journal and its end.
class GameProcess {
public:
    using Reader = std::function<void(const Entry&)>;

    // Forks. The child calls `play` with the file of its journal, and never returns. What it prints goes into the
    // folder.
    GameProcess(std::filesystem::path folder, const std::function<void(int journalFile)>& play);
    ~GameProcess();  // kills it, if it still runs
    GameProcess(const GameProcess&) = delete;
    GameProcess& operator=(const GameProcess&) = delete;

    // Hands over every entry until the child has ended, and tells whether that was by a kill. A fault, a crash and
    // whatever `read` throws come as a std::runtime_error, with the last entries and the end of the log.
    bool watch(const Reader& read);

private:
    std::optional<Entry> nextEntry();
    int awaitEnd();
    [[noreturn]] void report(const std::string& fault);

    std::filesystem::path _folder;
    pid_t _child = 0;
    std::FILE* _journal = nullptr;
    std::vector<std::string> _entries;
};

}  // namespace tools
