#pragma once

#include <string>

#include "level/setup/GameController.h"
#include "tests/game/PlayedGame.h"
#include "ui/level/InGameWindow.h"
#include "ui/level/LevelTargetPopup.h"
#include "ui/level/TutorialPopup.h"

// The game as far as the popups around a level go.
class AroundLevel : public PlayedGame {
protected:
    // From the start window's buttons, past the map. The requests so far are forgotten.
    void enterLevel(int levelNumber) {
        app().tutorialModel.isNeedTutorial = true;
        app().inGameModel.levelNumber = levelNumber;
        context().commandInvoker.startLevelCommand(levelNumber, {});
        play("wait 2");
        requests.clear();
        app().stateManager.activate(app::StateType::LoadingInGame);
        play("wait for InGameWindow \n wait for GoalReinforcementStrip \n wait for no GoalReinforcementStrip");
    }

    level::GameProxy& game() { return context().gameController.gameProxy(); }
    ui::InGameWindow& window() { return ui::as<ui::InGameWindow>(ui().views.inGameWindow); }
    ui::LevelTargetPopup& levelPopup() { return ui::as<ui::LevelTargetPopup>(ui().views.levelTargetPopup); }
    ui::TutorialPopup& tutorialPopup() { return ui::as<ui::TutorialPopup>(ui().views.tutorialPopup); }
};
