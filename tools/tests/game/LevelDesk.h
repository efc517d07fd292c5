#pragma once

#include <string>
#include <vector>

#include "tools/tests/game/GameTestMediator.h"
#include "tools/tests/game/LevelPanel.h"

namespace tools {

// Makes a game of the test scene: levels begin by themselves, fill the screen whatever its shape, and lead to the next
// one.
class LevelDesk : public platform::Component {
public:
    // Set in the scene.
    platform::Handle<GameTestMediator> mediator;
    platform::Handle<platform::Image> scenery;  // behind everything
    const platform::Picture* highScenery = nullptr;
    const platform::Picture* wideScenery = nullptr;
    platform::Handle<platform::Label> level;
    platform::Handle<LevelPanel> panel;
    platform::Handle<platform::Object> curtain;  // rises before a new level
    platform::Handle<platform::Object> victory;  // for a second, before the fireworks
    platform::Handle<platform::Object> result;
    platform::Handle<platform::Label> resultText;
    std::string wonText, lostText;
    platform::Handle<platform::Label> resultScores;
    platform::Handle<platform::Object> next;
    std::vector<platform::Handle<platform::Object>> resultStars;

    void open(int levelNumber);
    void openNext();  // after the last one the first
    void restart();

protected:
    void started() override;
    void update() override;

private:
    level::GameController& game() const { return *mediator->controller->gameController; }
    void showResult(bool isWon);
    void showField();

    std::vector<platform::Connection> _connections;
    platform::Vec2 _screen, _field;  // that the camera was set for
    int _unsettled = 0;              // frames until that is right
    int _levelNumber = 1;
    bool _isWon = false;
    double _victoryEnd = 0;   // when the victory has been shown; 0 while there is none
    double _resultStart = 0;  // the same for the result, which waits a moment
};
const platform::Type& typeOf(const LevelDesk*);

// Makes the components of the test scene known to scene documents.
void knowGameTest(platform::Scenes& scenes);

}  // namespace tools
