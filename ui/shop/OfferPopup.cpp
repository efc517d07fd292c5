/*
 * Puts an offer's contents, prices, discount, timer and colours into the popup's widgets. The
 * setters keep no copy of the offer; the one state held here is the bundle row's list of created
 * items, which grows by one per added item and must be emptied before another bundle is shown.
 */
#include "ui/shop/OfferPopup.h"

#include <algorithm>

#include "platform/scene/Fields.h"
#include "ui/shop/OfferPrice.h"

namespace ui {

using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(OffersPopupPanelItem, (), (itemImage, itemAmount))
const Type& typeOf(const OffersPopupPanelItem*) { return record<OffersPopupPanelItem>("OffersPopupPanelItem"); }

// Boost.Describe exposes the members named here and no others, so a new field must be added to the
// list as well.
BOOST_DESCRIBE_STRUCT(OffersPopupPanel, (), (offerPopupPanelItem, itemsAnchor, itemsAtFullSize))
const Type& typeOf(const OffersPopupPanel*) { return record<OffersPopupPanel>("OffersPopupPanel"); }

BOOST_DESCRIBE_STRUCT(OfferPopup, (framework::UIPopupView),
                      (popupTitle, popupHeader, price, oldPrice, offerDiscount, oldPriceTag, discountIcon, coinIcons,
                       offerImage, offerTimer, bundlePanel, buyButton, offersTextColor, instanOffersTextColor,
                       textToChangeColor, closeButtonClicked, buyButtonClicked))
const Type& typeOf(const OfferPopup*) { return record<OfferPopup>("OfferPopup"); }

BOOST_DESCRIBE_STRUCT(OfferPurchaseSuccessPopup, (framework::UIPopupView), (offerImage, continueButtonClicked))
const Type& typeOf(const OfferPurchaseSuccessPopup*) {
    return record<OfferPurchaseSuccessPopup>("OfferPurchaseSuccessPopup");
}

void OffersPopupPanel::addItemToPanel(const platform::Picture* itemImage, ShownCount itemAmount) {
    auto& item = *offerPopupPanelItem.create(*itemsAnchor).get<OffersPopupPanelItem>();
    item.setImage(itemImage);
    item.setAmount(itemAmount);
    _panelItems.emplace_back(&item);

    // Up to four items keep full size with the default of 4; five give 4 / 5 = 0.8. It is worked
    // out again for each item added, from the new length of the row.
    const float scale = std::min(1.f, itemsAtFullSize / float(_panelItems.size()));
    itemsAnchor->setScale(scale);
    object().setActive(true);
}

void OffersPopupPanel::removeAllItemsFromPanel() {
    // The exchange empties the list first, so it holds no handle to a destroyed item.
    for (const auto& item : std::exchange(_panelItems, {})) item->object().destroy();
    object().setActive(false);
}

void OfferPopup::setupOldPrice(bool isRealPurchase, bool isWithOldPrice, std::string formatedOldPrice) {
    // Coins belong to prices in coins, so an offer for money hides them.
    for (const auto& coin : coinIcons) coin->setActive(!isRealPurchase);
    oldPriceTag->setActive(isWithOldPrice);
    oldPrice->text = std::move(formatedOldPrice);
}

void OfferPopup::setupDiscount(const platform::Decimal& discount) {
    // A discount of zero or less hides the icon; its text is set all the same.
    discountIcon->setActive(discount > 0);
    offerDiscount->text = discountText(discount);
}

void OfferPopup::setTimerVisible(bool visible) {
    offerTimer->object().setActive(visible);
    popupHeader->object().setActive(!visible);
}

void OfferPopup::setTextColor(app::OfferDurationType offerType) {
    platform::Colour colour = offerType == app::OfferDurationType::Instant ? instanOffersTextColor : offersTextColor;
    for (const auto& label : textToChangeColor) {
        // Each label keeps its own transparency; just the red, green and blue parts come from the
        // offer's colour.
        colour.a = label->style.colour.a;
        label->style.colour = colour;
    }
}

}  // namespace ui
