/*
 * Declares the offer popup, the row that lists a bundle's contents, and the popup that follows a
 * purchase. The views are passive: a caller pushes texts, pictures and flags in through the
 * setters, and clicks come out as events. The row creates its items from a template as they are
 * added and destroys them together.
 */
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "app/models/AppTypes.h"
#include "framework/view/UIPopupView.h"
#include "platform/data/Decimal.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Control.h"
#include "ui/shop/OfferParts.h"

namespace ui {

// One entry of the bundle row, a picture with its amount. It is created at run time by
// OffersPopupPanel::addItemToPanel.
class OffersPopupPanelItem : public platform::Component {
public:
    platform::Handle<OfferImage> itemImage;
    platform::Handle<platform::Label> itemAmount;

    // Null shows the placeholder of the OfferImage.
    void setImage(const platform::Picture* image) { itemImage->show(image); }
    // No amount gives an empty label, as for a refill of lives.
    void setAmount(ShownCount amount) { itemAmount->text = countText(amount); }
};

// What a bundle holds, in one row. An empty one takes no room, and a long one gets smaller.
class OffersPopupPanel : public platform::Component {
public:
    // Must hold an object with an OffersPopupPanelItem, since addItemToPanel uses that component
    // unchecked.
    platform::Template offerPopupPanelItem;
    platform::Handle<platform::Object> itemsAnchor;
    // The longest row that is not shrunk. Beyond it the anchor's scale is this value divided by
    // the number of items.
    float itemsAtFullSize = 4;

    // Also switches the panel on, so a row needs no separate call to appear.
    void addItemToPanel(const platform::Picture* itemImage, ShownCount itemAmount);
    // Switches the panel off; call it before filling the row anew, or the old items stay in front.
    void removeAllItemsFromPanel();

private:
    // The items now in the row; their number sets its scale.
    std::vector<platform::Handle<OffersPopupPanelItem>> _panelItems;
};

// One offer: its picture, what it holds, how long it lasts, and its price on the button.
class OfferPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Label> popupTitle, popupHeader, price, oldPrice, offerDiscount;
    platform::Handle<platform::Object> oldPriceTag, discountIcon;
    std::vector<platform::Handle<platform::Object>> coinIcons;  // beside the prices
    platform::Handle<OfferImage> offerImage;
    platform::Handle<OfferCountdown> offerTimer;
    platform::Handle<OffersPopupPanel> bundlePanel;
    platform::Handle<platform::Button> buyButton;
    // The second colour is for instant offers, the first for the others.
    platform::Colour offersTextColor, instanOffersTextColor;
    // The labels that setTextColor recolours, leaving their transparency alone.
    std::vector<platform::Handle<platform::Label>> textToChangeColor;
    platform::Event<> closeButtonClicked, buyButtonClicked;

    void setupTitle(std::string title) { popupTitle->text = std::move(title); }
    void setupHeader(std::string text) { popupHeader->text = std::move(text); }
    void setupOfferImage(const platform::Picture* texture) { offerImage->show(texture); }
    void setupCurrentPrice(std::string text) { price->text = std::move(text); }
    // The old price's text may be empty when isWithOldPrice is false, as its tag is then hidden.
    void setupOldPrice(bool isRealPurchase, bool isWithOldPrice, std::string formatedOldPrice);
    void setupDiscount(const platform::Decimal& discount);  // in percent
    void setTimerVisible(bool visible);                     // the header has its place otherwise
    void setupTime(const OfferTime& time) { offerTimer->setTime(time); }
    void setBuyButtonEnable(bool isEnable) { buyButton->isInteractable = isEnable; }
    void setTextColor(app::OfferDurationType offerType);
};

// Shows the bought offer's icon and waits for the player to continue.
class OfferPurchaseSuccessPopup : public framework::UIPopupView {
public:
    platform::Handle<OfferImage> offerImage;
    platform::Event<> continueButtonClicked;

    void setOfferImage(const platform::Picture* offerIcon) { offerImage->show(offerIcon); }
};

const platform::Type& typeOf(const OffersPopupPanelItem*);
const platform::Type& typeOf(const OffersPopupPanel*);
const platform::Type& typeOf(const OfferPopup*);
const platform::Type& typeOf(const OfferPurchaseSuccessPopup*);

}  // namespace ui
