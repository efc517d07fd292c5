/*
 * Runs the two popups that end a purchase. The success popup shows the product of the model's
 * current purchase, and in the power-up tutorial it points an arrow at its continue button. When
 * it hides, it ends that tutorial and clears the current purchase, so the product has to be read
 * while it is showing. The failure popup only closes itself.
 */
#include "ui/shop/PurchaseResultMediators.h"

#include "ui/level/TutorialUIController.h"

namespace ui {

PurchaseSuccessPopupMediator::PurchaseSuccessPopupMediator(const UIContext& context, PurchaseSuccessPopup& view,
                                                           TutorialUIController& tutorial)
    : PopupViewMediator(context, view), _tutorial(tutorial) {
    onClick(view.continueButtonClicked, app::AppSounds::CommonClick, [this] {
        endTutorial();
        close();
    });
}

void PurchaseSuccessPopupMediator::onShowing() {
    // Read before showProduct, which picks the badge by it: red for the tutorial's gift, yellow
    // for a purchase.
    _isNeedUITutorial = app.tutorialModel.isNeedTutorialByType(engine::TypeTutorial::POWER_UP_BUY);
    // From the history it shows what it showed: that purchase is forgotten by now.
    const auto& purchase = app.purchaseModel.currentPurchase();
    if (purchase && !view.isOpenedFromHistroy) showProduct(purchase->product);
    if (_isNeedUITutorial)
        _tutorial.showArrow(view.getOpenClipLength(), ArrowPositioningType::OnTheBottom, *view.continueButtonRect);
}

void PurchaseSuccessPopupMediator::showProduct(const app::PurchaseProduct& product) {
    const auto badge = _isNeedUITutorial ? app::AppSprites::RedBadgeIcon : app::AppSprites::YellowBadgeIcon;
    view.purchaseItemsPanel->resetAllItems();
    view.purchaseItemsPanel->addPanelItem(product.id, app.spriteProvider.get(product.tag), product.resource.count(),
                                          app.spriteProvider.get(badge));
}

void PurchaseSuccessPopupMediator::onBackButton() {
    if (!app.tutorialModel.isTutorialLevelAndNotCompleted()) close();
}

void PurchaseSuccessPopupMediator::onHiding() {
    // Also covers the ways out that pass by the continue button, such as the back button.
    endTutorial();
    app.purchaseModel.setCurrentPurchase(nullptr);
}

void PurchaseSuccessPopupMediator::endTutorial() {
    // The second check keeps a tutorial that is no longer enabled from being ended here, as this
    // can be called twice for one closing.
    if (_isNeedUITutorial && app.tutorialModel.isUITutorialEnabled) _tutorial.end();
}

PurchaseFailedPopupMediator::PurchaseFailedPopupMediator(const UIContext& context, PurchaseFailedPopup& view)
    : PopupViewMediator(context, view) {
    // The model's current purchase is left as it is; only the success popup clears it.
    onClick(view.okayButtonClicked, app::AppSounds::CommonClick, [this] { close(); });
}

}  // namespace ui
