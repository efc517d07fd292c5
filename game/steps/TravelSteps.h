#pragma once

#include <functional>

#include "platform/program/InputScript.h"
#include "ui/base/UIContext.h"

namespace game {

// Teaches scripts to go on as a sensible player would, from whatever is on the screen and by touches alone. He plays
// the next level, takes what is given, declines what costs, and leaves the game for two hours when his lives are gone.
//
//     travel to 20                      until that level is unlocked and he is in the lobby
//     travel until Buttons/Play         until that object is there and active
//     travel badly until GetLivesPopup  either with the moves that help least
//     rest                              starts no level, and answers popups until the lobby has no more
//
// A popup that tells of an error fails the step, and so does half an hour without a new level.
// `context` gives none until the application has started.
void addTravelSteps(platform::InputScript& script, std::function<const ui::UIContext*()> context);

}  // namespace game
