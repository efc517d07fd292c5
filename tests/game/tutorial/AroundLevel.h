#pragma once

#include "tests/game/ingame/PlayedLevel.h"
#include "ui/level/LevelTargetPopup.h"
#include "ui/level/TutorialPopup.h"

// The game as far as the popups around a level go.
class AroundLevel : public PlayedLevel {
protected:
    // Until the goal has been told, which is where a lesson begins. The requests so far are forgotten.
    void enterLevel(int levelNumber) {
        open(levelNumber);
        line.takeRequests();
        play("wait for GoalReinforcementStrip \n wait for no GoalReinforcementStrip");
    }

    ui::LevelTargetPopup& levelPopup() { return ui::as<ui::LevelTargetPopup>(ui().views.levelTargetPopup); }
    ui::TutorialPopup& tutorialPopup() { return ui::as<ui::TutorialPopup>(ui().views.tutorialPopup); }
};
