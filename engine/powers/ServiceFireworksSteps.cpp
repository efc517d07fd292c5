/*
 * Turns remaining moves into line boosters and sets them off in turn, ten moves to a call at most.
 * ConvertToLineBoosters() changes the jewels, a first loop records and scores them, and a second
 * one hands them to the ServiceDeletionMatches, whose blasts are hung on the units as chains.
 */
#include "engine/powers/ServiceFireworksSteps.h"

#include <algorithm>
#include <memory>

#include "engine/powers/ServicePlaceBoosters.h"

namespace engine::ServiceFireworksSteps {

std::optional<Package> actionFireworkStep(Play& play, ServiceDeletionMatches& deletionMatches) {
    constexpr int NUM_CREATE_BOOSTER = 10;
    Target& target = play.state.target;
    const int moves = target.limitation.currentValue;
    if (moves == 0) return {};
    target.limitation.setCurrentValue(moves - NUM_CREATE_BOOSTER);
    const std::vector<int> cells =
        ServicePlaceBoosters::ConvertToLineBoosters(play, std::min(moves, NUM_CREATE_BOOSTER));
    if (cells.empty()) return {};

    Package package;
    package.typePackage = TypeActionPackage::FIREWORKS;
    Board& board = play.state.board;
    for (int cell : cells) {
        board[cell].element.mark(markBusy);  // until its turn comes no other blast takes it
        ActionUnit& unit = package.packageUnits.emplace_back();
        unit.typeModified = TypeModified::UPDATE_POWER;
        unit.element = GElement::of(board[cell].element, board.cellOf(cell), play.rotation);
        unit.numberPoints = play.rules->connector.scoreFireworkBooster;
        unit.color = unit.element->color;
        target.incValue(TypeTrSetting::USER_SCORE, unit.numberPoints);
    }
    std::vector<PhasePackage> blasts;
    // Unit i belongs to cells[i], as both follow the same order. Taking the busy mark off one cell
    // at a time keeps the later boosters out of this blast, so each can start its own chain.
    for (std::size_t i = 0; i < cells.size(); ++i, blasts.clear()) {
        board[cells[i]].element.unmark(markBusy);
        deletionMatches.passiveActivationBoosters(blasts);
        if (!blasts.empty())
            package.packageUnits[i].chain = std::make_unique<Package>(std::get<Package>(std::move(blasts.front())));
    }
    return package;
}

}  // namespace engine::ServiceFireworksSteps
