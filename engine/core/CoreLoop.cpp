/*
 * Plays a level phase by phase on a CoreLogic that it refers to but doesn't own. The phases
 * defined here, and input, call removeNotUsesElements before the core acts, so what the last phase
 * took away can be looked up until then. settle and playFireworks string the phases together into
 * whole runs.
 */
#include "engine/core/CoreLoop.h"

#include <stdexcept>

namespace engine {

namespace {

constexpr int mostPhases = 1000;  // of one move: more would never end

}  // namespace

std::vector<PhasePackage> CoreLoop::activateMatches() {
    _core.removeNotUsesElements();
    return _core.action();
}

std::vector<PhasePackage> CoreLoop::detonateBoosters() {
    _core.removeNotUsesElements();
    return _core.detonateBoosters();
}

std::optional<Package> CoreLoop::fireworksStep() {
    _core.removeNotUsesElements();
    return _core.actionFireworkStep();
}

TypeInputResult CoreLoop::input(std::span<const PVector2> positions) {
    _core.removeNotUsesElements();
    return _core.input(positions);
}

bool CoreLoop::isValidInput(int numberElements) const {
    switch (typeInput()) {
        case TypeInput::TAP: return numberElements == 1;
        case TypeInput::SWAP: return numberElements == 2;
        case TypeInput::SELECT_ITEM_3: return numberElements == 3;
        default: return false;
    }
}

Direction CoreLoop::getRelativeDirection(PVector2 from, PVector2 to) const {
    const BoardLayout& layout = _core.layout();
    return layout.isInside(from) && layout.isInside(to) ? layout[from].findLinkByTile(layout.indexOf(to))
                                                        : Direction::DIR_NON;
}

Target CoreLoop::targetAfterFireworks() const {
    CoreLogic copy;
    copy.takeOver(_core);
    // This loop refers to the local copy, so the fireworks run there and _core keeps its state.
    // The target is returned by value and outlives both.
    CoreLoop ahead(copy);
    playFireworks(ahead);
    return ahead.target();
}

void settle(CoreLoop& loop) {
    for (int phase = 0; !loop.activateMatches().empty(); ++phase) {
        loop.fillGameField();
        // Phases count from 0, so it is the 1001st pass that throws.
        if (phase == mostPhases) throw std::runtime_error("a move goes on for ever");
    }
}

void playFireworks(CoreLoop& loop) {
    // fireworksStep is asked only when detonateBoosters brought nothing, so boosters that a
    // firework leaves behind go off before the next one.
    for (int phase = 0; !loop.detonateBoosters().empty() || loop.fireworksStep(); ++phase) {
        loop.fillGameField();
        settle(loop);
        if (phase == mostPhases) throw std::runtime_error("the fireworks never end");
    }
}

}  // namespace engine
