#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/models/Records.h"
#include "platform/ui/Control.h"
#include "ui/parts/ResourceItemsPanel.h"
#include "ui/shop/OfferParts.h"

// The lines of the shop's list.
namespace ui {

// A pack of coins.
class ShopItem : public framework::UIPanelView {
public:
    struct Pack {
        std::string productID;  // the store's
        const platform::Picture* iconSprite = nullptr;
        int coinsAmount = 0, freeCoinsAmount = 0, bonusPercent = 0;
        std::string fullPriceString, freeText;
    };

    platform::Handle<platform::Image> iconImage;
    platform::Handle<platform::Label> coinsAmountText, freeCoinsAmountText, priceText, moreText;
    platform::Handle<platform::Button> buyButton;
    platform::Handle<platform::Object> badgeIcon;
    platform::Event<const std::string&> buyItemButtonClicked;

    void setup(const Pack& pack);
    void setIcon(const platform::Picture* sprite) { showPicture(*iconImage, sprite, true); }
    void setCoinsAmount(int amount);
    void setFreeCoinsAmount(int amount, std::string_view freeText);
    void setPrice(std::string fullPriceString) { priceText->text = std::move(fullPriceString); }
    void setPrice(float price, std::string_view currency);
    void setBadgeInfo(int bonusPercent);
    void setBuyButtonInteractable(bool isInteractable) { buyButton->isInteractable = isInteractable; }

    const std::string& productID() const { return _productID; }
    void onBuyItemButtonClicked() { buyItemButtonClicked.raise(std::string(_productID)); }

private:
    std::string _productID;
};

// One thing of an offer's bundle.
class ShopOfferConsumableItem : public framework::UIViewBase {
public:
    platform::Handle<platform::Image> itemImage;
    platform::Handle<platform::Label> itemValue;
    platform::OptionalHandle<platform::Object> divider;  // below a line of its own

    void setItemImage(const platform::Picture* sprite) { showPicture(*itemImage, sprite); }
    void setItemsCount(ShownCount count) { itemValue->text = countText(count); }
    void setDividerVisible(bool isVisible);
};

// Two of them side by side.
class ShopOfferRowSubItem : public framework::UIViewBase {
public:
    platform::Handle<ShopOfferConsumableItem> consumable1, consumable2;
    platform::Handle<platform::Object> divider;

    void setDividerVisible(bool isVisible) { divider->setActive(isVisible); }
};

// An offer's card: its coins line by line, then all else in rows of two. It grows with them.
class ShopOfferItem : public framework::UIPanelView {
public:
    struct Card {
        int offerId = 0;
        std::string offerTitle;
        app::OfferBundle bundle;
        std::vector<const platform::Picture*> bundleImages;  // one for each content
        const platform::Picture* offerImage = nullptr;
        platform::Decimal discount;
        std::string price;
        bool isForCoins = false, isSold = true;
    };

    int rowsBeforeExpand = 2;
    platform::Handle<platform::Object> consumablesAnchor, discountBadge, coinIcon;
    platform::Template shopOfferCoinsItem, shopOfferRowSubItem;
    platform::Handle<platform::Label> offerTitle, discountText, buttonPrice;
    platform::Handle<platform::Image> offerImage;
    platform::Handle<platform::Button> buyButton;
    platform::Event<int> buyOfferItemButtonClicked;

    void setup(const Card& card);  // once
    void onBuyItemButtonClicked() { buyOfferItemButtonClicked.raise(_offerId); }

private:
    void setupContent(const Card& card);
    void checkExpandItemHeight();

    int _offerId = 0;
};

const platform::Type& typeOf(const ShopItem*);
const platform::Type& typeOf(const ShopOfferConsumableItem*);
const platform::Type& typeOf(const ShopOfferRowSubItem*);
const platform::Type& typeOf(const ShopOfferItem*);

}  // namespace ui
