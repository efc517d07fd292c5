#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/config/LevelConfig.h"

// The cells of the edited level, whose mask has one tile for each of them, row by row. All else in it may be faulty.
namespace tools {

inline engine::Grid gridOf(const engine::LevelConfig& level) { return {level.sizeField.i, level.sizeField.j}; }

template <class Level>
auto& tileAt(Level& level, engine::PVector2 cell) {
    return level.maskMoveField[std::size_t(gridOf(level).indexOf(cell))];
}

inline bool isHole(const engine::LevelConfig& level, const std::optional<engine::PVector2>& cell) {
    return cell && gridOf(level).isInside(*cell) && tileAt(level, *cell).typeTile == engine::TypeTile::HIDE;
}

// The first design or floor of a list that lies on a cell; null without one.
template <class Entries>
auto* entryAt(Entries& entries, engine::PVector2 cell) {
    const auto found = std::ranges::find_if(entries, [&](const auto& entry) { return entry.position == cell; });
    return found == entries.end() ? nullptr : &*found;
}

// Tells how many there were.
template <class Entry>
std::size_t dropFromHoles(const engine::LevelConfig& level, std::vector<Entry>& entries) {
    return std::erase_if(entries, [&](const Entry& entry) { return isHole(level, entry.position); });
}

// Puts a cell at the end of an ordered list, or takes it out. Tells whether it is in the list now.
inline bool toggleCell(std::vector<engine::PVector2>& cells, engine::PVector2 cell) {
    if (std::erase(cells, cell) > 0) return false;
    cells.push_back(cell);
    return true;
}

// Its first place in such a list.
inline std::optional<int> findPosition(const std::vector<engine::PVector2>& cells, engine::PVector2 cell) {
    const auto found = std::ranges::find(cells, cell);
    return found == cells.end() ? std::nullopt : std::optional(int(found - cells.begin()));
}

}  // namespace tools
