/*
 * Runs the popup that sells a power-up for coins, or hands out the current reward while the
 * tutorial for buying power-ups is due. onShowing decides between the two through
 * _isNeedUITutorial, and the purchase button, the close button, the video and the arrow all follow
 * that flag. In both cases the model's current purchase carries the product on to the success
 * popup, so it has to be set before this popup closes with success.
 */
#include "ui/shop/PowerupPurchasePopupMediator.h"

#include <string>
#include <utility>

#include "app/models/DomainTypeConverter.h"
#include "ui/level/TutorialUIController.h"

namespace ui {

PowerupPurchasePopupMediator::PowerupPurchasePopupMediator(const UIContext& context, PowerupPurchasePopup& view,
                                                           TutorialUIController& tutorial)
    : SellerMediator(context, view, SellerKind::ForCoins),
      _tutorial(tutorial),
      _video(context, view, RewardedVideo::forPowerUp) {
    // One button serves both cases; the flag is read at the click, not when this is connected.
    onClick(view.purchaseButtonClicked, app::AppSounds::CommonClick,
            [this] { _isNeedUITutorial ? takeGift() : buyForCoins(_purchase); });
    onClick(view.closeButtonClicked, app::AppSounds::CloseClick, [this] {
        if (_isNeedUITutorial) return;
        app.purchaseModel.setCurrentPurchase(nullptr);
        close();
    });
    // Connected for longer than the popup is shown, so the answer to a video also counts while the
    // popup is covered. Hence the check before closing.
    app.vadsExtraPowerUpAcceptSignal.connect(*this, [this](bool isAccepted, app::PowerUpType, const auto& reward) {
        if (isShown()) close();
        _video.onAccepted(isAccepted, reward);
    });
    // While the arrow waits for the network, the no-internet popup lies over this one.
    app.connectionStateChangedSignal.connect(*this, [this](bool isConnected) {
        if (isConnected && isShown() && _isNeedUITutorial) showArrow();
    });
}

void PowerupPurchasePopupMediator::onShowing() {
    _isNeedUITutorial = app.tutorialModel.isNeedTutorialByType(engine::TypeTutorial::POWER_UP_BUY);
    _isNeedUITutorial ? showGift() : showPurchase();
    // Must come after showPurchase, which sets the _purchase that the video's power-up is compared
    // with.
    checkExtraPowerUpAds();
    view.showCloseButton(!_isNeedUITutorial);
}

// The back button does nothing during a video or in a tutorial level that isn't completed, so the
// player can't leave halfway.
void PowerupPurchasePopupMediator::onBackButton() {
    if (!_video.isPlaying() && !app.tutorialModel.isTutorialLevelAndNotCompleted()) close();
}

void PowerupPurchasePopupMediator::showPurchase() {
    app::PurchaseModel& purchases = app.purchaseModel;
    // A fresh opening takes the current purchase. A return from the history keeps the one this
    // popup already had, as the model may hold another or none by then. If both ways give nothing,
    // the last remembered internal purchase is used. The choice is then written back as current
    // and taken off the remembered ones, so it isn't offered a second time.
    if (!view.isOpenedFromHistroy) _purchase = purchases.currentPurchase();
    if (!_purchase) _purchase = purchases.popPreviousInternalPurchase();
    purchases.setCurrentPurchase(_purchase);
    purchases.removePreviousInternalPurchase(_purchase);

    uiController.show(uiController.views.resourcesPanel);
    if (!_purchase) return;
    const app::PurchaseProduct& product = _purchase->product;
    show(product.id, product.tag, product.resource, app::AppSprites::YellowBadgeIcon);
    view.purchaseText->key = app::AppTexts::PowerupPurchase_Buy;
    view.setPowerupPrice(priceOf(_purchase));
}

void PowerupPurchasePopupMediator::checkExtraPowerUpAds() {
    log("PowerupPurchasePopupMediator.CheckExtraPowerUpAds");
    // No video in the tutorial, without a purchase, without an available ad, or on the first play
    // of a level.
    if (_isNeedUITutorial || !_purchase || !app.adsModel.isPowerUpAdsAvailable() ||
        app.levelModel.isPlayingLevelFirstTime(app.inGameModel.levelNumber))
        return view.setAdVideoButtonVisible(false);
    const auto given = app::DomainTypeConverter::getPowerupPurchaseType(app.adsModel.availablePowerUp());
    // The video gives a power-up of its own choosing, so it counts as available only if that is
    // the one on sale here.
    _video.onChecked(given == _purchase->product.type());
}

void PowerupPurchasePopupMediator::showGift() {
    // Without a current reward the item and its texts stay as they were; the label, the price and
    // the arrow are set regardless.
    if (const auto& reward = app.rewardModel.currentReward)
        show(std::to_string(reward->id), reward->tag, reward->resource, app::AppSprites::RedBadgeIcon);
    view.purchaseText->key = app::AppTexts::PowerupPurchase_Get;
    view.setPowerupPrice(text(app::AppTexts::PowerupPurchase_Free));
    showArrow();
}

void PowerupPurchasePopupMediator::showArrow() {
    _tutorial.showArrow(view.getOpenClipLength(), ArrowPositioningType::OnTheBottom, *view.purchaseButtonRect);
}

void PowerupPurchasePopupMediator::takeGift() {
    if (!ensureConnected()) return _tutorial.hideArrow();
    // An own pointer keeps the gift alive for the lines below, even if receiving it makes the
    // model let go of it.
    const std::shared_ptr<app::Reward> gift = app.rewardModel.currentReward;
    const bool isReceived = app.playerController.receiveTemporaryReward(gift);
    // The gift was never bought, so the purchase of the same type stands in for it as the product
    // that the success popup shows.
    app.purchaseModel.setCurrentPurchase(gift ? app.purchaseModel.getPurchaseByType(gift->resource.type) : nullptr);
    // On failure this popup stays open beneath the message, and the tutorial isn't ended.
    if (!isReceived) return uiController.showPurchaseFailedPopup();
    closeWithSuccess();
    if (!app.purchaseModel.currentPurchase()) _tutorial.end();  // no success popup will
}

void PowerupPurchasePopupMediator::show(std::string id, const std::string& tag, app::VirtualResource resource,
                                        std::string_view badge) {
    auto [name, description] = app.localizationService.getPowerupPurchaseTexts(resource.type);
    view.setup(std::move(id), app.spriteProvider.get(tag), resource.count(), std::move(name), std::move(description),
               app.spriteProvider.get(badge));
}

}  // namespace ui
