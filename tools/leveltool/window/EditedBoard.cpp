/*
 * Composes the look of each cell for the open tab. The constructor gathers the portals once;
 * lookOf then lays tile, floor, element, links, gates and portals over one another and lets the
 * tab add its marks last. The gathered portals refer to links inside the level's config, so a
 * board must not be used after an edit that could move them.
 */
#include "tools/leveltool/window/EditedBoard.h"

#include "tools/leveltool/editors/Cells.h"

namespace tools {

using namespace engine;
using Shows = Tab::Shows;

EditedBoard::EditedBoard(const TabContext& context, const Tab& tab) : _context(context), _tab(tab) {
    for (const TileConfig& tile : context.creator.levelConfig().maskMoveField)
        for (const TileLinkConfig& link : tile.linksConfig)
            if (link.type == TypeLink::PORTAL_IN && tile.typeTile != TypeTile::HIDE)
                _portals.push_back({*tile.position, link});
}

CellLook EditedBoard::lookOf(PVector2 cell) const {
    const LevelCreator& creator = _context.creator;
    const CellPictures& pictures = _context.pictures;
    const TileConfig& tile = tileAt(creator.levelConfig(), cell);

    CellLook look{.name = std::string(_tab.cellName) + ' ' + cellText(cell)};
    if (_tab.shows == Shows::Tiles) look.position = cellText(cell);
    pictures.addTile(look, tile);
    // A hole gets no floor, element or gates. Portals and the tab's marks are still added to it.
    if (tile.typeTile != TypeTile::HIDE) {
        pictures.addFloor(look, creator.substrateConstructor.numberLayer(cell), opacity(Shows::Floor));
        if (const auto element = creator.designConstructor.elementAt(cell); element && !element->isEmpty())
            pictures.addElement(look, *element, opacity(Shows::Elements));
        addWays(look, tile);
    }
    addPortals(look, cell);
    if (_tab.mark) _tab.mark(cell, look);
    return look;
}

// On the Floor tab, for example, floors are drawn at 1, gates and portals at 0.45 and elements at
// 0.25.
float EditedBoard::opacity(Shows part) const {
    if (_tab.shows == part || _tab.shows == Shows::Board) return 1;
    return part == Shows::Tiles ? 0.45f : 0.25f;
}

void EditedBoard::addWays(CellLook& look, const TileConfig& tile) const {
    if (_tab.shows == Shows::Tiles)
        for (const TileLinkConfig& link : tile.linksConfig) _context.pictures.addLink(look, link);

    // An input or an output is told as one even while it has no link that way.
    std::vector<Direction> sides = gatesOf(tile);
    if (sides.empty() && (tile.typeTile == TypeTile::INPUT || tile.typeTile == TypeTile::INPUT_SPECIAL))
        sides = {Direction::DIR_1};
    if (sides.empty() && tile.typeTile == TypeTile::OUTPUT) sides = {Direction::DIR_3};
    for (Direction side : sides) _context.pictures.addGate(look, tile.typeTile, side, opacity(Shows::Tiles));
}

// Both ends bear one letter, as in a drawn level.
void EditedBoard::addPortals(CellLook& look, PVector2 cell) const {
    for (std::size_t index = 0; index < _portals.size(); ++index) {
        const Portal& portal = _portals[index];
        for (bool isIn : {false, true}) {
            // A portal without an exit matches no cell on that side, so only its entrance is
            // drawn.
            if ((isIn ? portal.entrance : portal.link.posPortalOut) != cell) continue;
            const Direction side = isIn ? portal.link.direction : reverse(portal.link.direction);
            _context.pictures.addPortal(look, side, isIn, opacity(Shows::Tiles));
            // The first portal shows ">a" at its entrance and "<a" at its exit. Text is appended,
            // so a cell with several ends lists them all. Letters repeat from the 27th portal on.
            if (_tab.shows == Shows::Tiles) look.portal += {isIn ? '>' : '<', char('a' + index % 26)};
        }
    }
}

}  // namespace tools
