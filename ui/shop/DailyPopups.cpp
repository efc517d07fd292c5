#include "ui/shop/DailyPopups.h"

#include <algorithm>
#include <utility>

#include "platform/scene/Fields.h"

namespace ui {

using framework::TimeSpan;
using framework::UIPopupView;
using platform::record;
using platform::Routine;
using platform::Type;

BOOST_DESCRIBE_STRUCT(DailyBonusRewardSubItem, (), (rewardImage, rewardAmount))
const Type& typeOf(const DailyBonusRewardSubItem*) {
    return record<DailyBonusRewardSubItem>("DailyBonusRewardSubItem");
}

BOOST_DESCRIBE_STRUCT(DailyLoginRewardItem, (),
                      (dayText, currentRewardBackground, coverImage, checkIcon, plusDivider, rewards, rewardAnimation))
const Type& typeOf(const DailyLoginRewardItem*) { return record<DailyLoginRewardItem>("DailyLoginRewardItem"); }

BOOST_DESCRIBE_STRUCT(DailyLoginPopup, (UIPopupView),
                      (nextRewardText, needRestartText, timerText, calendarItems, closeButtonClicked))
const Type& typeOf(const DailyLoginPopup*) { return record<DailyLoginPopup>("DailyLoginPopup"); }

BOOST_DESCRIBE_STRUCT(DailySpecialRewardItem, (), (reward, rewardAnimation, particleSystems))
const Type& typeOf(const DailySpecialRewardItem*) { return record<DailySpecialRewardItem>("DailySpecialRewardItem"); }

BOOST_DESCRIBE_STRUCT(DailyRewardNormalPopup, (UIPopupView),
                      (dayText, rewardItem, popupAnimation, closeButtonClicked, claimButtonClicked))
const Type& typeOf(const DailyRewardNormalPopup*) { return record<DailyRewardNormalPopup>("DailyRewardNormalPopup"); }

BOOST_DESCRIBE_STRUCT(DailyRewardSpecialPopup, (UIPopupView),
                      (daysText, textPlus, plusAnimation, rewardItems, fxDelay, plusFxDelay, betweenFxDelay,
                       claimButtonClicked))
const Type& typeOf(const DailyRewardSpecialPopup*) {
    return record<DailyRewardSpecialPopup>("DailyRewardSpecialPopup");
}

namespace {

constexpr const char* reveal = "reveal";

}  // namespace

void DailyBonusRewardSubItem::show(DailyReward reward) {
    rewardImage->picture = reward.image;
    rewardAmount->text = 'x' + std::to_string(reward.count);
    object().setActive(true);
}

// --- The calendar

void DailyLoginRewardItem::setDay(std::string day, bool isCurrentDay) {
    dayText->text = std::move(day);
    currentRewardBackground->setActive(isCurrentDay);
    setAccepted(false);
    for (const auto& reward : rewards) reward->object().setActive(false);
}

void DailyLoginRewardItem::setRewards(bool isAccepted, std::span<const DailyReward> shown, bool showVfx) {
    if (plusDivider) plusDivider->setActive(shown.size() == maxRewards);
    setAccepted(isAccepted);
    for (std::size_t i = 0; i < std::min(shown.size(), rewards.size()); ++i) rewards[i]->show(shown[i]);
    if (showVfx) rewardAnimation->play(reveal);
}

void DailyLoginRewardItem::setAccepted(bool isAccepted) {
    coverImage->setActive(!isAccepted);
    if (checkIcon) checkIcon->setActive(isAccepted);
}

void DailyLoginPopup::setTime(TimeSpan time) {
    const bool isAhead = time >= TimeSpan::zero();
    nextRewardText->setActive(isAhead);
    needRestartText->setActive(!isAhead);
    if (isAhead) timerText->text = framework::DateTimeUtils::timeSpanToFormatedString(time, ":", true);
}

void DailyLoginPopup::setCalendarItem(int index, std::string day, bool isCurrentDay) {
    if (auto* found = item(index)) found->setDay(std::move(day), isCurrentDay);
}

void DailyLoginPopup::setCalendaItemReward(int dayIndex, bool isAccepted, std::span<const DailyReward> rewards,
                                           bool showVfx) {
    if (auto* found = item(dayIndex)) found->setRewards(isAccepted, rewards, showVfx);
}

DailyLoginRewardItem* DailyLoginPopup::item(int index) const {
    return index >= 0 && index < std::ssize(calendarItems) ? calendarItems[std::size_t(index)].get() : nullptr;
}

// --- The claim

void DailySpecialRewardItem::playRewardAnimation() {
    rewardAnimation->play(reveal);
    for (const auto& particles : particleSystems) particles->play();
}

void DailyRewardNormalPopup::playRewardAnimation() {
    rewardItem->playRewardAnimation();
    popupAnimation->play();
}

void DailyRewardSpecialPopup::init() {
    textPlus->setActive(false);
    for (const auto& item : rewardItems) item->object().setActive(false);
}

void DailyRewardSpecialPopup::initReward(std::size_t rewardIndex, DailyReward reward) {
    if (rewardIndex >= rewardItems.size()) return;
    rewardItems[rewardIndex]->reward->show(reward);
    rewardItems[rewardIndex]->object().setActive(true);
    start([this, rewardIndex]() -> Routine {
        co_await platform::seconds(fxDelay + float(rewardIndex) * betweenFxDelay);
        rewardItems[rewardIndex]->playRewardAnimation();
    });
    if (rewardIndex == 0) return;
    textPlus->setActive(true);
    start([this]() -> Routine {
        co_await platform::seconds(plusFxDelay);
        plusAnimation->play(reveal);
    });
}

}  // namespace ui
