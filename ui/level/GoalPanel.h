#pragma once

#include <deque>
#include <vector>

#include "app/models/AppTypes.h"
#include "engine/model/Target.h"
#include "framework/view/UIViewBase.h"
#include "platform/animation/ClipPlayer.h"
#include "platform/ui/Label.h"
#include "ui/level/GoalTrailSystem.h"
#include "ui/parts/BoosterVFXControl.h"
#include "ui/parts/UICollectorVFXControl.h"

namespace ui {

using app::GoalElementType;
using app::GoalPanelType;

// One thing to collect: its icon, with the number that is left or a tick. With trails, each change waits for the copy
// that flies to it from `elPosition`, a point of the window's world.
class GoalElement : public framework::UIViewBase {
public:
    GoalElementType goalElementType = GoalElementType::None;
    platform::Handle<platform::Image> icon;  // where the copies land
    platform::Handle<platform::Label> goalCountText;
    platform::Handle<BoosterVFXControl> doneImage;
    platform::Handle<platform::ClipPlayer> flareAnimation;
    platform::OptionalHandle<UICollectorVFXControl> uiCollectorVFX;

    void addTrails(const platform::Template& trailSystem);

    void setup(int needCount, bool isComplete);
    void setGoalElementActive(bool isActive) { setVisible(isActive); }
    void setGoalCountTextValue(platform::Vec2 elPosition, int count);
    void setGoalCountTextActive(bool isActive) { goalCountText->object().setActive(isActive); }
    void setDoneImageActive(platform::Vec2 elPosition, bool isActive);

private:
    void sendTrail(platform::Vec2 elPosition, int count);
    void targetDone();
    void showDone();

    platform::Handle<GoalTrailSystem> _trailsSystem;
    std::deque<int> _countsQueue;  // that wait for their trail, the oldest first; 0 is done
};
const platform::Type& typeOf(const GoalElement*);

// A row of icons, one for each type.
class ElementsGoalPanel : public framework::UIViewBase {
public:
    std::vector<platform::Handle<GoalElement>> goalElements;
    std::vector<const platform::Picture*> collectables;  // for GRAB and GRAB_1 to GRAB_3
    platform::Template trailSystem;                      // for each icon; in the level's window only

    GoalElement* getGoalElement(GoalElementType type) const;  // none where the row has no such icon
    void resetGoalElements();
    void fitSize();                                 // one or two icons are larger
    void setCollectable(engine::TypeElement type);  // what the icon of `BottomRowElement` shows

protected:
    void initialize() override;
};
const platform::Type& typeOf(const ElementsGoalPanel*);

// The points that are still to be made.
class ScoreGoalPanel : public framework::UIViewBase {
public:
    platform::Handle<platform::Label> goalScoreText;
    platform::Handle<platform::Object> doneImage;

    void setGoalScoreTextValue(int goalScore);  // a negative one changes nothing
    void setGoalScoreTextActive(bool isActive) { goalScoreText->object().setActive(isActive); }
    void setGoalScoreDoneImageActive(bool isActive) { doneImage->setActive(isActive); }
};
const platform::Type& typeOf(const ScoreGoalPanel*);

// What a level asks for, in its window, on the strip before it and in the level popup: the document
// "ingame/GoalPanel". What is said of a type without an icon is passed over.
class GoalPanel : public framework::UIViewBase {
public:
    platform::Handle<platform::Object> goalsPreLevelGO;  // with both kinds of goals below it
    platform::Handle<platform::Object> goalRetryLevelGO;
    platform::Handle<ScoreGoalPanel> scoreGoalPanel;
    platform::Handle<ElementsGoalPanel> elementsGoalPanel;

    void setup(GoalPanelType goalPanelType);  // without any icon yet
    GoalPanelType goalPanelType() const { return _goalPanelType; }
    void showPreLevelPanel(bool flag) { goalsPreLevelGO->setActive(flag); }
    void showRetryPanel(bool flag) { goalRetryLevelGO->setActive(flag); }

    void setGoalScoreTextValue(int value) { scoreGoalPanel->setGoalScoreTextValue(value); }
    void setGoalScoreTextActive(bool isActive) { scoreGoalPanel->setGoalScoreTextActive(isActive); }
    void setScoreDoneImageActive(bool isActive) { scoreGoalPanel->setGoalScoreDoneImageActive(isActive); }

    void setupGoalElement(GoalElementType type, int needCount, bool isComplete);
    void setGoalElementActive(GoalElementType type, bool isActive);
    void setElementGoalCountTextValue(GoalElementType type, platform::Vec2 position, int count);
    void setElementGoalCountTextActive(GoalElementType type, bool isActive);
    void setElementDoneImageActive(GoalElementType type, platform::Vec2 position, bool isActive);

private:
    GoalPanelType _goalPanelType = GoalPanelType::None;
};
const platform::Type& typeOf(const GoalPanel*);

// Sets a panel up with what is left of a target. One that lacks the setting which its type reads shows no goal.
void showTarget(GoalPanel& panel, const engine::Target& target);

}  // namespace ui
