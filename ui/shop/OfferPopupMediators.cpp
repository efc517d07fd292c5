/*
 * Takes an offer from its opening to a purchase, a refusal or its end, and then shows what was
 * bought. OfferPopupMediator copies the model's offerToShow into _offer when it opens, and its
 * handlers work on that copy of the pointer. Buying goes through the store or, for coins, through
 * a server command. Success closes the offer popup before the success popup opens, with _offer
 * handed over to it. Closing goes through closePopup, which also clears offerToShow, except when
 * the base class closes after a failed purchase.
 */
#include "ui/shop/OfferPopupMediators.h"

#include <iterator>
#include <utility>

#include "ui/shop/OfferPrice.h"

namespace ui {

using app::Offer;
using app::OfferCostType;
using app::OfferDurationType;
using platform::Routine;

namespace {

// An offer that comes with a level's result opens before its pictures have arrived.
Routine showOnArrival(OfferImage& image, std::shared_ptr<const Offer> offer,
                      const platform::Picture* Offer::* picture) {
    // The routine owns its share of the offer, so the offer outlives the wait even if the model
    // lets go of it. The image is held by reference and must outlive the routine.
    co_await platform::until([&] { return *offer.*picture != nullptr; });
    image.show(*offer.*picture);
}

}  // namespace

// --- The offer

OfferPopupMediator::OfferPopupMediator(const UIContext& context, OfferPopup& view,
                                       OfferPurchaseSuccessPopupMediator& successPopup)
    : OfferMediator("OfferPopupMediator", context, view, SellerKind::InStore), _successPopup(successPopup) {
    onClick(view.buyButtonClicked, app::AppSounds::CommonClick, [this] { buy(); });
    onClick(view.closeButtonClicked, app::AppSounds::CloseClick, [this] { decline(); });
}

void OfferPopupMediator::subscribe() {
    // Without an offer nothing is connected, as the handlers below read _offer.
    if (!app.offerModel.hasOfferToShow()) return;
    SellerMediator::subscribe();
    whileShown(app.offerClosedSignal, [this] {
        logStep("App_OfferClosed");
        // A decline may have put the loading popup on top, so it goes before this one closes.
        uiController.hideLoadingPopup();
        closeWithoutOffer();
    });
    whileShown(app.offerTimerTickedSignal, [this](const OfferPtr& offer, app::TimeSpan left) {
        // The tick signal serves all offers, so those of others are passed over.
        if (offer->id == _offer->id) view.setupTime(timeOf(left));
    });
    whileShown(app.offerStatusChangedSignal, [this](const OfferPtr& offer) { onOfferStatusChanged(*offer); });
    // Store data may arrive after opening; showing the price again fills it in and can enable the
    // button.
    whileShown(app.storeDataLoadedSignal, [this] { showPrice(); });
}

void OfferPopupMediator::onShowing() {
    // Returns before _offer is touched, so nothing below runs without an offer.
    if (!app.offerModel.hasOfferToShow()) return closePopup();
    _offer = app.offerModel.offerToShow;
    // It may have run out while another popup covered this one.
    if (_offer->isTickable() && app.offerModel.getOfferLeftTime(*_offer) <= app::TimeSpan::zero())
        return closeWithoutOffer();
    // Needs _offer, which is set above.
    showPrice();
    showBundle();
    view.setupDiscount(_offer->costDiscount);
    view.setTextColor(_offer->durationType);
    view.setupTitle(app.localizationService.getOfferTitle(_offer->titleKey));
    view.setupHeader(_offer->durationType == OfferDurationType::Instant ? text("offer_popup_only_now") : "");
    view.setTimerVisible(_offer->canDisplayTimer());
    view.setupTime(timeOf(*_offer));
    // Null puts up the placeholder, so the picture of an earlier offer isn't seen while this one's
    // is awaited.
    view.setupOfferImage(nullptr);
    start(showOnArrival(*view.offerImage, _offer, &Offer::previewTexture));
}

void OfferPopupMediator::onShowed() {
    // onShowing may already have closed the popup; then the offer is not reported as shown and no
    // timer starts.
    if (isClosing()) return;
    commandInvoker.showOffer(_offer);
    OfferMediator::onShowed();
}

void OfferPopupMediator::showPrice() {
    const bool isForStore = _offer->costType == OfferCostType::IAP && _offer->product;
    // Stays null for coins, for an offer without a product, and for a product that the store
    // doesn't know.
    const app::StoreProduct* inStore =
        isForStore ? app.purchaseModel.getStoreProduct(_offer->product->storePackageId) : nullptr;
    const OfferPrice price = priceOf(*_offer, inStore);
    view.setupOldPrice(price.isReal, !price.old.empty(), price.old);
    view.setupCurrentPrice(price.current);
    // An offer for money with a product also needs that product from the store; coins need just
    // the active status.
    view.setBuyButtonEnable(_offer->status == app::OfferStatus::Active && (inStore || !isForStore));
}

void OfferPopupMediator::showBundle() {
    // The view is used again for later offers, so the previous row has to go first.
    view.bundlePanel->removeAllItemsFromPanel();
    for (const app::BundleContent& content : _offer->bundle.bundleContent) {
        const std::string_view sprite = app::AppSprites::getSpriteByVirtualResourceType(content.resource.type);
        view.bundlePanel->addItemToPanel(app.spriteProvider.get(sprite), countOf(content.resource));
    }
}

// --- Buying it

void OfferPopupMediator::buy() {
    logStep("OfferPopup_BuyClicked");
    // A second click during a purchase does nothing.
    if (isPurchasing()) return;
    if (_offer->costType != OfferCostType::IAP) {
        // Marks the purchase as running before the command goes out; onOfferBuyFail ends it if the
        // command fails.
        beginPurchase();
        commandInvoker.buyOfferWithPremiumCurrency(
            _offer->id, {}, tied([this](app::AppErrorStatus status) { onOfferBuyFail(status); }));
    } else if (_offer->product) {
        start(buyInStore(app.purchaseModel.getPurchaseByID(_offer->product->storePackageId)));
    } else {
        log("No Product to buy!");
        closePopup();
    }
}

void OfferPopupMediator::onPurchased() {
    logStep("App_OfferPurchased");
    // Clears the model's offerToShow, but _offer still holds the offer for the next line.
    closeWithoutOffer();
    _successPopup.showFor(_offer);
}

void OfferPopupMediator::onPurchaseFailed(app::PurchaseFailTypes failType) {
    logStep("App_OfferPurchaseFailed");
    SellerMediator::onPurchaseFailed(failType);
    // The base may have closed the popup without closePopup, so the offer is cleared here. If the
    // popup stays open, the offer stays due.
    if (isClosing()) app.offerModel.offerToShow = nullptr;
}

void OfferPopupMediator::onOfferBuyFail(app::AppErrorStatus status) {
    logStep("OnOfferBuyFail " + std::string(platform::nameOf(status)));
    // Ends the purchase before the error is shown, so the player can try again afterwards.
    endPurchase();
    uiController.showErrorPopup(status);
}

// --- Closing it

// An instant offer is there only once, so the server is told that the player doesn't want it.
void OfferPopupMediator::decline() {
    logStep("OfferPopup_CloseClicked");
    // Other offers remain available, so closing needs no word to the server.
    if (_offer->durationType != OfferDurationType::Instant) return closePopup();
    uiController.showLoadingPopup();
    // The popup closes on the reply whatever its status, so a failed command can't keep the player
    // here.
    commandInvoker.closeOffer(_offer->id, afterLoading([this](app::AppErrorStatus) { closePopup(); }));
}

void OfferPopupMediator::onBackButton() {
    logStep("App_BackButtonPressed");
    // Ignored during a purchase, whose outcome still needs this popup.
    if (!isPurchasing()) closePopup();
}

void OfferPopupMediator::onOfferStatusChanged(const Offer& offer) {
    logStatusChange(offer);
    if (offer.id != _offer->id) return;
    view.setBuyButtonEnable(false);  // for a popup that stays, because its purchase is cancelled later
    // With a purchase or the loading popup under way, closing is left to the reply that ends it.
    const bool isWaiting = isPurchasing() || uiController.getCurrentPopup() == uiController.views.loadingPopup.get();
    if (!isWaiting) closeWithoutOffer();
}

// The offer is bought, declined or over. With one less, the strip may need no folder any more.
void OfferPopupMediator::closeWithoutOffer() {
    // Counted when this runs, so the model's list should already be without the offer for the
    // folder to go.
    if (std::ssize(lobbyOffers()) <= app::OffersModel::maxIconsInLobby) uiController.hideOffersBundlePopup();
    closePopup();
}

void OfferPopupMediator::closePopup() {
    close();
    app.offerModel.offerToShow = nullptr;
}

// --- The success

OfferPurchaseSuccessPopupMediator::OfferPurchaseSuccessPopupMediator(const UIContext& context,
                                                                     OfferPurchaseSuccessPopup& view)
    : PopupViewMediator(context, view) {
    onClick(view.continueButtonClicked, app::AppSounds::CommonClick, [this] { dismiss(); });
}

void OfferPurchaseSuccessPopupMediator::showFor(std::shared_ptr<const Offer> offer) {
    // Stored before the popup opens, because onShowing reads it when the icon is missing.
    _offer = std::move(offer);
    uiController.showOfferSuccessPurchasePopup(_offer->iconTexture);
}

void OfferPurchaseSuccessPopupMediator::onShowing() {
    const platform::Picture* icon = uiController.arguments().offerIcon;
    view.setOfferImage(icon);
    // Waits just when no icon came with the arguments; until then the placeholder is seen.
    if (!icon && _offer) start(showOnArrival(*view.offerImage, _offer, &Offer::iconTexture));
}

void OfferPurchaseSuccessPopupMediator::dismiss() {
    // Lets go of the offer, so a later opening can't wait for an old icon.
    _offer = nullptr;
    close();
}

}  // namespace ui
