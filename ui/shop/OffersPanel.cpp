/*
 * Shows the running offers as a strip of icons in the lobby, and as a scrolling list in the folder
 * popup. The strip has fixed slots that are switched on and off, while the folder creates and
 * destroys an item per offer. Both use OffersPanelIcon, which remembers its offer's id; a click
 * travels from the icon to its panel or popup, which raises its own event with that id. Timers are
 * updated by slot in the strip and by id in the folder.
 */
#include "ui/shop/OffersPanel.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "platform/scene/Fields.h"

namespace ui {

using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(OffersPanelIcon, (), (offerIconImage, timer, offerIconClicked))
const Type& typeOf(const OffersPanelIcon*) { return record<OffersPanelIcon>("OffersPanelIcon"); }

BOOST_DESCRIBE_STRUCT(OffersBundleFolderIcon, (), (offersCount))
const Type& typeOf(const OffersBundleFolderIcon*) { return record<OffersBundleFolderIcon>("OffersBundleFolderIcon"); }

BOOST_DESCRIBE_STRUCT(OffersPanel, (framework::UIPanelView), (bundleFolderIcon, panelIcons, bundleFolderIconClicked))
const Type& typeOf(const OffersPanel*) { return record<OffersPanel>("OffersPanel"); }

BOOST_DESCRIBE_STRUCT(OffersBundleFolderPopupItem, (), (icon, offerName))
const Type& typeOf(const OffersBundleFolderPopupItem*) {
    return record<OffersBundleFolderPopupItem>("OffersBundleFolderPopupItem");
}

BOOST_DESCRIBE_STRUCT(OffersBundleFolderPopup, (framework::UIPopupView),
                      (popupTitle, itemPrefab, itemsAnchor, scrollRect, closeButtonClicked))
const Type& typeOf(const OffersBundleFolderPopup*) {
    return record<OffersBundleFolderPopup>("OffersBundleFolderPopup");
}

// --- The strip

void OffersPanelIcon::setup(const OfferItem& offer) {
    // Kept for the click handlers and the folder's searches, which know an offer by its id alone.
    _offerId = offer.offerId;
    offerIconImage->show(offer.offerImage);
    // The plate is switched before its time is set; a time below zero leaves the old text.
    timer->object().setActive(offer.timerVisible);
    timer->setTime(offer.time);
}

void OffersPanel::initialize() {
    UIPanelView::initialize();
    // The id is read at the click, not here, so one connection serves whatever offer the slot
    // holds later.
    for (const auto& icon : panelIcons)
        icon->offerIconClicked.connect(*this, [this, icon] { offerItemClicked.raise(icon->offerId()); });
}

void OffersPanel::setupOfferItem(int iconIndex, const OfferItem& offer) {
    OffersPanelIcon* icon = slot(iconIndex);
    // An index outside the strip is passed over, and no id is recorded for it.
    if (!icon) return;
    _offerIconIds.try_emplace(iconIndex, offer.offerId);
    icon->object().setActive(true);
    icon->setup(offer);
}

void OffersPanel::updateIconLeftTime(int iconIndex, const OfferTime& time) {
    if (OffersPanelIcon* icon = slot(iconIndex)) icon->timer->setTime(time);
}

void OffersPanel::removeOfferIconByIndex(int iconIndex) {
    if (OffersPanelIcon* icon = slot(iconIndex)) icon->object().setActive(false);
}

// Hides each slot and the folder icon, and forgets the ids, so getOfferIconIndexById then returns
// -1 for any id.
void OffersPanel::removeAllOffersIcons() {
    for (int i = 0; i < std::ssize(panelIcons); ++i) removeOfferIconByIndex(i);
    removeBundleFolderIcon();
    _offerIconIds.clear();
}

void OffersPanel::addBundleFolderIcon(int offersCount) {
    // The folder icon is optional; without one, this and the two methods below do nothing.
    if (bundleFolderIcon) bundleFolderIcon->object().setActive(true);
    updateOffersFolderCount(offersCount);
}

void OffersPanel::updateOffersFolderCount(int offersCount) {
    if (bundleFolderIcon) bundleFolderIcon->setOffersCount(offersCount);
}

void OffersPanel::removeBundleFolderIcon() {
    if (bundleFolderIcon) bundleFolderIcon->object().setActive(false);
}

int OffersPanel::getOfferIconIndexById(int id) const {
    // Searches by value, as the map runs from slot to id. The strip is short, so a walk is enough.
    for (const auto& [iconIndex, offerId] : _offerIconIds)
        if (offerId == id) return iconIndex;
    return -1;
}

// The one place where a slot's index is checked. Null means outside the strip, and callers must
// test for it.
OffersPanelIcon* OffersPanel::slot(int iconIndex) const {
    return iconIndex >= 0 && iconIndex < std::ssize(panelIcons) ? panelIcons[std::size_t(iconIndex)].get() : nullptr;
}

// --- The folder

void OffersBundleFolderPopupItem::setup(const OfferItem& offer) {
    icon->setup(offer);
    offerName->text = offer.offerName;
}

void OffersBundleFolderPopup::setTitle(std::string title) {
    // The key is emptied so that the label carries just the title given here.
    popupTitle->key.clear();
    popupTitle->text = std::move(title);
}

void OffersBundleFolderPopup::addOfferItem(const OfferItem& offer) {
    // The prefab must hold an OffersBundleFolderPopupItem, since the result is used unchecked.
    auto& item = *itemPrefab.create(*itemsAnchor).get<OffersBundleFolderPopupItem>();
    item.setup(offer);
    // The id is copied, because the offer is a reference that may be gone by the time of the
    // click.
    item.icon->offerIconClicked.connect(*this, [this, id = offer.offerId] { offerIconClicked.raise(id); });
    _items.emplace_back(&item);
}

void OffersBundleFolderPopup::updateOfferTimer(int offerId, const OfferTime& time) {
    // An id that isn't in the folder changes nothing.
    for (const auto& item : _items)
        if (item->icon->offerId() == offerId) item->icon->timer->setTime(time);
}

void OffersBundleFolderPopup::removeOfferItem(int offerId) {
    const auto item = std::ranges::find_if(_items, [&](const auto& one) { return one->icon->offerId() == offerId; });
    // An offer that was never listed, or is already removed, is passed over, so a repeated call
    // does no harm.
    if (item == _items.end()) return;
    (*item)->object().destroy();
    // Drops the handle as well, so later timer updates don't reach the destroyed item.
    _items.erase(item);
}

void OffersBundleFolderPopup::removeAllOfferItems() {
    // The list is emptied before the items are destroyed, so it can be filled again at once.
    for (const auto& item : std::exchange(_items, {})) item->object().destroy();
}

}  // namespace ui
