#pragma once

#include <string>

#include "ui/shop/PurchasePopups.h"
#include "ui/shop/RewardedVideo.h"
#include "ui/shop/SellerMediator.h"

namespace ui {

// Three ways back to playing: all lives for coins, one for a video, or the wait that it counts down.
class GetLivesPopupMediator : public SellerMediator<GetLivesPopup> {
public:
    GetLivesPopupMediator(const UIContext& context, GetLivesPopup& view);
    void onBackButton() override;

private:
    void subscribe() override;
    void onShowing() override;
    void onShowed() override { resourcesPanel().setAddLifesButtonEnable(false); }
    void onHiding() override;
    void onHided() override;
    void onPurchased() override { closeWithSuccess(); }

    void updateRefillButton();
    std::string timerText(app::TimeSpan timeLeft) const;
    ResourcesPanel& resourcesPanel() const { return *uiController.views.resourcesPanel; }
    bool isInLevel() const { return app.stateManager.isStateActive(app::StateType::InGame); }

    RewardedVideo _video;
    std::shared_ptr<app::Purchase> _purchase;
};

}  // namespace ui
