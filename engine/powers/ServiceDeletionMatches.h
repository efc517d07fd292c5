#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/config/Play.h"
#include "engine/powers/ServiceDeleteItems.h"
#include "engine/search/ServiceSearchMatch.h"

namespace engine {

// Turns what happened on the board into packages that say, cell by cell, what was removed, changed and made, and what
// it was worth. One `activation` is one pass: packages that an input has prepared come first, then the second blasts
// of bombs, then the matches with every booster that they set off.
//
// It counts the packages of a move: later ones are worth more. What an input leaves here for the next pass is no part
// of a snapshot of the play.
class ServiceDeletionMatches {
public:
    explicit ServiceDeletionMatches(Play& play) : _play(play) {}

    void beginNewRemoveIteration();  // a new move
    void clear();                    // forgets what an input has left

    // The matches to be resolved, and the cells of the player's move: a match through one makes its booster there.
    std::vector<MShapeContainer> shapeContainers;
    platform::FixedList<PVector2, 2> pointsMatches;

    // One pass; empty when nothing was left to do. Its marks stay on the board: whoever asks clears them.
    std::vector<PhasePackage> activation();
    // Sets off every booster that is marked active and still free.
    void passiveActivationBoosters(std::vector<PhasePackage>& packages);

    // These leave their package for the next pass. A combination of the boosters in two cells that were just swapped:
    void managerBuildBoosterCombo(int a, int b);
    // A power-up aimed at a cell, and the swap of two:
    void buildPowerUpPackage(TypePower typePowerUp, int cell);
    void buildSwapPackage(int a, int b);
    void setPrepared(PhasePackage package) { _prepared = std::move(package); }
    bool isPrepared() const { return _prepared.has_value(); }

private:
    // How a booster goes off.
    struct BoosterFeatures {
        std::int32_t numberIteration = 0;
        PackageState packageState = PackageState::PASSIVE;  // ACTIVE: by the player's own hand
        int centerAction = 0;
        TypePower power = TypePower::NO_POWER;
        platform::FixedList<std::int16_t, 2> performers;  // the cells of the boosters that cause the blast

        bool isPerformers(int cell) const;
    };

    void buildMathes(std::vector<PhasePackage>& packages);
    Package buildMatchPackage(const MShapeContainer& match);
    bool isFindPointMatches(const Package& package) const;
    void tryCreateBoosterByMatch(Package& package);
    int findPointMatch(const Package& package);

    void actionPhaseOfBooster(std::vector<PhasePackage>& packages);
    std::optional<Package> managerBuildBooster(BoosterFeatures features);
    bool buildBlast(Package& package, BoosterFeatures& features, bool isChain);
    void managerChainBoosterReaction(Package& package);
    void buildBoosterMaskComboModifier(const BoosterFeatures& features);
    void buildStandardActivation(Package& package, const BoosterFeatures& features, std::span<const std::int16_t> cells,
                                 bool isChain);
    void buildSuperBoosterPackage(Package& package, BoosterFeatures& features, bool isChain);
    void buildElementsForSuperBooster(Package& package, const BoosterFeatures& features, TypeActionPackage cause,
                                      std::span<const std::int16_t> cells);
    Package createPreModification(std::span<const std::int16_t> cells);

    void setState(Package& package, PackageState state);
    GElement snapshot(int cell) const;
    ActionUnit waitingBooster(int cell, const ServiceDeleteItems::ActivationFeature& feature);

    Play& _play;
    std::optional<PhasePackage> _prepared;
};

}  // namespace engine
