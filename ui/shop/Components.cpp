#include "ui/shop/Components.h"

#include "ui/shop/DailyPopups.h"
#include "ui/shop/OfferPopup.h"
#include "ui/shop/OffersPanel.h"
#include "ui/shop/PurchasePopups.h"
#include "ui/shop/RateUsPopup.h"
#include "ui/shop/ShopPopup.h"

namespace ui {

void registerShopComponents(platform::Scenes& scenes) {
    scenes.registerComponents<ShopPopup, ShopItemsPanel, ShopItem, ShopOfferItem, ShopOfferRowSubItem,
                              ShopOfferConsumableItem>();
    scenes.registerComponents<OutOfMovesPopup, GetLivesPopup, PowerupPurchasePopup, BoosterPurchasePopup>();
    scenes.registerComponents<PurchaseSuccessPopup, PurchaseFailedPopup>();
    scenes.registerComponents<DailyLoginPopup, DailyLoginRewardItem, DailyBonusRewardSubItem, RateUsPopup>();
    scenes.registerComponents<DailyRewardNormalPopup, DailyRewardSpecialPopup, DailySpecialRewardItem>();
    scenes.registerComponents<OfferImage, OfferCountdown, OffersPanel, OffersPanelIcon, OffersBundleFolderIcon>();
    scenes.registerComponents<OffersBundleFolderPopup, OffersBundleFolderPopupItem>();
    scenes.registerComponents<OfferPopup, OffersPopupPanel, OffersPopupPanelItem, OfferPurchaseSuccessPopup>();
}

}  // namespace ui
