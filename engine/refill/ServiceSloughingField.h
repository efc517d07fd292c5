#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/config/Play.h"

namespace engine {

// Gravity: lets elements fall, slide sideways and enter at the input tiles until the board is still. It is made for
// one level and knows from then on how that level's tiles lead to one another. One pass at a time.
class ServiceSloughingField {
public:
    ServiceSloughingField() = default;
    // A chain of falls starts at each cell of `pointSoughing` and climbs. Without chains elements only enter.
    ServiceSloughingField(const BoardLayout& layout, const std::vector<PVector2>& pointSoughing);

    // One pass of at most 100 sub-steps; what could still move then goes on in the next pass. Gives the ways of all
    // elements that moved or entered, in the order in which the pass met them. New elements are blank jewels.
    std::vector<TrafficInstruction> sloughingField(Play& play);

    bool isHaveEmptySideLink(const Board& board, int tile) const;
    bool isHavePortalLink(int tile) const { return _ways[std::size_t(tile)].isHavePortal; }
    // Whether nothing can fall onto a tile: the climb from it meets neither a falling element nor an input.
    bool isFreeMainLineToUp(const Board& board, int tile) const;

private:
    struct Link {
        Direction direction = Direction::DIR_NON;
        std::int16_t tile = -1;
    };
    struct Way {
        bool isHidden = false;
        bool isInput = false;
        bool isHavePortal = false;
        bool isPortal = false;              // `down` is a portal
        std::int16_t up = -1;               // the tile from which elements fall onto this one
        Link down;                          // the main link; without one the portal
        platform::FixedList<Link, 8> side;  // the slides, in the level's order
    };
    struct Move {
        std::int16_t mover;
        std::int16_t from;  // -1: it enters
        std::int16_t offset;
        Link link;
    };
    class Pass;

    std::vector<Way> _ways;  // by tile
    std::vector<std::int16_t> _inputs;
    std::vector<std::int16_t> _starts;  // of the chains
    std::vector<std::int16_t> _climb;   // the tiles of all chains, one after the other
    std::vector<Move> _moves;           // of the pass in progress; kept for its memory
};

// The ids of the elements on a board, for whoever looks into a fault.
std::string debugField(const Board& board);

}  // namespace engine
