/*
 * Builds the copies that are handed out from live elements and from the constant layout. Colours
 * pass through the rotation on the way, and tile queries read the shared layout each time instead
 * of storing links.
 */
#include "engine/model/Snapshots.h"

#include <utility>

namespace engine {

GElement GElement::of(const Element& element, std::optional<PVector2> position, const ColorRotation& rotation) {
    GElement snapshot{.id = element.id,
                      .color = rotation.shown(element.color),
                      .isCreate = element.has(markCreate),
                      .power = element.power,
                      .position = position};
    for (const Layer& layer : element.layers)
        snapshot.properties.push_back({layer.typeElement, layer.id, layer.numberLayer});
    return snapshot;
}

// Only portals can be hidden; a link of another type is reported visible whatever its flag says.
GTileLink GTileLink::of(const TileLink& link, Direction direction) {
    return {!isPortal(link.type) || link.visible, link.type, direction, link.tile};
}

std::optional<GTileLink> GTile::link(Direction direction) const {
    const TileLink* link = tile().link(direction);
    return link && link->tile >= 0 ? std::optional(GTileLink::of(*link, direction)) : std::nullopt;
}

// Counts the present entrance links in tile order and matches an exit through linkPortal. With
// entrances on tiles 4 and 9, the second coming out on 20, both tile 9 as entrance and tile 20 as
// exit get 1.
std::optional<int> GTile::portalNumber(bool isIn) const {
    int number = 0;
    for (int entrance = 0; entrance < _layout->size(); ++entrance)
        for (const TileLink& link : (*_layout)[entrance].links) {
            if (!link.present || link.type != TypeLink::PORTAL_IN) continue;
            if ((isIn ? entrance : link.linkPortal) == _id) return number;
            ++number;
        }
    return std::nullopt;
}

bool GTile::hasTile(Direction direction) const {
    std::optional<GTileLink> to = link(direction);
    return to && !(*_layout)[to->tile].isHidden();
}

std::optional<GTile> GTile::getTile(Direction direction) const {
    // hasTile comes first because it proves that the link exists, so the dereference is valid.
    return hasTile(direction) ? std::optional(GTile(_layout, link(direction)->tile)) : std::nullopt;
}

void GEPath::setTrajectory(const BoardLayout& layout, const std::vector<int>& tiles) {
    trajectory.clear();
    directionResponse = Direction::DIR_NON;
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        // Each later entry holds the direction from the previous tile to this one; the first has
        // no predecessor and takes its main link. A result that is no direction is stored as
        // DIR_0.
        Direction direction = i ? layout[tiles[i - 1]].findLinkByTile(tiles[i]) : layout[tiles[0]].findMainLink();
        trajectory.push_back({isDirection(direction) ? direction : Direction::DIR_0, layout.cellOf(tiles[i])});
    }
    if (!tiles.empty()) directionResponse = reverse(trajectory[0].direction);
}

}  // namespace engine
