#pragma once

#include <vector>

#include "tools/leveltool/window/Tabs.h"

namespace tools {

// How the cells of the edited level look on a tab. It is made anew after every edit.
class EditedBoard {
public:
    EditedBoard(const TabContext& context, const Tab& tab);

    CellLook lookOf(engine::PVector2 cell) const;

private:
    struct Portal {
        engine::PVector2 entrance;
        const engine::TileLinkConfig& link;
    };

    float opacity(Tab::Shows part) const;
    void addWays(CellLook& look, const engine::TileConfig& tile) const;
    void addPortals(CellLook& look, engine::PVector2 cell) const;

    const TabContext& _context;
    const Tab& _tab;
    std::vector<Portal> _portals;
};

}  // namespace tools
