/*
 * Drives the friends' popup: it picks the panel to show, fills the gift list and turns clicks into
 * commands. For a logged-in player, showing leads into setupFriends, and a completed connect takes
 * the same path. Friend data lives in app.friendModel; updateFriends refreshes its times first and
 * then updates the items, once after the list is filled and again every minute. A friend's hasGame
 * flag decides which of the two list panels an update goes to.
 */
#include "ui/social/SocialActivityPopupMediator.h"

#include <cstdint>
#include <string_view>
#include <utility>

#include "app/services/AnalyticsService.h"
#include "app/services/SocialService.h"
#include "framework/core/DebugUtils.h"

namespace ui {

using app::AppSounds::CommonClick;

namespace {

constexpr int secondsForUpdate = 60;

void logSocial(std::string_view line) { framework::DebugUtils::log(line, framework::DebugGroup::Social); }

}  // namespace

SocialActivityPopupMediator::SocialActivityPopupMediator(const UIContext& context, SocialActivityPopup& view)
    : PopupViewMediator(context, view) {
    closeOnClick(view.closeButtonClicked);
    onClick(view.sendGiftButtonClicked, CommonClick, [this](const std::string& socialId) { sendGift(socialId); });
    onClick(view.switchPopupTypeButtonClicked, CommonClick, [&view](auto type) { view.switchPanels(type); });
    onClick(view.inviteAllButtonClicked, {}, [this] { inviteAll(); });
    onClick(view.connectButtonClicked, {}, [this] { connect(); });
    // The panel gets a function, not a value, so each call reads the clock anew. The capture is a
    // reference, so the controller must outlive its use here.
    giftPanel().currentTime = [&clock = app.timeLifeController] { return clock.getCurrentTime(); };
    app.serverOnMaintenanceSignal.connect(*this, [this](bool isOnMaintenance) {
        // Releases the buttons that sendGift has disabled, without waiting for its callbacks.
        if (isOnMaintenance) giftPanel().enableAllButtons();
    });
}

void SocialActivityPopupMediator::subscribe() {
    whileShown(app.userPhotoChangedSignal, [this](const app::User& user) {
        // A changed photo of someone who isn't in the friend model is ignored.
        if (const auto known = app.friendModel.getFriendBySocialId(user.socialId))
            panelOf(*known).setItemAvatar(user.socialId, user.photo);
    });
    whileShown(app.serverTimeUpdatedSignal, [this](std::int64_t serverTime) {
        app.friendModel.updateTimeForFriends(app.timeLifeController.getCurrentTime(),
                                             app::TimeLifeController::unixTimeStampConvert(serverTime));
    });
    start(updateEveryMinute());
}

void SocialActivityPopupMediator::onShowing() {
    view.tabsPanel->invitePanel->inviteLimit = app.constantsData.socialInviteLimit;
    if (socialService.isLogged())
        setupFriends();
    else
        view.setup(SocialActivityPopupType::NotConnected);
}

void SocialActivityPopupMediator::setupFriends() {
    logSocial("SocialActivityPopup_SetupFriends");
    // A completed connect can run this while the popup is open, so items of an earlier fill go
    // first.
    view.tabsPanel->resetAllItems();
    app::Friends friends = app.friendModel.getFriendsByGame(true);
    logSocial("SetupFriends. Friends count - " + std::to_string(friends.size()));
    if (friends.empty()) return view.setup(SocialActivityPopupType::NoFriends);
    view.setup(SocialActivityPopupType::GiftPopup);
    view.tabsPanel->setGiftFriends(std::move(friends));
    updateFriends();
}

// On the full minutes of the player's clock.
platform::Routine SocialActivityPopupMediator::updateEveryMinute() {
    // The clock is read as milliseconds: 125000 gives second 5, so the first wait is 55 seconds
    // and later ones 60. Exactly on a minute the second is 0, and the first wait is a full 60.
    const std::int64_t second = app.timeLifeController.getCurrentTime() / 1000 % secondsForUpdate;
    for (auto timeLeft = float(secondsForUpdate - second);; timeLeft = secondsForUpdate) {
        co_await platform::seconds(timeLeft);
        updateFriends();
    }
}

void SocialActivityPopupMediator::updateFriends() {
    app.friendModel.updateTimeForFriends(app.timeLifeController.getCurrentTime());
    for (const auto& [socialId, user] : app.friendModel.friends) panelOf(*user).updateItem(*user);
}

void SocialActivityPopupMediator::sendGift(const std::string& socialId) {
    // The id is copied into both callbacks because the parameter is only a reference and the
    // answer may come after this call. Either outcome enables the button again.
    const auto onSent = [this, socialId](const std::shared_ptr<app::Friend>& receiver, const auto& socialReward) {
        giftPanel().setItemButtonEnable(socialId, true);
        onGiftSent(*receiver, socialReward);
    };
    const auto onFail = [this, socialId](app::AppErrorStatus) { giftPanel().setItemButtonEnable(socialId, true); };
    giftPanel().setItemButtonEnable(socialId, false);
    commandInvoker.socialSendGift(socialId, tied(onSent), tied(onFail));
}

void SocialActivityPopupMediator::onGiftSent(app::Friend& receiver, const std::shared_ptr<app::Reward>& socialReward) {
    panelOf(receiver).updateItem(receiver);
    // Without a reward there is nothing to claim. The gift is reported in both cases, and the
    // report doesn't wait for the claim.
    if (socialReward)
        commandInvoker.socialRewardClaim(
            socialReward->id, tied([this, socialReward](const app::Rewards&) { showSocialReward(socialReward); }));
    analyticsService.sendGiftWasSent();
}

void SocialActivityPopupMediator::showSocialReward(std::shared_ptr<app::Reward> socialReward) {
    // The model holds the reward only while showRewardPopup runs, so it must be read from there
    // during that call.
    app.rewardModel.currentReward = std::move(socialReward);
    uiController.showRewardPopup(RewardPopupTypes::Collected);
    app.rewardModel.currentReward = nullptr;
}

void SocialActivityPopupMediator::inviteAll() {
    analyticsService.sendInvitePopupShow();
    socialService.testInviteFriends(tied([this](const std::string& result) {
        // An empty result doesn't count as a sent invite.
        if (!result.empty()) analyticsService.sendInviteWasSent();
    }));
}

void SocialActivityPopupMediator::connect() {
    logSocial("SocialActivityPopup_ConnectButtonClicked");
    const auto onStart = [this] {
        logSocial("SocialActivityPopup_Start");
        uiController.showLoadingPopup();
    };
    const auto onComplete = [this] {
        logSocial("SocialActivityPopup_Complete");
        setupFriends();
    };
    // A failure is only logged; the panel shown before stays.
    const auto onFail = [](app::AppErrorStatus status) {
        logSocial("SocialActivityPopup_Fail - " + std::string(platform::nameOf(status)));
    };
    commandInvoker.connectAsFacebook(tied(onStart), afterLoading(onComplete), afterLoading(onFail));
}

FriendsListPanel& SocialActivityPopupMediator::panelOf(const app::Friend& user) const {
    if (user.hasGame) return giftPanel();
    return *view.tabsPanel->invitePanel;
}

}  // namespace ui
