#include "ui/level/Components.h"

#include "ui/level/InGameWindow.h"
#include "ui/level/LevelTargetPopup.h"
#include "ui/level/QuitLevelPopup.h"
#include "ui/level/Strips.h"
#include "ui/level/TutorialPopup.h"

namespace ui {

void knowInGame(platform::Scenes& scenes) {
    scenes.know<GoalPanel, ScoreGoalPanel, ElementsGoalPanel, GoalElement, GoalTrailSystem, GoalTrailElement>();
    scenes.know<ProgressPanel, StarProgressBarPanel, ProgressStar, PowerupPanel, PowerupItem>();
    scenes.know<InGameWindow, EmoTextComponent_t, EmoTextItem_t>();
    scenes.know<PreVictoryPopup, GoalReinforcementStrip, InGameMessageStrip>();
    scenes.know<LevelTargetPopup, StarsPanel, LevelTargetInfoPanel, PreLevelPanel, AfterLevelPanel, ButtonsPanel>();
    scenes.know<BoosterItem, FriendsScoresPanel, FriendsPanel, FriendsPanelItem, ConnectPanel>();
    scenes.know<QuitLevelPopup, TutorialPopup, ContentPanel, ArrowControl>();
}

}  // namespace ui
