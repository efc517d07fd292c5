#pragma once

#include "tools/desks/level/GameTestMediator.h"

namespace tools {

// Does for the bench what the application does for the game: it starts the level, keeps the field in its place on any
// screen, and lets a victory go on to its fireworks.
class LevelDesk : public platform::Component {
public:
    platform::Handle<GameTestMediator> mediator;  // set in the scene

protected:
    void started() override;

private:
    platform::Routine keepFieldInPlace();
    platform::Routine acknowledgeVictory();
    void fitField();

    bool _isWon = false;
};
const platform::Type& typeOf(const LevelDesk*);

// Makes the components of the test scene known to scene documents.
void registerGameTestComponents(platform::Scenes& scenes);

}  // namespace tools
