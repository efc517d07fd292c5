#pragma once

#include <memory>
#include <utility>

#include "app/commands/PurchaseService.h"
#include "ui/base/MediatorBase.h"

namespace ui {

// Amounts and prices are shown cut off towards zero.
inline int wholeOf(float amount) { return app::VirtualResource{amount}.count(); }
inline int priceOf(const std::shared_ptr<app::Purchase>& purchase) {
    return purchase ? wholeOf(purchase->price.price) : 0;
}

// Where a purchase that has failed leads, unless the connection was lost: that opens the no-internet popup.
enum class SellerKind {
    // Lives, moves, power-ups, boosters: too few coins open the shop, all else the failed popup. The seller comes back.
    ForCoins,
    // The shop and the offers: the seller stays when the store has cancelled, and else gives way to the failed popup.
    InStore,
};

// A popup that sells: it follows one purchase from the press of its button to its outcome. Outcomes of purchases that
// it has not begun, as one that is left over from the last run, are none of its business.
template <class View>
class SellerMediator : public PopupViewMediator<View> {
public:
    SellerMediator(const UIContext& context, View& view, SellerKind kind)
        : PopupViewMediator<View>(context, view), _kind(kind) {}

    void onBackButton() override {
        if (!isPurchasing()) this->close();
    }

protected:
    // The loading popup is hidden by then. Close first, then show the result: what is covered comes back.
    virtual void onPurchased() = 0;

    virtual void onPurchaseFailed(app::PurchaseFailTypes failType) {
        using enum app::PurchaseFailTypes;
        if (failType == NoConnection) return this->uiController.showNoInternetConnectionPopup();
        if (_kind == SellerKind::ForCoins && failType == NotEnoughCoins) return this->uiController.showShopPopup();
        if (_kind == SellerKind::InStore) {
            if (failType == PurchaseCancelled) {
                this->app.purchaseModel.setCurrentPurchase(nullptr);
                ensureConnected();  // the loading popup has kept the news of a lost line away
                return;
            }
            this->close();
        }
        this->uiController.showPurchaseFailedPopup();
    }

    // An override calls this one too.
    void subscribe() override {
        _purchaseClicked = false;
        this->whileShown(this->app.purchaseSuccessSignal, [this](const auto&) {
            if (endPurchase()) onPurchased();
        });
        this->whileShown(this->app.purchaseFailedSignal, [this](const auto&, app::PurchaseFailTypes failType) {
            if (endPurchase()) onPurchaseFailed(failType);
        });
        this->whileShown(this->app.serverOnMaintenanceSignal, [this](bool isOnMaintenance) {
            if (isOnMaintenance) endPurchase();
        });
    }

    bool isPurchasing() const { return _purchaseClicked; }

    // Shows the no-internet popup when it is not.
    bool ensureConnected() {
        if (!this->app.connectionModel.isConnected) this->uiController.showNoInternetConnectionPopup();
        return this->app.connectionModel.isConnected;
    }

    // Under the loading popup. While the makers have blocked the store no answer would come to hide that.
    void beginPurchase(bool isInStore = false) {
        _purchaseClicked = true;
        if (!isInStore || !this->purchaseService.isPurchasesBlocked()) this->uiController.showLoadingPopup();
    }

    // Whether one was under way.
    bool endPurchase() {
        if (!std::exchange(_purchaseClicked, false)) return false;
        this->uiController.hideLoadingPopup();
        return true;
    }

    void buyForCoins(std::shared_ptr<app::Purchase> purchase) {
        if (!purchase || isPurchasing() || !ensureConnected()) return;
        this->app.purchaseModel.setCurrentPurchase(purchase);
        beginPurchase();
        this->purchaseService.purchaseItem(purchase);
    }

    // The store's sheet stops the game, so the loading popup gets a few frames to appear in.
    platform::Routine buyInStore(std::shared_ptr<app::Purchase> purchase) {
        beginPurchase(true);
        for (int frame = 0; frame < 5; ++frame) co_await platform::endOfFrame();
        this->purchaseService.purchaseItem(purchase);
    }

    // Goes on to the success popup, which shows the current purchase.
    void closeWithSuccess() {
        this->close();
        if (this->app.purchaseModel.currentPurchase()) this->uiController.showPurchaseSuccessPopup();
    }

private:
    SellerKind _kind;
    bool _purchaseClicked = false;
};

}  // namespace ui
