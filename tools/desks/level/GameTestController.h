#pragma once

#include <string>

#include "level/setup/GameController.h"
#include "platform/ui/Element.h"

namespace tools {

// Turns what the test scene is asked for into calls of the level module.
class GameTestController : public platform::Component {
public:
    // Set in the scene.
    platform::Handle<level::GameController> gameController;
    int levelNumber = 1;
    bool isTutorialMode = false;
    bool logEnabled = false;

    void switchLogOn();  // the bench's own switch and that of the application's log, which nobody else sets here
    bool hasLevel(int number) const;
    void initializeGame();
    void startGame(float delay);
    void restartGame(float delay);
    void continueGame(float delay);
    void releaseGame();
    void activatePowerUp(engine::TypePower typePower);
    void deactivatePowerUp();
    void approveInput();
    void cancelInput();

    // Fit the camera to the field: its height to the whole screen; its height, or its width, to a part of the screen,
    // where it then lies.
    void test1();
    void test2(const platform::Element& rectPanel);
    void test3(const platform::Element& rectPanel);
    // Whichever of the last two shows the whole field.
    void fit(const platform::Element& rectPanel);

    void log(const std::string& text) const;  // if the log is on

protected:
    void started() override;

private:
    level::GameProxy& game() const { return gameController->gameProxy(); }
    platform::Rect onScreen(const platform::Element& rectPanel) const;
    void show(float pixelsPerUnit, const platform::Rect& place);
};
const platform::Type& typeOf(const GameTestController*);

}  // namespace tools
