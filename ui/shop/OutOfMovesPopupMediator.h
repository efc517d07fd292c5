#pragma once

#include "ui/shop/PurchasePopups.h"
#include "ui/shop/RewardedVideo.h"
#include "ui/shop/SellerMediator.h"

namespace ui {

// The end of a play that ran out of moves. It goes on with moves that are bought or earned by a video, or it is given
// up: the popup leaves for good in no other way.
class OutOfMovesPopupMediator : public SellerMediator<OutOfMovesPopup> {
public:
    OutOfMovesPopupMediator(const UIContext& context, OutOfMovesPopup& view);
    void onBackButton() override;

private:
    void subscribe() override;
    void onShowing() override;
    void onShowed() override;
    void onHiding() override { uiController.hideResourcePanel(); }
    void onPurchased() override { uiController.showPurchaseSuccessPopup(); }  // the moves have closed this one

    void playOn(int movesCount);
    void giveUp();

    RewardedVideo _video;
    std::shared_ptr<app::Purchase> _purchase;
    bool _awaitsMoves = false;  // also while the popup is covered
};

}  // namespace ui
