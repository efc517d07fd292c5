/*
 * Rates 3x3 blocks by how many wanted cells they cover and claims the best. Both entry points
 * build a Search, pass it corners through add, which only compares, and finish with claim, the one
 * step that changes the board.
 */
#include "engine/model/MaskArea3.h"

#include <algorithm>
#include <array>

namespace engine::MaskArea3 {

namespace {

// The block from its corner, turned by quarter turns.
constexpr auto masks = [] {
    // Cell 5 starts as (1, 2) and turns into (-2, 1), (-1, -2) and (2, -1). Offset (0, 0) stays
    // put, so the four blocks spread from the corner into its four quadrants.
    std::array<std::array<PVector2, 9>, 4> turned{};
    for (int k = 0; k < 9; ++k) turned[0][std::size_t(k)] = {k / 3, k % 3};
    for (std::size_t turn = 1; turn < 4; ++turn)
        for (std::size_t k = 0; k < 9; ++k) turned[turn][k] = quarterTurn(turned[turn - 1][k]);
    return turned;
}();

// An element on the cell decides alone; the floor counts only where there is no element.
bool isUsable(const Box& box) {
    if (box.hasElement())
        return box.element.has(canRemove) && !box.element.has(markBusy) && !box.element.has(markActive);
    return box.floor.numberLayer > 0 && !box.floor.busy;
}

struct MaskResult {
    PVector2 corner;
    const std::array<PVector2, 9>* mask = nullptr;
    int numberOfHits = -1;
    int numberOfMisses = 0;
};

class Search {
public:
    Search(Board& board, std::span<const int> points) : _board(board) {
        for (int point : points) _isGiven[std::size_t(point)] = true;
    }

    // Tries the four blocks at a corner. Among equals the first stays.
    void add(int corner) {
        for (const auto& mask : masks) {
            // Hits start at 0 while the initial best has -1, so the first block tried is taken
            // even if it covers no wanted cell.
            MaskResult result{_board.cellOf(corner), &mask, 0};
            for (PVector2 offset : mask) {
                PVector2 cell = result.corner + offset;
                // A wanted cell that is unusable counts as a miss, not as a hit.
                if (!_board.isInside(cell) || !isUsable(_board[cell]))
                    ++result.numberOfMisses;
                else
                    result.numberOfHits += _isGiven[std::size_t(_board.indexOf(cell))];
            }
            // Misses only break ties: 4 hits with 2 misses beat 4 hits with 3, but lose to 5 hits
            // with 4.
            bool isBetter = result.numberOfHits > _best.numberOfHits ||
                            (result.numberOfHits == _best.numberOfHits && result.numberOfMisses < _best.numberOfMisses);
            if (isBetter) _best = result;
        }
    }

    std::vector<int> claim() {
        std::vector<int> cells;
        // The mask is null only if add never ran, that is, when no points were given.
        if (!_best.mask) return cells;
        for (PVector2 offset : *_best.mask) {
            Box* box = _board.find(_best.corner + offset);
            if (!box || !isUsable(*box)) continue;
            if (box->hasElement()) box->element.mark(markBusy);
            box->floor.busy = box->floor.present;
            cells.push_back(_board.indexOf(_best.corner + offset));
        }
        return cells;
    }

private:
    Board& _board;
    std::array<bool, maxCells> _isGiven{};
    MaskResult _best;
};

}  // namespace

std::vector<int> findMaskWithPoints(Board& board, std::span<const int> points) {
    Search search(board, points);
    for (int point : points) search.add(point);
    return search.claim();
}

std::vector<int> findRandomMaskWithPoints(Board& board, std::span<const int> points, int numberAttempts,
                                          platform::Rng& rng) {
    if (points.empty()) return {};
    Search search(board, points);
    // Corners are drawn with replacement; a repeated one changes nothing, since equal results do
    // not replace the best.
    for (int attempt = 0; attempt < std::max(numberAttempts, 1); ++attempt)
        search.add(points[std::size_t(rng.below(int(points.size())))]);
    return search.claim();
}

}  // namespace engine::MaskArea3
