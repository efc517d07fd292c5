/*
 * Draws the power-up bar of a level and reports its clicks. Calls come in by type: the panel looks
 * up the item and passes the call on, and the item changes its labels, containers and canvas.
 * Clicks go the other way, from the item's handler through its event to the panel's event, and
 * must pass two gates: the item is available and the bar is clickable. The panel links these
 * events in initialize(), so it reports no click before that has run. Counts are handed in by the
 * caller; only the text is kept here.
 */
#include "ui/level/PowerupPanel.h"

#include <algorithm>
#include <string>

#include "platform/scene/Fields.h"

namespace ui {

using framework::UIViewBase;

BOOST_DESCRIBE_STRUCT(PowerupItem, (UIViewBase),
                      (powerupType, powerupItemRect, canvas, activeContainer, inactiveContainer, selectionPowerupImage,
                       addPowerupButton, adsIcon, powerupCountText, activeCountColor, inactiveCountColor,
                       onPowerupButtonClicked, onAddPowerupButtonClicked))
BOOST_DESCRIBE_STRUCT(PowerupPanel, (UIViewBase), (powerupItems))
const platform::Type& typeOf(const PowerupItem*) { return platform::record<PowerupItem>("PowerupItem"); }
const platform::Type& typeOf(const PowerupPanel*) { return platform::record<PowerupPanel>("PowerupPanel"); }

void PowerupItem::onPowerupButtonClicked() {
    if (_isAvailable) powerupButtonClicked.raise(powerupType);
}

void PowerupItem::onAddPowerupButtonClicked() {
    if (_isAvailable) addPowerupButtonClicked.raise(powerupType);
}

// Lifts the item above its surroundings, or puts it back in line with them. Touches follow the
// same flag, so after highligth(false) the item stays dead until setPowerupRaycasterEnabled(true).
void PowerupItem::highligth(bool active) {
    canvas->sorts = active;
    canvas->sortingOrder = active ? 1 : 0;
    setPowerupRaycasterEnabled(active);
}

// An item starts out unavailable, so both of its buttons stay silent until this is called with
// true.
void PowerupItem::setPowerupAvailable(bool isAvailable) {
    _isAvailable = isAvailable;
    powerupCountText->style.colour = isAvailable ? activeCountColor : inactiveCountColor;
    activeContainer->setActive(isAvailable);
    inactiveContainer->setActive(!isAvailable);
}

void PowerupItem::setPowerupCount(int count) {
    setPowerupCountText(count);
    setPowerupCountVisible(count > 0);
}

// With a stock of 2 and 3 free ones the text starts at 2 and rolls to 5. With no stock there is no
// number to roll from, so the sum appears at once.
void PowerupItem::addFreePowerupCount(int count, int freeCount) {
    constexpr float rollSeconds = 0.3f;
    const int total = count + freeCount;
    setPowerupCountVisible(total > 0);
    if (count < 1) return setPowerupCountText(total);
    setPowerupCountText(count);
    // The cast cuts off the fraction, so a number appears only once the roll has fully reached it.
    const auto show = [this](float rolled) { powerupCountText->text = std::to_string(int(rolled)); };
    _countTweener = play(*this, {platform::change(float(count), float(total), show), {.seconds = rollSeconds}});
}

// A roll still running would write over the new text in its next frame, so it is stopped first.
// Zero and less give an empty text.
void PowerupItem::setPowerupCountText(int count) {
    _countTweener.stop();
    powerupCountText->text = count > 0 ? std::to_string(count) : "";
}

// Number and plus take turns here, but the panel can also switch each of them alone.
void PowerupItem::setPowerupCountVisible(bool isVisible) {
    setPowerupCountTextActive(isVisible);
    setAddPowerupButtonActive(!isVisible);
}

// ---------------------------------------------------------------------------------------------------

void PowerupPanel::initialize() {
    UIViewBase::initialize();
    // The flag is read at each click, not when connecting, so setPanelClickable() works at any
    // time.
    const auto relay = [this](platform::Event<PowerUpType>& from, platform::Event<PowerUpType>& to) {
        from.connect(*this, [this, &to](PowerUpType type) {
            if (_isPanelClickable) to.raise(type);
        });
    };
    for (const auto& item : powerupItems) {
        relay(item->powerupButtonClicked, powerupClicked);
        relay(item->addPowerupButtonClicked, addPowerupClicked);
    }
}

// Gives the first item of that type, or null if the bar has none. The setters below rely on the
// null to pass over such a type.
PowerupItem* PowerupPanel::getPowerupItem(PowerUpType type) const {
    const auto found = std::ranges::find(powerupItems, type, [](const auto& item) { return item->powerupType; });
    return found == powerupItems.end() ? nullptr : found->get();
}

platform::Element* PowerupPanel::getPowerupItemRect(PowerUpType type) const {
    const PowerupItem* item = getPowerupItem(type);
    return item ? item->powerupItemRect.get() : nullptr;
}

// Goes through all items, since the others have to be lowered too. A type that no item has
// therefore lowers the whole bar and takes its touches away.
void PowerupPanel::highligthPowerupItem(PowerUpType type) {
    for (const auto& item : powerupItems) item->highligth(item->powerupType == type);
}

void PowerupPanel::setEnableRaycast(bool isEnable) {
    for (const auto& item : powerupItems) item->setPowerupRaycasterEnabled(isEnable);
}

void PowerupPanel::setPowerupItemEnableRaycast(PowerUpType type, bool isEnable) {
    if (PowerupItem* item = getPowerupItem(type)) item->setPowerupRaycasterEnabled(isEnable);
}

void PowerupPanel::setPowerupItemAvailable(PowerUpType type, bool isAvailable) {
    if (PowerupItem* item = getPowerupItem(type)) item->setPowerupAvailable(isAvailable);
}

void PowerupPanel::setSelectionOfPowerupItemActive(PowerUpType type, bool isActive) {
    if (PowerupItem* item = getPowerupItem(type)) item->setSelectionPowerupActive(isActive);
}

void PowerupPanel::setPowerupItemCount(PowerUpType type, int count) {
    if (PowerupItem* item = getPowerupItem(type)) item->setPowerupCount(count);
}

void PowerupPanel::addFreePowerupItemCount(PowerUpType type, int count, int freeCount) {
    if (PowerupItem* item = getPowerupItem(type)) item->addFreePowerupCount(count, freeCount);
}

void PowerupPanel::setAddPowerupButtonActive(PowerUpType type, bool isActive) {
    if (PowerupItem* item = getPowerupItem(type)) item->setAddPowerupButtonActive(isActive);
}

void PowerupPanel::setPowerupCountTextActive(PowerUpType type, bool isActive) {
    if (PowerupItem* item = getPowerupItem(type)) item->setPowerupCountTextActive(isActive);
}

void PowerupPanel::showAvailableAdsIcon(PowerUpType type, bool visible) {
    if (PowerupItem* item = getPowerupItem(type)) item->showAdsIcons(visible);
}

void PowerupPanel::removeAllAdsOffers() {
    for (const auto& item : powerupItems) item->showAdsIcons(false);
}

}  // namespace ui
