#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/model/Board.h"

namespace engine {

// A directed link from one tile to another. Tiles are named by their index; -1 is none.
struct TileLink {
    TypeLink type = TypeLink::DISABLE;
    bool present = false;
    bool move = false;     // pieces may be swapped across it (both ways are needed)
    bool affect = false;   // a removal is felt across it
    bool enable = false;   // the level has switched it on
    bool visible = false;  // whether a portal is shown
    std::int16_t tile = -1;
    std::int16_t linkPortal = -1;  // PORTAL_IN: where an element comes out

    bool operator==(const TileLink&) const = default;
};

struct Tile {
    TypeTile typeTile = TypeTile::NO_TYPE;
    bool isInside = false;  // a hole that the board encloses
    std::array<TileLink, 8> links;
    platform::FixedList<Direction, 8> enabledLinks;  // the directions of the links that are on, in the level's order

    const TileLink* link(Direction direction) const {
        const TileLink* link = isDirection(direction) ? &links[std::size_t(direction)] : nullptr;
        return link && link->present ? link : nullptr;
    }
    Direction findMainLink() const;  // DIR_NON when there is none
    Direction findLinkByTile(int tile) const;
    Direction findEnableLinkByTile(int tile) const;
    Direction findPortalLink() const;
    Direction findPortalSideLink() const;            // along the switched-on links
    std::vector<Direction> findPortalLinks() const;  // the same, all of them
    int fallsTo() const;  // the tile onto which elements fall from here, through a portal too; -1 at the end of the way
    bool isHidden() const { return typeTile == TypeTile::HIDE; }
    bool isInput() const { return typeTile == TypeTile::INPUT || typeTile == TypeTile::INPUT_SPECIAL; }

    bool operator==(const Tile&) const = default;
};

// The cells of a level and how they are linked. It is built when a level is loaded and constant from then
// on, so that the game, its snapshots and every bot share one.
class BoardLayout : public Grid {
public:
    BoardLayout() = default;
    BoardLayout(TypeField typeField, int rows, int cols);

    TypeField typeField() const { return _typeField; }
    Tile& operator[](int index) { return _tiles[std::size_t(index)]; }
    const Tile& operator[](int index) const { return _tiles[std::size_t(index)]; }
    Tile& operator[](PVector2 cell) { return _tiles[std::size_t(indexOf(cell))]; }
    const Tile& operator[](PVector2 cell) const { return _tiles[std::size_t(indexOf(cell))]; }
    const Tile* find(PVector2 cell) const { return isInside(cell) ? &(*this)[cell] : nullptr; }

    // The cell next to a tile by geometry; -1 outside, for DIR_NON and on a board without neighbours.
    int neighbour(int index, Direction direction) const;

    // Links every tile of a RECT board to its neighbours afresh, all links off.
    void bindTiles();

    std::vector<int> getInputTiles() const;  // row by row
    std::vector<int> getOutputTiles() const;

private:
    TypeField _typeField = TypeField::RECT;
    std::vector<Tile> _tiles;
};

}  // namespace engine
