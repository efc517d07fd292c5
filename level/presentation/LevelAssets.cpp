#include "level/presentation/LevelAssets.h"

#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"

namespace level {

using engine::TypeElement;
using engine::TypePower;
using platform::Picture;

BOOST_DESCRIBE_STRUCT(LevelAssets, (), (colors, vectors))
const platform::Type& typeOf(const LevelAssets*) { return platform::record<LevelAssets>("LevelAssets"); }

void LevelAssets::created() {
    auto& graphics = world().get<platform::Graphics>();
    auto sprite = [&](const std::string& key) { return graphics.pictures().find("level/" + key); };

    const std::array<std::string, 7> words{"default", "blue", "green", "orange", "violet", "red", "yellow"};
    const std::array<std::string, 4> kinds{"gem_", "gem_vbooster_", "gem_hbooster_", "gem_bbooster_"};
    for (std::size_t color = 0; color < words.size(); ++color) {
        const std::string& word = words[color];
        for (std::size_t power = 0; color > 0 && power < kinds.size(); ++power)
            _gems[power][color] = sprite(kinds[power] + word);
        _gemDestruction[color] = colors.getDataByKey("gem_destruction_" + word);
        _scoresFace[color] = colors.getDataByKey("scores_face_" + word);
        _scoresOutline[color] = colors.getDataByKey("scores_outline_" + word);
        _bombOffsets[color] = vectors.getDataByKey("bomb_" + word).flat();
    }
    _gems[0][7] = sprite("gem_special");
    _gems[std::size_t(TypePower::BOOSTER_SUPER)].fill(sprite("gem_sbooster"));

    for (std::size_t layers = 1; layers <= 3; ++layers) {
        const std::string number = std::to_string(layers);
        _stones[layers] = sprite("hindrance_stone_" + number);
        _stoppers[layers] = sprite("hindrance_stopper_" + number);
        _freezes[layers] = sprite("hindrance_freeze_" + number);
        _bases[layers] = sprite("tile_base_" + number);
        _baseRims[layers] = sprite("tile_base_rim_" + number);
        _grabs[layers] = sprite("gem_grab_" + number);
    }
    for (std::size_t sign = 0; sign < _portalSigns.size(); ++sign)
        _portalSigns[sign] = sprite("portal_sign_" + std::to_string(sign + 1));
    _stones[0] = _stones[1];
    _stoppers[0] = _stoppers[1];
    _grabs[0] = sprite("gem_grab");
    _lock = sprite("hindrance_lock");
    _plague = sprite("hindrance_plague");
    _cell = sprite("tile_cell");
    _bottomArrow = sprite("tile_bottom_arrow");
    _highlight = sprite("highlight_basic_full");
    _hintShine = graphics.material("level/hint_shine");
}

const Picture* LevelAssets::gemSprite(int color, TypePower power) const {
    return std::size_t(power) < _gems.size() && color >= 0 && color <= 7 ? _gems[std::size_t(power)][std::size_t(color)]
                                                                         : nullptr;
}

const Picture* LevelAssets::elementSprite(int color, TypePower power, const engine::GEProperty& property) const {
    switch (property.type) {
        case TypeElement::JEWEL:
        case TypeElement::MOSSBEARDS: return gemSprite(color, power);
        case TypeElement::STONE: return layered(_stones, property.numberLayer);
        case TypeElement::STOPPER: return layered(_stoppers, property.numberLayer);
        case TypeElement::FREEZE: return layered(_freezes, property.numberLayer);
        case TypeElement::LOCKED: return _lock;
        case TypeElement::PLAGUE: return _plague;
        case TypeElement::GRAB: return _grabs[0];
        case TypeElement::GRAB_1:
        case TypeElement::GRAB_2:
        case TypeElement::GRAB_3: return _grabs[std::size_t(property.type) - std::size_t(TypeElement::GRAB_1) + 1];
        case TypeElement::SUBSTRATE: return tileBaseSprite(property.numberLayer);
        default: return nullptr;
    }
}

}  // namespace level
