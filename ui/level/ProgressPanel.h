#pragma once

#include <cstddef>
#include <span>
#include <vector>

#include "framework/view/UIViewBase.h"
#include "platform/animation/ClipPlayer.h"
#include "platform/render/ParticleSystem.h"
#include "platform/ui/Label.h"
#include "platform/ui/Slider.h"
#include "ui/parts/MilestoneBar.h"

namespace ui {

// A star on the bar; it is visible once it is reached.
class ProgressStar : public framework::UIViewBase {
public:
    float leftBoundary = 0, rightBoundary = 0;  // of its picture, in values of the bar
};
const platform::Type& typeOf(const ProgressStar*);

// The way to the three stars. It covers the distance to a new score in a hundred steps.
class StarProgressBarPanel : public framework::UIViewBase {
public:
    platform::Handle<platform::Slider> starProgressBarSlider;
    std::vector<platform::Handle<ProgressStar>> activeStars;
    std::vector<platform::Handle<platform::ParticleSystem>> progressVfx;  // play while the bar moves

    void setup(std::span<const int> needStarsScore);
    void setScoreToProgressBar(int score);
    void setStarActive(int starIndex, bool isActive);

protected:
    void update() override;

private:
    void showReachedStars();
    void playProgressVfx(bool isMoving);

    MilestoneBar _bar;
    float _progressValue = 0;  // that the score has earned
    float _stepProgress = 0;
    float _delay = 0;
    bool _isMoving = false;
};
const platform::Type& typeOf(const StarProgressBarPanel*);

// The level's number, the moves, and the score with its stars. The score rolls like an odometer, the lowest digit that
// differs first, and its text swells with every step.
class ProgressPanel : public framework::UIViewBase {
public:
    platform::Handle<StarProgressBarPanel> starProgressBarPanel;
    platform::Handle<platform::Label> levelText, scoreText, movesCountText;
    platform::Handle<platform::ClipPlayer> movesCountAnimation;

    float countDelay = 0.1f;      // seconds from step to step
    float bounceAmount = 0.1f;    // of scale, with each step
    float bounceScaleLimit = 1;   // the text has to rest below it, or it never swells
    float fallBackSpeed = 0.01f;  // of scale, in each frame

    // For who works on the document: rolls to a score without a level.
    int testScore = 0;
    bool isTest = false;

    void setup(int score, int movesCount, std::span<const int> needStarsScore);
    void setMovesCount(int movesCount, bool isBounce);
    void setScoreValue(int score);  // a negative one is ignored
    void setLevel(int level);

protected:
    void initialize() override;
    void update() override;

private:
    void fillScore();
    void showScore();
    void setScoreScale(float scale) { scoreText->object().setScale({scale, scale, 1}); }

    int _currentScore = 0;  // to which it rolls
    int _shownScore = 0;
    float _counterScale = 1;  // of the text at rest
    float _delay = 0;
};
const platform::Type& typeOf(const ProgressPanel*);

}  // namespace ui
