#pragma once

#include <cstdint>

// The vocabulary of the level module.
namespace level {

enum class GameStateType : std::int16_t { None, Initialized, Started, Finished, Released };

// Who has the field. Approving: the use of a power-up waits for the application, and touches reach nobody.
enum class GameControlType : std::int16_t { None, Game, Player, Approving };

// What the turn loop is doing. It goes from phase to phase until it needs somebody else: the player's input, or the
// application, which shows the victory before the rest of the level is played out.
enum class TurnLoopType : std::int16_t { Working, AwaitingPlayer, AwaitingTargetCheck };

// What a selection of cells is for.
enum class CoreInputType : std::int16_t {
    None,
    Swap,
    PowerupRemoveOne,
    PowerupRemoveLine,
    PowerupRemove3Group3x3,
    PowerupSwapTwo,
    PowerupShuffle,
};

enum class GestureInputType : std::int16_t { None, PressDown, PressUp, SwipeStart, Swipe, SwipeEnd };

enum class HighlightType : std::int16_t { None, Basic };

enum class MovesChangeType : std::int32_t { None, Turn, Extra, BoosterConversion };

// Where a package's points are shown: once at the centre of the match or of the cursor, or at every cell.
enum class PackageScoresHandlingType : std::int16_t { None, MatchCenter, CursorCenter, UnitCenter };

// Primary: the element passes in front and grows on its way. Secondary: behind, and shrinks.
enum class SwapMovePriority : std::int32_t { None, Primary, Secondary };

}  // namespace level
