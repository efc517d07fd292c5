#pragma once

#include <cstdint>
#include <tuple>
#include <type_traits>
#include <vector>

#include "app/protocol/UserData.h"
#include "framework/core/Signal.h"

// A small game for the tests of models and controllers.
namespace app::sample {

// Eight levels in two locations, lives of 1800 s, power-ups with the ids 1 to 5, boosters 31 (line) and 32 (bomb).
// Tutorials 101 and 102 are the hard ones, on levels 1 and 2, and the second gives 50 coins. Tutorial 106 on level 6
// lends three paws. Social reward 7 is 20 coins.
protocol::StaticData staticData();

// The player after the hard tutorial: 300 coins, all lives, level 3 unlocked, two hammers.
protocol::UserData gameState();

protocol::UserLevelData scored(int level, int score = 1000);

// What a signal has told, for as long as this lives.
template <class... Args>
class Heard : public std::vector<std::tuple<std::remove_cvref_t<Args>...>> {
public:
    explicit Heard(framework::Signal<Args...>& signal)
        : _connection(signal.connect([this](Args... args) { this->emplace_back(args...); })) {}

private:
    platform::Connection _connection;
};

}  // namespace app::sample
