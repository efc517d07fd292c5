/*
 * Puts conditions and order around the calls that need more than one action, judging by the turn
 * loop and the control in the context.
 */
#include "level/flow/GameProxy.h"

namespace level {

GameProxy::GameProxy(Presentation& presentation, platform::Rng rng) : _context(presentation, rng) {}

GameProxy::~GameProxy() = default;

void GameProxy::continueGame(int movesCount, float delay) {
    _actions.addPlayerExtraMoves(false, movesCount);
    _actions.continueGame(delay);
}

void GameProxy::checkGameTargetState() {
    TurnLoopType& turnLoop = _context.models.gameState.turnLoop;
    // A second call finds Working and does nothing, so one wait leads to one check.
    if (turnLoop != TurnLoopType::AwaitingTargetCheck) return;
    turnLoop = TurnLoopType::Working;
    _actions.checkGameTargetState();
}

void GameProxy::deactivatePowerUp() {
    _actions.deactivatePowerUp();
    // In the middle of a cascade there is no turn to give back.
    if (_context.models.gameState.turnLoop == TurnLoopType::AwaitingPlayer)
        _actions.changeGameControl(GameControlType::Player);
}

void GameProxy::togglePowerUp(engine::TypePower typePower) {
    if (gameControl() != GameControlType::Player) return;
    // Choosing the armed power-up again puts it away; another one replaces it.
    typePower == activatedPowerUp() ? deactivatePowerUp() : activatePowerUp(typePower);
}

}  // namespace level
