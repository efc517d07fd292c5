#pragma once

#include <chrono>
#include <optional>
#include <string>
#include <vector>

// The `gemwend` that stands beside this program, without a window. It keeps no journal, but one script gives one log:
// the number of its lines tells how far the game has come.
namespace tools {

struct Kill {
    int afterLogLines = 0;
    std::chrono::microseconds delay{};
};

struct RealGameEnd {
    int logLines = 0;
    bool wasKilled = false;  // or else it had come to the end of its script
};

// Any other end is thrown as a std::runtime_error.
RealGameEnd runRealGame(const std::vector<std::string>& options, std::optional<Kill> kill = {});

}  // namespace tools
