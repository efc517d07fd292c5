#include "engine/core/CoreLoop.h"

namespace engine {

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

}  // namespace engine
