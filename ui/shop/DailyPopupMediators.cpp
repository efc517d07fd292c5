#include "ui/shop/DailyPopupMediators.h"

#include <string>

#include "framework/text/Format.h"

namespace ui {

using app::UserDailyBonus;

namespace {

// Seconds.
constexpr float revealDelay = 0.5f;
constexpr float vfxDuration = 2.5f;

std::string dayText(const app::AppContextInject& app, int number) {
    return framework::format(app.localizationService.get(app::AppTexts::DailyBonus_DayText), {number});
}

std::vector<DailyReward> rewardsOf(const app::AppContextInject& app, const UserDailyBonus& bonus) {
    const app::SpriteProvider& sprites = app.spriteProvider;
    std::vector<DailyReward> rewards;
    for (const app::DailyBonusBundleContent& content : bonus.bundleContent()) {
        const platform::Picture* image = sprites.getDailyBonusResourceSprite(content.resourceType);
        if (!image) image = sprites.getDailyBonusResourceSprite(app::VirtualResourceType::None);  // a surprise
        rewards.push_back({image, content.count});
    }
    return rewards;
}

}  // namespace

// --- The calendar

DailyLoginPopupMediator::DailyLoginPopupMediator(const UIContext& context, DailyLoginPopup& view)
    : PopupViewMediator(context, view) {
    onClick(view.closeButtonClicked, {}, [this] {
        log("DailyLoginPopupMediator, OfferPopup_CloseClicked");
        if (_lockInput) return;
        app.soundController.playCloseClickSfx();
        close();
    });
}

void DailyLoginPopupMediator::onBackButton() {
    log("DailyLoginPopupMediator, App_BackButtonPressed");
    if (!_lockInput) close();
}

void DailyLoginPopupMediator::subscribe() {
    whileShown(app.dailyBonusTimerTickedSignal, [this](app::TimeSpan timeLeft) { view.setTime(timeLeft); });
}

void DailyLoginPopupMediator::onShowing() {
    const app::DailyBonusModel& model = app.dailyBonusModel;
    int index = 0;
    for (const app::DailyBonus& day : model.scheduledDailyBonuses()) {
        view.setCalendarItem(index, dayText(app, day.number), model.currentDay() == index + 1);
        if (index < std::ssize(model.receivedDailyBonuses()))
            showRewards(index, model.receivedDailyBonuses()[std::size_t(index)], false);
        ++index;
    }
    view.setTime(model.getNextDailyBonusTime());
}

void DailyLoginPopupMediator::onShowed() {
    _lockInput = app.dailyBonusModel.hasDailyBonus();
    if (_lockInput) start(reveal(*app.dailyBonusModel.dailyBonus()));
}

void DailyLoginPopupMediator::showRewards(int dayIndex, const UserDailyBonus& bonus, bool showVfx) {
    const bool isAccepted = bonus.status == app::UserDailyBonusStatus::Accepted;
    view.setCalendaItemReward(dayIndex, isAccepted, rewardsOf(app, bonus), showVfx);
}

platform::Routine DailyLoginPopupMediator::reveal(UserDailyBonus bonus) {
    co_await platform::seconds(revealDelay);
    showRewards(app.dailyBonusModel.currentDay() - 1, bonus, true);
    co_await platform::seconds(vfxDuration);
    // Under a blocker the next popup would be refused.
    co_await platform::until([this] { return uiController.getCurrentPopup() == &view; });
    close();
    uiController.showDailyBonusRewardPopup(bonus.type());
}

// --- The claim

template <class View>
DailyRewardMediator<View>::DailyRewardMediator(const UIContext& context, View& view)
    : PopupViewMediator<View>(context, view) {
    // No claim gets through maintenance. This listener is older than the lobby's, so the popup has left before the
    // notice could put it into the history.
    this->app.serverOnMaintenanceSignal.connect(*this, [this](bool isOnMaintenance) {
        if (isOnMaintenance && this->isShown()) this->close();
    });
}

template <class View>
void DailyRewardMediator<View>::takeBonus() {
    const UserDailyBonus bonus = this->app.dailyBonusModel.dailyBonus().value_or(UserDailyBonus{});
    _dailyBonusId = bonus.id;
    rewards = rewardsOf(this->app, bonus);
    this->view.setDayText(dayText(this->app, bonus.number()));
}

template <class View>
void DailyRewardMediator<View>::claim() {
    const auto onFail = [this](app::AppErrorStatus error) {
        this->close();
        this->uiController.showErrorPopup(error);
    };
    this->uiController.showLoadingPopup();
    this->commandInvoker.claimDailyBonus(_dailyBonusId, this->afterLoading([this] { this->close(); }),
                                         this->afterLoading(onFail));
}

DailyRewardNormalPopupMediator::DailyRewardNormalPopupMediator(const UIContext& context, DailyRewardNormalPopup& view)
    : DailyRewardMediator(context, view) {
    onClick(view.claimButtonClicked, app::AppSounds::CommonClick, [this] { claim(); });
}

void DailyRewardNormalPopupMediator::onShowing() {
    takeBonus();
    if (!rewards.empty()) view.setReward(rewards.front());
}

void DailyRewardNormalPopupMediator::onShowed() {
    reportShowing();
    if (!rewards.empty()) view.playRewardAnimation();
}

DailyRewardSpecialPopupMediator::DailyRewardSpecialPopupMediator(const UIContext& context,
                                                                 DailyRewardSpecialPopup& view)
    : DailyRewardMediator(context, view) {
    onClick(view.claimButtonClicked, app::AppSounds::CloseClick, [this] {
        log("WeekRewardPopupMediator, OfferPopup_ClaimButtonClicked");
        claim();
    });
}

void DailyRewardSpecialPopupMediator::onShowing() {
    uiController.hideResourcePanel();
    view.init();
    takeBonus();
}

void DailyRewardSpecialPopupMediator::onShowed() {
    reportShowing();
    for (std::size_t i = 0; i < rewards.size(); ++i) view.initReward(i, rewards[i]);
}

}  // namespace ui
