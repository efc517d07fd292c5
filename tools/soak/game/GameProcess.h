#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "tools/soak/game/Child.h"
#include "tools/soak/game/Journal.h"

namespace tools {

// A child process in which a game runs, as its parent sees it: by its journal and its end.
class GameProcess {
public:
    using Reader = std::function<void(const Entry&)>;

    // Forks. The child calls `play` with the file of its journal, and never returns. What it prints goes into the
    // folder.
    GameProcess(std::filesystem::path folder, const std::function<void(int journalFile)>& play);

    // Hands over every entry until the child has ended, and tells whether that was by a kill. A fault, a crash and
    // whatever `read` throws come as a std::runtime_error, with the last entries and the end of the log.
    bool watch(const Reader& read);

private:
    [[noreturn]] void report(const std::string& fault);

    std::filesystem::path _folder;
    Child _child;
    std::vector<std::string> _entries;
};

}  // namespace tools
