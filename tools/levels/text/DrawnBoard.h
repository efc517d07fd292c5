#pragma once

#include <string_view>
#include <vector>

#include "engine/model/PVector2.h"

namespace tools {

// What a token of a drawing says about its cell.
struct DrawnCell {
    bool isHole = false;
    engine::TypeElement kind = engine::TypeElement::NO_TYPE;  // NO_TYPE: whatever falls there
    int hits = 0;                                             // 0: as many as the rules have it
    int color = 0;
    engine::TypePower power = engine::TypePower::NO_POWER;
    engine::TypeElement cover = engine::TypeElement::NO_TYPE;
    int covers = 0;
    int floors = 0;
    char gate = 0;      // v: jewels enter, w: collectables too, u: collectables leave
    char portalIn = 0;  // the portal's letter
    char portalOut = 0;
};

// The board of a drawing, row by row.
class DrawnBoard {
public:
    // Both throw platform::DataError for what can't be read.
    static DrawnCell readCell(std::string_view token);
    void addRow(const std::vector<std::string_view>& tokens);

    int rows() const { return int(_rows.size()); }
    int cols() const { return _rows.empty() ? 0 : int(_rows[0].size()); }
    bool isInside(engine::PVector2 cell) const {
        return cell.i >= 0 && cell.i < rows() && cell.j >= 0 && cell.j < cols();
    }
    const DrawnCell& at(engine::PVector2 cell) const { return _rows[std::size_t(cell.i)][std::size_t(cell.j)]; }
    bool isHole(engine::PVector2 cell) const { return !isInside(cell) || at(cell).isHole; }

    // Whether nothing but holes lies above a cell (`step` -1) or below it (1).
    bool isOutermost(engine::PVector2 cell, int step) const;
    // The first cell that passes a test; (-1, -1) when none does.
    template <class Test>
    engine::PVector2 find(Test passes) const {
        for (engine::PVector2 cell : cells())
            if (passes(at(cell))) return cell;
        return engine::PVector2::nan();
    }
    int count(engine::TypeElement kind) const;  // of SUBSTRATE the layers
    std::vector<engine::PVector2> cells() const;

private:
    std::vector<std::vector<DrawnCell>> _rows;
};

}  // namespace tools
