/*
 * Describes the purchase popups to the platform and holds those of their setters that do more than
 * pass a value on. The BOOST_DESCRIBE_STRUCT lists name the bases and fields, and the typeOf
 * overloads build each popup's type record under its class name. The setters write straight into
 * labels and images, and the numbers in this part go through digitsOf first.
 */
#include "ui/shop/PurchasePopups.h"

#include <algorithm>
#include <utility>

#include "platform/scene/Fields.h"

namespace ui {

using framework::UIPopupView;
using platform::record;
using platform::Type;

// The names must match the members in the header, or this won't compile. The reverse isn't
// checked: a new member that isn't added here stays out of the description. The base has its own
// list, so inherited members aren't repeated below.
BOOST_DESCRIBE_STRUCT(VideoOfferPopup, (UIPopupView),
                      (adVideoButton, adVideoButtonIcon, closeButtonClicked, faderButtonClicked,
                       watchVideoButtonClicked))
BOOST_DESCRIBE_STRUCT(OutOfMovesPopup, (VideoOfferPopup),
                      (messageText, additionalMovesAmountText, additionalMovesPriceText, playOnButton,
                       playOnButtonClicked))
BOOST_DESCRIBE_STRUCT(GetLivesPopup, (VideoOfferPopup),
                      (nextLifeTimerText, refillLifesPriceText, refillLifesButton, refillButtonClicked))
BOOST_DESCRIBE_STRUCT(PowerupPurchasePopup, (VideoOfferPopup),
                      (powerupNameText, descriptionText, purchaseText, powerupPriceText, coinIconImage, closeButton,
                       resourcesPanel, purchaseButtonRect, purchaseButtonClicked))
BOOST_DESCRIBE_STRUCT(BoosterPurchasePopup, (UIPopupView),
                      (boosterName, descriptionText, priceText, boostersAmount, boosterImage, purchaseButton,
                       closeButtonClicked, purchaseButtonClicked))
BOOST_DESCRIBE_STRUCT(PurchaseSuccessPopup, (UIPopupView),
                      (purchaseItemsPanel, continueButtonRect, faderButtonClicked, continueButtonClicked))
BOOST_DESCRIBE_STRUCT(PurchaseFailedPopup, (UIPopupView), (okayButtonClicked, faderButtonClicked))

const Type& typeOf(const OutOfMovesPopup*) { return record<OutOfMovesPopup>("OutOfMovesPopup"); }
// The pointer only selects the overload by its type. It has no name and is never read, so a null
// pointer of the right type will do.
const Type& typeOf(const GetLivesPopup*) { return record<GetLivesPopup>("GetLivesPopup"); }
const Type& typeOf(const PowerupPurchasePopup*) { return record<PowerupPurchasePopup>("PowerupPurchasePopup"); }
const Type& typeOf(const BoosterPurchasePopup*) { return record<BoosterPurchasePopup>("BoosterPurchasePopup"); }
const Type& typeOf(const PurchaseSuccessPopup*) { return record<PurchaseSuccessPopup>("PurchaseSuccessPopup"); }
const Type& typeOf(const PurchaseFailedPopup*) { return record<PurchaseFailedPopup>("PurchaseFailedPopup"); }

namespace {

// Cuts negative numbers off at 0: -3 gives "0", while 250 gives "250".
std::string digitsOf(int number) { return std::to_string(std::max(number, 0)); }

}  // namespace

// This changes the looks only: at 0.75 the icon is paler, but the button still takes clicks.
void VideoOfferPopup::setAdVideoButtonIconActive(bool isActive) { adVideoButtonIcon->opacity = isActive ? 1 : 0.75f; }

void OutOfMovesPopup::setAdditionalMovesCount(int amount) { additionalMovesAmountText->text = digitsOf(amount); }

void OutOfMovesPopup::setAdditionalMovesPrice(int price) { additionalMovesPriceText->text = digitsOf(price); }

// The type is just stored here and changes none of the texts, and the refill button's state has to
// be set separately.
void GetLivesPopup::setup(std::string timer, int price, GetLivesPopupTypes type) {
    getLivesPopupType = type;
    setNextLifeTimer(std::move(timer));
    setRefillLifesPrice(price);
}

void GetLivesPopup::setRefillLifesPrice(int price) { refillLifesPriceText->text = digitsOf(price); }

void PowerupPurchasePopup::setup(std::string resourceID, const platform::Picture* icon, int powerupAmount,
                                 std::string name, std::string description, const platform::Picture* badgeIcon) {
    // The panel keeps its items between showings, so without the reset a popup shown again would
    // add the new item to the old one.
    resourcesPanel->resetAllItems();
    resourcesPanel->addPanelItem(std::move(resourceID), icon, powerupAmount, badgeIcon);
    setPowerupName(std::move(name));
    setPowerupDescription(std::move(description));
}

void PowerupPurchasePopup::setPowerupPrice(int price) {
    // Needed each time, since the same popup may have hidden the coin for a free gift before.
    coinIconImage->setActive(true);
    powerupPriceText->text = digitsOf(price);
}

void PowerupPurchasePopup::setPowerupPrice(std::string freeText) {
    // A text such as "free" is no amount of coins, so the coin goes. The text is shown as given,
    // without digitsOf.
    coinIconImage->setActive(false);
    powerupPriceText->text = std::move(freeText);
}

}  // namespace ui
