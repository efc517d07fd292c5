#include "tools/leveltool/desk/CellPictures.h"

#include <algorithm>

#include "platform/render/Graphics.h"
#include "platform/scene/World.h"

namespace tools {

using namespace engine;
using platform::Colour;
using platform::Picture;

namespace {

constexpr Colour inputColour{0.42f, 0.87f, 0.45f};
constexpr Colour specialColour{0.93f, 0.55f, 1};
constexpr Colour outputColour{1, 0.8f, 0.25f};

Colour white(float opacity) { return Colour().faded(opacity); }

}  // namespace

std::vector<Direction> gatesOf(const TileConfig& tile) {
    std::vector<Direction> sides;
    for (const TileLinkConfig& link : tile.linksConfig) {
        const bool isStraight = link.direction >= Direction::DIR_0 && link.direction <= Direction::DIR_3;
        const bool isWay = link.type == TypeLink::MAIN || link.type == TypeLink::PORTAL_IN;
        if (tile.typeTile == TypeTile::OUTPUT && isStraight && link.type == TypeLink::MAIN) return {link.direction};
        if (tile.typeTile == TypeTile::INPUT && isStraight && isWay) sides.push_back(reverse(link.direction));
        if (tile.typeTile == TypeTile::INPUT_SPECIAL && isWay)
            return isStraight ? std::vector{reverse(link.direction)} : sides;
    }
    return sides;
}

const Picture* CellPictures::pictureOf(ESProperty layer, int color, TypePower power) const {
    if (layer.type == TypeElement::NO_TYPE) return find("leveltool/eraser");
    if (layer.type == TypeElement::JEWEL && color == 0 && power == TypePower::NO_POWER)
        return find("leveltool/any_jewel");
    if (layer.type == TypeElement::MOSSBEARDS) color = colorMossbeards;
    if (layer.numberLayer < 0 || layer.numberLayer > UINT8_MAX) return orUnknown(nullptr);
    const auto layers = std::uint8_t(std::max(layer.numberLayer, 1));
    return orUnknown(_assets.elementSprite(color, power, {.type = layer.type, .numberLayer = layers}));
}

void CellPictures::addTile(CellLook& look, const TileConfig& tile) const {
    look.layers.push_back({find(tile.typeTile == TypeTile::HIDE ? "leveltool/hole" : "leveltool/cell")});
}

void CellPictures::addFloor(CellLook& look, int layers, float opacity) const {
    if (layers != 0) look.layers.push_back({orUnknown(_assets.tileBaseSprite(layers)), white(opacity)});
}

void CellPictures::addElement(CellLook& look, const ElementSlot& element, float opacity) const {
    look.layers.push_back({pictureOf(element.base, element.color, element.typePower), white(opacity), 0.88f});
    if (element.cover.type != TypeElement::NO_TYPE)
        look.layers.push_back({pictureOf(element.cover, 0, TypePower::NO_POWER), white(opacity), 0.96f});
}

// The three differ in their shapes as well as in their colours.
void CellPictures::addGate(CellLook& look, TypeTile type, Direction side, float opacity) const {
    const auto [name, colour] = type == TypeTile::OUTPUT  ? std::pair{"leveltool/output", outputColour}
                                : type == TypeTile::INPUT ? std::pair{"leveltool/input", inputColour}
                                                          : std::pair{"leveltool/input_special", specialColour};
    look.layers.push_back({.picture = find(name), .colour = colour.faded(opacity), .toward = side});
}

void CellPictures::addLink(CellLook& look, const TileLinkConfig& link) const {
    if (!isDirection(link.direction) || (link.type != TypeLink::MAIN && link.type != TypeLink::SIDE)) return;
    const bool isMain = link.type == TypeLink::MAIN;
    look.layers.push_back({find("leveltool/arrow"), white(isMain ? 0.75f : 0.28f), isMain ? 0.3f : 0.2f,
                           wayOf(link.direction) * (isMain ? 0.26f : 0.32f), link.direction});
}

void CellPictures::addPortal(CellLook& look, Direction side, bool isIn, float opacity) const {
    if (isDirection(side))
        look.layers.push_back(
            {.picture = find("leveltool/portal"), .colour = _assets.portalColor(isIn).faded(opacity), .toward = side});
}

void CellPictures::addMark(CellLook& look, Colour colour) const {
    look.layers.push_back({find("leveltool/mark"), colour});
}

// ---------------------------------------------------------------------------------------------------

CellLook CellPictures::elementIcon(const ElementSlot& element) const {
    CellLook look;
    addElement(look, element);
    return look;
}

CellLook CellPictures::colorIcon(int color) const {
    return elementIcon({.color = color, .base = {TypeElement::JEWEL}});
}

CellLook CellPictures::goalIcon(const TrSetting& goal) const {
    switch (goal.type) {
        case TypeTrSetting::USER_SCORE: return {{{find("leveltool/score")}}};
        case TypeTrSetting::SCORE: return {{{find("level/goal_points")}}};
        case TypeTrSetting::FLOOR: return elementIcon({.base = {TypeElement::SUBSTRATE}});
        default: break;
    }
    if (!goal.component || goal.component->typeElement == TypeElement::NO_TYPE) return {{{orUnknown(nullptr)}}};
    return elementIcon({.color = goal.component->color, .base = {goal.component->typeElement}});
}

CellLook CellPictures::linkIcon(TypeLink type, Direction direction) const {
    CellLook::Layer arrow{.picture = find("leveltool/arrow"), .toward = direction};
    switch (type) {
        case TypeLink::MAIN: arrow.size = 0.8f; break;
        case TypeLink::SIDE: arrow = {arrow.picture, white(0.55f), 0.5f, {}, direction}; break;
        case TypeLink::PORTAL_IN: arrow = {arrow.picture, _assets.portalColor(true), 0.6f, {}, direction}; break;
        default: arrow = {find("leveltool/dot"), white(0.2f), 0.2f};
    }
    CellLook look{{arrow}};
    if (type == TypeLink::PORTAL_IN) addPortal(look, direction, true, 1);
    return look;
}

const Picture* CellPictures::find(const std::string& name) const {
    return _assets.world().get<platform::Graphics>().pictures().find(name);
}

const Picture* CellPictures::orUnknown(const Picture* picture) const {
    return picture ? picture : find("leveltool/unknown");
}

}  // namespace tools
