#pragma once

#include <vector>

#include "framework/view/UIPopupView.h"
#include "platform/ui/Canvas.h"
#include "ui/base/InformationPopup.h"
#include "ui/base/ResourcesPanel.h"

namespace ui {

// Every window, popup and panel of the game by its name: a component at the top of the document "shell/Interface".
// Views whose classes lie in the rooms above stand here by their kind; `as` gives the class to who knows it.
class Views : public platform::Component {
public:
    using Window = platform::Handle<framework::UIWindowView>;
    using Popup = platform::Handle<framework::UIPopupView>;

    Window menuWindow, loadingLobbyWindow, lobbyWindow, loadingInGameWindow, inGameWindow;

    platform::Handle<InformationPopup> informationPopup;
    Popup loadingPopup, noInternetConnectionPopup, forceToUpdatePopup, quitGamePopup;
    Popup gameSettingsPopup, languageSelectionPopup, gdprPopup, withdrawGdprConfirmPopup;
    Popup levelTargetPopup, preVictoryPopup, outOfMovesPopup, quitLevelPopup, tutorialPopup;
    Popup inGameMessageStrip, goalReinforcementStrip;
    Popup shopPopup, getLivesPopup, powerupPurchasePopup, boosterPurchasePopup;
    Popup purchaseSuccessPopup, purchaseFailedPopup;
    Popup offerPopup, offersBundleFolderPopup, offerPurchaseSuccessPopup;
    Popup dailyLoginPopup, dailyRewardNormalPopup, dailyRewardSpecialPopup, rateUsPopup;
    Popup socialActivityPopup, inboxMessagesPopup, rewardPopup;

    platform::Handle<ResourcesPanel> resourcesPanel;
    platform::Handle<platform::Object> overlay;  // the canvas of the popups; what is added to it lies above them all

    // For very high screens.
    std::vector<platform::Handle<platform::CanvasScaler>> canvasesToResize;
    std::vector<platform::Handle<platform::Object>> objectsToScale;
};
const platform::Type& typeOf(const Views*);

// A view as its own class: as<RewardPopup>(views.rewardPopup).
template <class View, class Kind>
View& as(const platform::Handle<Kind>& view) {
    return dynamic_cast<View&>(*view);
}

}  // namespace ui
