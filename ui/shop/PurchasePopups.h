/*
 * Declares the views of the purchase popups: handles to the parts of the scene, events for the
 * clicks, and small setters that put values into the parts. The views decide nothing: a mediator
 * listens to the events, asks the models and calls the setters. Three popups share the video
 * button and its events through VideoOfferPopup, the others derive from UIPopupView directly. The
 * setters use their handles without a check, so the handles must be filled before the first call.
 */
#pragma once

#include <cstdint>
#include <string>

#include "framework/view/UIPopupView.h"
#include "platform/ui/Control.h"
#include "ui/parts/ResourceItemsPanel.h"

// The popups that sell one thing for coins, and the two that end a purchase. Numbers below 0 are shown as 0.
namespace ui {

// A popup that offers for a rewarded video what it also sells.
class VideoOfferPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Object> adVideoButton;
    platform::Handle<platform::Image> adVideoButtonIcon;
    platform::Event<> closeButtonClicked, faderButtonClicked, watchVideoButtonClicked;

    // Hides or shows the whole button, while setAdVideoButtonIconActive below only changes how its
    // icon looks.
    void setAdVideoButtonVisible(bool isVisible) { adVideoButton->setActive(isVisible); }
    void setAdVideoButtonIconActive(bool isActive);  // it is paler while no video is ready
};

class OutOfMovesPopup : public VideoOfferPopup {
public:
    platform::Handle<platform::Label> messageText, additionalMovesAmountText, additionalMovesPriceText;
    // Held as a Button, not just as an Object, because the mediator disables it when there is no
    // purchase for moves.
    platform::Handle<platform::Button> playOnButton;
    platform::Event<> playOnButtonClicked;

    void setMessage(std::string message) { messageText->text = std::move(message); }
    // Count and price are set one by one, so whoever shows the popup has to set both, or a number
    // from the last showing remains.
    void setAdditionalMovesCount(int amount);
    void setAdditionalMovesPrice(int price);
};

// The size is fixed to 32 bits. None is the state before the first setup.
enum class GetLivesPopupTypes : std::int32_t { None, Simple, UseVideoAd };

class GetLivesPopup : public VideoOfferPopup {
public:
    platform::Handle<platform::Label> nextLifeTimerText, refillLifesPriceText;
    platform::Handle<platform::Button> refillLifesButton;
    platform::Event<> refillButtonClicked;
    // Written by setup, and left out of the description in the source file, so it is state for the
    // code and no field of the scene.
    GetLivesPopupTypes getLivesPopupType = GetLivesPopupTypes::None;

    void setup(std::string timer, int price, GetLivesPopupTypes type);
    void setRefillLifesPrice(int price);
    // Can be called alone, so a running timer needn't repeat the price and the type.
    void setNextLifeTimer(std::string value) { nextLifeTimerText->text = std::move(value); }
    void setRefillButtonInteractable(bool isInteractable) { refillLifesButton->isInteractable = isInteractable; }
};

class PowerupPurchasePopup : public VideoOfferPopup {
public:
    platform::Handle<platform::Label> powerupNameText, descriptionText, purchaseText, powerupPriceText;
    // Plain objects, since they are only switched on and off.
    platform::Handle<platform::Object> coinIconImage, closeButton;
    platform::Handle<ResourceItemsPanel> resourcesPanel;
    // The element that the tutorial's arrow points at.
    platform::Handle<platform::Element> purchaseButtonRect;
    platform::Event<> purchaseButtonClicked;

    // Fills in the item, its name and its description, but neither the price nor the button's
    // label purchaseText; the caller sets those as well.
    void setup(std::string resourceID, const platform::Picture* icon, int powerupAmount, std::string name,
               std::string description, const platform::Picture* badgeIcon);
    // The argument's type picks the overload: a number shows the coin beside it, a string hides
    // the coin. Either call undoes the other's choice.
    void setPowerupPrice(int price);
    void setPowerupPrice(std::string freeText);  // without the coin
    void setPowerupName(std::string name) { powerupNameText->text = std::move(name); }
    void setPowerupDescription(std::string description) { descriptionText->text = std::move(description); }
    void showCloseButton(bool isVisible) { closeButton->setActive(isVisible); }
};

class BoosterPurchasePopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Label> boosterName, descriptionText, priceText, boostersAmount;
    platform::Handle<platform::Image> boosterImage;
    platform::Handle<platform::Button> purchaseButton;
    platform::Event<> closeButtonClicked, purchaseButtonClicked;

    void setBoosterName(std::string name) { boosterName->text = std::move(name); }
    void setDescription(std::string description) { descriptionText->text = std::move(description); }
    void setPrice(int price) { priceText->text = std::to_string(price); }
    // The character is joined to a string, not added to a number, so 3 gives "x3".
    void setBoosterAmount(int amount) { boostersAmount->text = 'x' + std::to_string(amount); }
    void setBoosterImage(const platform::Picture* picture) { showPicture(*boosterImage, picture); }
};

class PurchaseSuccessPopup : public framework::UIPopupView {
public:
    platform::Handle<ResourceItemsPanel> purchaseItemsPanel;
    // Serves as the arrow's target when a tutorial ends with this popup.
    platform::Handle<platform::Element> continueButtonRect;
    platform::Event<> faderButtonClicked, continueButtonClicked;
};

class PurchaseFailedPopup : public framework::UIPopupView {
public:
    platform::Event<> okayButtonClicked, faderButtonClicked;
};

// There is no overload for VideoOfferPopup, as it is only a base. A new popup needs its own
// overload here, or a pointer to it may quietly convert to that of a base.
const platform::Type& typeOf(const OutOfMovesPopup*);
const platform::Type& typeOf(const GetLivesPopup*);
const platform::Type& typeOf(const PowerupPurchasePopup*);
const platform::Type& typeOf(const BoosterPurchasePopup*);
const platform::Type& typeOf(const PurchaseSuccessPopup*);
const platform::Type& typeOf(const PurchaseFailedPopup*);

}  // namespace ui
