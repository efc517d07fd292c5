#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/config/LevelConfig.h"
#include "engine/config/RuleSet.h"
#include "engine/model/Package.h"
#include "platform/data/Rng.h"

namespace engine {

// What the refill remembers from move to move: which colours the player's move involved, what the level wants on
// the board now, and how it has shared out the new elements so far.
struct ColouringState {
    using Counts = std::array<std::int32_t, maxColors>;  // entry c-1 belongs to colour c

    std::array<bool, maxColors> colorsInvolved{};
    std::int32_t actionTilesInField = 0;  // cells that are no holes
    std::int32_t lastBalancingStep = -1;  // moves made when the balancing step in force was chosen
    std::int32_t numberMatches = 0;       // of that step: the possible moves that the board should offer
    platform::FixedList<std::int32_t, maxColors> validBalance;  // of that step: the elements of each colour
    Counts balance{};                                 // the same, lowered when the board has little room for colours
    std::int32_t avarangeTilesOnField = 0;            // the room per colour at the first fill
    std::optional<std::array<Counts, 4>> lastResult;  // how the new elements of the last fills were shared out
    std::uint8_t idxResult = 0;                       // the next of these to write
    bool changeResetBlock = false;                    // flips with every fill that coloured something
    std::int32_t fillsInCascade = 0;                  // that coloured something since the last move or firework

    void activateInvolvedColor(int color) {
        if (color >= 1 && color <= maxColors) colorsInvolved[std::size_t(color - 1)] = true;
    }
    void resetColorsInvolved() { colorsInvolved = {}; }
};

// Everything that changes while a level is played. It is trivially copyable: a copy is a snapshot that can be put back.
struct PlayState {
    Board board;
    Target target;
    ColouringState colouring;
    std::int32_t nextId = 0;                   // of elements, layers and floors alike; a restart goes on counting
    std::int32_t numberSporeInField = 0;       // plague at the last count; -1: it died out and grows no more
    bool isMakeStep = false;                   // the player has moved since the plague last had its turn
    std::int32_t numberIterativeDeletion = 0;  // counts the packages of a move: later ones are worth more
    std::int32_t indexPassivePackage = 0;      // the same without the player's own
    std::int32_t detonations = 0;              // since the last move
    LevelState levelState = LevelState::NO_STATE;
    TypeFillingField typeFillingField = TypeFillingField::DEFAULT;  // of the next fill
};

// What has left the board but may still be shown. It is kept until the next phase begins, and only where somebody
// asks for elements by id.
struct Departed {
    bool isUsingCache = true;
    std::vector<GElement> elements;
    std::vector<GElement> replaced;    // by a booster in their cell; kept until the next start
    std::vector<std::int32_t> floors;  // the ids of those that lost their last layer

    void add(const Element& element, const ColorRotation& rotation) {
        if (isUsingCache) elements.push_back(GElement::of(element, std::nullopt, rotation));
    }
};

// What every rule of the game gets to see: the constant rules and level, the state that it changes, and the random
// source. One play belongs to one core; two cores share nothing but constants.
struct Play {
    std::shared_ptr<const RuleSet> rules;
    std::shared_ptr<const BoardLayout> layout;
    std::shared_ptr<const LevelConfig> level;
    PlayState state;
    platform::Rng rng;
    ColorRotation rotation;  // only for what is handed out
    Departed departed;
};

}  // namespace engine
