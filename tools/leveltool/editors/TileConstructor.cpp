/*
 * Edits tiles and their links through two separate states: the inspected tile, and the selection
 * that grows while Ctrl is held. edited() chooses between them for changes of type, while portal
 * exits and visibility concern only the inspected tile's link in the direction `_lastLink`.
 * Setting an exit takes two steps: selectPortal() raises a flag, and the next click in
 * setTileConfig() uses it up.
 */
#include "tools/leveltool/editors/TileConstructor.h"

#include <utility>

#include "tools/leveltool/editors/Cells.h"

namespace tools {

using namespace engine;

namespace {

std::string tilesText(const std::vector<PVector2>& cells) {
    return cells.size() == 1 ? "Tile " + cellText(cells[0]) : countText(cells.size(), "tile");
}

}  // namespace

std::string_view directionText(Direction direction) {
    // The order has to follow the values of Direction, which serve as the index.
    constexpr std::string_view texts[] = {"left",    "up",       "right",      "down",
                                          "up left", "up right", "down right", "down left"};
    return isDirection(direction) ? texts[std::size_t(direction)] : "nowhere";
}

// A plain click empties the selection and doesn't put its own tile there. A second Ctrl click on a
// selected tile leaves it selected.
Outcome TileConstructor::setTileConfig(PVector2 cell, bool multiSelection) {
    if (!multiSelection)
        _selection.clear();
    else if (!findPosition(_selection, cell))
        _selection.push_back(cell);

    // The flag falls before editedLink() can refuse, so a failed click ends the choice too. The
    // early return keeps the portal's own tile inspected: with [2, 1] inspected, a click on [4, 1]
    // makes that the exit and [2, 1] stays open for editing.
    if (std::exchange(_selectPortalLink, false)) {
        editedLink().posPortalOut = cell;
        return "The portal of " + cellText(*_inspected) + " leads to " + cellText(cell);
    }
    _inspected = cell;
    return multiSelection ? countText(_selection.size(), "tile") + " selected" : "Tile " + cellText(cell);
}

Outcome TileConstructor::actionSelectPointSloughing(PVector2 cell) {
    std::vector<PVector2>& points = _level->pointSoughing;
    if (!toggleCell(points, cell)) return cellText(cell) + " is no point any more";
    // Points are numbered from 0 by their place in the list: a third one is point 2.
    return cellText(cell) + " is point " + std::to_string(points.size() - 1);
}

Outcome TileConstructor::changeStateTile(TypeTile type, bool multiSelection) {
    const std::vector<PVector2> cells = edited(multiSelection);
    for (PVector2 cell : cells) tileAt(*_level, cell).typeTile = type;
    return tilesText(cells) + ": " + std::string(platform::nameOf(type));
}

Outcome TileConstructor::updateLinkConfig(Direction direction) {
    // Kept even if the inspected tile has no such link, as other selected tiles may have one for
    // changeStateLink to change.
    _lastLink = direction;
    return (link(direction) ? "The link " : "The tile has no link ") + std::string(directionText(direction));
}

Outcome TileConstructor::changeStateLink(TypeLink type, bool multiSelection) {
    if (type == TypeLink::PORTAL_IN && _lastLink > Direction::DIR_3)
        throw Refusal("A portal leads left, up, right or down");
    std::vector<PVector2> cells = edited(multiSelection);
    // Tiles without this link are left out and not counted: of three selected tiles where one
    // lacks it, the answer speaks of 2 tiles. Both refusals come before the first write.
    std::erase_if(cells, [&](PVector2 cell) { return !findLink(cell, _lastLink); });
    if (cells.empty()) throw Refusal("There is no link " + std::string(directionText(_lastLink)));
    for (PVector2 cell : cells) {
        TileLinkConfig& link = *findLink(cell, _lastLink);
        link.type = type;
        // `enable` has to follow the type, or the two would contradict each other.
        link.enable = type != TypeLink::DISABLE;
    }
    return tilesText(cells) + ", link " + std::string(directionText(_lastLink)) + ": " +
           std::string(platform::nameOf(type));
}

Outcome TileConstructor::selectPortal() {
    editedLink();  // there has to be one
    _selectPortalLink = true;
    return "Click the tile at which the portal comes out";
}

Outcome TileConstructor::setVisiblePortal(bool state) {
    editedLink().visible = state;
    return state ? "The player sees the portal" : "The player doesn't see the portal";
}

const TileConfig* TileConstructor::tileConfig() const { return _inspected ? &tileAt(*_level, *_inspected) : nullptr; }

const TileLinkConfig* TileConstructor::link(Direction direction) const {
    return _inspected ? findLink(*_inspected, direction) : nullptr;
}

// ---------------------------------------------------------------------------------------------------

std::vector<PVector2> TileConstructor::edited(bool multiSelection) const {
    // Returns a copy, so changeStateLink can thin it out without touching the selection.
    if (multiSelection ? _selection.empty() : !_inspected) throw Refusal("No tile is selected");
    return multiSelection ? _selection : std::vector{*_inspected};
}

TileLinkConfig* TileConstructor::findLink(PVector2 cell, Direction direction) const {
    // The links are searched by direction, as their place in the list says nothing about it.
    std::vector<TileLinkConfig>& links = tileAt(*_level, cell).linksConfig;
    const auto found = std::ranges::find(links, direction, &TileLinkConfig::direction);
    return found == links.end() ? nullptr : &*found;
}

TileLinkConfig& TileConstructor::editedLink() const {
    TileLinkConfig* link = _inspected ? findLink(*_inspected, _lastLink) : nullptr;
    if (!link) throw Refusal("No link is chosen");
    return *link;
}

}  // namespace tools
