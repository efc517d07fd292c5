#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "framework/view/UIPopupView.h"
#include "platform/ui/ScrollView.h"
#include "ui/shop/ShopItems.h"

namespace ui {

// The shop's list, in the order in which its lines were added. An id that no pack has is passed over.
class ShopItemsPanel : public framework::UIPanelView {
public:
    platform::Template shopItemPrefab, shopOfferItemPrefab;
    platform::Handle<platform::Object> shopItemConteiner;
    platform::Event<const std::string&> buyItemButtonClicked;  // with the store's id
    platform::Event<int> buyOfferItemButtonClicked;

    ShopItem& addShopItem(const ShopItem::Pack& pack);
    ShopOfferItem& addShopOfferItem(const ShopOfferItem::Card& card);
    void resetAllItems() { shopItemConteiner->destroyChildren(); }

    ShopItem* getPanelItem(std::string_view productID) const;
    void setShopItemBuyButtonInteractable(std::string_view productID, bool isInteractable);
    void setAllBuyButtonsInteractable(bool isInteractable);
    void setShopItemCoinsAmount(std::string_view productID, int amount);
    void setShopItemPrice(std::string_view productID, float price, std::string_view currency);

private:
    std::vector<ShopItem*> shopItems() const { return shopItemConteiner->findAll<ShopItem>(platform::Among::All); }
};

enum class ShopPopupType : std::int32_t { None, Ready, Loading };

class ShopPopup : public framework::UIPopupView {
public:
    platform::Handle<ShopItemsPanel> shopItemsPanel;
    platform::Handle<platform::ScrollView> scrollRect;
    platform::Handle<platform::Object> loadingPurchasesPanel;  // until the store has told its prices
    platform::Event<> closeButtonClicked, faderButtonClicked;

    void setup(ShopPopupType type);  // and scrolls to the top
};

const platform::Type& typeOf(const ShopItemsPanel*);
const platform::Type& typeOf(const ShopPopup*);

}  // namespace ui
