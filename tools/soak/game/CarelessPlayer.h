#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "platform/data/Rng.h"

namespace level {
struct ModelScope;
}
namespace platform {
class Object;
}

namespace tools {

class WatchedGame;

// A player who does everything wrong, and who can pull himself together. All that he does are steps of a script. The
// journal is told what he aims at, and so what he never meant to press.
class CarelessPlayer {
public:
    CarelessPlayer(WatchedGame& game, std::uint32_t seed) : _game(game), _random(seed) {}

    void changeMood();
    void act();  // one thing, for a moment or for some seconds

    bool isRestless = false;    // he stays at no board, never quits the game, and so keeps the server busy
    bool losesNetwork = false;  // now and then

    // Comes back to the game and tries, one by one, the controls that he sees and the back key. False when a minute
    // brings him neither to the lobby nor to a board that takes his move.
    bool findWayOn();

private:
    using Controls = std::vector<const platform::Object*>;  // of the interface, and what else answers a touch

    void playMoves();
    void takePowerUp();
    void usePowerUp();
    void useAnyControl();
    void use(const platform::Object& control);
    void doubleClick(const std::string& place);  // the first click has been
    void fumble();
    void leaveForAWhile();
    void setOnline(bool isOnline);
    void tryLeastTried(std::map<std::string, int>& tries);

    Controls reachableControls() const;
    bool isAtLobby() const;
    bool isAtBoard() const;
    bool hasSheet() const;
    bool holdsPowerUp() const;
    const level::ModelScope& levelModels() const;

    template <class List>
    const auto& anyOf(const List& list) {
        return list[std::size_t(_random.below(int(list.size())))];
    }
    bool chance(int percent) { return _random.below(100) < percent; }
    std::string anyPlace();

    WatchedGame& _game;
    platform::Rng _random;
    int _purpose = 0;  // in percent: how often he does what gets him on
    bool _playsBadly = false;
    bool _givesUp = false;
    bool _isOnline = true;
};

}  // namespace tools
