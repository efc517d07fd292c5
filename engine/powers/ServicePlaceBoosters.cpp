/*
 * Puts boosters on plain jewels picked at random. Both entry points draw from one shuffled list of
 * cells and change the elements in place through make(). PlaceBoosters() also builds a package of
 * the changes, while ConvertToLineBoosters() gives only the cells and leaves the package to its
 * caller.
 */
#include "engine/powers/ServicePlaceBoosters.h"

namespace engine::ServicePlaceBoosters {
namespace {

// Every plain jewel, in random order.
std::vector<int> GetElementsCanBeBoosters(Play& play) {
    std::vector<int> cells;
    const Board& board = play.state.board;
    for (int cell = 0; cell < board.size(); ++cell)
        if (board[cell].hasElement() && board[cell].element.type() == TypeElement::JEWEL &&
            board[cell].element.power == TypePower::NO_POWER)
            cells.push_back(cell);
    // Shuffles from the back: with 5 cells, the last is swapped with one of the cells drawn by
    // below(5), then the fourth by below(4), and so on.
    for (std::size_t left = cells.size(); left > 1; --left)
        std::swap(cells[left - 1], cells[std::size_t(play.rng.below(int(left)))]);
    return cells;
}

void make(Element& element, TypePower power) {
    element.power = power;
    element.mark(markActive);
}

}  // namespace

std::optional<Package> PlaceBoosters(Play& play, const platform::OrderedMap<TypePower, std::int32_t>& boostersToPlace) {
    if (boostersToPlace.empty()) return {};
    Package package;
    package.typePackage = TypeActionPackage::PLACE_BOOSTERS;
    std::vector<int> cells = GetElementsCanBeBoosters(play);
    // The pair is a copy, so counting down leaves the caller's map alone. All boosters share one
    // list and each used cell is popped, so no jewel gets two; when cells run out, the later
    // entries get none.
    for (auto [power, count] : boostersToPlace) {
        if (power < TypePower::BOOSTER_LINE_VER || power > TypePower::BOOSTER_SUPER) continue;
        for (; count > 0 && !cells.empty(); --count, cells.pop_back()) {
            Element& element = play.state.board[cells.back()].element;
            make(element, power);
            // Colour and layers have to be set before the snapshot below, or the package would
            // show the element half changed.
            if (power == TypePower::BOOSTER_SUPER) element.color = 0;
            if (power == TypePower::BOOSTER_BOMB_3x3) element.property().numberLayer = 2;
            ActionUnit& unit = package.packageUnits.emplace_back();
            unit.typeModified = TypeModified::UPDATE_POWER;
            unit.element = GElement::of(element, play.state.board.cellOf(cells.back()), play.rotation);
            unit.color = unit.element->color;
        }
    }
    return package;
}

std::vector<int> ConvertToLineBoosters(Play& play, int numberBooster) {
    std::vector<int> cells = GetElementsCanBeBoosters(play);
    // Cutting the list keeps the choice random, since it is already shuffled.
    if (int(cells.size()) > numberBooster) cells.resize(std::size_t(numberBooster));
    for (std::size_t i = 0; i < cells.size(); ++i)
        make(play.state.board[cells[i]].element, i % 2 ? TypePower::BOOSTER_LINE_VER : TypePower::BOOSTER_LINE_HOR);
    return cells;
}

}  // namespace engine::ServicePlaceBoosters
