#pragma once

#include <cstdint>
#include <optional>

#include "tools/soak/game/BadLine.h"
#include "tools/soak/game/Books.h"
#include "tools/soak/game/WatchedGame.h"

// One start of the game, from its first frame to the end of its process.
namespace tools {

struct SessionPlan {
    bool beginsCalmly = false;  // the game gets the time to settle what earlier starts have left
    int frames = 0;             // of careless play; the game is killed or closed then
    bool hasMishaps = false;
    bool isKilled = false;
    std::optional<BadLine::Spoiling> spoiling;  // it goes on while replies are spoilt, and ends soon after the last
    bool mayEndInError = false;                 // an error that is shown counts as a way on
};

[[noreturn]] void playSession(WatchedGame& game, std::uint32_t seed, const SessionPlan& plan);

// The script of its option --input, without a mishap.
[[noreturn]] void playScript(WatchedGame& game);

// By the cheats, which the game's environment has to allow.
[[noreturn]] void giveHeadStart(WatchedGame& game, const HeadStart& start);

}  // namespace tools
