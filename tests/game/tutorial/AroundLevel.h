#pragma once

#include <string>

#include "tests/game/ingame/PlayedLevel.h"
#include "ui/level/LevelTargetPopup.h"
#include "ui/level/TutorialPopup.h"

// The game as far as the popups around a level go.
class AroundLevel : public PlayedLevel {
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

    ui::LevelTargetPopup& levelPopup() { return ui::as<ui::LevelTargetPopup>(ui().views.levelTargetPopup); }
    ui::TutorialPopup& tutorialPopup() { return ui::as<ui::TutorialPopup>(ui().views.tutorialPopup); }
};
