/*
 * Answers questions about the board in _play with copies of its tiles, floors and elements.
 * Lookups by cell go straight to the board or the layout, while lookups by id search the cells and
 * then what the last phase took away. The row, column, ring and filter queries are built on the
 * single lookups, so they share their treatment of cells that are outside or empty: these are left
 * out of the result.
 */
#include "engine/core/CoreView.h"

#include <algorithm>
#include <cstdint>

namespace engine {
namespace {

const GElement* findById(const std::vector<GElement>& elements, int id) {
    auto found =
        std::find_if(elements.begin(), elements.end(), [&](const GElement& element) { return element.id == id; });
    return found == elements.end() ? nullptr : &*found;
}

// What lies between the first and the last tile that is no hole.
std::vector<GTile> withoutEnds(const std::vector<GTile>& tiles, bool withHide) {
    auto isTile = [](const GTile& tile) { return !tile.isEmpty(); };
    const auto first = std::find_if(tiles.begin(), tiles.end(), isTile);
    // The backward search stops at first, and base() turns its result into the position just past
    // the last tile. If there are only holes, both ends meet at tiles.end() and nothing is copied.
    // For hole, tile, hole, tile, hole the range is 1 to 4: three entries with withHide, two
    // without.
    const auto last = std::find_if(tiles.rbegin(), std::make_reverse_iterator(first), isTile).base();
    std::vector<GTile> inner;
    std::copy_if(first, last, std::back_inserter(inner), [&](const GTile& tile) { return withHide || isTile(tile); });
    return inner;
}

}  // namespace

std::optional<GTile> CoreView::getGTile(int id) const {
    // isLoaded has to be asked first, since layout() dereferences a pointer of the play.
    if (!isLoaded() || id < 0 || id >= layout().size()) return {};
    return GTile(_play.layout, id);
}

std::optional<GTile> CoreView::getGTile(PVector2 position) const {
    if (!isLoaded() || !layout().isInside(position)) return {};
    return GTile(_play.layout, layout().indexOf(position));
}

std::vector<GTile> CoreView::getTilesField() const {
    std::vector<GTile> tiles;
    for (int id = 0; id < field().size(); ++id) tiles.emplace_back(_play.layout, id);
    return tiles;
}

std::vector<GTile> CoreView::getTilesAtRows(int row) const {
    std::vector<GTile> tiles;
    // A row outside the board gives an empty list, because getGTile turns down each of its cells.
    for (int column = 0; column < field().cols(); ++column)
        if (auto tile = getGTile(PVector2{row, column})) tiles.push_back(*tile);
    return tiles;
}

std::vector<GTile> CoreView::getTilesAtColumns(int column) const {
    std::vector<GTile> tiles;
    for (int row = 0; row < field().rows(); ++row)
        if (auto tile = getGTile(PVector2{row, column})) tiles.push_back(*tile);
    return tiles;
}

std::vector<GTile> CoreView::getTilesAtRowsFF(int row, bool withHide) const {
    return withoutEnds(getTilesAtRows(row), withHide);
}

std::vector<GTile> CoreView::getTilesAtColumnsFF(int column, bool withHide) const {
    return withoutEnds(getTilesAtColumns(column), withHide);
}

std::optional<GSubstrate> CoreView::getGSubstrate(PVector2 position) const {
    const Box* box = field().find(position);
    // Tests present and not the layers, so a floor that has been cleared is still found by its
    // cell.
    if (!box || !box->floor.present) return {};
    return GSubstrate::of(box->floor, position);
}

std::optional<GElement> CoreView::getGElement(PVector2 position) const {
    const Element* element = field().findElement(position);
    if (!element) return {};
    return GElement::of(*element, position, _play.rotation);
}

std::optional<GSubstrate> CoreView::getGSubstrate(int id) const {
    const std::vector<std::int32_t>& cleared = _play.departed.floors;
    for (int cell = 0; cell < field().size(); ++cell) {
        const Floor& floor = field()[cell].floor;
        // A cleared floor keeps its id on the board with numberLayer 0. By id it counts only while
        // departed.floors lists it, that is, as something the last phase took away.
        if (floor.present && floor.id == id &&
            (floor.numberLayer > 0 || std::ranges::find(cleared, id) != cleared.end()))
            return GSubstrate::of(floor, field().cellOf(cell));
    }
    return {};
}

std::optional<GElement> CoreView::getGElement(int id) const {
    // The board comes before the departed lists, so an element that still stands is given as it is
    // now.
    if (const int cell = field().findId(id); cell >= 0) return getGElement(field().cellOf(cell));
    for (const auto* departed : {&_play.departed.elements, &_play.departed.replaced})
        if (const GElement* element = findById(*departed, id)) return *element;
    return {};
}

std::optional<GElement> CoreView::getGElementByDirection(PVector2 position, Direction direction) const {
    if (!field().isInside(position)) return {};
    const TileLink* link = layout()[position].link(direction);
    // Without a link there is no neighbour, and a PORTAL_IN link gives none either.
    if (!link || link->type == TypeLink::PORTAL_IN) return {};
    return getGElement(position + offset(direction));
}

std::vector<GElement> CoreView::getGElementRing(PVector2 position) const {
    std::vector<GElement> ring;
    // Missing neighbours leave no gap, so the place in the ring doesn't tell the direction.
    for (int direction = 0; direction < 8; ++direction)
        if (auto element = getGElementByDirection(position, Direction(direction))) ring.push_back(*element);
    return ring;
}

std::vector<GElement> CoreView::getGElements(const std::function<bool(const GElement&)>& condition) const {
    std::vector<GElement> elements;
    for (int cell = 0; cell < field().size(); ++cell)
        if (auto element = getGElement(field().cellOf(cell)); element && (!condition || condition(*element)))
            elements.push_back(*element);
    return elements;
}

}  // namespace engine
