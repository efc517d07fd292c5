#include "ui/base/Views.h"

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(Views, (),
                      (menuWindow, loadingLobbyWindow, lobbyWindow, loadingInGameWindow, inGameWindow, informationPopup,
                       loadingPopup, noInternetConnectionPopup, forceToUpdatePopup, quitGamePopup, gameSettingsPopup,
                       languageSelectionPopup, gdprPopup, withdrawGdprConfirmPopup, levelTargetPopup, preVictoryPopup,
                       outOfMovesPopup, quitLevelPopup, tutorialPopup, inGameMessageStrip, goalReinforcementStrip,
                       shopPopup, getLivesPopup, powerupPurchasePopup, boosterPurchasePopup, purchaseSuccessPopup,
                       purchaseFailedPopup, offerPopup, offersBundleFolderPopup, offerPurchaseSuccessPopup,
                       dailyLoginPopup, dailyRewardNormalPopup, dailyRewardSpecialPopup, rateUsPopup,
                       socialActivityPopup, inboxMessagesPopup, rewardPopup, resourcesPanel, overlay, canvasesToResize,
                       objectsToScale))
const platform::Type& typeOf(const Views*) { return platform::record<Views>("Views"); }

}  // namespace ui
