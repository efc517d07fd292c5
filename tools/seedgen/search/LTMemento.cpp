#include "tools/seedgen/search/LTMemento.h"

#include "platform/data/Json.h"

namespace tools {

using namespace engine;

BOOST_DESCRIBE_STRUCT(LTProperty, (), (type, id, numberLayer))
BOOST_DESCRIBE_STRUCT(LTElement, (),
                      (id, color, isCreate, power, position, currentProperty, properties, elementTrajectory, type))
BOOST_DESCRIBE_STRUCT(LTSubstrate, (), (id, numberLayer, position))
BOOST_DESCRIBE_STRUCT(LTSelect, (), (type, select))
BOOST_DESCRIBE_STRUCT(LTMemento, (),
                      (type, numberStep, sizeField, select, targetConfig, elements, substrate, tileConfig))
BOOST_DESCRIBE_STRUCT(LTMementoPack, (), (list))

const platform::Type& typeOf(const LTProperty*) { return platform::record<LTProperty>("GEProperty"); }
const platform::Type& typeOf(const LTElement*) { return platform::record<LTElement>("GElement"); }
const platform::Type& typeOf(const LTSubstrate*) { return platform::record<LTSubstrate>("GSubstrate"); }
const platform::Type& typeOf(const LTSelect*) { return platform::record<LTSelect>("LTSelect"); }
const platform::Type& typeOf(const LTMemento*) { return platform::record<LTMemento>("LTMemento"); }
const platform::Type& typeOf(const LTMementoPack*) { return platform::record<LTMementoPack>("LTMementoPack"); }

namespace {

LTElement convert(const Element& element, std::optional<PVector2> position, const ColorRotation& rotation) {
    const GElement shown = GElement::of(element, position, rotation);
    LTElement converted{.id = shown.id,
                        .color = shown.color,
                        .isCreate = shown.isCreate,
                        .power = shown.power,
                        .position = shown.position,
                        .type = shown.type()};
    for (const GEProperty& layer : shown.properties)
        converted.properties.push_back({layer.type, layer.id, layer.numberLayer});
    converted.currentProperty = converted.properties.back();
    return converted;
}

LTMemento convert(const PlayState& state, const ColorRotation& rotation, bool withPlaces) {
    LTMemento memento{.targetConfig = {state.target.configuration.begin(), state.target.configuration.end()}};
    const auto size = std::size_t(state.board.size());
    memento.elements.resize(size);
    memento.substrate.resize(size);
    for (std::size_t cell = 0; cell < size; ++cell) {
        const Box& box = state.board[int(cell)];
        const std::optional<PVector2> place = withPlaces ? std::optional(state.board.cellOf(int(cell))) : std::nullopt;
        if (box.hasElement()) memento.elements[cell] = convert(box.element, place, rotation);
        if (box.floor.present) memento.substrate[cell] = LTSubstrate{box.floor.id, box.floor.numberLayer, place};
        if (withPlaces) continue;
        if (memento.elements[cell]) memento.elements[cell]->id = 0;
        if (memento.substrate[cell]) memento.substrate[cell]->id = 0;
    }
    return memento;
}

}  // namespace

LTSelect LTSelect::of(std::span<const SGStepMatch> steps, TypeSelect type) {
    LTSelect select{.type = type, .select = {}};
    for (const SGStepMatch& step : steps)
        select.select.insert(select.select.end(), step.elements.begin(), step.elements.end());
    return select;
}

LTMemento LTMemento::ofChain(TypeLTMemento type, CoreLogic& core) {
    LTMemento memento = convert(core.state(), core.rotation(), true);
    memento.type = type;
    memento.numberStep = core.target().limitation.howMuchTake();
    return memento;
}

LTMemento LTMemento::ofNode(const PlayState& state, const ColorRotation& rotation, std::span<const SGStepMatch> steps) {
    LTMemento memento = convert(state, rotation, false);
    memento.select = {LTSelect::of(steps, TypeSelect::SELECT_1)};
    return memento;
}

LTMementoPack LTMementoPack::deserialize(std::string_view text, const std::string& source) {
    auto pack = platform::fromJson<LTMementoPack>(text, {.source = source});
    if (pack.list.empty()) return pack;
    const LTMemento& first = pack.list.front();
    const PVector2 size = first.sizeField.value_or(PVector2{});
    const bool isBoard = size.i > 0 && size.i <= maxSide && size.j > 0 && size.j <= maxSide;
    const Grid grid = isBoard ? Grid(size.i, size.j) : Grid();
    for (const LTMemento& memento : pack.list) {
        auto require = [&](bool isSound, const char* field, const char* rule) {
            if (!isSound)
                throw platform::DataError(source + ": list[" + std::to_string(&memento - &first) + "]." + field + ": " +
                                          rule);
        };
        auto isWhole = [&](const auto& list) { return int(list.size()) == grid.size(); };
        require(isBoard, "sizeField", "a board has 1 to 16 rows and columns");
        require(first.tileConfig && isWhole(*first.tileConfig), "tileConfig", "each cell has a tile");
        require(isWhole(memento.elements), "elements", "each cell has an entry");
        require(isWhole(memento.substrate) || memento.substrate.empty(), "substrate", "each cell has an entry");
        require(memento.targetConfig.size() == first.targetConfig.size(), "targetConfig", "the goals stay the same");
        for (const auto& element : memento.elements) {
            if (!element) continue;
            require(element->color >= 0 && element->color <= maxColors, "elements", "a colour is 0 to 7");
            require(element->currentProperty && !element->properties.empty(), "elements", "an element has a layer");
        }
        for (const LTSelect& select : memento.select.value_or(std::vector<LTSelect>()))
            for (PVector2 cell : select.select) require(grid.isInside(cell), "select", "a cell lies on the board");
    }
    return pack;
}

}  // namespace tools
