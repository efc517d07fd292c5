#include "engine/refill/SColorize.h"

#include <algorithm>
#include <cstdint>

namespace engine {

namespace {

constexpr int MATCH2_SIZE = 2;
constexpr int MATCH3_SIZE = 3;
constexpr int MATCH4_SIZE = 4;
constexpr float PERCENT_HALF_LIMIT = 0.5f;
constexpr float PERCENT_PART_ELEMENTS = 0.75f;

// A part of a number, cut to a whole one.
int part(float share, int number) { return int(share * float(number)); }

int& of(SColorize::Counts& counts, int color) { return counts[std::size_t(color - 1)]; }

}  // namespace

SColorize::Counts SColorize::chooseColorsOnTheBalanceSheet(int numberElements) {
    correctionAverageValue();
    Counts result{};
    Table table = countColorOnField();
    int left = chooseColorsForLessThan50P(numberElements, result, table);
    left = chooseColorsForLessThanLimit(left, result, table);
    left = chooseColorsNoBiggestLimit(left, result, table);
    chooseColorsSuccessively(left, result, table);
    if (isEqualsResult(result))
        correctionResult(result);
    else
        saveResult(result);
    return result;
}

// The balance holds as long as the board has as much room per colour as at the first fill. Below that the ratio,
// a whole number, is 0, and every colour wants just one element.
void SColorize::correctionAverageValue() {
    int average = avarangeElementsInField();
    if (_state.avarangeTilesOnField == 0) _state.avarangeTilesOnField = average;
    int ratio = average / _state.avarangeTilesOnField;
    for (std::size_t i = 0; i < _state.validBalance.size(); ++i)
        _state.balance[i] = std::min(_state.validBalance[i], ratio * _state.validBalance[i] + 1);
}

// The cells of the field that hold a plain jewel or nothing, per colour.
int SColorize::avarangeElementsInField() const {
    int others = 0;
    for (int cell = 0; cell < _board.size(); ++cell) {
        const Box& box = _board[cell];
        others += box.hasElement() && box.element.type() != TypeElement::JEWEL && !_layout[cell].isHidden();
    }
    return (_state.actionTilesInField - others) / _palette.calcNumberActiveColors() + 1;
}

// Colours far below their balance, unless the player has just matched them.
int SColorize::chooseColorsForLessThan50P(int numberColors, Counts& result, Table& table) const {
    if (numberColors == 0) return 0;
    platform::FixedList<int, maxColors> colors;
    for (const Row& row : table)
        if (_palette.isActiveColor(row.color) && !isInvolved(row.color) &&
            row.count <= part(PERCENT_HALF_LIMIT, balance(row.color)))
            colors.push_back(row.color);
    if (colors.empty()) return numberColors;

    // Among many colours the share may be 0. They count as served all the same.
    int share = std::max(1, part(PERCENT_PART_ELEMENTS, numberColors)) / int(colors.size());
    for (int color : colors) {
        int& count = table[std::size_t(color - 1)].count;
        int take = share;
        if (share > MATCH4_SIZE) take = count + MATCH4_SIZE > balance(color) ? MATCH2_SIZE : MATCH4_SIZE;
        if (take > count) take -= count;
        count = -1;
        of(result, color) += std::min(take, numberColors);
        numberColors -= take;
        if (numberColors <= 0) return 0;
    }
    return numberColors;
}

// Colours below their balance, the rarest first; the most frequent one gets an element now and then too.
int SColorize::chooseColorsForLessThanLimit(int numberColors, Counts& result, Table& table) const {
    if (numberColors == 0) return 0;
    sortColorArray(table);
    for (Row& row : table) {
        if (numberColors < 1) break;
        if (!_palette.isActiveColor(row.color) || row.count == -1 || row.count >= balance(row.color)) continue;
        int half = part(PERCENT_HALF_LIMIT, balance(row.color) - row.count);
        if (isInvolved(row.color)) half = part(PERCENT_HALF_LIMIT, half);
        int take = std::min(half >= MATCH3_SIZE ? MATCH2_SIZE : std::max(half, 1), numberColors);
        row.count += take;
        of(result, row.color) += take;
        numberColors -= take;
        Row& last = table.back();
        if (numberColors >= 1 && take == MATCH3_SIZE - 1 && _palette.isActiveColor(last.color) && last.count != -1) {
            --last.count;
            ++of(result, last.color);
            --numberColors;
        }
    }
    return numberColors;
}

int SColorize::chooseColorsNoBiggestLimit(int numberColors, Counts& result, const Table& table) const {
    for (bool given = true; given && numberColors >= 1;) {
        given = false;
        for (auto row = table.rbegin(); row != table.rend() && numberColors >= 1; ++row) {
            if (!_palette.isActiveColor(row->color) || isInvolved(row->color)) continue;
            if (of(result, row->color) > balance(row->color)) continue;
            ++of(result, row->color);
            --numberColors;
            given = true;
        }
    }
    return numberColors;
}

// What is left goes to all colours in turn, to those of the player's move only when there are no others.
int SColorize::chooseColorsSuccessively(int numberColors, Counts& result, const Table& table) const {
    for (bool withInvolved : {false, true})
        for (bool given = true; given && numberColors >= 1;) {
            given = false;
            for (auto row = table.rbegin(); row != table.rend() && numberColors >= 1; ++row) {
                if (!_palette.isActiveColor(row->color) || (isInvolved(row->color) && !withInvolved)) continue;
                ++of(result, row->color);
                --numberColors;
                given = true;
            }
        }
    return numberColors;
}

// The first result is remembered here and once more by the caller, so it takes two of the four places.
bool SColorize::isEqualsResult(const Counts& result) {
    if (!_state.lastResult) {
        saveResult(result);
        return false;
    }
    return std::find(_state.lastResult->begin(), _state.lastResult->end(), result) != _state.lastResult->end();
}

void SColorize::saveResult(const Counts& result) {
    if (!_state.lastResult) _state.lastResult.emplace();
    (*_state.lastResult)[_state.idxResult] = result;
    _state.idxResult = std::uint8_t((_state.idxResult + 1) % _state.lastResult->size());
}

// The same colours twice in a row would be dull: one element changes its colour. Colour 1 never takes part.
void SColorize::correctionResult(Counts& result) const {
    int donor = 0, receiver = 0;
    for (int color = maxColors; color >= 2; --color)
        if (_palette.isActiveColor(color)) (of(result, color) > 0 ? donor : receiver) = color;
    if (donor == 0 || receiver == 0) return;
    --of(result, donor);
    ++of(result, receiver);
}

void SColorize::replaceColor(Counts& plan) const {
    int donor = int(std::max_element(plan.begin(), plan.end()) - plan.begin()) + 1;
    if (of(plan, donor) < 1) return;
    Table table = countColorOnField();
    sortColorArray(table);
    for (auto row = table.rbegin(); row != table.rend(); ++row) {
        if (row->color == donor || !_palette.isActiveColor(row->color)) continue;
        --of(plan, donor);
        ++of(plan, row->color);
        return;
    }
}

SColorize::Table SColorize::countColorOnField() const {
    Table table;
    for (int color = 1; color <= maxColors; ++color) table[std::size_t(color - 1)] = {color, 0};
    for (const Box& box : _board)
        if (box.hasElement() && box.element.color > 0) ++table[std::size_t(box.element.color - 1)].count;
    return table;
}

// The rarest colour first; among equals the lower one.
void SColorize::sortColorArray(Table& table) {
    for (std::size_t end = 1; end < table.size(); ++end)
        for (std::size_t row = end; row > 0 && table[row].count < table[row - 1].count; --row)
            std::swap(table[row], table[row - 1]);
}

}  // namespace engine
