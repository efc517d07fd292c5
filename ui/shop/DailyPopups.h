#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <vector>

#include "framework/text/DateTimeUtils.h"
#include "framework/view/UIPopupView.h"
#include "platform/animation/ClipPlayer.h"
#include "platform/render/ParticleSystem.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"

// The daily bonus: the week's calendar, and the two popups in which today's is claimed. Each reward's clip player has
// a clip "reveal", and before it one that hides the reward again whenever its popup opens.
namespace ui {

struct DailyReward {
    const platform::Picture* image = nullptr;
    int count = 0;
};

// A picture with its amount: "x5".
class DailyBonusRewardSubItem : public platform::Component {
public:
    platform::Handle<platform::Image> rewardImage;
    platform::Handle<platform::Label> rewardAmount;

    void show(DailyReward reward);
};
const platform::Type& typeOf(const DailyBonusRewardSubItem*);

// A day of the calendar.
class DailyLoginRewardItem : public platform::Component {
public:
    static constexpr std::size_t maxRewards = 2;

    platform::Handle<platform::Label> dayText;
    platform::Handle<platform::Object> currentRewardBackground, coverImage;
    platform::OptionalHandle<platform::Object> checkIcon, plusDivider;
    std::vector<platform::Handle<DailyBonusRewardSubItem>> rewards;
    platform::Handle<platform::ClipPlayer> rewardAnimation;

    void setDay(std::string day, bool isCurrentDay);  // covered, and without rewards
    // The cover stays on what is not accepted yet; the effect takes it off.
    void setRewards(bool isAccepted, std::span<const DailyReward> shown, bool showVfx);

private:
    void setAccepted(bool isAccepted);
};
const platform::Type& typeOf(const DailyLoginRewardItem*);

class DailyLoginPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Object> nextRewardText, needRestartText;
    platform::Handle<platform::Label> timerText;
    std::vector<platform::Handle<DailyLoginRewardItem>> calendarItems;
    platform::Event<> closeButtonClicked;

    void setTime(framework::TimeSpan time);

    // A day outside the week is passed over.
    void setCalendarItem(int index, std::string day, bool isCurrentDay);
    void setCalendaItemReward(int dayIndex, bool isAccepted, std::span<const DailyReward> rewards, bool showVfx);

private:
    DailyLoginRewardItem* item(int index) const;
};
const platform::Type& typeOf(const DailyLoginPopup*);

// What a day gives. It arrives in the light, as the calendar has unwrapped it.
class DailySpecialRewardItem : public platform::Component {
public:
    platform::Handle<DailyBonusRewardSubItem> reward;
    platform::Handle<platform::ClipPlayer> rewardAnimation;
    std::vector<platform::Handle<platform::ParticleSystem>> particleSystems;

    void playRewardAnimation();
};
const platform::Type& typeOf(const DailySpecialRewardItem*);

class DailyRewardNormalPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Label> dayText;
    platform::Handle<DailySpecialRewardItem> rewardItem;
    platform::Handle<platform::ClipPlayer> popupAnimation;  // shakes the panel
    platform::Event<> closeButtonClicked, claimButtonClicked;

    void setDayText(std::string day) { dayText->text = std::move(day); }
    void setReward(DailyReward reward) { rewardItem->reward->show(reward); }
    void playRewardAnimation();
};
const platform::Type& typeOf(const DailyRewardNormalPopup*);

// The week's last day: its rewards arrive one after another.
class DailyRewardSpecialPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Label> daysText;
    platform::Handle<platform::Object> textPlus;
    platform::Handle<platform::ClipPlayer> plusAnimation;
    std::vector<platform::Handle<DailySpecialRewardItem>> rewardItems;
    float fxDelay = 0.5f, plusFxDelay = 1.3f, betweenFxDelay = 1;  // seconds
    platform::Event<> claimButtonClicked;

    void init();  // no reward is seen
    void setDayText(std::string day) { daysText->text = std::move(day); }
    void initReward(std::size_t rewardIndex, DailyReward reward);  // nothing for more than there are items
};
const platform::Type& typeOf(const DailyRewardSpecialPopup*);

}  // namespace ui
