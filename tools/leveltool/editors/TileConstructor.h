#pragma once

#include <optional>
#include <vector>

#include "engine/config/LevelConfig.h"
#include "tools/leveltool/editors/Outcome.h"

namespace tools {

// Edits the level's mask: the type of a tile, its links and portals, and the points from which gravity starts.
// `multiSelection` says that Ctrl is held: a click then adds to the selection, and a change goes to all of it.
class TileConstructor {
public:
    explicit TileConstructor(engine::LevelConfig& level) : _level(&level) {}

    // A click on a tile: it is inspected from now on, unless it was asked for as a portal's exit.
    Outcome setTileConfig(engine::PVector2 cell, bool multiSelection);
    Outcome actionSelectPointSloughing(engine::PVector2 cell);

    // These need an inspected tile.
    Outcome changeStateTile(engine::TypeTile type, bool multiSelection);
    Outcome updateLinkConfig(engine::Direction direction);  // chooses the link that is shown and edited
    Outcome changeStateLink(engine::TypeLink type, bool multiSelection);
    Outcome selectPortal();
    Outcome setVisiblePortal(bool state);

    const engine::TileConfig* tileConfig() const;  // the inspected one; null before the first click
    engine::Direction lastLink() const { return _lastLink; }
    const engine::TileLinkConfig* link(engine::Direction direction) const;  // null where the inspected tile has none
    const std::vector<engine::PVector2>& selection() const { return _selection; }
    bool isSelectingPortal() const { return _selectPortalLink; }

private:
    std::vector<engine::PVector2> edited(bool multiSelection) const;
    engine::TileLinkConfig* findLink(engine::PVector2 cell, engine::Direction direction) const;
    engine::TileLinkConfig& editedLink() const;

    engine::LevelConfig* _level;
    std::optional<engine::PVector2> _inspected;
    std::vector<engine::PVector2> _selection;
    engine::Direction _lastLink = engine::Direction::DIR_0;
    bool _selectPortalLink = false;
};

std::string_view directionText(engine::Direction direction);  // "down left"

}  // namespace tools
