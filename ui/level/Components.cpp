#include "ui/level/Components.h"

#include "ui/level/InGameWindow.h"
#include "ui/level/LevelTargetPopup.h"
#include "ui/level/QuitLevelPopup.h"
#include "ui/level/Strips.h"
#include "ui/level/TutorialPopup.h"

namespace ui {

void registerInGameComponents(platform::Scenes& scenes) {
    scenes.registerComponents<GoalPanel, ScoreGoalPanel, ElementsGoalPanel, GoalElement, GoalTrailSystem,
                              GoalTrailElement>();
    scenes.registerComponents<ProgressPanel, StarProgressBarPanel, ProgressStar, PowerupPanel, PowerupItem>();
    scenes.registerComponents<InGameWindow, EmoTextComponent_t, EmoTextItem_t>();
    scenes.registerComponents<PreVictoryPopup, GoalReinforcementStrip, InGameMessageStrip>();
    scenes.registerComponents<LevelTargetPopup, StarsPanel, LevelTargetInfoPanel, PreLevelPanel, AfterLevelPanel,
                              ButtonsPanel>();
    scenes.registerComponents<BoosterItem, FriendsScoresPanel, FriendsPanel, FriendsPanelItem, ConnectPanel>();
    scenes.registerComponents<QuitLevelPopup, TutorialPopup, ContentPanel, ArrowControl>();
}

}  // namespace ui
