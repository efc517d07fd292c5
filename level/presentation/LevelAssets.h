#pragma once

#include <array>
#include <memory>

#include "engine/model/Snapshots.h"
#include "framework/scene/AssetLibrary.h"

namespace level {

// What a level's pieces and effects look like, by the engine's terms. Pictures lie in "pictures/level" under their
// keys; colours and measures are listed in the document "scenes/level/Assets".
class LevelAssets : public platform::Component {
public:
    framework::ColorAssetLibrary colors;
    framework::VectorAssetLibrary vectors;

    // Each is none where there is nothing to see.
    const platform::Picture* gemSprite(int color, engine::TypePower power) const;
    const platform::Picture* elementSprite(int color, engine::TypePower power,
                                           const engine::GEProperty& property) const;
    const platform::Picture* tileBaseSprite(int layers) const { return layered(_bases, layers); }
    const platform::Picture* tileBaseRimSprite(int layers) const { return layered(_baseRims, layers); }
    const platform::Picture* portalSignSprite(int number) const {
        return _portalSigns[std::size_t(number) % _portalSigns.size()];
    }
    const platform::Picture* tileCellSprite() const { return _cell; }
    const platform::Picture* tileBottomArrowSprite() const { return _bottomArrow; }
    const platform::Picture* highlightSprite() const { return _highlight; }

    // Every effect that a jewel gives its colour.
    platform::Colour gemDestructionColor(int color) const { return _gemDestruction[ofSix(color)]; }
    platform::Colour scoresFaceColor(int color) const { return _scoresFace[ofSix(color)]; }
    platform::Colour scoresOutlineColor(int color) const { return _scoresOutline[ofSix(color)]; }
    platform::Colour portalColor(bool isIn) const { return colors.getDataByKey(isIn ? "portal_in" : "portal_out"); }
    platform::Vec2 bombOffset(int color) const { return _bombOffsets[ofSix(color)]; }  // of the glow in a bomb

    const std::shared_ptr<platform::Material>& hintShine() const { return _hintShine; }

protected:
    void created() override;

private:
    using Sprites = std::array<const platform::Picture*, 8>;  // by a colour, or by a number of layers

    static std::size_t ofSix(int color) { return color >= 1 && color <= 6 ? std::size_t(color) : 0; }
    static const platform::Picture* layered(const Sprites& sprites, int layers) {
        return layers >= 0 && layers <= 3 ? sprites[std::size_t(layers)] : nullptr;
    }

    std::array<Sprites, 5> _gems{};  // by their power
    Sprites _stones{}, _stoppers{}, _freezes{}, _bases{}, _baseRims{};
    std::array<const platform::Picture*, 9> _portalSigns{};
    std::array<const platform::Picture*, 4> _grabs{};
    const platform::Picture* _lock = nullptr;
    const platform::Picture* _plague = nullptr;
    const platform::Picture* _cell = nullptr;
    const platform::Picture* _bottomArrow = nullptr;
    const platform::Picture* _highlight = nullptr;
    std::array<platform::Colour, 7> _gemDestruction, _scoresFace, _scoresOutline;
    std::array<platform::Vec2, 7> _bombOffsets;
    std::shared_ptr<platform::Material> _hintShine;
};
const platform::Type& typeOf(const LevelAssets*);

}  // namespace level
