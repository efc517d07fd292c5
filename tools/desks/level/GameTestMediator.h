#pragma once

#include <vector>

#include "tools/desks/level/GameTestController.h"
#include "tools/desks/level/GameTestView.h"

namespace tools {

// Binds the test scene's panel to its controller: buttons become requests, and what the level module tells is logged
// and shown.
class GameTestMediator : public platform::Component {
public:
    // Set in the scene.
    platform::Handle<GameTestController> controller;
    platform::Handle<GameTestView> view;

    void initializeGameClick();
    void startGameClick() { controller->startGame(0.25f); }
    void restartGameClick() { controller->restartGame(0); }
    void continueGameClick();
    void releaseGameClick() { controller->releaseGame(); }
    void activatePowerUpClick(engine::TypePower typePower) { controller->activatePowerUp(typePower); }
    void approveInputClick() { controller->approveInput(); }
    void cancelInputClick() { controller->cancelInput(); }
    void test1Click() { controller->test1(); }
    void test2Click() { controller->test2(*view->rectPanel1); }
    void test3Click() { controller->test3(*view->rectPanel2); }

protected:
    void started() override;
    void update() override;

private:
    bool _isTutorialMode = false;
};
const platform::Type& typeOf(const GameTestMediator*);

}  // namespace tools
