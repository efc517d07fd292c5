#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "framework/view/UIViewBase.h"
#include "platform/animation/ClipPlayer.h"
#include "platform/ui/Label.h"
#include "ui/level/GoalPanel.h"

// What the level popup is made of, besides its boosters and friends.
namespace ui {

enum class LevelTargetPopupType : std::int32_t { None, PreLevel, AfterLevelWin, AfterLevelLose };

// The three stars. Each has the clips "land", whose event is its impact, and "idle".
class StarsPanel : public framework::UIViewBase {
public:
    std::vector<platform::Handle<platform::ClipPlayer>> stars;
    platform::Event<int> starLanded;  // 1 to 3

    void reset();
    void setStarsActive(int starsCount, bool isAnimated);  // animated, they land once the popup has opened

protected:
    void initialize() override;
    void update() override;

private:
    platform::Routine showVFXStars();

    std::size_t _totalStars = 0;
    bool _isAnimated = false;
    bool _isDue = false;  // they are set while the popup is off, and no routine can run then
};

// The goal before a level, and the encouragement after a lost one.
class PreLevelPanel : public framework::UIViewBase {
public:
    platform::Handle<GoalPanel> goalPanel;
    platform::Handle<platform::Label> goalText;
};

// The result of a won level.
class AfterLevelPanel : public framework::UIViewBase {
public:
    platform::Handle<platform::Label> messageText, resultScoreText;
    platform::Handle<platform::Object> winCharacter;

    void setMessageText(std::string message) { messageText->text = std::move(message); }
    void setResultScoreValue(int score);  // it counts up to it while the stars land
    void setCharacterActive(LevelTargetPopupType type);

protected:
    void update() override;

private:
    int _score = 0;
    float _seconds = 0;  // that it has counted
};

class LevelTargetInfoPanel : public framework::UIViewBase {
public:
    platform::Handle<PreLevelPanel> preLevelPanel;
    platform::Handle<AfterLevelPanel> afterLevelPanel;

    void setup(LevelTargetPopupType type);
};

// The next step: one of three buttons in one place.
class ButtonsPanel : public framework::UIViewBase {
public:
    platform::Handle<platform::Element> playButton, nextButton, retryButton;
    platform::Handle<platform::Label> lifesCountText;

    void setup(LevelTargetPopupType type);
    void setLifesCountText(int count);
};

const platform::Type& typeOf(const StarsPanel*);
const platform::Type& typeOf(const PreLevelPanel*);
const platform::Type& typeOf(const AfterLevelPanel*);
const platform::Type& typeOf(const LevelTargetInfoPanel*);
const platform::Type& typeOf(const ButtonsPanel*);

}  // namespace ui
