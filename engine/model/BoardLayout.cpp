/*
 * Builds the links between the tiles of a board and answers where they lead. The constructor sizes
 * the grid and lets bindTiles join each tile to its neighbours; main and portal links are told
 * apart by the type of the link. The find methods of Tile share firstLink, so when several links
 * fit, the order of the directions decides, and DIR_NON means that none did.
 */
#include "engine/model/BoardLayout.h"

namespace engine {

namespace {

// The first direction, in the order given, whose link passes a test.
template <class Directions, class Test>
Direction firstLink(const Tile& tile, const Directions& directions, Test passes) {
    for (Direction direction : directions)
        if (const TileLink* link = tile.link(direction); link && passes(*link)) return direction;
    return Direction::DIR_NON;
}

constexpr std::array<Direction, 8> allDirections{Direction::DIR_0, Direction::DIR_1, Direction::DIR_2,
                                                 Direction::DIR_3, Direction::DIR_4, Direction::DIR_5,
                                                 Direction::DIR_6, Direction::DIR_7};

bool isPortalIn(const TileLink& link) { return link.type == TypeLink::PORTAL_IN; }

}  // namespace

Direction Tile::findMainLink() const {
    return firstLink(*this, allDirections, [](const TileLink& link) { return link.type == TypeLink::MAIN; });
}

Direction Tile::findLinkByTile(int tile) const {
    // A negative tile, the mark for no tile, matches no link.
    return firstLink(*this, allDirections, [&](const TileLink& link) { return tile >= 0 && link.tile == tile; });
}

Direction Tile::findEnableLinkByTile(int tile) const {
    // Looks through enabledLinks alone, so a tile that findLinkByTile finds may give DIR_NON here.
    return firstLink(*this, enabledLinks, [&](const TileLink& link) { return tile >= 0 && link.tile == tile; });
}

Direction Tile::findPortalLink() const { return firstLink(*this, allDirections, isPortalIn); }

Direction Tile::findPortalSideLink() const { return firstLink(*this, enabledLinks, isPortalIn); }

std::vector<Direction> Tile::findPortalLinks() const {
    std::vector<Direction> found;
    for (Direction direction : enabledLinks)
        if (const TileLink* to = link(direction); to && isPortalIn(*to)) found.push_back(direction);
    return found;
}

int Tile::fallsTo() const {
    // A main link wins over a portal. Through a portal the element lands on linkPortal, not on the
    // tile beside it. This relies on link() giving null for DIR_NON.
    if (const TileLink* main = link(findMainLink())) return main->tile;
    if (const TileLink* portal = link(findPortalLink())) return portal->linkPortal;
    return -1;
}

BoardLayout::BoardLayout(TypeField typeField, int rows, int cols)
    : Grid(rows, cols), _typeField(typeField), _tiles(std::size_t(rows * cols)) {
    // Has to come last: neighbour() needs the field type and the size of the grid, and the links
    // are written into _tiles.
    bindTiles();
}

int BoardLayout::neighbour(int index, Direction direction) const {
    if (_typeField != TypeField::RECT || !isDirection(direction)) return -1;
    // Steps by cell and not by index, so the end of a row doesn't run into the next. With four
    // columns, one column on from (0, 3) is (0, 4), which is outside and gives -1, while index 3 +
    // 1 would be a real tile.
    PVector2 cell = cellOf(index) + offset(direction);
    return isInside(cell) ? indexOf(cell) : -1;
}

void BoardLayout::bindTiles() {
    for (int index = 0; index < size(); ++index)
        for (Direction direction : allDirections)
            if (int next = neighbour(index, direction); next >= 0)
                (*this)[index].links[std::size_t(direction)] = {.present = true, .tile = std::int16_t(next)};
}

std::vector<int> BoardLayout::getInputTiles() const {
    std::vector<int> tiles;
    for (int index = 0; index < size(); ++index)
        if ((*this)[index].isInput()) tiles.push_back(index);
    return tiles;
}

std::vector<int> BoardLayout::getOutputTiles() const {
    std::vector<int> tiles;
    for (int index = 0; index < size(); ++index)
        if ((*this)[index].typeTile == TypeTile::OUTPUT) tiles.push_back(index);
    return tiles;
}

}  // namespace engine
