#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/refill/ServiceIntellij.h"

namespace engine {

// Makes the start field of a level that brings none: lets gravity fill a board of its own and colours it at random, so
// that no match stands ready and the player has a move. Whoever asks for a field makes a generator for it; it borrows
// the searches and the random source of a core, whose own board it never sees.
class ServiceGeneratePrimaryField {
public:
    ServiceGeneratePrimaryField(std::shared_ptr<const RuleSet> rules, const ServiceSearchMatch& searchMatch,
                                ServiceSearchStepMatch& searchSteps, platform::Rng& rng)
        : _rules(std::move(rules)), _searchMatch(searchMatch), _searchSteps(searchSteps), _rng(rng) {}

    // Replaces the `primaryField` of the level's seed: one design for each element, row by row. A preset jewel without
    // a colour gets one in the level's own design too, and keeps it. So do the elements that the seed held already.
    void generateSIDPrimaryField(LevelConfig& levelConfig);

    // Colours the blank jewels of a board.
    void generateField(Play& play, const PaletteConfig& palette);

    // For tools. The preset design of a cell, null without one; the level's own come before those of the seed.
    static ElementConfig* isPressetElement(PVector2 position, LevelConfig& levelConfig);
    // Writes the preset designs without colour at these cells into the seed, with the colours that the board gave them.
    static void setConfigRandomPreset(std::span<const PVector2> cells, const Board& board, LevelConfig& levelConfig);
    // A blank jewel in an empty cell of the field; false when there is no room.
    static bool tryCreateElement(Play& play, int cell);

private:
    void colour(Play& play, const Cells& cells, const std::vector<int>& colors);

    std::shared_ptr<const RuleSet> _rules;
    const ServiceSearchMatch& _searchMatch;
    ServiceSearchStepMatch& _searchSteps;
    platform::Rng& _rng;
};

}  // namespace engine
