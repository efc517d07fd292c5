#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/data/Record.h"

// What a game under the soak tells the process that watches it: one line of JSON for each entry, written before the
// game goes on, so that no kill takes anything back.
namespace tools {

struct Belongings {
    int coins = 0;
    int lives = 0;
    int unlockedLevel = 1;
    std::vector<int> powerUps, boosters;  // in the order of their ids
    std::vector<int> stars;               // of the levels that are won

    bool operator==(const Belongings&) const = default;
};
const platform::Type& typeOf(const Belongings*);

struct Win {
    int level = 0;
    int score = 0;
    int stars = 0;

    bool operator==(const Win&) const = default;
};
const platform::Type& typeOf(const Win*);

struct Entry {
    enum class Kind {
        Step,      // of the player: a line of a script
        Mishap,    // befell the operation
        Sent,      // the operation goes to the server, with its form
        Answered,  // the server's own reply to that, whatever becomes of it
        Fetched,   // a document or a picture is asked for
        Spoilt,    // the reply to the operation, and how
        Won,       // on the board: a Win
        WinShown,  // by the victory popup: a Win
        LoggedIn,  // Belongings, as the models have them
        Settled,   // the game has had its time, without a mishap since its start
        Fault,     // the soak has found one
        Ended,     // the game ends as it was meant to
    };

    Kind kind = Kind::Step;
    std::int64_t frame = 0;
    std::int64_t time = 0;  // Unix seconds
    int logLines = 0;       // that the game has written before
    std::string subject;
    std::string detail;

    bool isError() const { return detail.find(R"("status":"error")") != detail.npos; }  // of an answer
};
const platform::Type& typeOf(const Entry::Kind*);
const platform::Type& typeOf(const Entry*);

}  // namespace tools
