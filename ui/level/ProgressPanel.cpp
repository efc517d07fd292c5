/*
 * Animates the score and the star bar of a level. A new score enters through
 * ProgressPanel::setScoreValue(), which hands it to the star bar and keeps it as the goal of the
 * roll; from then on each of the two catches up in its own update(), with its own delay. setup()
 * has to come first, as it gives the bar its milestones and sets both displays to zero. The shown
 * score must not exceed the current one, since the roll only adds and the padding with zeros
 * counts on it.
 */
#include "ui/level/ProgressPanel.h"

#include <algorithm>
#include <string>
#include <utility>

#include "platform/scene/Fields.h"
#include "ui/parts/Thousands.h"

namespace ui {

using framework::UIViewBase;
using platform::Type;

BOOST_DESCRIBE_STRUCT(ProgressStar, (UIViewBase), (leftBoundary, rightBoundary))
BOOST_DESCRIBE_STRUCT(StarProgressBarPanel, (UIViewBase), (starProgressBarSlider, activeStars, progressVfx))
BOOST_DESCRIBE_STRUCT(ProgressPanel, (UIViewBase),
                      (starProgressBarPanel, levelText, scoreText, movesCountText, movesCountAnimation, countDelay,
                       bounceAmount, bounceScaleLimit, fallBackSpeed, testScore, isTest))
const Type& typeOf(const ProgressStar*) { return platform::record<ProgressStar>("ProgressStar"); }
const Type& typeOf(const StarProgressBarPanel*) {
    return platform::record<StarProgressBarPanel>("StarProgressBarPanel");
}
const Type& typeOf(const ProgressPanel*) { return platform::record<ProgressPanel>("ProgressPanel"); }

namespace {

// The distance is divided once per new score: from 0.2 to 0.7 each step is 0.005.
constexpr float fillSteps = 100;
constexpr float fillDelay = 0.01f;  // seconds from one of them to the next, at least

}  // namespace

// Stars and scores are paired by position. Stars beyond the last score are hidden but get no
// milestone, and a negative score counts as 0.
void StarProgressBarPanel::setup(std::span<const int> needStarsScore) {
    std::vector<MilestoneBar::Milestone> milestones;
    for (const auto& star : activeStars) {
        star->setVisible(false);
        if (milestones.size() == needStarsScore.size()) continue;
        milestones.push_back({star->leftBoundary, star->rightBoundary, std::max(needStarsScore[milestones.size()], 0)});
    }
    _bar.setup(std::move(milestones));
    _progressValue = 0;
    starProgressBarSlider->setValue(0);
}

// update() moves the slider only forwards, so a value of 0 has to be set here directly. Once the
// bar is full, further scores change nothing.
void StarProgressBarPanel::setScoreToProgressBar(int score) {
    if (_bar.isFull()) return;
    _progressValue = _bar.advanceTo(score);
    _stepProgress = (_progressValue - starProgressBarSlider->value) / fillSteps;
    if (_progressValue == 0) starProgressBarSlider->setValue(0);
}

void StarProgressBarPanel::setStarActive(int starIndex, bool isActive) {
    if (starIndex >= 0 && starIndex < int(activeStars.size()))
        activeStars[std::size_t(starIndex)]->setVisible(isActive);
}

// The particles and the movement share one condition, that the slider is behind the earned value.
// The min() lets the last step land exactly on that value, which ends both.
void StarProgressBarPanel::update() {
    platform::Slider& slider = *starProgressBarSlider;
    playProgressVfx(_progressValue > slider.value);
    if (!_isMoving) return;
    showReachedStars();
    if (_delay >= fillDelay) {
        _delay = 0;
        slider.setValue(std::min(slider.value + _stepProgress, _progressValue));
    }
    _delay += world().delta();
}

// A star is judged by the earned value, not by the slider, so it appears before the slider has
// crept up to it. The slider then jumps to the star's right edge.
void StarProgressBarPanel::showReachedStars() {
    for (const auto& star : activeStars) {
        if (star->isVisible() || _progressValue < star->leftBoundary) continue;
        star->setVisible(true);
        starProgressBarSlider->setValue(star->rightBoundary);
    }
}

// Acts only when the state changes, or the particles would be started anew in every frame.
void StarProgressBarPanel::playProgressVfx(bool isMoving) {
    if (std::exchange(_isMoving, isMoving) == isMoving) return;
    for (const auto& particles : progressVfx) isMoving ? particles->play() : particles->stop();
}

// ---------------------------------------------------------------------------------------------------

void ProgressPanel::initialize() {
    UIViewBase::initialize();
    _counterScale = scoreText->object().scale().x;
}

// The bar needs its milestones before setScoreValue() reaches it. The score then rolls up from 0,
// even when a level begins with some.
void ProgressPanel::setup(int score, int movesCount, std::span<const int> needStarsScore) {
    starProgressBarPanel->setup(needStarsScore);
    setMovesCount(movesCount, false);
    _currentScore = _shownScore = 0;
    showScore();
    setScoreValue(score);
}

void ProgressPanel::setMovesCount(int movesCount, bool isBounce) {
    movesCountText->text = std::to_string(std::max(movesCount, 0));
    if (isBounce) movesCountAnimation->play();
}

// A lower score is shown at once, as the roll can only add.
void ProgressPanel::setScoreValue(int score) {
    if (score < 0) return;
    starProgressBarPanel->setScoreToProgressBar(score);
    _currentScore = score;
    if (score >= _shownScore) return;
    _shownScore = score;  // it can't roll backwards
    showScore();
}

void ProgressPanel::setLevel(int level) { levelText->text = std::to_string(level); }

// The test flag clears itself, so one tick of it gives one roll. The swollen text shrinks by a
// fixed amount per frame, whatever the frame's length.
void ProgressPanel::update() {
    if (std::exchange(isTest, false)) setScoreValue(testScore);
    const float scale = scoreText->object().scale().x;
    if (scale > _counterScale) setScoreScale(std::max(scale - fallBackSpeed, _counterScale));
    if (_shownScore != _currentScore) fillScore();
}

// Finds the lowest digit that differs and adds one there: 95 on its way to 120 goes 96 to 100,
// then 110 and 120. The lower digits already agree, so it can't overshoot. The caller must make
// sure that the two scores differ, or the search for a digit would not end.
void ProgressPanel::fillScore() {
    if (_delay >= countDelay) {
        _delay = 0;
        int digit = 1;
        while (_shownScore / digit % 10 == _currentScore / digit % 10) digit *= 10;
        _shownScore += digit;
        showScore();
        if (const float scale = scoreText->object().scale().x; scale < bounceScaleLimit)
            setScoreScale(scale + bounceAmount);
    }
    if (_shownScore != _currentScore) _delay += world().delta();
}

// While it rolls, zeros stand where digits are yet to come; only the first of them is left out.
void ProgressPanel::showScore() {
    // On the way to 1200, 20 is padded to 0020 and loses one zero, giving 020. Two digits keep
    // theirs: on the way to 12, 2 reads 02.
    std::string digits = std::to_string(_shownScore);
    digits.insert(0, std::to_string(_currentScore).size() - digits.size(), '0');
    if (digits.size() > 2 && digits.front() == '0') digits.erase(0, 1);
    scoreText->text = withThousands(std::move(digits));
}

}  // namespace ui
