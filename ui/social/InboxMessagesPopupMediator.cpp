#include "ui/social/InboxMessagesPopupMediator.h"

#include <charconv>
#include <memory>
#include <optional>

#include "app/services/AnalyticsService.h"
#include "app/services/SocialService.h"

namespace ui {

using app::AppSounds::CommonClick;

namespace {

std::optional<app::Gift> findGift(const app::GiftsModel& gifts, const std::string& giftId) {
    int id = 0;
    if (std::from_chars(giftId.data(), giftId.data() + giftId.size(), id).ec != std::errc()) return std::nullopt;
    return gifts.getGiftById(id);
}

bool givesLifes(const app::Gift& gift) {
    const app::VirtualResourceType type = gift.resource().type;
    return type == app::VirtualResourceType::Lifes || type == app::VirtualResourceType::LifesRefill;
}

}  // namespace

InboxMessagesPopupMediator::InboxMessagesPopupMediator(const UIContext& context, InboxMessagesPopup& view)
    : PopupViewMediator(context, view) {
    closeOnClick(view.closeButtonClicked);
    onClick(view.acceptButtonClicked, CommonClick, [this](const std::string& giftId) { accept(giftId); });
    onClick(view.connectButtonClicked, CommonClick, [this] { connect(); });
    app.serverOnMaintenanceSignal.connect(*this, [this](bool isOnMaintenance) {
        if (isOnMaintenance) messagesPanel().enableAllButtons();
    });
}

void InboxMessagesPopupMediator::subscribe() {
    whileShown(app.connectAsSocialCompletedSignal, [this] { setupView(); });
    whileShown(app.connectAsSocialFailedSignal, [this](app::AppErrorStatus status) {
        commandInvoker.logWarning(std::string(platform::nameOf(status)), view.object().name(),
                                  "App_ConnectAsSocialFailed");
    });
    whileShown(app.userPhotoChangedSignal, [this](const app::User& user) {
        for (const app::Gift& gift : app.giftsModel.getGiftsByFriendId(user.socialId))
            messagesPanel().setItemAvatar(std::to_string(gift.id), user.photo);
    });
    whileShown(app.rewardSuccessSignal, [this](const std::shared_ptr<app::Reward>&) {
        if (app.giftsModel.currentGift) takeOut(*app.giftsModel.currentGift);
    });
    whileShown(app.rewardFailedSignal, [this](const std::shared_ptr<app::Reward>&) {
        if (app.giftsModel.currentGift) enableAcceptButton(*app.giftsModel.currentGift);
    });
}

void InboxMessagesPopupMediator::setupView() {
    messagesPanel().resetAllItems();
    if (!socialService.isLogged()) return view.inboxContentPanel->setup(InboxPanelType::NoConnectionPanel);
    if (app.giftsModel.incomingGifts.empty()) return view.inboxContentPanel->setup(InboxPanelType::NoMessagesPanel);
    messagesPanel().setData(app.giftsModel.incomingGifts);
    view.inboxContentPanel->setup(InboxPanelType::MessagesPanel);
}

void InboxMessagesPopupMediator::accept(const std::string& giftId) {
    using namespace app::AppTexts;
    const std::optional<app::Gift> gift = findGift(app.giftsModel, giftId);
    if (!gift) return;
    if (givesLifes(*gift) && app.playerModel.hasFullLifes())
        return uiController.showMessage(InformationPopup_FullLives_Title, InformationPopup_FullLives_Description,
                                        InformationPopup_FullLives_Button);
    if (!app.connectionModel.isConnected) return uiController.showNoInternetConnectionPopup();
    if (!socialService.isLogged()) return;
    messagesPanel().setItemButtonEnable(giftId, false);
    commandInvoker.socialAcceptGift(gift->id, tied([this, gift](const auto&) { onAccepted(*gift); }),
                                    tied([this, gift](app::AppErrorStatus) { enableAcceptButton(*gift); }));
}

void InboxMessagesPopupMediator::onAccepted(const app::Gift& gift) {
    enableAcceptButton(gift);
    app.giftsModel.currentGift = gift;
    takeOut(gift);
    analyticsService.sendGiftWasReceived();
    uiController.showRewardPopup(RewardPopupTypes::Collected);
}

void InboxMessagesPopupMediator::takeOut(const app::Gift& gift) {
    app.rewardModel.currentReward = gift.reward;
    messagesPanel().removePanelItem(std::to_string(gift.id));
    app.giftsModel.removeGift(gift);  // the panel may have let go of the list
    if (app.giftsModel.incomingGifts.empty()) view.inboxContentPanel->setup(InboxPanelType::NoMessagesPanel);
    view.messagesCountChanged.raise(app.giftsModel.incomingGiftsCount());
}

void InboxMessagesPopupMediator::enableAcceptButton(const app::Gift& gift) {
    messagesPanel().setItemButtonEnable(std::to_string(gift.id), true);
}

// The list comes with the signal of the connect.
void InboxMessagesPopupMediator::connect() {
    if (!app.connectionModel.isConnected) return uiController.showNoInternetConnectionPopup();
    const auto end = afterLoading([](const auto&...) {});
    commandInvoker.connectAsFacebook(tied([this] { uiController.showLoadingPopup(); }), end, end);
}

}  // namespace ui
