#pragma once

#include "ui/shop/PurchasePopups.h"
#include "ui/shop/RewardedVideo.h"
#include "ui/shop/SellerMediator.h"

namespace ui {

class TutorialUIController;

// Sells the power-up of the current purchase. In the tutorial that introduces it, it gives the current reward instead.
class PowerupPurchasePopupMediator : public SellerMediator<PowerupPurchasePopup> {
public:
    PowerupPurchasePopupMediator(const UIContext& context, PowerupPurchasePopup& view, TutorialUIController& tutorial);
    void onBackButton() override;

private:
    void onShowing() override;
    void onHiding() override { uiController.hideResourcePanel(); }
    void onPurchased() override { closeWithSuccess(); }

    void showPurchase();
    void checkExtraPowerUpAds();

    void showGift();
    void showArrow();
    void takeGift();

    void show(std::string id, const std::string& tag, app::VirtualResource resource, std::string_view badge);

    TutorialUIController& _tutorial;
    RewardedVideo _video;
    std::shared_ptr<app::Purchase> _purchase;  // that it was opened for; it outlasts a detour through other popups
    bool _isNeedUITutorial = false;
};

}  // namespace ui
