#pragma once

#include <array>
#include <sstream>

#include "engine/core/CoreConfigurator.h"
#include "tools/levels/text/LevelText.h"

namespace engine {

// A level drawn as designers draw them, started and still. `.` stands for a jewel of a ground on which nothing matches
// and nothing can be moved; blue is never part of it, nor red.
class Game {
public:
    explicit Game(std::string_view board, std::string_view rules = "moves 20\ngoal score 100000\nrepaint no\n")
        : configurator(resources(), platform::Rng(1)), core(configurator.core()), loop(configurator.loop()) {
        configurator.loadPointerToConfig();
        load(board, rules);
    }

    void load(std::string_view board, std::string_view rules) {
        std::istringstream rows{std::string(board)};
        std::string text(rules), row, cell;
        text += "colours blue green orange violet red yellow moss\nboard\n";
        for (int i = 0; std::getline(rows, row);) {
            std::istringstream cells(row);
            int j = 0;
            for (; cells >> cell; ++j) text += (cell[0] == '.' ? ground(i, j) + cell.substr(1) : cell) + ' ';
            text += '\n';
            i += j > 0;
        }
        core.loadLevelConfig(std::make_shared<const LevelConfig>(tools::readLevelText(text, 1, "drawn")));
        loop.restartGameLevel(false);
        loop.fillGameField();
    }

    static const platform::Resources& resources() {
        static const platform::Resources resources(platform::assetsFolder());
        return resources;
    }

    TypeInputResult swap(PVector2 a, PVector2 b) { return loop.input(std::array{a, b}); }
    // One pass, which has to give plain packages.
    std::vector<Package> pass() {
        std::vector<Package> packages;
        for (PhasePackage& package : loop.activateMatches()) packages.push_back(std::move(std::get<Package>(package)));
        return packages;
    }
    int score() const { return loop.target().score(); }
    int moves() const { return loop.target().limitation.currentValue; }
    int emptyCells() const {
        int count = 0;
        for (const Box& box : core.field()) count += !box.hasElement();
        return count;
    }
    const Element& at(int i, int j) const { return core.field()[PVector2{i, j}].element; }

    CoreConfigurator configurator;
    CoreLogic& core;
    CoreLoop& loop;

private:
    static std::string ground(int i, int j) { return std::string(1, "GOVY"[(i % 2) * 2 + j % 2]); }
};

}  // namespace engine
