#include "ui/base/UIController.h"

#include <algorithm>
#include <stdexcept>

#include "framework/device/ScreenManager.h"
#include "framework/view/CanvasResizer.h"
#include "platform/render/Graphics.h"
#include "platform/ui/Interface.h"
#include "ui/base/MediatorBase.h"

namespace ui {

using namespace app::AppTexts;

constexpr float crossFadeSeconds = 0.25f;  // from one window to the next

UIController::UIController(app::AppContextInject& app, Views& views)
    : views(views), _app(app), _uiManager(app.uiManager), _mediators(views.object().addChild("Mediators")) {
    _uiManager.initialize();
    views.findPopups();
    fitScreen();
    // Mediators fill views before they show them.
    for (auto* view : views.object().findAll<framework::UIScreenView>(platform::Among::All)) view->makeWhole();
    app.screenManager.screenOrientationChanged.connect(*this, [this](auto) { fitScreen(); });
    app.backButtonPressedSignal.connect(*this, [this] { handOutBackButton(); });
    // No tap goes unheard, also where a button has no sound of its own or can't do anything just now.
    app.world.get<platform::Interface>().clicked.connect(*this,
                                                         [&app] { app.soundController.playClickSfxUnlessAnswered(); });
    // Before the mediators hear of it, who let go of the window's pictures.
    for (auto* window : views.object().findAll<framework::UIWindowView>(platform::Among::All))
        window->hiding.connect(*this, [&app] { app.world.get<platform::Graphics>().dissolve(crossFadeSeconds); });
}

UIController::~UIController() {
    if (_mediators) _mediators->destroy();
    _uiManager.release();
}

void UIController::fitScreen() {
    framework::CanvasResizer::resize(_app.world.screen, views.canvasesToResize);
    framework::CanvasResizer::scale(_app.world.screen, views.objectsToScale);
}

void UIController::handOutBackButton() {
    const framework::UIViewBase* top = getCurrentPopup();
    if (_uiManager.isClosing(getCurrentPopup())) return;
    if (!_uiManager.hasPopupsOnScreen()) top = _uiManager.currentWindow();
    for (MediatorBase* mediator : _mediators->findAll<MediatorBase>())
        if (&mediator->mediated() == top) return mediator->onBackButton();
}

// Over a notice its mask would keep touches and the back key from the only way on.
void UIController::showTutorialPopup() {
    const bool hasNotice = views.informationPopup->isVisible() || getCurrentPopup() == views.informationPopup.get();
    if (!hasNotice) show(views.tutorialPopup);
}

void UIController::showMessageStrip(InGameMessageStripType messageStripType) {
    _arguments.messageStripType = messageStripType;
    show(views.inGameMessageStrip);
}

void UIController::showOfferSuccessPurchasePopup(const platform::Picture* offerIcon) {
    _arguments.offerIcon = offerIcon;
    show(views.offerPurchaseSuccessPopup);
}

void UIController::showDailyBonusRewardPopup(app::DailyBonusType type) {
    show(type == app::DailyBonusType::Normal ? views.dailyRewardNormalPopup : views.dailyRewardSpecialPopup);
}

void UIController::showRewardPopup(RewardPopupTypes type) {
    if (!_app.rewardModel.currentReward) return;  // nothing to show
    _arguments.rewardPopupType = type;
    show(views.rewardPopup);
}

void UIController::showResourcePanel() {
    views.resourcesPanel->setupPanels(true, true, true);
    show(views.resourcesPanel);
}

// The resources bar lies above the popups, and would be a way around them.
void UIController::setShopReachable(bool isReachable) {
    if (_app.stateManager.isStateActive(app::StateType::Lobby))
        views.resourcesPanel->changeAddCoinsButtonVisibility(isReachable);
}

void UIController::toggleCheatsPanelVisibility() {
    if (cheatsPanel && cheatsPanel->isVisible())
        hide(cheatsPanel);
    else
        show(cheatsPanel);
}

SettingsPanel& UIController::settingsPanelOf(const Views::Window& window) {
    if (auto* panel = window->object().find<SettingsPanel>(platform::Among::All)) return *panel;
    throw std::logic_error(window->object().path() + " has no settings panel");
}

InformationPopup& UIController::showInformationPopup(std::string title, std::string description, std::string buttonText,
                                                     std::function<void()> okayAction) {
    auto& popup = as<InformationPopup>(views.informationPopup);
    popup.setup(std::move(title), std::move(description), std::move(buttonText), std::move(okayAction));
    // These three stay open below a message.
    popup.isModalPopup = std::ranges::any_of(_uiManager.currentWindowPopups(), [this](const auto* open) {
        return open == views.socialActivityPopup.get() || open == views.inboxMessagesPopup.get() ||
               open == views.offerPopup.get();
    });
    show(popup);
    return popup;
}

void UIController::showMessage(std::string_view titleKey, std::string_view descriptionKey, std::string_view buttonKey) {
    const app::LocalizationService& texts = _app.localizationService;
    showInformationPopup(texts.get(titleKey), texts.get(descriptionKey), texts.get(buttonKey));
}

void UIController::showErrorPopup(app::AppErrorStatus errorStatus) {
    using enum app::AppErrorStatus;
    switch (errorStatus) {
        case GeneralNoInternetConnection: return showNoInternetConnectionPopup();
        case ServerClientVersionIsNotCorrect:
        case ServerApiVersionIsNotCorrect: return showForceToUpdatePopup();
        case ServerOnMaintenance: return showServerOnMaintenancePopup();
        case ServerNotEnoughCoins: return showNotEnoughCoinsErrorPopup();
        default: return showGeneralErrorPopup();
    }
}

void UIController::showGeneralErrorPopup() {
    showMessage(InformationPopup_GeneralError_Title, InformationPopup_GeneralError_Description,
                InformationPopup_GeneralError_Button);
}

void UIController::showNotEnoughCoinsErrorPopup() {
    showMessage(InformationPopup_NotEnoughCoinsError_Title, InformationPopup_NotEnoughCoinsError_Description,
                InformationPopup_NotEnoughCoinsError_Button);
}

void UIController::showFriendMessageErrorPopup() {
    showMessage(FriendMessageError_Title, FriendMessageError_Desc, FriendMessageError_Button);
}

void UIController::showInviteErrorPopup() {
    showMessage(FriendInviteError_Title, FriendInviteError_Desc, FriendInviteError_Button);
}

void UIController::showNoAdsMessage() {
    showMessage(InformationPopup_VadError_Title, InformationPopup_VadError_Descr, InformationPopup_VadError_Button);
}

void UIController::showServerOnMaintenancePopup() {
    // A command that meets maintenance never ends, so nobody else would hide its loading popup.
    const auto open = _uiManager.currentWindowPopups();
    if (std::ranges::find(open, views.loadingPopup.get()) != open.end()) hideLoadingPopup();
    const app::LocalizationService& texts = _app.localizationService;
    showInformationPopup(texts.get(InformationPopup_ServerOnMaintenance_Title),
                         texts.get(InformationPopup_ServerOnMaintenance_Desc), "")
        .setOkayButtonActive(false);
}

void UIController::tryShowServerOnMaintenancePopup(bool isOnMaintenance) {
    if (isOnMaintenance) showServerOnMaintenancePopup();
}

}  // namespace ui
