#include "ui/shop/Components.h"

#include "ui/shop/DailyPopups.h"
#include "ui/shop/OfferPopup.h"
#include "ui/shop/OffersPanel.h"
#include "ui/shop/PurchasePopups.h"
#include "ui/shop/RateUsPopup.h"
#include "ui/shop/ShopPopup.h"

namespace ui {

void knowShop(platform::Scenes& scenes) {
    scenes.know<ShopPopup, ShopItemsPanel, ShopItem, ShopOfferItem, ShopOfferRowSubItem, ShopOfferConsumableItem>();
    scenes.know<OutOfMovesPopup, GetLivesPopup, PowerupPurchasePopup, BoosterPurchasePopup>();
    scenes.know<PurchaseSuccessPopup, PurchaseFailedPopup>();
    scenes.know<DailyLoginPopup, DailyLoginRewardItem, DailyBonusRewardSubItem, RateUsPopup>();
    scenes.know<DailyRewardNormalPopup, DailyRewardSpecialPopup, DailySpecialRewardItem>();
    scenes.know<OfferImage, OfferCountdown, OffersPanel, OffersPanelIcon, OffersBundleFolderIcon>();
    scenes.know<OffersBundleFolderPopup, OffersBundleFolderPopupItem>();
    scenes.know<OfferPopup, OffersPopupPanel, OffersPopupPanelItem, OfferPurchaseSuccessPopup>();
}

}  // namespace ui
