#include "tools/leveltool/replay/LTMementoController.h"

#include <algorithm>
#include <utility>

#include "platform/data/Number.h"

namespace tools {

using namespace engine;

Outcome LTMementoController::actionLoadConfig() {
    return actionLoadLevelStates(validPath(pathToConfigs) / std::to_string(numberSeed) /
                                 (std::to_string(numberBranch) + ".txt"));
}

Outcome LTMementoController::actionLoadLevelStates(const std::filesystem::path& file) {
    Outcome opened = actionLoadConfig(loadFile(file), file);
    const auto seed = platform::parseNumber<int>(file.parent_path().filename().string());
    const auto branch = platform::parseNumber<int>(file.stem().string());
    if (seed && branch) {
        pathToConfigs = file.parent_path().parent_path();
        numberSeed = *seed;
        numberBranch = *branch;
    }
    return opened;
}

Outcome LTMementoController::actionLoadConfig(std::string_view config, const std::string& source) {
    LTMementoPack pack = LTMementoPack::deserialize(config, source);
    if (pack.list.empty()) throw Refusal(source + ": the play had no move");
    _pack = std::move(pack);
    changeMemento(0);
    return "Opened " + source;
}

Outcome LTMementoController::actionNextMemento() {
    if (!hasPack()) throw Refusal("No pack is loaded");
    return _idxMemento < lastMemento() ? changeMemento(_idxMemento + 1) : "This is the last state";
}

Outcome LTMementoController::actionPrevMemento() {
    if (!hasPack()) throw Refusal("No pack is loaded");
    return _idxMemento > 0 ? changeMemento(_idxMemento - 1) : "This is the first state";
}

Outcome LTMementoController::changeMemento(std::size_t index) {
    _idxMemento = index;
    select.reset();
    return "State " + std::to_string(index);
}

template <class Condition>
const LTMemento* LTMementoController::last(Condition condition) const {
    for (std::size_t index = _idxMemento + 1; index-- > 0;)
        if (condition(_pack.list[index])) return &_pack.list[index];
    return nullptr;
}

int LTMementoController::numberStep() const {
    const LTMemento* told = last([](const LTMemento& state) { return state.numberStep != 0; });
    return told ? told->numberStep : 0;
}

// ---------------------------------------------------------------------------------------------------

Grid LTMementoController::grid() const {
    const PVector2 size = *_pack.list.front().sizeField;
    return {size.i, size.j};
}

const TileConfig& LTMementoController::tileAt(PVector2 cell) const {
    return (*_pack.list.front().tileConfig)[std::size_t(grid().indexOf(cell))];
}

int LTMementoController::floorAt(PVector2 cell) const {
    const LTMemento* told = last([](const LTMemento& state) { return !state.substrate.empty(); });
    if (!told) return 0;
    const std::optional<LTSubstrate>& floor = told->substrate[std::size_t(grid().indexOf(cell))];
    return floor ? floor->numberLayer : 0;
}

std::optional<ElementSlot> LTMementoController::elementAt(PVector2 cell) const {
    const std::optional<LTElement>& element = memento().elements[std::size_t(grid().indexOf(cell))];
    if (!element || element->currentProperty->type == TypeElement::NO_TYPE) return {};
    auto layerOf = [](const LTProperty& layer) { return ESProperty{layer.type, layer.numberLayer}; };
    ElementSlot slot{.color = element->color, .typePower = element->power, .base = layerOf(*element->currentProperty)};
    if (slot.base.type == TypeElement::FREEZE || slot.base.type == TypeElement::LOCKED)
        slot.cover = std::exchange(slot.base, layerOf(element->properties.front()));
    return slot;
}

TypeSelect LTMementoController::markAt(PVector2 cell) const {
    auto isAmong = [&](TypeSelect type) {
        return memento().select && std::ranges::any_of(*memento().select, [&](const LTSelect& marked) {
                   return marked.type == type && std::ranges::count(marked.select, cell) > 0;
               });
    };
    for (TypeSelect type : {select.value_or(TypeSelect::SELECT_2), select.value_or(TypeSelect::SELECT_1)})
        if (isAmong(type)) return type;
    return TypeSelect::NO_SELECT;
}

}  // namespace tools
