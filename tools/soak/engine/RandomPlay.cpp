/*
 * Drives the engine through whole levels with random moves and throws at the first broken rule.
 * `play` restarts the level, fills the board and then alternates `takeTurn` with `resolve`, which
 * clears matches and refills until nothing matches; `finish` plays out the end of a won level.
 * `check` follows the engine's steps and compares the score with the one it saw last, so `_score`
 * has to be reset with each play. The choices come from the core's own source of chance, so one
 * draw more or less changes all that follows.
 */
#include "tools/soak/engine/RandomPlay.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <vector>

#include "platform/data/Record.h"

namespace tools {

using namespace engine;

namespace {

constexpr int mostPasses = 2000;  // of one move; more can only be a circle

}  // namespace

// `_gravity` is built from `_core`, which therefore has to stay declared before it.
RandomPlay::RandomPlay(CoreConfigurator& configurator)
    : _core(configurator.core()),
      _loop(configurator.loop()),
      _gravity(_core.layout(), _core.levelConfig().pointSoughing) {}

// Move 0 in the message means that the fault came before the first move.
void RandomPlay::fail(const std::string& text) const {
    throw std::logic_error("level " + std::to_string(_core.levelConfig().numberLevel) + ", move " +
                           std::to_string(_turn) + ": " + text);
}

void RandomPlay::play() {
    platform::Rng& rng = _core.play().rng;
    _turn = _score = 0;
    _loop.restartGameLevel(false);
    fill();
    // One play in four starts with boosters: one kind, of power 1 to 4, and one to three pieces of
    // it.
    if (rng.below(4) == 0) {
        _loop.placeBoosters({{TypePower(1 + rng.below(4)), 1 + rng.below(3)}});
        _loop.findStepMatches();
    }
    resolve();
    while (takeTurn()) resolve();
    finish();
}

// The cycle of a level: up to the player's next turn or the level's end.
void RandomPlay::resolve() {
    for (int pass = 0; pass < mostPasses; ++pass) {
        // The board is checked before the test for an empty result, so the last pass, which finds
        // nothing, is covered too.
        const std::vector<PhasePackage> packages = _loop.activateMatches();
        check("a pass of matches");
        if (packages.empty()) return;
        fill();
    }
    fail("the matches never end");
}

void RandomPlay::fill() {
    const std::vector<TrafficInstruction> ways = _loop.fillGameField();
    check("a fill");
    checkFilled();
    // Compares the reported ways with the board: the last instruction of each way names the cell
    // where its element must now stand, with the same id, colour and type.
    for (const TrafficInstruction& way : ways) {
        const PVector2 end = way.instruction.back().position;
        const std::optional<GElement> element = _core.getGElement(end);
        if (!element || element->id != way.element.id || element->color != way.element.color ||
            element->type() != way.element.type())
            fail("what falls to " + end.text() + " is not what stands there");
    }
}

bool RandomPlay::takeTurn() {
    platform::Rng& rng = _core.play().rng;
    if (_loop.isLevelComplete() != LevelState::STILL_PLAYING) return false;
    const std::vector<StepMatch> steps = _loop.findStepMatches();
    check("the search for moves");
    if (steps.empty()) {
        // A shuffle costs no turn. Unless it leaves no moves, true sends `play` through `resolve`
        // and back here, where the moves are searched again.
        _loop.shufflingField();
        check("a shuffle");
        return _loop.isLevelComplete() != LevelState::NO_MORE_MOVES;
    }
    ++_turn;
    ++_moves;
    if (rng.below(20) == 0) {
        usePowerUp();
        return true;
    }
    const StepMatch& step = steps[std::size_t(rng.below(int(steps.size())))];
    const std::array cells = step.cells();
    // Holds two parts of the engine against each other: what findStepMatches offers, `input` must
    // accept.
    if (_loop.input(cells) != TypeInputResult::CORRECT)
        fail("the move from " + cells[0].text() + " to " + cells[1].text() + " was offered and is refused");
    return true;
}

void RandomPlay::usePowerUp() {
    constexpr std::array powerUps{TypePower::POWER_UP_REMOVE_ONE, TypePower::POWER_UP_LINE, TypePower::POWER_UP_SWAP,
                                  TypePower::POWER_UP_AREA_3, TypePower::POWER_UP_SHUFFLE};
    platform::Rng& rng = _core.play().rng;
    _loop.activatePowerUp(powerUps[std::size_t(rng.below(int(powerUps.size())))]);
    std::vector<PVector2> cells;
    // Draws cells until their number suits the power-up; one that needs no input gets none. Cells
    // may repeat or not fit, so the result of `input` is not tested here, unlike in `takeTurn`.
    while (_loop.typeInput() != TypeInput::NONE && !_loop.isValidInput(int(cells.size())))
        cells.push_back({rng.below(_core.field().rows()), rng.below(_core.field().cols())});
    _loop.powerUpSelected(cells);
    _loop.input(cells);
    _loop.deactivePowerUp();
}

void RandomPlay::finish() {
    const LevelState end = _loop.isLevelComplete();
    // Any other end counts as no win and has nothing left to play out.
    if (end != LevelState::FIREWORK && end != LevelState::COMPLETE) return;
    ++_wins;
    // The condition itself sets off the boosters; an empty result means that none was left.
    // Refilling can bring new matches, hence the full cycle in each round.
    for (int step = 0; !_loop.detonateBoosters().empty(); ++step) {
        check("the last boosters");
        fill();
        resolve();
        if (step > mostPasses) fail("the last boosters never end");
    }
    while (_loop.fireworksStep()) {
        check("the fireworks");
        fill();
        resolve();
    }
}

void RandomPlay::check(const char* phase) {
    const Board& board = _core.field();
    auto failAt = [&](int cell, const char* text) {
        fail(std::string("after ") + phase + " " + text + " at " + board.cellOf(cell).text());
    };
    std::vector<int> ids;
    for (int cell = 0; cell < board.size(); ++cell) {
        const Box& box = board[cell];
        if (box.floor.busy || box.element.marks) failAt(cell, "there are marks");
        if (!box.hasElement()) continue;
        if (_core.layout()[cell].isHidden()) failAt(cell, "something stands in a hole");
        // Colour 0 is within the range, but a jewel may have it only as BOOSTER_SUPER.
        if (box.element.color < 0 || box.element.color > maxColors) failAt(cell, "there is no such colour");
        if (box.element.type() == TypeElement::JEWEL && box.element.color == 0 &&
            box.element.power != TypePower::BOOSTER_SUPER)
            failAt(cell, "there is a blank");
        ids.push_back(box.element.id);
    }
    // Sorting brings equal ids side by side: 7, 3, 7 becomes 3, 7, 7, and adjacent_find meets the
    // pair.
    std::ranges::sort(ids);
    if (std::ranges::adjacent_find(ids) != ids.end()) fail(std::string("after ") + phase + " two elements have one id");

    const Target& target = _loop.target();
    if (target.limitation.currentValue < 0) fail("the moves left are below 0");
    for (const TrSetting& setting : target.configuration)
        if (setting.collected < 0 || (!setting.optional && setting.collected > setting.needToCollected))
            fail("a goal counts beyond its bounds");
    if (target.score() < _score) fail("the score has fallen");
    _score = target.score();
}

// Apart from `check`, because gaps are normal after a pass of matches; only `fill` may demand that
// they are closed.
void RandomPlay::checkFilled() {
    const Board& board = _core.field();
    for (int cell = 0; cell < board.size(); ++cell) {
        const Tile& tile = _core.layout()[cell];
        if (board[cell].hasElement() || tile.isHidden() || _gravity.isFreeMainLineToUp(board, cell)) continue;
        // Nothing enters where it could not fall any further.
        if (tile.isInput() && tile.findMainLink() == Direction::DIR_NON) continue;
        fail("nothing has fallen into " + board.cellOf(cell).text());
    }
}

}  // namespace tools
