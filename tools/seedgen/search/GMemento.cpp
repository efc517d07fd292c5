#include "tools/seedgen/search/GMemento.h"

#include "platform/data/Record.h"

namespace tools {

using namespace engine;

platform::OrderedMap<TypePower, std::int32_t> GMemento::numberPowers() const {
    platform::OrderedMap<TypePower, std::int32_t> powers;
    for (const Box& box : state.board)
        if (box.element.power != TypePower::NO_POWER) ++powers[box.element.power];
    return powers;
}

std::string GMemento::getTargetStr() const {
    std::string text = "[ Target ] \n";
    for (std::size_t k = 0; k < state.target.configuration.size(); ++k) {
        const TrSetting& setting = state.target.configuration[k];
        text += "[ setting [ " + std::to_string(k) + " ] ]\ntype = " + std::string(platform::nameOf(setting.type)) +
                "\nneed = " + std::to_string(setting.needToCollected) +
                "\ncollect = " + std::to_string(setting.collected) + "\n";
        if (setting.component)
            text += "component \nTypeElement = " + std::string(platform::nameOf(setting.component->typeElement)) +
                    "\nColor = " + std::to_string(setting.component->color) + "\n";
    }
    return text + "\n";
}

std::string GMemento::getStepsInfog() const {
    std::string text = "[ Step Match in Memento ]\n[ index Step ] -> " + std::to_string(idxStep);
    for (std::size_t k = 0; k < steps.size(); ++k) {
        const auto [a, b] = std::pair(steps[k].posA, steps[k].posB);
        text += "[ " + std::to_string(k) + " ] ->  posA( " + std::to_string(a.i) + " , " + std::to_string(a.j) +
                " ) posB ( " + std::to_string(b.i) + " , " + std::to_string(b.j) + ")  \n";
    }
    return text;
}

std::string GMemento::getFieldStr() const { return fieldText(state.board); }

std::string fieldText(const Board& board) {
    std::string colors = "[ Colors ] \n", types = "[ Type ] \n", boosters = "[ Booster ] \n";
    std::string substrate = "[ Substrate ] \n";
    auto add = [](std::string& text, std::string_view value) { text.append("[ ").append(value).append(" ]"); };
    for (int i = 0; i < board.rows(); ++i) {
        for (int j = 0; j < board.cols(); ++j) {
            const Box& box = board[PVector2{i, j}];
            add(colors, std::to_string(int(box.element.color)));
            add(types, platform::nameOf(box.hasElement() ? box.element.type() : TypeElement::NO_TYPE));
            add(boosters, platform::nameOf(box.element.power));
            add(substrate, std::to_string(int(box.floor.numberLayer)));
        }
        for (std::string* text : {&colors, &types, &boosters, &substrate}) *text += '\n';
    }
    return colors + "\n" + types + "\n" + boosters + substrate + "\n";
}

}  // namespace tools
