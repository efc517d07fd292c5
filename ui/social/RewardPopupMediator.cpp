#include "ui/social/RewardPopupMediator.h"

#include <string>
#include <string_view>
#include <utility>

namespace ui {

using app::RewardForActionType;

namespace {

struct Captions {
    std::string_view title, button;
};

Captions captionsFor(RewardForActionType action) {
    using namespace app::AppTexts;
    switch (action) {
        case RewardForActionType::GiftFromFriend: return {RewardPopup_Gift_Title, RewardPopup_General_Button};
        case RewardForActionType::CompletedHardTutorial:
            return {Reward_TutorialCoins_Subtitle, Reward_TutorialCoins_Button};
        case RewardForActionType::AdsReward:
            return {InformationPopup_LivesForAds_Title, InformationPopup_LivesForAds_Button};
        default: return {RewardPopup_General_Title, RewardPopup_General_Button};
    }
}

}  // namespace

RewardPopupMediator::RewardPopupMediator(const UIContext& context, RewardPopup& view)
    : PopupViewMediator(context, view) {
    onClick(view.claimButtonClicked, {}, [this] { claim(); });
    onClick(view.okayButtonClicked, app::AppSounds::CommonClick, [this] { close(); });
    app.serverOnMaintenanceSignal.connect(*this, [this](bool isOnMaintenance) {
        if (isOnMaintenance && _isClaiming) passOver();
    });
}

void RewardPopupMediator::subscribe() {
    _comesBack = view.isOpenedFromHistroy;
    const auto end = [this](const std::shared_ptr<app::Reward>&) { close(); };
    whileShown(app.rewardSuccessSignal, end);
    whileShown(app.rewardFailedSignal, end);
}

void RewardPopupMediator::onShowing() {
    if (!std::exchange(_comesBack, false)) {
        const RewardPopupTypes type = uiController.arguments().rewardPopupType;
        _reward = app.rewardModel.currentReward;  // now: whoever shows it may clear it at once
        if (_reward->rewardForAction == RewardForActionType::CompletedHardTutorial) _required = _reward;
        view.setType(type);
    }
    setupView(*_reward);
}

// A video's reward may have come between. The lobby would show that one for ever, in place of the one that it waits
// for.
void RewardPopupMediator::onHiding() {
    if (app.rewardModel.isRewardRequired && _required) app.rewardModel.currentReward = _required;
}

void RewardPopupMediator::setupView(const app::Reward& reward) {
    const Captions captions = captionsFor(reward.rewardForAction);
    view.setPopupTitle(text(captions.title));
    view.setButtonText(text(captions.button));
    view.setup();
    view.resourceItemsPanel->resetAllItems();
    view.resourceItemsPanel->addPanelItem(std::to_string(reward.id), app.spriteProvider.get(reward.tag),
                                          reward.resource.count(),
                                          app.spriteProvider.get(app::AppSprites::RedBadgeIcon));
    view.setRewardName(reward.title.empty() ? "" : text(reward.title));
    view.setRewardMessage(reward.description.empty() ? "" : text(reward.description));
}

void RewardPopupMediator::claim() {
    const RewardForActionType action = _reward->rewardForAction;
    if (_isClaiming || action == RewardForActionType::GiftFromFriend) return;
    app.soundController.playClickSfx();
    if (action == RewardForActionType::AdsReward) return close();  // the video's command has credited it
    if (action != RewardForActionType::CompletedHardTutorial) return;
    _isClaiming = true;
    commandInvoker.tutorialReceiveReward(_reward->id, tied([this, reward = _reward] { onClaimed(reward); }),
                                         tied([this](app::AppErrorStatus status) { onClaimFailed(status); }));
}

void RewardPopupMediator::onClaimed(const std::shared_ptr<app::Reward>& reward) {
    _isClaiming = false;
    app.rewardModel.isRewardRequired = false;
    view.setType(RewardPopupTypes::Collected);  // it may lie under another popup, and come back
    app.rewardSuccessSignal.dispatch(reward);
}

void RewardPopupMediator::onClaimFailed(app::AppErrorStatus status) {
    passOver();
    uiController.showErrorPopup(status);
}

// The reward stays with the server. The lobby goes on without it, and asks for it again at its next visit.
void RewardPopupMediator::passOver() {
    _isClaiming = false;
    app.rewardModel.isRewardRequired = false;
    if (isShown()) close();
}

}  // namespace ui
