#pragma once

#include <functional>
#include <limits>

#include "platform/program/InputScript.h"
#include "ui/base/UIContext.h"

namespace game {

// Teaches scripts to play a level. Every step waits for the player's turn, and does all by touches. Cells are
// row,column from the top left.
//
//     swap 3,3 2,3      slides a finger from one cell to the other
//     touch 4,2         taps a cell
//     play              the careful bot's moves, and those that a tutorial asks for, until the play ends or a popup
//                       wants an answer (the tutorial's, when it has a button)
//     play badly        the moves that help the goal least
//     play 3            either for so many moves, and until the board is at rest; with 0 it only waits for that
//
// `context` gives none until the application has started.
void addLevelSteps(platform::InputScript& script, std::function<const ui::UIContext*()> context);

// --- The step `play`, for other steps.
enum class Manner { Careful, Bad };
constexpr int allMoves = std::numeric_limits<int>::max();

Manner takeManner(platform::ScriptLine& line);
platform::Routine playMoves(platform::InputScript& script, const ui::UIContext& context, Manner manner,
                            int moves = allMoves);

}  // namespace game
