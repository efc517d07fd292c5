#pragma once

#include <vector>

#include "engine/config/CellConfig.h"
#include "engine/model/Target.h"
#include "level/presentation/LevelAssets.h"
#include "tools/leveltool/desk/BoardView.h"
#include "tools/leveltool/editors/ElementSlot.h"

namespace tools {

// The sides through which elements enter an input tile, or collectables leave an output tile.
std::vector<engine::Direction> gatesOf(const engine::TileConfig& tile);

// Puts cells and icons together from the game's own pictures and the tools' signs. It takes whatever a document holds:
// what has no picture gets a sign that says so.
class CellPictures {
public:
    static constexpr platform::Colour selected{0.45f, 0.85f, 1};

    explicit CellPictures(const level::LevelAssets& assets) : _assets(assets) {}

    // The one place that knows which picture shows a layer of an element.
    const platform::Picture* pictureOf(ESProperty layer, int color, engine::TypePower power) const;

    // Each adds its layers to a look.
    void addTile(CellLook& look, const engine::TileConfig& tile) const;
    void addFloor(CellLook& look, int layers, float opacity = 1) const;
    void addElement(CellLook& look, const ElementSlot& element, float opacity = 1) const;
    void addGate(CellLook& look, engine::TypeTile type, engine::Direction side, float opacity = 1) const;
    void addLink(CellLook& look, const engine::TileLinkConfig& link) const;
    void addPortal(CellLook& look, engine::Direction side, bool isIn, float opacity) const;
    void addMark(CellLook& look, platform::Colour colour) const;

    CellLook elementIcon(const ElementSlot& element) const;
    CellLook colorIcon(int color) const;
    CellLook goalIcon(const engine::TrSetting& goal) const;
    CellLook linkIcon(engine::TypeLink type, engine::Direction direction) const;

private:
    const platform::Picture* find(const std::string& name) const;
    const platform::Picture* orUnknown(const platform::Picture* picture) const;

    const level::LevelAssets& _assets;
};

}  // namespace tools
