#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "level/flow/GameProxy.h"
#include "platform/scene/Lifetime.h"
#include "tools/soak/level/HeadlessPresentation.h"

namespace tools {

// Plays levels to their end as a player does, by touches on the field, frame by frame, and looks whether everything
// goes as it must: what is shown agrees with the engine at every turn, and every phase reports once.
class LevelRun {
public:
    // What is played on.
    struct Table {
        level::GameProxy& game;
        level::FieldSettings field;
        std::function<void()> frame;    // one sixtieth of a second
        std::function<int()> elements;  // that are seen
        std::function<int()> actors;    // that are in use at all
    };

    LevelRun(const platform::Resources& resources, std::uint64_t seed, Table table);

    // One play of a level with random legal moves. Throws std::logic_error saying what is wrong and when.
    void play(int level);
    // Frames in which anything may be asked for at any moment: touches, power-ups, restarts, other levels. What is
    // played then has to come to its end all the same.
    void disturb(int level, int frames);

    int moves = 0;
    int wins = 0;
    std::int64_t frames = 0;

private:
    void load(int level, float delay);
    void leave();
    void listen();
    void finish();
    void tick();
    void makeMove();
    void swap(engine::PVector2 from, engine::PVector2 to);
    void tap(engine::PVector2 cell);
    void disturbOnce();
    bool chance(int oneIn) { return _rng.below(oneIn) == 0; }
    engine::PVector2 anyCell();
    void checkTurn();
    [[noreturn]] void fail(const std::string& text) const;

    const platform::Resources& _resources;
    std::shared_ptr<const engine::RuleSet> _rules;
    platform::Rng _rng;
    Table _table;
    level::GameProxy& _game;
    level::Presentation& _presentation;
    platform::Lifetime _listening;

    int _level = 0;
    bool _isFinished = false;
    bool _isDisturbing = false;
    int _victoryShown = 0;  // frames until the victory has been shown
    int _phases = 0;        // that were started and have not reported
    std::string _error;     // of a listener
};

// A table without a picture.
class HeadlessTable {
public:
    LevelRun::Table table();

private:
    HeadlessPresentation _presentation;
    level::GameProxy _game{_presentation, platform::Rng(1)};
    std::int64_t _frames = 0;
};

}  // namespace tools
