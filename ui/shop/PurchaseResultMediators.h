#pragma once

#include "ui/base/MediatorBase.h"
#include "ui/shop/PurchasePopups.h"

// The two ends of a purchase. Either forgets the current purchase when it hides.
namespace ui {

class TutorialUIController;

// Shows what was bought. After a tutorial's gift it hands the player back to the level's tutorial.
class PurchaseSuccessPopupMediator : public PopupViewMediator<PurchaseSuccessPopup> {
public:
    PurchaseSuccessPopupMediator(const UIContext& context, PurchaseSuccessPopup& view, TutorialUIController& tutorial);
    void onBackButton() override;

private:
    void onShowing() override;
    void onHiding() override;

    void showProduct(const app::PurchaseProduct& product);
    void endTutorial();

    TutorialUIController& _tutorial;
    bool _isNeedUITutorial = false;
};

class PurchaseFailedPopupMediator : public PopupViewMediator<PurchaseFailedPopup> {
public:
    PurchaseFailedPopupMediator(const UIContext& context, PurchaseFailedPopup& view);

private:
    void onHiding() override { app.purchaseModel.setCurrentPurchase(nullptr); }
};

}  // namespace ui
