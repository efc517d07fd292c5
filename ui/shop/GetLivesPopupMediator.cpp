/*
 * Runs the popup for a player short of lives: it fills the view on opening and keeps it current
 * while shown. onShowing looks up the refill purchase and stores it in _purchase, which the price,
 * the button state and both click handlers share. Signals bound in subscribe then redraw the
 * timer, the refill button and the video offer as lives come back.
 */
#include "ui/shop/GetLivesPopupMediator.h"

#include <chrono>

#include "framework/text/Format.h"

namespace ui {

GetLivesPopupMediator::GetLivesPopupMediator(const UIContext& context, GetLivesPopup& view)
    : SellerMediator(context, view, SellerKind::ForCoins), _video(context, view, RewardedVideo::forLives) {
    onClick(view.refillButtonClicked, app::AppSounds::CommonClick, [this] {
        if (!app.playerModel.hasFullLifes()) buyForCoins(_purchase);
    });
    onClick(view.closeButtonClicked, app::AppSounds::CloseClick, [this] {
        app.purchaseModel.removePreviousInternalPurchase(_purchase);
        close();
    });
    // Connected for good and not through whileShown, so a video's result is passed on even when
    // the popup is gone; hence the test before closing.
    app.vadsExtraLiveAcceptedSignal.connect(*this, [this](bool isAccepted, const auto& reward) {
        if (isShown()) close();
        _video.onAccepted(isAccepted, reward);
    });
}

void GetLivesPopupMediator::subscribe() {
    SellerMediator::subscribe();
    // With all lives back there is none to earn.
    whileShown(app.vadsExtraLiveCheckedSignal,
               [this](bool isAvailable) { _video.onChecked(isAvailable && !app.playerModel.hasFullLifes()); });
    whileShown(app.playerLifesChangedSignal, [this](int) {
        updateRefillButton();
        // Full lives withdraw the video at once, without a new check.
        if (app.playerModel.hasFullLifes()) _video.onChecked(false);
    });
    whileShown(app.clientController.updateTimerOfLifes,
               [this](app::TimeSpan timeLeft) { view.setNextLifeTimer(timerText(timeLeft)); });
}

void GetLivesPopupMediator::onShowing() {
    if (isInLevel()) uiController.show(resourcesPanel());
    _purchase = app.purchaseModel.getPurchaseByType(app::VirtualResourceType::LifesRefill);
    view.setup(timerText(app.clientController.updateTimerProgress()), priceOf(_purchase), GetLivesPopupTypes::Simple);
    app.clientController.hasLifes();  // counts the lives that have come back
    // Comes after the count above, so that a life just regained already disables the refill.
    updateRefillButton();
    _video.check();
}

void GetLivesPopupMediator::onHiding() {
    if (isInLevel()) uiController.hideResourcePanel();
}

void GetLivesPopupMediator::onHided() {
    // Undoes onShowed, but only for a player who still has no life.
    if (!app.clientController.hasLifes()) resourcesPanel().setAddLifesButtonEnable(true);
}

void GetLivesPopupMediator::onBackButton() {
    if (!_video.isPlaying()) close();
}

// The refill is sold to a player without any life only.
void GetLivesPopupMediator::updateRefillButton() {
    // Without a purchase found, the button stays off too.
    view.setRefillButtonInteractable(_purchase && app.player().lifes <= 0);
}

std::string GetLivesPopupMediator::timerText(app::TimeSpan timeLeft) const {
    if (app.playerModel.hasFullLifes()) return text(app::AppTexts::ResourceLife_LabelFull);
    // 125.9 seconds are floored to 125 and shown as 2 and 5.
    const auto seconds = std::chrono::floor<std::chrono::seconds>(timeLeft).count();
    return framework::format(text(app::AppTexts::GetLives_TimerFormat), {seconds / 60 % 60, seconds % 60});
}

}  // namespace ui
