#include "ui/shell/PanelMediators.h"

#include "app/services/SocialService.h"
#include "framework/text/Format.h"

namespace ui {

using app::AppSounds::CommonClick;

ResourcesPanelMediator::ResourcesPanelMediator(const UIContext& context, ResourcesPanel& view)
    : ViewMediator(context, view) {
    onClick(view.addLifesButtonClicked, CommonClick, [this] { uiController.showGetLivesPopup(); });
    onClick(view.addCoinsButtonClicked, CommonClick, [this] { addCoins(); });
    onClick(view.addSocialPointsButtonClicked, CommonClick, [this] { addSocialPoints(); });
    onClick(view.coinsIconClicked, {}, [this] {
        if (app.playerController.isCheatsAvailable()) uiController.toggleCheatsPanelVisibility();
    });
}

void ResourcesPanelMediator::subscribe() {
    whileShown(app.playerLifesChangedSignal, [this](int lifesCount) { showLifes(lifesCount); });
    whileShown(app.playerCoinsChangedSignal, [this](int coinsCount) { view.setCoinsCount(coinsCount); });
    whileShown(app.clientController.updateTimerOfLifes, [this](app::TimeSpan timer) { showTimer(timer); });
    whileShown(app.localizationChangedSignal, [this] {
        if (app.playerModel.hasFullLifes()) showTimer({});
    });
}

void ResourcesPanelMediator::onShowing() {
    app.clientController.hasLifes();  // counts the lives that have come back
    showLifes(app.player().lifes);
    view.setCoinsCount(app.player().coins);
    view.setSocialPointsCount(app.player().socialPoints);
}

void ResourcesPanelMediator::showLifes(int lifesCount) {
    view.setLifesCount(lifesCount);
    showTimer(app.clientController.updateTimerProgress());
    view.setAddLifesButtonEnable(lifesCount <= 0);
}

void ResourcesPanelMediator::showTimer(app::TimeSpan timer) {
    view.setNextLifeRestoringTime(
        app.playerModel.hasFullLifes()
            ? text(app::AppTexts::ResourceLife_LabelFull)
            : framework::format("{0:mm:ss}", {std::chrono::floor<std::chrono::seconds>(timer)}));
}

void ResourcesPanelMediator::addCoins() {
    if (app.connectionModel.isConnected)
        uiController.showShopPopup();
    else
        uiController.showNoInternetConnectionPopup();
}

void ResourcesPanelMediator::addSocialPoints() {
    if (!app.connectionModel.isConnected)
        uiController.showNoInternetConnectionPopup();
    else if (socialService.isLogged())
        uiController.showSocialActivityPopup();
}

SettingsPanelMediator::SettingsPanelMediator(const UIContext& context, SettingsPanel& view)
    : ViewMediator(context, view) {
    onClick(view.settingsButtonClicked, CommonClick, [this] { openOrFold(); });
    onClick(view.musicButtonClicked, CommonClick, [this] { toggleMusic(); });
    onClick(view.soundButtonClicked, CommonClick, [this] { toggleSound(); });
    onClick(view.closeButtonClicked, CommonClick, [] {});  // the level's window does the rest
}

void SettingsPanelMediator::openOrFold() {
    if (view.getSettingsPanelType() == SettingsPanelType::LobbySettings) uiController.showGameSettingsPopup();
    if (view.getSettingsPanelType() != SettingsPanelType::InGameSettings) return;
    if (view.isPanelVisible()) return view.hideSettingsPanel();
    view.showSettingsPanel();
    // The stored flags say "muted".
    view.setMusicEnabled(!app.settingsModel.isMusicEnabled());
    view.setSoundEnabled(!app.settingsModel.isSfxEnabled());
}

void SettingsPanelMediator::toggleMusic() {
    const bool isMuted = app.settingsModel.toggleMusicEnabled();
    app.soundController.setMusicMute(isMuted);
    view.setMusicEnabled(!isMuted);
    app.musicMuteChangedSignal.dispatch(isMuted);
}

void SettingsPanelMediator::toggleSound() {
    const bool isMuted = app.settingsModel.toggleSfxEnabled();
    app.soundController.setSfxMute(isMuted);
    view.setSoundEnabled(!isMuted);
}

}  // namespace ui
