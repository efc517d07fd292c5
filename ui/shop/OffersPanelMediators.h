#pragma once

#include "ui/shop/OfferMediator.h"
#include "ui/shop/OffersPanel.h"

namespace ui {

// Keeps the lobby's strip in step with the offers. One whose pictures come late is there after the next change.
class OffersPanelMediator : public OfferMediator<ViewMediator<OffersPanel>> {
public:
    OffersPanelMediator(const UIContext& context, OffersPanel& view);

private:
    void subscribe() override;
    void onShowing() override { rebuild("OffersPanel_Showing"); }
    void onShowed() override;
    void onHiding() override;
    void onHided() override;

    void rebuild(const std::string& cause);
};

// Lists all offers of the lobby. It stays open below the one that the player picks.
class OffersBundleFolderPopupMediator : public OfferMediator<PopupViewMediator<OffersBundleFolderPopup>> {
public:
    OffersBundleFolderPopupMediator(const UIContext& context, OffersBundleFolderPopup& view);
    void onBackButton() override;

private:
    void subscribe() override;
    void onShowing() override { fill(); }

    void fill();
    void onOfferStatusChanged(const app::Offer& offer);
};

}  // namespace ui
