#pragma once

#include <string>

#include "engine/core/CoreConfigurator.h"
#include "engine/refill/ServiceSloughingField.h"

namespace tools {

// Plays levels to their end with random legal moves, now and then with a power-up, and looks after every phase whether
// the board is sound.
class RandomPlay {
public:
    // The configurator has its rules and a level.
    explicit RandomPlay(engine::CoreConfigurator& configurator);

    // Throws std::logic_error saying what is wrong and when.
    void play();

    int moves() const { return _moves; }  // of all plays
    int wins() const { return _wins; }

private:
    void resolve();
    void fill();
    bool takeTurn();
    void usePowerUp();
    void finish();
    void check(const char* phase);
    void checkFilled();
    [[noreturn]] void fail(const std::string& text) const;

    engine::CoreLogic& _core;
    engine::CoreLoop& _loop;
    engine::ServiceSloughingField _gravity;
    int _turn = 0;
    int _moves = 0;
    int _wins = 0;
    int _score = 0;
};

}  // namespace tools
