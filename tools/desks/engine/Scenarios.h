#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/CoreConfigurator.h"

// Scenarios that show how the engine resolves what can happen on a board. They check nothing: whoever works on the
// engine looks at what it did.
namespace tools {

// What the cells hold before a scenario draws its own.
enum class Ground : std::uint8_t {
    Started,  // what the level's start has left
    Empty,
    Stones,
    Cycling,  // jewels of colours 1 to 6, again and again
    Random3,  // jewels of three colours
    Random6,
};

struct Scenario {
    std::string_view name;
    std::string_view title;  // its first line; none for a scenario that says nothing
    int level = 3;
    bool isMossEntering = false;  // the seventh colour too, though rarely
    bool areLinksOpen = false;    // every straight link lets swaps and blasts through
    Ground ground = Ground::Started;
    // From the upper left corner on, a row a line. `1` to `7`: a jewel of a colour. `s`: a stone. `g`: a gag.
    // `.`: what is there. `m`: that becomes a mossy stone. Behind it `|` `-` `@` `*`: it clears its column, its row,
    // its surroundings, a colour; `!`: it goes off in the next pass; `2`: it takes so many hits.
    std::string_view drawing = "";
    std::vector<engine::PVector2> cells = {};  // of the input
    engine::TypePower powerUp = engine::TypePower::NO_POWER;
    // What happens, word by word (ScenarioPlayer::step).
    std::string_view steps = "";
    std::string_view end = "";
};

std::span<const Scenario> scenarios();
const Scenario* findScenario(std::string_view name);

class ScenarioPlayer {
public:
    // Gets each entry of the log, with the board as it is then.
    using Console = std::function<void(const std::string& entry, const engine::Board& board)>;

    ScenarioPlayer(const platform::Resources& resources, platform::Rng rng, Console console);

    // Each starts with its level as it is packaged.
    void play(const Scenario& scenario);

private:
    void prepare(const Scenario& scenario);
    void draw(std::string_view drawing);
    void set(int cell, engine::TypeElement type, int color);
    bool step(const Scenario& scenario, std::string_view word);
    void chain(std::string_view dump);
    void dump(std::string_view kind);
    void say(const std::string& entry) { _console(entry, _core.field()); }

    const platform::Resources& _resources;
    Console _console;
    engine::CoreConfigurator _configurator;
    engine::CoreLogic& _core;
    engine::CoreLoop& _loop;
    engine::TypeInputResult _result = engine::TypeInputResult::ERROR;
    std::size_t _packages = 0;  // of the last pass
};

}  // namespace tools
