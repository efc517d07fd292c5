#include "ui/shop/ShopItems.h"

#include <algorithm>

#include "framework/text/Format.h"
#include "platform/scene/Fields.h"
#include "ui/shop/OfferPrice.h"

namespace ui {

using framework::format;
using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(ShopItem, (framework::UIPanelView),
                      (iconImage, coinsAmountText, freeCoinsAmountText, priceText, moreText, buyButton, badgeIcon,
                       onBuyItemButtonClicked))
BOOST_DESCRIBE_STRUCT(ShopOfferConsumableItem, (framework::UIViewBase), (itemImage, itemValue, divider))
BOOST_DESCRIBE_STRUCT(ShopOfferRowSubItem, (framework::UIViewBase), (consumable1, consumable2, divider))
BOOST_DESCRIBE_STRUCT(ShopOfferItem, (framework::UIPanelView),
                      (rowsBeforeExpand, consumablesAnchor, discountBadge, coinIcon, shopOfferCoinsItem,
                       shopOfferRowSubItem, offerTitle, discountText, buttonPrice, offerImage, buyButton,
                       onBuyItemButtonClicked))

const Type& typeOf(const ShopItem*) { return record<ShopItem>("ShopItem"); }
const Type& typeOf(const ShopOfferRowSubItem*) { return record<ShopOfferRowSubItem>("ShopOfferRowSubItem"); }
const Type& typeOf(const ShopOfferItem*) { return record<ShopOfferItem>("ShopOfferItem"); }
const Type& typeOf(const ShopOfferConsumableItem*) {
    return record<ShopOfferConsumableItem>("ShopOfferConsumableItem");
}

void ShopItem::setup(const Pack& pack) {
    _productID = pack.productID;
    setIcon(pack.iconSprite);
    setCoinsAmount(pack.coinsAmount);
    setFreeCoinsAmount(pack.freeCoinsAmount, pack.freeText);
    setPrice(pack.fullPriceString);
    setBadgeInfo(pack.bonusPercent);
}

void ShopItem::setCoinsAmount(int amount) { coinsAmountText->text = std::to_string(std::max(amount, 0)); }

void ShopItem::setFreeCoinsAmount(int amount, std::string_view freeText) {
    freeCoinsAmountText->object().setActive(amount > 0);
    if (amount > 0) freeCoinsAmountText->text = format("+{0} {1}", {amount, freeText});
}

void ShopItem::setPrice(float price, std::string_view currency) {
    setPrice(format("{0} {1}", {currency, platform::Decimal::of(std::max(price, 0.0f)).text()}));
}

void ShopItem::setBadgeInfo(int bonusPercent) {
    badgeIcon->setActive(bonusPercent > 0);
    moreText->text = format("+{0}%", {bonusPercent});
}

void ShopOfferConsumableItem::setDividerVisible(bool isVisible) {
    if (divider) divider->setActive(isVisible);
}

void ShopOfferItem::setup(const Card& card) {
    _offerId = card.offerId;
    offerTitle->text = card.offerTitle;
    discountText->text = ui::discountText(card.discount);
    discountBadge->setActive(card.discount > 0);
    buttonPrice->text = card.price;
    coinIcon->setActive(card.isForCoins);
    buyButton->isInteractable = card.isSold;
    showPicture(*offerImage, card.offerImage);
    setupContent(card);
    checkExpandItemHeight();
}

void ShopOfferItem::setupContent(const Card& card) {
    const std::vector<app::BundleContent>& contents = card.bundle.bundleContent;
    std::vector<std::size_t> others;
    ShopOfferConsumableItem* coins = nullptr;
    for (std::size_t i = 0; i < contents.size(); ++i) {
        if (contents[i].resource.type == app::VirtualResourceType::Coins) {
            coins = shopOfferCoinsItem.create(*consumablesAnchor).get<ShopOfferConsumableItem>();
            coins->setItemsCount(contents[i].resource.count());
        } else {
            others.push_back(i);
        }
    }
    if (coins && others.empty()) coins->setDividerVisible(false);

    const auto fill = [&](ShopOfferConsumableItem& entry, std::size_t place) {
        entry.setVisible(place < others.size());
        if (place >= others.size()) return;
        entry.setItemImage(card.bundleImages[others[place]]);
        entry.setItemsCount(countOf(contents[others[place]].resource));
    };
    for (std::size_t place = 0; place < others.size(); place += 2) {
        ShopOfferRowSubItem& row = *shopOfferRowSubItem.create(*consumablesAnchor).get<ShopOfferRowSubItem>();
        fill(*row.consumable1, place);
        fill(*row.consumable2, place + 1);
        row.setDividerVisible(place + 2 < others.size());
    }
}

// Coins lines are as high as rows.
void ShopOfferItem::checkExpandItemHeight() {
    const auto& lines = consumablesAnchor->children();
    const int surplus = int(lines.size()) - rowsBeforeExpand;
    if (surplus <= 0) return;
    object().get<platform::Element>()->sizeDelta.y += float(surplus) * lines.back()->get<platform::Element>()->size().y;
}

}  // namespace ui
