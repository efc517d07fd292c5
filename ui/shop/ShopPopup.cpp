#include "ui/shop/ShopPopup.h"

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(ShopItemsPanel, (framework::UIPanelView),
                      (shopItemPrefab, shopOfferItemPrefab, shopItemConteiner))
const platform::Type& typeOf(const ShopItemsPanel*) { return platform::record<ShopItemsPanel>("ShopItemsPanel"); }

BOOST_DESCRIBE_STRUCT(ShopPopup, (framework::UIPopupView),
                      (shopItemsPanel, scrollRect, loadingPurchasesPanel, closeButtonClicked, faderButtonClicked))
const platform::Type& typeOf(const ShopPopup*) { return platform::record<ShopPopup>("ShopPopup"); }

ShopItem& ShopItemsPanel::addShopItem(const ShopItem::Pack& pack) {
    ShopItem& item = *shopItemPrefab.create(*shopItemConteiner).get<ShopItem>();
    item.object().setName(pack.productID);
    item.setup(pack);
    item.buyItemButtonClicked.connect(*this, [this](const std::string& id) { buyItemButtonClicked.raise(id); });
    return item;
}

ShopOfferItem& ShopItemsPanel::addShopOfferItem(const ShopOfferItem::Card& card) {
    ShopOfferItem& item = *shopOfferItemPrefab.create(*shopItemConteiner).get<ShopOfferItem>();
    item.setup(card);
    item.buyOfferItemButtonClicked.connect(*this, [this](int id) { buyOfferItemButtonClicked.raise(id); });
    return item;
}

ShopItem* ShopItemsPanel::getPanelItem(std::string_view productID) const {
    for (ShopItem* item : shopItems())
        if (item->productID() == productID) return item;
    return nullptr;
}

void ShopItemsPanel::setShopItemBuyButtonInteractable(std::string_view productID, bool isInteractable) {
    if (ShopItem* item = getPanelItem(productID)) item->setBuyButtonInteractable(isInteractable);
}

void ShopItemsPanel::setAllBuyButtonsInteractable(bool isInteractable) {
    for (ShopItem* item : shopItems()) item->setBuyButtonInteractable(isInteractable);
}

void ShopItemsPanel::setShopItemCoinsAmount(std::string_view productID, int amount) {
    if (ShopItem* item = getPanelItem(productID)) item->setCoinsAmount(amount);
}

void ShopItemsPanel::setShopItemPrice(std::string_view productID, float price, std::string_view currency) {
    if (ShopItem* item = getPanelItem(productID)) item->setPrice(price, currency);
}

void ShopPopup::setup(ShopPopupType type) {
    shopItemsPanel->setVisible(type == ShopPopupType::Ready);
    loadingPurchasesPanel->setActive(type == ShopPopupType::Loading);
    scrollRect->setPosition({0, 1});
}

}  // namespace ui
