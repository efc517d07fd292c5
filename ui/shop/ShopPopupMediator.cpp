#include "ui/shop/ShopPopupMediator.h"

#include <utility>

#include "app/services/AnalyticsService.h"
#include "ui/shop/OfferPrice.h"

namespace ui {

using app::AppSounds::CommonClick;

ShopPopupMediator::ShopPopupMediator(const UIContext& context, ShopPopup& view)
    : SellerMediator(context, view, SellerKind::InStore) {
    closeOnClick(view.closeButtonClicked);
    onClick(view.shopItemsPanel->buyItemButtonClicked, CommonClick, [this](const std::string& id) { buyPack(id); });
    onClick(view.shopItemsPanel->buyOfferItemButtonClicked, CommonClick, [this](int id) { buyOffer(id); });
}

void ShopPopupMediator::subscribe() {
    SellerMediator::subscribe();
    whileShown(app.storeDataLoadedSignal, [this] { buildList(); });
    whileShown(app.connectionStateChangedSignal, [this](bool isConnected) {
        if (!isConnected) uiController.showNoInternetConnectionPopup();
    });
}

void ShopPopupMediator::onShowing() {
    _shopOffers = app.offerModel.getActiveOffers(app::OfferDisplayType::Shop);
    buildList();
}

void ShopPopupMediator::onShowed() {
    analyticsService.sendStorePopupShow();
    uiController.setShopReachable(false);
    commandInvoker.showOffers(_shopOffers);
}

void ShopPopupMediator::buildList() {
    view.shopItemsPanel->resetAllItems();
    if (!app.purchaseModel.storeDataLoaded) return view.setup(ShopPopupType::Loading);
    for (const auto& offer : _shopOffers) addOffer(*offer);
    for (const app::ShopProduct& pack : app.shopModel.shopProducts) addPack(pack);
    view.setup(ShopPopupType::Ready);
}

void ShopPopupMediator::addOffer(const app::Offer& offer) {
    ShopOfferItem::Card card{.offerId = offer.id,
                             .offerTitle = app.localizationService.getOfferTitle(offer.titleKey),
                             .bundle = offer.bundle,
                             .offerImage = offer.iconTexture,
                             .discount = offer.costDiscount,
                             .isForCoins = offer.costType == app::OfferCostType::Premium};
    for (const app::BundleContent& content : offer.bundle.bundleContent)
        card.bundleImages.push_back(
            app.spriteProvider.get(app::AppSprites::getSpriteByVirtualResourceType(content.resource.type)));

    if (card.isForCoins) card.price = priceOf(offer, nullptr).current;
    if (offer.costType == app::OfferCostType::IAP && offer.product) {
        const app::StoreProduct* product = app.purchaseModel.getStoreProduct(offer.product->storePackageId);
        card.isSold = product != nullptr;
        if (product) card.price = product->formattedPrice;
    }
    view.shopItemsPanel->addShopOfferItem(card);
}

void ShopPopupMediator::addPack(const app::ShopProduct& pack) {
    const app::StaticProduct* item = app.purchaseModel.getProductItemById(pack.productId);
    if (!item) return;
    const app::PurchaseProduct& product = pack.purchase->product;
    ShopItem& line = view.shopItemsPanel->addShopItem({.productID = item->storePackageId,
                                                       .iconSprite = app.spriteProvider.get(product.tag),
                                                       .coinsAmount = wholeOf(product.baseAmount),
                                                       .freeCoinsAmount = wholeOf(product.additionalAmount),
                                                       .bonusPercent = wholeOf(product.bonusPercent),
                                                       .fullPriceString = pack.purchase->price.formattedPrice,
                                                       .freeText = text(app::AppTexts::ShopPopup_FreeText)});
    line.setBuyButtonInteractable(app.shopModel.isShopProduct(item->storePackageId));  // the store knows it
}

void ShopPopupMediator::buyPack(const std::string& productId) {
    const std::shared_ptr<app::Purchase> purchase = app.purchaseModel.getShopPurchaseById(productId);
    if (!purchase || isPurchasing() || !ensureConnected()) return;
    _purchasingOffer = nullptr;
    app.purchaseModel.setCurrentPurchase(purchase);
    analyticsService.sendStoreInteraction(productId, purchase->product.tag);
    start(buyInStore(purchase));
}

void ShopPopupMediator::buyOffer(int offerId) {
    if (isPurchasing()) return;
    _purchasingOffer = app.offerModel.getOfferById(offerId);
    if (!_purchasingOffer) return;
    if (_purchasingOffer->costType != app::OfferCostType::IAP) {
        beginPurchase();
        commandInvoker.buyOfferWithPremiumCurrency(offerId, {},
                                                   tied([this](app::AppErrorStatus error) { onOfferBuyFail(error); }));
    } else if (_purchasingOffer->product) {
        beginPurchase(true);
        purchaseService.purchaseItem(_purchasingOffer->product->storePackageId);
    } else {
        log("No Product to buy!");
        close();
    }
}

void ShopPopupMediator::onPurchased() {
    if (!_purchasingOffer) return closeWithSuccess();
    close();
    uiController.showOfferSuccessPurchasePopup(std::exchange(_purchasingOffer, nullptr)->iconTexture);
}

void ShopPopupMediator::onOfferBuyFail(app::AppErrorStatus error) {
    log("OnOfferBuyFail - " + std::string(platform::nameOf(error)));
    endPurchase();
    uiController.showErrorPopup(error);
}

// It waits for whatever has taken the shop's place. A popup's `hiding` comes before the history is looked at, so the
// offer is seen before the popup that sent the player here comes back.
void ShopPopupMediator::showOutOfCoinsOffer() {
    _successorHides.end();
    if (!app.offerModel.hasOutOfCoinsOffer()) return;
    if (framework::UIPopupView* successor = uiController.getCurrentPopup()) {
        _successorHides = successor->hiding.connect([this] { showOutOfCoinsOffer(); });
        return;
    }
    log("ShopPopupMediator.HasOutOfCoinsOffer - ShowOffersPopup");
    uiController.showOfferPopup();
}

}  // namespace ui
