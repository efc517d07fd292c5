#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/config/Play.h"

namespace engine {

// What the presentation and the tools may ask about a board: every answer is a copy. Ask between the phases, never
// during one.
class CoreView {
public:
    const Board& field() const { return _play.state.board; }
    const BoardLayout& layout() const { return *_play.layout; }
    const Target& target() const { return _play.state.target; }
    const LevelConfig& levelConfig() const { return *_play.level; }
    LevelState levelState() const { return _play.state.levelState; }
    const ColorRotation& rotation() const { return _play.rotation; }
    bool isLoaded() const { return _play.level != nullptr; }

    // Tiles by id (row by row) or by cell; absent outside the board.
    std::optional<GTile> getGTile(int id) const;
    std::optional<GTile> getGTile(PVector2 position) const;
    std::vector<GTile> getTilesField() const;  // all, row by row
    std::vector<GTile> getTilesAtRows(int row) const;
    std::vector<GTile> getTilesAtColumns(int column) const;
    // From the first to the last tile that is no hole; `withHide` keeps the holes between them.
    std::vector<GTile> getTilesAtRowsFF(int row, bool withHide) const;
    std::vector<GTile> getTilesAtColumnsFF(int column, bool withHide) const;

    std::optional<GSubstrate> getGSubstrate(PVector2 position) const;
    std::optional<GElement> getGElement(PVector2 position) const;
    // By id also what the last phase took off the board, until the next one begins.
    std::optional<GSubstrate> getGSubstrate(int id) const;
    std::optional<GElement> getGElement(int id) const;

    // The element next to a cell. Portals lead nowhere here: behind an exit is the cell beside it.
    std::optional<GElement> getGElementByDirection(PVector2 position, Direction direction) const;
    std::vector<GElement> getGElementRing(PVector2 position) const;
    std::vector<GElement> getGElements(const std::function<bool(const GElement&)>& condition = {}) const;

protected:
    Play _play;
};

}  // namespace engine
