#pragma once

#include <array>

#include "engine/config/Play.h"

namespace engine {

// The balance sheet: how many of a fill's new elements get each colour. It follows the balance that the level wants,
// the colours on the board and those of the player's move. A view, made when it is needed: what it remembers lies in
// the play's ColouringState.
class SColorize {
public:
    using Counts = ColouringState::Counts;

    explicit SColorize(Play& play)
        : _board(play.state.board),
          _layout(*play.layout),
          _palette(play.level->paletteConfig),
          _state(play.state.colouring) {}

    Counts chooseColorsOnTheBalanceSheet(int numberElements);

    // Moves one planned element to the most frequent other colour of the board.
    void replaceColor(Counts& plan) const;

private:
    struct Row {
        int color;
        int count;  // -1: served already
    };
    using Table = std::array<Row, maxColors>;

    Table countColorOnField() const;
    static void sortColorArray(Table& table);

    void correctionAverageValue();
    int avarangeElementsInField() const;
    // The four stages. Each takes from the elements that the one before left over, and gives what it leaves itself.
    int chooseColorsForLessThan50P(int numberColors, Counts& result, Table& table) const;
    int chooseColorsForLessThanLimit(int numberColors, Counts& result, Table& table) const;
    int chooseColorsNoBiggestLimit(int numberColors, Counts& result, const Table& table) const;
    int chooseColorsSuccessively(int numberColors, Counts& result, const Table& table) const;
    bool isEqualsResult(const Counts& result);
    void saveResult(const Counts& result);
    void correctionResult(Counts& result) const;

    bool isInvolved(int color) const { return _state.colorsInvolved[std::size_t(color - 1)]; }
    int balance(int color) const { return _state.balance[std::size_t(color - 1)]; }

    const Board& _board;
    const BoardLayout& _layout;
    const PaletteConfig& _palette;
    ColouringState& _state;
};

}  // namespace engine
