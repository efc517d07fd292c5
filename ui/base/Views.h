#pragma once

#include <vector>

#include "framework/view/UIPopupView.h"
#include "platform/ui/Canvas.h"
#include "ui/base/ResourcesPanel.h"

// The one list of the game's popups and strips. Each name is a handle of `Views`, and finds the popup that the document
// "shell/Interface" has by that name: quitGamePopup is "QuitGamePopup".
#define POPUP_NAMES                                                                                                  \
    informationPopup, loadingPopup, noInternetConnectionPopup, forceToUpdatePopup, quitGamePopup, gameSettingsPopup, \
        languageSelectionPopup, gdprPopup, withdrawGdprConfirmPopup, levelTargetPopup, preVictoryPopup,              \
        outOfMovesPopup, quitLevelPopup, tutorialPopup, inGameMessageStrip, goalReinforcementStrip, shopPopup,       \
        getLivesPopup, powerupPurchasePopup, boosterPurchasePopup, purchaseSuccessPopup, purchaseFailedPopup,        \
        offerPopup, offersBundleFolderPopup, offerPurchaseSuccessPopup, dailyLoginPopup, dailyRewardNormalPopup,     \
        dailyRewardSpecialPopup, rateUsPopup, socialActivityPopup, inboxMessagesPopup, rewardPopup

namespace ui {

struct Popups {
    using Popup = platform::Handle<framework::UIPopupView>;

    Popup POPUP_NAMES;
};

// Every window, popup and panel of the game by its name: a component at the top of the document "shell/Interface".
// Views whose classes lie in the rooms above stand here by their kind; `as` gives the class to who knows it.
class Views : public platform::Component, public Popups {
public:
    using Window = platform::Handle<framework::UIWindowView>;

    Window menuWindow, loadingLobbyWindow, lobbyWindow, loadingInGameWindow, inGameWindow;
    platform::Handle<ResourcesPanel> resourcesPanel;
    platform::Handle<platform::Object> overlay;  // the canvas of the popups; what is added to it lies above them all

    // For very high screens.
    std::vector<platform::Handle<platform::CanvasScaler>> canvasesToResize;
    std::vector<platform::Handle<platform::Object>> objectsToScale;

    void findPopups();  // once, at the start
};
const platform::Type& typeOf(const Views*);

// A view as its own class: as<RewardPopup>(views.rewardPopup).
template <class View, class Kind>
View& as(const platform::Handle<Kind>& view) {
    return dynamic_cast<View&>(*view);
}

}  // namespace ui
