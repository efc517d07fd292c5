#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/CoreLogic.h"

namespace engine {

// The facade of a core, for playing a level: one call for each phase. A phase that changes the board first forgets what
// the one before it took away.
//
// A level runs like this: restartGameLevel and fillGameField; then activateMatches and fillGameField until nothing
// comes back; then findStepMatches, or shufflingField when there is no move; then the player's input, and so on
// until isLevelComplete says otherwise. At the end detonateBoosters, then fireworksStep, each until nothing comes back.
class CoreLoop {
public:
    explicit CoreLoop(CoreLogic& core) : _core(core) {}

    PackageInit restartGameLevel(bool fillingField) { return _core.restartGameLevel(fillingField); }
    std::vector<TrafficInstruction> fillGameField() { return _core.fillGameField(); }
    std::vector<PhasePackage> activateMatches();
    std::vector<StepMatch> findStepMatches() { return _core.findStepMatches(); }
    std::vector<GElement> shufflingField() { return _core.shufflingField(); }
    std::vector<PhasePackage> detonateBoosters();
    std::optional<Package> fireworksStep();
    std::optional<Package> placeBoosters(const platform::OrderedMap<TypePower, std::int32_t>& boostersToPlace) {
        return _core.placeBoosters(boostersToPlace);
    }

    TypeInputResult input(std::span<const PVector2> positions);
    TypeInputResult isValidInput(std::span<const PVector2> positions) const { return _core.valid(positions); }
    bool isValidInput(int numberElements) const;  // whether so many cells are a whole input
    bool isInputable(PVector2 position) const { return _core.isInputable(position); }
    TypeInput typeInput() const { return _core.typeInput(); }

    TypeActivePowerUp activatePowerUp(TypePower powerUp) { return _core.activatePowerUp(powerUp); }
    TypeActivePowerUp deactivePowerUp() { return _core.deactivePowerUp(); }
    std::optional<PowerUpAffect> powerUpSelected(std::span<const PVector2> positions) const {
        return _core.powerUpSelected(positions);
    }

    const Target& target() const { return _core.target(); }
    // What the fireworks will have made of it, for a level that has just been won. The play stays as it is.
    Target targetAfterFireworks() const;
    LevelState isLevelComplete() const { return _core.levelState(); }
    void addExtraValue(int extraValue) { _core.addExtraValue(extraValue); }  // moves that the player got on top
    LevelDescription getLevelDescription() const { return _core.levelConfig().getLevelDescription(); }
    // The way of the link between two tiles; DIR_NON without one.
    Direction getRelativeDirection(PVector2 from, PVector2 to) const;
    int getCurrentSeedID() const { return _core.levelConfig().seedConfig.id; }

private:
    CoreLogic& _core;
};

// Lets the board come to rest.
void settle(CoreLoop& loop);
// The end of a level that was won, as the game shows it: what is left goes off, and the moves that were saved are
// spent.
void playFireworks(CoreLoop& loop);

}  // namespace engine
