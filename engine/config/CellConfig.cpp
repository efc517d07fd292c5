/*
 * Converts the cell records of documents into elements, layers and tile links of the model, and
 * elements back into records. Elements are built from properties, one layer for each, and draw
 * their ids from a counter that the caller owns. Links are written straight into the layout, where
 * setLinks() also changes the tile at the far end of a portal, so the order in which tiles are
 * treated matters. Both link methods ask whether a neighbour is hidden, so that has to be settled
 * before they run.
 */
#include "engine/config/CellConfig.h"

#include <algorithm>

#include "platform/data/Record.h"

namespace engine {

// Boost.Describe knows only the members listed here. A new field of a struct has to be added to
// its list as well, or code that goes by the description won't see it.
BOOST_DESCRIBE_STRUCT(EProperty, (),
                      (typeElement, grab, swap, match, remove, falling, shuffling, impactMatch, impactBooster,
                       impactFloor, stopsBooster, usingPower, additionProperty, id, numberLayer, args))
BOOST_DESCRIBE_STRUCT(ElementConfig, (), (preset, color, power, position, properties))
BOOST_DESCRIBE_STRUCT(TileLinkConfig, (), (type, move, affect, enable, visible, posPortalOut, direction))
BOOST_DESCRIBE_STRUCT(TileConfig, (), (typeTile, position, linksConfig))
BOOST_DESCRIBE_STRUCT(SubstrateConfig, (), (number, position))
BOOST_DESCRIBE_STRUCT(LinkConfig, (), (enableLinks, moveLinks, affectLinks))

const platform::Type& typeOf(const EProperty*) { return platform::record<EProperty>("EProperty"); }
// The pointer merely selects the overload; it is never read.
const platform::Type& typeOf(const ElementConfig*) { return platform::record<ElementConfig>("ElementConfig"); }
const platform::Type& typeOf(const TileLinkConfig*) { return platform::record<TileLinkConfig>("TileLinkConfig"); }
const platform::Type& typeOf(const TileConfig*) { return platform::record<TileConfig>("TileConfig"); }
const platform::Type& typeOf(const SubstrateConfig*) { return platform::record<SubstrateConfig>("SubstrateConfig"); }
const platform::Type& typeOf(const LinkConfig*) { return platform::record<LinkConfig>("LinkConfig"); }

namespace {

// layer() and of() both walk this table, so a flag added here is converted in both directions.
// text() has a list of its own.
constexpr std::pair<bool EProperty::*, LayerFlag> flagsOfLayer[] = {
    {&EProperty::grab, canGrab},
    {&EProperty::swap, canSwap},
    {&EProperty::match, canMatch},
    {&EProperty::remove, canRemove},
    {&EProperty::falling, canFall},
    {&EProperty::shuffling, canShuffle},
    {&EProperty::impactMatch, impactMatch},
    {&EProperty::impactBooster, impactBooster},
    {&EProperty::impactFloor, impactFloor},
    {&EProperty::stopsBooster, stopsBooster},
    {&EProperty::usingPower, usingPower},
    {&EProperty::additionProperty, additionProperty},
};

// A jewel takes one hit; a bomb takes two, so that it stays for its second blast.
std::uint8_t hitsOfJewel(TypePower power) { return power == TypePower::BOOSTER_BOMB_3x3 ? 2 : 1; }

// A BOOSTER_SUPER gets colour 0 whatever its config says.
std::int8_t colorOf(const ElementConfig& config) {
    return config.power == TypePower::BOOSTER_SUPER ? std::int8_t(0) : std::int8_t(config.color);
}

}  // namespace

// The count is narrowed to eight bits, so it has to lie between 0 and 255. `args` has no place in
// a layer and is dropped.
Layer EProperty::layer() const {
    Layer layer{.id = id, .typeElement = typeElement, .numberLayer = std::uint8_t(numberLayer)};
    for (auto [field, flag] : flagsOfLayer)
        if (this->*field) layer.flags |= flag;
    return layer;
}

// Sets every flag from the layer, but leaves `args` empty, so a property that had some doesn't
// come back equal.
EProperty EProperty::of(const Layer& layer) {
    EProperty property{.typeElement = layer.typeElement};
    for (auto [field, flag] : flagsOfLayer) property.*field = layer.has(flag);
    property.id = layer.id;
    property.numberLayer = layer.numberLayer;
    return property;
}

// Leaves out typeElement, additionProperty and args, so different properties can give the same
// text.
std::string EProperty::text() const {
    std::string text = "EProperty \nid = " + std::to_string(id) + '\n';
    for (auto [name, flag] : {std::pair{"grab", grab},
                              {"swap", swap},
                              {"match", match},
                              {"remove", remove},
                              {"falling", falling},
                              {"shuffling", shuffling},
                              {"impactMatch", impactMatch},
                              {"impactBooster", impactBooster},
                              {"impactFloor", impactFloor},
                              {"stopsBooster", stopsBooster},
                              {"usingPower", usingPower}})
        text += std::string(name) + " = " + (flag ? "True" : "False") + '\n';
    return text + "numberLayer = " + std::to_string(numberLayer) + '\n';
}

// The count that a document gives a preset's jewel layer is replaced: 2 for a bomb, 1 for any
// other power.
void ElementConfig::afterRead() {
    if (!preset) return;  // the others are laid over an element as they are written
    for (EProperty& property : properties)
        if (property.typeElement == TypeElement::JEWEL) property.numberLayer = hitsOfJewel(power);
}

// The ids written in the properties are overwritten. With `nextId` at 10 and two layers, the
// element gets 10, the layers 11 and 12, and the counter ends at 13.
Element ElementConfig::convertToElement(std::int32_t& nextId) const {
    Element element{.id = nextId++, .color = colorOf(*this), .power = power};
    for (const EProperty& property : properties) {
        Layer& layer = element.layers.push_back(property.layer());
        if (layer.typeElement == TypeElement::JEWEL) layer.numberLayer = hitsOfJewel(power);
        layer.id = nextId++;
    }
    return element;
}

// On an occupied box the layers are replaced and take the ids and counts of the properties;
// `nextId` moves on only when the box was empty.
void ElementConfig::applyConfig(Box& box, std::int32_t& nextId) const {
    if (box.hasElement()) {
        box.element.color = colorOf(*this);
        box.element.power = power;
        box.element.layers.clear();
        for (const EProperty& property : properties) box.element.layers.push_back(property.layer());
    } else {
        box.element = convertToElement(nextId);
    }
    // This matters for a rewritten element, whose jewel layer has just taken its count from the
    // document. A newly made one has its two hits already.
    if (power != TypePower::BOOSTER_BOMB_3x3) return;
    auto jewel = std::find_if(box.element.layers.begin(), box.element.layers.end(),
                              [](const Layer& layer) { return layer.typeElement == TypeElement::JEWEL; });
    if (jewel != box.element.layers.end()) jewel->numberLayer = hitsOfJewel(power);
}

// The layers keep their order from the bottom up, and `preset` stays false.
ElementConfig ElementConfig::convertToConfig(const Element& element, std::optional<PVector2> position) {
    ElementConfig config{.color = element.color, .power = element.power, .position = position};
    for (const Layer& layer : element.layers) config.properties.push_back(EProperty::of(layer));
    return config;
}

bool TileConfig::isHavePortalMain() const {
    return std::any_of(linksConfig.begin(), linksConfig.end(),
                       [](const TileLinkConfig& link) { return link.type == TypeLink::PORTAL_IN; });
}

void TileConfig::setLinks(BoardLayout& layout, int tile) const {
    auto& links = layout[tile].links;
    // A direction that the config doesn't name thus ends up closed, while its type and neighbour
    // stay as they were.
    for (TileLink& link : links) link.move = link.affect = link.enable = false;

    for (const TileLinkConfig& config : linksConfig) {
        TileLink& link = links[std::size_t(config.direction)];
        bool isPortal = config.type == TypeLink::PORTAL_IN;
        if (!link.present && !isPortal) continue;  // nothing lies there

        link.type = config.type;
        link.move = config.move;
        link.affect = config.affect;
        if (isPortal) {
            // A PORTAL_IN link must come with posPortalOut, since its exit is looked up here.
            link.linkPortal = std::int16_t(layout.indexOf(*config.posPortalOut));
            link.visible = config.visible;
            // Beyond the border there is no neighbour: such a link leads to the exit itself.
            if (!link.present) link.tile = link.linkPortal;
            link.present = true;

            // The exit is entered from the opposite side, so its link in the reversed direction is
            // marked, on another tile than the one being set.
            Direction back = reverse(config.direction);
            TileLink& exit = layout[link.linkPortal].links[std::size_t(back)];
            if (!exit.present) exit = {.present = true, .tile = link.tile};
            exit.type = TypeLink::PORTAL_OUT;
            exit.visible = link.visible;
        }
        // A portal skips the test for a hidden neighbour, because it leads to its exit and not to
        // the tile beside it.
        link.enable = config.enable && link.type != TypeLink::DISABLE && (isPortal || !layout[link.tile].isHidden());
    }

    // Rebuilt only after all flags are final, in ascending order of direction rather than in the
    // order of the config.
    auto& enabled = layout[tile].enabledLinks;
    enabled.clear();
    for (std::size_t direction = 0; direction < links.size(); ++direction)
        if (links[direction].enable) enabled.push_back(Direction(direction));
}

// A list that is absent changes nothing, and flags are only ever switched on here, never off.
void LinkConfig::applyLinkConfig(BoardLayout& layout, int tile) const {
    auto& links = layout[tile].links;
    // `isFirst` goes by the front of the list, even if that direction has no link; then no link is
    // told that it is first.
    auto forEach = [&](const std::optional<std::vector<Direction>>& directions, auto change) {
        if (!directions) return;
        for (Direction direction : *directions)
            if (layout[tile].link(direction)) change(links[std::size_t(direction)], direction == directions->front());
    };
    // The order of the list is kept, and directions beyond the room in enabledLinks are dropped.
    if (enableLinks) {
        layout[tile].enabledLinks.clear();
        for (Direction direction : *enableLinks)
            if (!layout[tile].enabledLinks.full()) layout[tile].enabledLinks.push_back(direction);
    }
    // The front direction becomes the MAIN link and the others SIDE links; a link to a hidden tile
    // stays as it is.
    forEach(enableLinks, [&](TileLink& link, bool isFirst) {
        if (layout[link.tile].isHidden()) return;
        link.enable = true;
        link.type = isFirst ? TypeLink::MAIN : TypeLink::SIDE;
    });
    forEach(moveLinks, [](TileLink& link, bool) { link.move = true; });
    forEach(affectLinks, [](TileLink& link, bool) { link.affect = true; });
}

}  // namespace engine
