#include "ui/level/Components.h"

#include "ui/level/InGameWindow.h"
#include "ui/level/Strips.h"

namespace ui {

void knowInGame(platform::Scenes& scenes) {
    scenes.know<GoalPanel, ScoreGoalPanel, ElementsGoalPanel, GoalElement, GoalTrailSystem, GoalTrailElement>();
    scenes.know<ProgressPanel, StarProgressBarPanel, ProgressStar, PowerupPanel, PowerupItem>();
    scenes.know<InGameWindow, EmoTextComponent_t, EmoTextItem_t>();
    scenes.know<PreVictoryPopup, GoalReinforcementStrip, InGameMessageStrip>();
}

}  // namespace ui
