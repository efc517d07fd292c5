#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "app/models/AppTypes.h"
#include "app/protocol/AppErrorStatus.h"
#include "framework/view/UIManager.h"
#include "ui/base/InformationPopup.h"
#include "ui/base/SettingsPanel.h"
#include "ui/base/UIContext.h"
#include "ui/base/Views.h"

namespace platform {
class Picture;
}

namespace ui {

enum class RewardPopupTypes : std::int32_t { None, Collected, NotCollected, Notification, NotificationAndReceive };
enum class InGameMessageStripType : std::int32_t { None, NoPossibleMoves };

// The one way in which a screen opens another. It owns the mediators, hands each press of the back key to one of them,
// and turns errors into popups. While a blocker is on top, a request for a popup is dropped: hide the loading popup
// first. `GameScreens` owns it, from the start of the application's controllers to their end.
class UIController : public platform::Tracked {
public:
    UIController(app::AppContextInject& app, Views& views);
    ~UIController();  // ends the mediators, in the order in which they came

    // Gives a view its mediator, which is made of the context, the view and whatever else it asks for. Nothing for
    // an absent view.
    template <class Mediator, class... More>
    Mediator* initializeMediator(const UIContext& context, const platform::Handle<framework::UIViewBase>& view,
                                 More&&... more) {
        if (!view) return nullptr;
        platform::Object& home = _mediators->addChild(view->object().name() + "Mediator");
        return &home.add<Mediator>(context, as<typename Mediator::ViewType>(view), std::forward<More>(more)...);
    }

    Views& views;
    platform::Handle<framework::UIPanelView> cheatsPanel;  // absent unless the program brings one

    // What the last `show...` of these popups was given. Their mediators read it when they show.
    struct Arguments {
        RewardPopupTypes rewardPopupType = RewardPopupTypes::None;
        InGameMessageStripType messageStripType = InGameMessageStripType::None;
        const platform::Picture* offerIcon = nullptr;
    };
    const Arguments& arguments() const { return _arguments; }

    void show(const platform::Handle<framework::UIViewBase>& view) { _uiManager.show(view); }
    void hide(const platform::Handle<framework::UIViewBase>& view) { _uiManager.hide(view); }
    bool hasOpenedPopups() const { return _uiManager.hasOpenedPopups(); }
    framework::UIPopupView* getCurrentPopup() const { return _uiManager.getCurrentPopup(); }
    void hideCurrentPopup() { _uiManager.hideCurrentPopup(); }
    void hideCurrentPopups() { _uiManager.hideCurrentPopups(); }

    // The shell.
    void showLoadingPopup() { show(views.loadingPopup); }
    void hideLoadingPopup() { hide(views.loadingPopup); }
    void showNoInternetConnectionPopup() { show(views.noInternetConnectionPopup); }
    void showForceToUpdatePopup() { show(views.forceToUpdatePopup); }
    void showQuitGamePopup() { show(views.quitGamePopup); }
    void showGameSettingsPopup() { show(views.gameSettingsPopup); }
    void showLanguageSelectionPopup() { show(views.languageSelectionPopup); }
    void showGDPRPopup() { show(views.gdprPopup); }
    void showWithdrawGdprConfirmPopup() { show(views.withdrawGdprConfirmPopup); }

    // Around a level.
    void showLevelTargetPopup() { show(views.levelTargetPopup); }
    void showOutOfMovesPopup() { show(views.outOfMovesPopup); }
    void showQuitLevelPopup() { show(views.quitLevelPopup); }
    void showGoalReinforcementStrip() { show(views.goalReinforcementStrip); }
    void showTutorialPopup();  // not while there is a notice
    void showMessageStrip(InGameMessageStripType messageStripType);

    // Purchases, offers and rewards.
    void showShopPopup() { show(views.shopPopup); }
    void showGetLivesPopup() { show(views.getLivesPopup); }
    void showPowerupPurchasePopup() { show(views.powerupPurchasePopup); }
    void showBoosterPurchasePopup() { show(views.boosterPurchasePopup); }
    void showPurchaseSuccessPopup() { show(views.purchaseSuccessPopup); }
    void showPurchaseFailedPopup() { show(views.purchaseFailedPopup); }
    void showOfferPopup() { show(views.offerPopup); }
    void showOffersBundleFolderPopup() { show(views.offersBundleFolderPopup); }
    void hideOffersBundlePopup() { hide(views.offersBundleFolderPopup); }
    void showOfferSuccessPurchasePopup(const platform::Picture* offerIcon);
    void showDailyLoginPopup() { show(views.dailyLoginPopup); }
    void showDailyBonusRewardPopup(app::DailyBonusType type);
    void showRewardPopup(RewardPopupTypes type);
    void showRateUsPopup() { show(views.rateUsPopup); }
    void showSocialActivityPopup() { show(views.socialActivityPopup); }
    void showInboxMessagesPopup() { show(views.inboxMessagesPopup); }

    // Panels.
    void showResourcePanel();
    void hideResourcePanel() { hide(views.resourcesPanel); }
    void setShopReachable(bool isReachable);  // by the lobby's button beside the coins
    void showCheatsPanel() { show(cheatsPanel); }
    void toggleCheatsPanelVisibility();
    static SettingsPanel& settingsPanelOf(const Views::Window& window);
    bool isLobbySettingsPanelVisible() const { return settingsPanelOf(views.lobbyWindow).isPanelVisible(); }
    bool isInGameSettingsPanelVisible() const { return settingsPanelOf(views.inGameWindow).isPanelVisible(); }
    void hideLobbySettingsPanel() { settingsPanelOf(views.lobbyWindow).hideSettingsPanel(); }
    void hideInGameSettingsPanel() { settingsPanelOf(views.inGameWindow).hideSettingsPanel(); }

    // Errors and notices.
    InformationPopup& showInformationPopup(std::string title, std::string description, std::string buttonText,
                                           std::function<void()> okayAction = {});
    void showMessage(std::string_view titleKey, std::string_view descriptionKey, std::string_view buttonKey);
    void showErrorPopup(app::AppErrorStatus errorStatus);
    void showGeneralErrorPopup();
    void showNotEnoughCoinsErrorPopup();
    void showFriendMessageErrorPopup();
    void showInviteErrorPopup();
    void showNoAdsMessage();
    void showServerOnMaintenancePopup();  // it has no button; the back key closes it
    void tryShowServerOnMaintenancePopup(bool isOnMaintenance);

private:
    void fitScreen();
    void handOutBackButton();

    app::AppContextInject& _app;
    framework::UIManager& _uiManager;
    platform::Handle<platform::Object> _mediators;  // one child for each
    Arguments _arguments;
};

}  // namespace ui
