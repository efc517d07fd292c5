#include "engine/refill/ServiceIntellij.h"

#include <algorithm>
#include <array>

#include "engine/powers/ServiceFieldAnalyzer.h"

namespace engine {

namespace {

constexpr std::size_t SIZE_MATCH5 = 5;  // more blanks than this are placed one by one
constexpr int longCascade = 60;         // in fills; the longest of 13 million on the packaged levels took 30

bool isBlank(const Element& element) {
    return element.color < 1 && element.power == TypePower::NO_POWER && element.type() == TypeElement::JEWEL;
}

std::int32_t& planned(ServiceIntellij::Counts& plan, int color) { return plan[std::size_t(color - 1)]; }

}  // namespace

void ServiceIntellij::initAnalysis() {
    ColouringState& state = _play.state.colouring;
    state = {};
    for (int tile = 0; tile < _play.layout->size(); ++tile)
        state.actionTilesInField += !(*_play.layout)[tile].isHidden();
    rebalancing();
}

// The moves made choose the balancing step. Extra moves turn their number back, and earlier steps hold again.
void ServiceIntellij::rebalancing() {
    ColouringState& state = _play.state.colouring;
    const int moves = _play.state.target.limitation.howMuchTake();
    if (moves == state.lastBalancingStep) return;
    state.lastBalancingStep = moves;

    const std::vector<TuningStep>& balancing = _play.level->seedConfig.balancing;
    if (balancing.empty()) {
        state.lastBalancingStep = 0;
        state.numberMatches = 5;
        state.validBalance.clear();
        while (!state.validBalance.full()) state.validBalance.push_back(state.actionTilesInField / defMaxColors + 1);
        return;
    }
    auto step =
        std::find_if(balancing.begin(), balancing.end(), [&](const TuningStep& s) { return s.numberStep == moves; });
    if (step == balancing.end()) return;
    state.numberMatches = step->numberMatches;
    state.validBalance.clear();
    for (std::int32_t wanted : step->colourBalance)
        if (!state.validBalance.full()) state.validBalance.push_back(wanted);
}

void ServiceIntellij::colorizeField() {
    rebalancing();
    Cells blanks = findAddingWhiteElements();
    addingLowerRowsElements(blanks);
    if (blanks.empty()) return;

    ColouringState& state = _play.state.colouring;
    const bool isSmall = blanks.size() <= SIZE_MATCH5;
    // A small fill doesn't count the moves, but it searches for them too: the search remembers how its patterns lay,
    // and later searches start from there.
    if (isSmall) _searchSteps.findAllStepMatch(board(), false, TypePriority::ALL);
    const int have = isSmall ? 0 : findAllStepMatchAndCount();
    SColorize sColorize(_play);
    Counts plan = sColorize.chooseColorsOnTheBalanceSheet(int(blanks.size()));
    if (++state.fillsInCascade % longCascade == 0) {
        // A board that has come back would do so for ever. One fill by chance leads out of the circle.
        const std::vector<int> colors = _play.level->paletteConfig.getArrayColors();
        for (int cell : blanks) color(cell) = std::int8_t(colors[std::size_t(_play.rng.below(int(colors.size())))]);
    } else if (!isSmall) {
        int wanted = layoutElementsComplexWithoutAnyLinks(std::max(state.numberMatches - have, 0), plan, blanks);
        layoutElementsWithStepMatches(wanted, plan, blanks);
        tryPositionColorsWithoutMatchMethod2(plan, blanks);
        layoutElementsWithoutAnyLinks(plan, blanks);
        layoutElementsFinal(plan, blanks);
    } else if (!tryLayoutElementsWithBestCombo(plan, blanks)) {
        sColorize.replaceColor(plan);
        tryLayoutElementsWithBestCombo(plan, blanks);
    }

    for (int cell : blanks)
        if (color(cell) == colorMossbeards) board()[cell].element.property().typeElement = TypeElement::MOSSBEARDS;
    state.resetColorsInvolved();
    state.changeResetBlock = !state.changeResetBlock;
}

Cells ServiceIntellij::findAddingWhiteElements() const {
    Cells blanks;
    for (int cell = 0; cell < board().size(); ++cell) {
        const Box& box = board()[cell];
        if (box.hasElement() && box.element.has(markCreate) && box.element.color < 1 &&
            box.element.type() == TypeElement::JEWEL)
            blanks.push_back(std::int16_t(cell));
    }
    return blanks;
}

// Collectables enter through the special inputs, one for each that the target has due.
void ServiceIntellij::addingLowerRowsElements(Cells& blanks) {
    if (_play.state.target.type != TypeTarget::RECIPE_SPECIAL) return;
    Cells left;
    bool due = true;
    for (std::int16_t cell : blanks) {
        std::optional<Layer> collectable;
        if (due && (*_play.layout)[cell].typeTile == TypeTile::INPUT_SPECIAL) {
            const TypeElement type = ServiceFieldAnalyzer::addedLowerRowElement(_play.state);
            due = type != TypeElement::NO_TYPE;
            collectable = getProperty(*_play.rules, type, _play.state.nextId);
        }
        if (collectable)
            board()[cell].element.layers = {*collectable};
        else
            left.push_back(cell);
    }
    blanks = left;
}

// The search finds a swap from each of its cells and with every pattern that fits. Of the moves within the cells of
// one, only those in other directions count beside it. A short move that comes first is counted, and may be counted
// again with a longer one that holds it.
int ServiceIntellij::findAllStepMatchAndCount() {
    _steps.clear();
    for (const StepMatch& match : _searchSteps.findAllStepMatch(board(), false, TypePriority::ALL)) {
        if (isBlank(board()[match.actionElements].element)) continue;
        Step& step = _steps.emplace_back();
        step.direction = match.actionDirection;
        for (PVector2 cell : match.elements) step.cells.set(std::size_t(board().indexOf(cell)));
    }

    int count = 0;
    for (const Step& outer : _steps) {
        if (outer.isCounted) continue;
        ++count;
        unsigned directions = 1u << int(outer.direction);
        for (Step& step : _steps) {
            if (step.isCounted || &step == &outer || (step.cells & ~outer.cells).any()) continue;
            step.isCounted = true;
            const unsigned direction = 1u << int(step.direction);
            count += !(directions & direction);
            directions |= direction;
        }
    }
    return count;
}

int ServiceIntellij::isHaveColorAround(int cell) const {
    int count = 0;
    for (const TileLink& link : (*_play.layout)[cell].links) {
        if (!link.present || link.tile < 0) continue;
        const Box& box = board()[link.tile];
        count += box.hasElement() && box.element.color == color(cell);
    }
    return count;
}

int ServiceIntellij::findWhiteElement(const Cells& cells) const {
    auto white = std::find_if(cells.begin(), cells.end(), [&](int cell) { return color(cell) == 0; });
    return white == cells.end() ? -1 : *white;
}

// Up to five blanks: the planned colours in a row, turned until no match stands ready. The last attempt stays.
bool ServiceIntellij::tryLayoutElementsWithBestCombo(const Counts& plan, const Cells& blanks) {
    platform::FixedList<std::int8_t, maxCells> colors;
    for (int color = 1; color <= maxColors; ++color)
        for (int k = 0; k < plan[std::size_t(color - 1)]; ++k) colors.push_back(std::int8_t(color));
    for (std::size_t turn = 0; turn < colors.size(); ++turn) {
        for (std::size_t k = 0; k < std::min(blanks.size(), colors.size()); ++k)
            color(blanks[k]) = colors[(k + turn) % colors.size()];
        if (std::none_of(blanks.begin(), blanks.end(), [&](int cell) { return isFindMatchMask(cell); })) return true;
    }
    return false;
}

// More blanks, first pass: from both ends and from the middle, each blank gets a colour that either touches none of
// its kind and makes no move, or makes one of the wanted moves. Gives the moves still wanted.
int ServiceIntellij::layoutElementsComplexWithoutAnyLinks(int numberMatches, Counts& plan, const Cells& blanks) {
    const int count = int(blanks.size());
    const int shift = (_play.state.colouring.actionTilesInField - count) % maxColors;
    auto tryColors = [&](int cell) {
        for (int k = 0; k < maxColors; ++k) {
            const int trial = (shift + k) % maxColors + 1;
            if (planned(plan, trial) <= 0) continue;
            color(cell) = std::int8_t(trial);
            const bool isMove = isFindStepMatch(cell);
            if (isMove ? numberMatches > 0 : isHaveColorAround(cell) == 0) {
                numberMatches -= isMove;
                --planned(plan, trial);
                return;
            }
        }
        color(cell) = 0;
    };

    std::array<int, 4> cursors{0, count - 1, count / 2, count / 2 + 1};
    for (int pass = 0; pass < count; ++pass)
        for (std::size_t k = 0; k < cursors.size(); ++k) {
            const int at = cursors[k];
            cursors[k] += k % 2 == 0 ? 1 : -1;
            if (at >= 0 && at < count && color(blanks[std::size_t(at)]) == 0) tryColors(blanks[std::size_t(at)]);
        }
    return numberMatches;
}

// Plants the moves still wanted, one of each colour at most.
void ServiceIntellij::layoutElementsWithStepMatches(int numberMatches, Counts& plan, const Cells& blanks) {
    for (int trial = 1; trial <= maxColors && numberMatches > 0; ++trial) {
        if (planned(plan, trial) == 0) continue;
        for (int cell : blanks) {
            if (color(cell) != 0) continue;
            color(cell) = std::int8_t(trial);
            if (isFindStepMatch(cell) && !isFindMatchMask(cell)) {
                --planned(plan, trial);
                --numberMatches;
                break;
            }
            color(cell) = 0;
        }
    }
}

void ServiceIntellij::tryPositionColorsWithoutMatchMethod2(Counts& plan, const Cells& blanks) {
    for (bool placed = true; placed;) {
        placed = false;
        for (int trial = 1; trial <= maxColors; ++trial) {
            if (planned(plan, trial) == 0) continue;
            for (int cell : blanks) {
                if (color(cell) != 0) continue;
                color(cell) = std::int8_t(trial);
                if (!isFindMatchMask(cell)) {
                    --planned(plan, trial);
                    placed = true;
                    break;
                }
                color(cell) = 0;
            }
        }
    }
}

// The tries of a colour are bounded by what is still planned of it, so about half of its elements find a place here.
void ServiceIntellij::layoutElementsWithoutAnyLinks(Counts& plan, const Cells& blanks) {
    for (int trial = 1; trial <= maxColors; ++trial)
        for (int k = 0; k < planned(plan, trial); ++k) {
            const int cell = findWhiteElement(blanks);
            if (cell < 0) break;
            color(cell) = std::int8_t(trial);
            if (isHaveColorAround(cell) > 0) {
                color(cell) = 0;
                break;  // the same blank would come again
            }
            --planned(plan, trial);
        }
}

void ServiceIntellij::layoutElementsFinal(const Counts& plan, const Cells& blanks) {
    for (int trial = 1; trial <= maxColors; ++trial)
        for (int k = 0; k < plan[std::size_t(trial - 1)]; ++k)
            if (const int cell = findWhiteElement(blanks); cell >= 0) color(cell) = std::int8_t(trial);
}

}  // namespace engine
