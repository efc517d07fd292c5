#include "ui/setup/GameScreens.h"

#include "app/setup/AppContext.h"
#include "app/setup/Components.h"
#include "framework/components/Components.h"
#include "level/setup/Components.h"
#include "ui/character/Components.h"
#include "ui/level/Components.h"
#include "ui/level/InGamePowerupsMediator.h"
#include "ui/level/InGameWindowMediator.h"
#include "ui/level/LevelTargetPopupMediator.h"
#include "ui/level/QuitLevelPopupMediator.h"
#include "ui/level/StripMediators.h"
#include "ui/level/TutorialGameController.h"
#include "ui/level/TutorialPopupMediator.h"
#include "ui/lobby/Components.h"
#include "ui/lobby/LobbyWindowMediator.h"
#include "ui/lobby/SettingsPopupMediators.h"
#include "ui/map/Components.h"
#include "ui/parts/Components.h"
#include "ui/setup/AppPreloader.h"
#include "ui/shell/Components.h"
#include "ui/shell/GDPRPopupMediator.h"
#include "ui/shell/LoadingWindowMediators.h"
#include "ui/shell/MenuWindowMediator.h"
#include "ui/shell/PanelMediators.h"
#include "ui/shell/SystemPopupMediators.h"
#include "ui/shop/BoosterPurchasePopupMediator.h"
#include "ui/shop/Components.h"
#include "ui/shop/DailyPopupMediators.h"
#include "ui/shop/GetLivesPopupMediator.h"
#include "ui/shop/OfferPopupMediators.h"
#include "ui/shop/OffersPanelMediators.h"
#include "ui/shop/OutOfMovesPopupMediator.h"
#include "ui/shop/PowerupPurchasePopupMediator.h"
#include "ui/shop/PurchaseResultMediators.h"
#include "ui/shop/RateUsPopupMediator.h"
#include "ui/shop/ShopPopupMediator.h"
#include "ui/social/Components.h"
#include "ui/social/InboxMessagesPopupMediator.h"
#include "ui/social/RewardPopupMediator.h"
#include "ui/social/SocialActivityPopupMediator.h"

namespace ui {

struct GameScreens::Members {
    explicit Members(app::AppContext& application)
        : uiController(application.inject(), *application.object().find<Views>()),
          context{application.inject(),          application.commandInvoker(),
                  application.adService(),       application.analyticsService(),
                  application.crashService(),    application.offerImagesLoader(),
                  application.purchaseService(), application.socialService(),
                  application.gameController(),  uiController} {}

    template <class Mediator, class... More>
    Mediator* add(const platform::Handle<framework::UIViewBase>& view, More&... more) {
        return uiController.initializeMediator<Mediator>(context, view, more...);
    }
    void addWindowsAndPanels(const Views& views);
    void addPopups(const Views& views);

    UIController uiController;
    const UIContext context;
    TutorialGameController tutorialGameController{context};
    TutorialUIController tutorialUIController{context};
};

GameScreens::GameScreens() = default;
GameScreens::~GameScreens() = default;

void GameScreens::initialize(app::AppContext& context) {
    _members = std::make_unique<Members>(context);
    const Views& views = _members->uiController.views;
    _members->addWindowsAndPanels(views);
    if (addOwnViews) addOwnViews(_members->context);
    _members->addPopups(views);
}

void GameScreens::release() { _members.reset(); }

const UIContext* GameScreens::context() const { return _members ? &_members->context : nullptr; }

// The order counts: mediators hear the same signal in this order, and the back key goes to the first one of a view.
void GameScreens::Members::addWindowsAndPanels(const Views& views) {
    add<MenuWindowMediator>(views.menuWindow);
    add<LoadingLobbyWindowMediator>(views.loadingLobbyWindow);
    add<LobbyWindowMediator>(views.lobbyWindow, tutorialUIController);
    add<LoadingInGameWindowMediator>(views.loadingInGameWindow);
    add<InGameWindowMediator>(views.inGameWindow, tutorialGameController, tutorialUIController);
    add<InGamePowerupsMediator>(views.inGameWindow, tutorialUIController);
    add<SettingsPanelMediator>(UIController::settingsPanelOf(views.lobbyWindow));
    add<SettingsPanelMediator>(UIController::settingsPanelOf(views.inGameWindow));
    add<OffersPanelMediator>(as<LobbyWindow>(views.lobbyWindow).offersPanel);
    add<ResourcesPanelMediator>(views.resourcesPanel);
}

void GameScreens::Members::addPopups(const Views& views) {
    add<LevelTargetPopupMediator>(views.levelTargetPopup, tutorialUIController);
    add<OutOfMovesPopupMediator>(views.outOfMovesPopup);
    add<GetLivesPopupMediator>(views.getLivesPopup);
    add<ShopPopupMediator>(views.shopPopup);
    add<QuitLevelPopupMediator>(views.quitLevelPopup);
    add<QuitGamePopupMediator>(views.quitGamePopup);
    add<RateUsPopupMediator>(views.rateUsPopup);
    add<NoInternetConnectionPopupMediator>(views.noInternetConnectionPopup);
    add<RewardPopupMediator>(views.rewardPopup);
    add<InboxMessagesPopupMediator>(views.inboxMessagesPopup);
    add<SocialActivityPopupMediator>(views.socialActivityPopup);
    add<PowerupPurchasePopupMediator>(views.powerupPurchasePopup, tutorialUIController);
    add<PurchaseSuccessPopupMediator>(views.purchaseSuccessPopup, tutorialUIController);
    add<PurchaseFailedPopupMediator>(views.purchaseFailedPopup);
    add<TutorialPopupMediator>(views.tutorialPopup);
    add<LoadingPopupMediator>(views.loadingPopup);
    add<InformationPopupMediator>(views.informationPopup);
    add<ForceToUpdatePopupMediator>(views.forceToUpdatePopup);
    add<GameSettingsPopupMediator>(views.gameSettingsPopup);
    add<GDPRPopupMediator>(views.gdprPopup);
    add<LanguageSelectionPopupMediator>(views.languageSelectionPopup);
    add<WithdrawGdprConfirmMediator>(views.withdrawGdprConfirmPopup);
    add<OfferPopupMediator>(views.offerPopup, *add<OfferPurchaseSuccessPopupMediator>(views.offerPurchaseSuccessPopup));
    add<OffersBundleFolderPopupMediator>(views.offersBundleFolderPopup);
    add<DailyLoginPopupMediator>(views.dailyLoginPopup);
    add<DailyRewardNormalPopupMediator>(views.dailyRewardNormalPopup);
    add<DailyRewardSpecialPopupMediator>(views.dailyRewardSpecialPopup);
    add<BoosterPurchasePopupMediator>(views.boosterPurchasePopup);
    add<InGameMessageStripMediator>(views.inGameMessageStrip);
    add<GoalReinforcementStripMediator>(views.goalReinforcementStrip);
}

void registerGameComponents(platform::Scenes& scenes) {
    framework::registerFrameworkComponents(scenes);
    level::registerLevelComponents(scenes);
    app::registerAppComponents(scenes);
    registerCharacterComponents(scenes);
    registerMapComponents(scenes);
    registerPartComponents(scenes);
    registerShellComponents(scenes);
    registerInGameComponents(scenes);
    registerShopComponents(scenes);
    registerSocialComponents(scenes);
    registerLobbyComponents(scenes);
    scenes.registerComponents<AppPreloader>();
}

}  // namespace ui
