#pragma once

#include <optional>

#include "ui/shop/PurchasePopups.h"
#include "ui/shop/SellerMediator.h"

namespace ui {

// Sells a pack of the booster that the level popup has chosen.
class BoosterPurchasePopupMediator : public SellerMediator<BoosterPurchasePopup> {
public:
    BoosterPurchasePopupMediator(const UIContext& context, BoosterPurchasePopup& view);

private:
    void onShowing() override;
    void onPurchased() override;

    void buy();

    app::Booster _booster;              // its pack and its price
    std::optional<int> _userBoosterId;  // absent for one that is not sold
};

}  // namespace ui
