#pragma once

#include <memory>

#include "ui/shop/OfferMediator.h"
#include "ui/shop/OfferPopup.h"
#include "ui/shop/SellerMediator.h"

namespace ui {

// Shows the icon of the offer that the player has bought.
class OfferPurchaseSuccessPopupMediator : public PopupViewMediator<OfferPurchaseSuccessPopup> {
public:
    OfferPurchaseSuccessPopupMediator(const UIContext& context, OfferPurchaseSuccessPopup& view);
    void onBackButton() override { dismiss(); }

    void showFor(std::shared_ptr<const app::Offer> offer);  // whose icon may still be on its way

private:
    void onShowing() override;
    void dismiss();

    std::shared_ptr<const app::Offer> _offer;
};

// Sells `OffersModel::offerToShow`, for money or for coins. Whichever way it closes itself, there is no offer to show
// afterwards; one that is covered by another popup is still due.
class OfferPopupMediator : public OfferMediator<SellerMediator<OfferPopup>> {
public:
    OfferPopupMediator(const UIContext& context, OfferPopup& view, OfferPurchaseSuccessPopupMediator& successPopup);
    void onBackButton() override;

private:
    void subscribe() override;
    void onShowing() override;
    void onShowed() override;
    void showPrice();
    void showBundle();

    void buy();
    void onPurchased() override;
    void onPurchaseFailed(app::PurchaseFailTypes failType) override;
    void onOfferBuyFail(app::AppErrorStatus status);

    void decline();
    void onOfferStatusChanged(const app::Offer& offer);
    void closeWithoutOffer();
    void closePopup();

    OfferPurchaseSuccessPopupMediator& _successPopup;
    OfferPtr _offer;  // also when a reply has replaced the model's list
};

}  // namespace ui
