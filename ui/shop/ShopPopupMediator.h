#pragma once

#include <memory>
#include <string>

#include "ui/shop/SellerMediator.h"
#include "ui/shop/ShopPopup.h"

namespace ui {

// Sells packs of coins for money, and above them the offers that the server has put into the shop.
class ShopPopupMediator : public SellerMediator<ShopPopup> {
public:
    ShopPopupMediator(const UIContext& context, ShopPopup& view);

private:
    void subscribe() override;
    void onShowing() override;
    void onShowed() override;
    void onHiding() override { showOutOfCoinsOffer(); }
    void onHided() override { uiController.setShopReachable(true); }
    void onPurchased() override;

    void buildList();
    void addOffer(const app::Offer& offer);
    void addPack(const app::ShopProduct& pack);

    void buyPack(const std::string& productId);
    void buyOffer(int offerId);
    void onOfferBuyFail(app::AppErrorStatus error);

    void showOutOfCoinsOffer();

    app::Offers _shopOffers;
    std::shared_ptr<app::Offer> _purchasingOffer;  // none while a pack is bought
    platform::Connection _successorHides;
};

}  // namespace ui
