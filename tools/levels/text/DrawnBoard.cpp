#include "tools/levels/text/DrawnBoard.h"

#include <algorithm>

#include "engine/model/Board.h"
#include "engine/model/ColorRotation.h"
#include "platform/data/Json.h"

namespace tools {

using namespace engine;

namespace {

constexpr std::string_view colors = "BGOVRYM";

constexpr std::pair<char, TypeElement> pieces[] = {{'.', TypeElement::NO_TYPE}, {'*', TypeElement::JEWEL},
                                                   {'s', TypeElement::STONE},   {'x', TypeElement::STOPPER},
                                                   {'p', TypeElement::PLAGUE},  {'c', TypeElement::GRAB}};

constexpr std::pair<char, TypePower> boosters[] = {
    {'-', TypePower::BOOSTER_LINE_HOR}, {'|', TypePower::BOOSTER_LINE_VER}, {'@', TypePower::BOOSTER_BOMB_3x3}};

// Takes the next character if it stands in a table.
template <class Table>
auto take(std::string_view& rest, const Table& table) -> decltype(&table[0].second) {
    for (const auto& [character, meaning] : table)
        if (rest.starts_with(character)) {
            rest.remove_prefix(1);
            return &meaning;
        }
    return nullptr;
}

int takeAll(std::string_view& rest, char character) {
    std::size_t count = std::min(rest.find_first_not_of(character), rest.size());
    rest.remove_prefix(count);
    return int(count);
}

}  // namespace

DrawnCell DrawnBoard::readCell(std::string_view token) {
    if (token == "-") return {.isHole = true};
    auto fail = [&](const std::string& text) { throw platform::DataError('`' + std::string(token) + "`: " + text); };
    DrawnCell cell;
    std::string_view rest = token;

    bool isIce = rest.starts_with('(');
    cell.covers = takeAll(rest, isIce ? '(' : '[');
    if (cell.covers) cell.cover = isIce ? TypeElement::FREEZE : TypeElement::LOCKED;

    if (std::size_t color = rest.empty() ? colors.npos : colors.find(rest[0]); color != colors.npos) {
        rest.remove_prefix(1);
        cell.color = int(color) + 1;
        cell.kind = cell.color == colorMossbeards ? TypeElement::MOSSBEARDS : TypeElement::JEWEL;
        if (const TypePower* power = take(rest, boosters)) cell.power = *power;
    } else if (const TypeElement* kind = take(rest, pieces)) {
        cell.kind = *kind;
        if (cell.kind == TypeElement::JEWEL) cell.power = TypePower::BOOSTER_SUPER;
        if (!rest.empty() && rest[0] >= '1' && rest[0] <= '9') {
            cell.hits = rest[0] - '0';
            rest.remove_prefix(1);
        }
    } else {
        fail("nothing is drawn like this");
    }

    if (cell.covers && cell.kind != TypeElement::NO_TYPE && cell.kind != TypeElement::JEWEL)
        fail("only jewels can be covered");
    if (cell.covers && takeAll(rest, isIce ? ')' : ']') != cell.covers) fail("the cover is not closed");

    for (; !rest.empty(); rest.remove_prefix(1)) {
        char mark = rest[0];
        if (mark == '_') {
            ++cell.floors;
        } else if (mark == 'v' || mark == 'w' || mark == 'u') {
            cell.gate = mark;
        } else if ((mark == '>' || mark == '<') && rest.size() > 1) {
            rest.remove_prefix(1);
            (mark == '>' ? cell.portalIn : cell.portalOut) = rest[0];
        } else {
            fail(std::string("`?` means nothing here").replace(1, 1, 1, mark));
        }
    }
    return cell;
}

void DrawnBoard::addRow(const std::vector<std::string_view>& tokens) {
    auto& row = _rows.emplace_back();
    for (std::string_view token : tokens) row.push_back(readCell(token));
    if (row.size() != _rows[0].size())
        throw platform::DataError("this row has " + std::to_string(row.size()) + " cells, the first has " +
                                  std::to_string(_rows[0].size()));
    if (rows() > maxSide || cols() > maxSide)
        throw platform::DataError("a board has at most " + std::to_string(maxSide) + " rows and columns");
}

bool DrawnBoard::isOutermost(PVector2 cell, int step) const {
    for (cell.i += step; isInside(cell); cell.i += step)
        if (!isHole(cell)) return false;
    return true;
}

int DrawnBoard::count(TypeElement kind) const {
    int sum = 0;
    for (PVector2 cell : cells()) sum += kind == TypeElement::SUBSTRATE ? at(cell).floors : at(cell).kind == kind;
    return sum;
}

std::vector<PVector2> DrawnBoard::cells() const {
    std::vector<PVector2> cells;
    for (int i = 0; i < rows(); ++i)
        for (int j = 0; j < cols(); ++j) cells.push_back({i, j});
    return cells;
}

}  // namespace tools
