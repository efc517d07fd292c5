#include "ui/level/LevelTargetPanels.h"

#include <algorithm>
#include <span>

#include "platform/scene/Fields.h"
#include "ui/parts/Thousands.h"

namespace ui {

using platform::record;
using platform::Type;
using enum LevelTargetPopupType;

BOOST_DESCRIBE_STRUCT(StarsPanel, (), (stars))
const Type& typeOf(const StarsPanel*) { return record<StarsPanel>("StarsPanel"); }

BOOST_DESCRIBE_STRUCT(PreLevelPanel, (), (goalPanel, goalText))
const Type& typeOf(const PreLevelPanel*) { return record<PreLevelPanel>("PreLevelPanel"); }

BOOST_DESCRIBE_STRUCT(AfterLevelPanel, (), (messageText, resultScoreText, winCharacter))
const Type& typeOf(const AfterLevelPanel*) { return record<AfterLevelPanel>("AfterLevelPanel"); }

BOOST_DESCRIBE_STRUCT(LevelTargetInfoPanel, (), (preLevelPanel, afterLevelPanel))
const Type& typeOf(const LevelTargetInfoPanel*) { return record<LevelTargetInfoPanel>("LevelTargetInfoPanel"); }

BOOST_DESCRIBE_STRUCT(ButtonsPanel, (), (playButton, nextButton, retryButton, lifesCountText))
const Type& typeOf(const ButtonsPanel*) { return record<ButtonsPanel>("ButtonsPanel"); }

void StarsPanel::initialize() {
    UIViewBase::initialize();
    for (int number = 1; const auto& star : stars)
        star->happened.connect(*this, [this, number = number++](const std::string&) { starLanded.raise(number); });
}

void StarsPanel::reset() {
    stopRoutines();
    _isDue = false;
    for (const auto& star : stars) star->object().setActive(false);
}

void StarsPanel::setStarsActive(int starsCount, bool isAnimated) {
    reset();
    _totalStars = std::size_t(std::clamp(starsCount, 0, int(stars.size())));
    _isAnimated = isAnimated;
    _isDue = true;
    if (isAnimated) return;
    for (const auto& star : std::span(stars).first(_totalStars)) star->object().setActive(true);
}

void StarsPanel::update() {
    if (std::exchange(_isDue, false)) start(showVFXStars());
}

platform::Routine StarsPanel::showVFXStars() {
    const auto earned = std::span(stars).first(_totalStars);
    if (_isAnimated) {
        const auto* popupAnimation = object().findAbove<platform::ClipPlayer>();
        co_await platform::until([popupAnimation] { return !popupAnimation || !popupAnimation->isPlaying(); });
        for (const auto& star : earned) {
            star->object().setActive(true);
            star->play("land");
            co_await platform::until([&star] { return !star->isPlaying(); });
        }
    }
    for (const auto& star : earned) star->play("idle");
}

void AfterLevelPanel::setResultScoreValue(int score) {
    _score = score;
    _seconds = 0;
    resultScoreText->text = withThousands(0);
}

void AfterLevelPanel::update() {
    constexpr float allSeconds = 1.4f;  // until the third star has landed
    if (_seconds >= allSeconds) return;
    _seconds = std::min(_seconds + world().delta(), allSeconds);
    resultScoreText->text = withThousands(int(double(_score) * eased(platform::Ease::OutQuad, _seconds / allSeconds)));
}

void AfterLevelPanel::setCharacterActive(LevelTargetPopupType type) {
    winCharacter->setActive(type == PreLevel || type == AfterLevelWin);
}

void LevelTargetInfoPanel::setup(LevelTargetPopupType type) {
    preLevelPanel->setVisible(type != AfterLevelWin);
    afterLevelPanel->setVisible(type == AfterLevelWin);
    if (type != PreLevel && type != AfterLevelLose) return;
    preLevelPanel->goalPanel->showPreLevelPanel(type == PreLevel);
    preLevelPanel->goalPanel->showRetryPanel(type == AfterLevelLose);
}

void ButtonsPanel::setup(LevelTargetPopupType type) {
    if (type == None) return;
    playButton->object().setActive(type == PreLevel);
    nextButton->object().setActive(type == AfterLevelWin);
    retryButton->object().setActive(type == AfterLevelLose);
}

void ButtonsPanel::setLifesCountText(int count) { lifesCountText->text = std::to_string(std::max(count, 0)); }

}  // namespace ui
