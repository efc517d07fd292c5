#pragma once

#include <cstdint>
#include <map>
#include <string>

// The whole game against its own server, in the hands of a player who does everything wrong (docs/soak.md). Every start
// of the game is a child process, so the caller must have no other thread. One seed is one run.
namespace tools {

struct SoakFigures {
    std::int64_t frames = 0;
    int starts = 0, kills = 0, mishaps = 0, spoiltReplies = 0;
    int logins = 0;  // after which the books were compared
    int wins = 0;

    struct Operation {
        int carriedOut = 0, spoilt = 0;
    };
    std::map<std::string, Operation> operations;
};

// Each adds to the figures. A fault is thrown as a std::runtime_error that tells the last steps and the screen.

// So many minutes of frames with mishaps on the line, over several starts.
void soakGame(std::uint32_t seed, int minutes, SoakFigures& figures);

// Records a game and plays it again for each of its replies, with that one spoilt and most of those that follow, until
// so many have been. Many in one start are quick; few give the rare replies, as the login's, a larger share.
void spoilReplies(std::uint32_t seed, int count, int mostInStart, SoakFigures& figures);

// Has the real `gemwend` play the days of the journey, and kills it so many times by the machine's clock: in mid-frame,
// mid-request or mid-write. The seed says about when.
void killAtRandom(std::uint32_t seed, int count, SoakFigures& figures);

}  // namespace tools
