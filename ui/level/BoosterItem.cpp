#include "ui/level/BoosterItem.h"

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(BoosterItem, (),
                      (boosterType, activeBooster, inactiveBooster, normalBackground, selectedBackground,
                       disabledBackground, checkImage, buyBoosterButton, hintGO, openAnimation, boosterCount, hintText,
                       onBoosterSelected, onBuyBoosterClicked))
const platform::Type& typeOf(const BoosterItem*) { return platform::record<BoosterItem>("BoosterItem"); }

void BoosterItem::setAvailable(bool isAvailable) {
    _isAvailable = isAvailable;
    changeImages();
}

void BoosterItem::setSelected(bool isSelected) {
    _isSelected = isSelected;
    checkImage->setActive(isSelected);
    changeImages();
}

void BoosterItem::showHint(bool isVisible) {
    hintGO->setActive(isVisible);
    stopRoutines();
    if (isVisible) start(hideHintSoon());
}

void BoosterItem::changeImages() {
    activeBooster->setActive(_isAvailable);
    inactiveBooster->setActive(!_isAvailable);
    normalBackground->setActive(_isAvailable && !_isSelected);
    selectedBackground->setActive(_isAvailable && _isSelected);
    disabledBackground->setActive(!_isAvailable);
}

platform::Routine BoosterItem::hideHintSoon() {
    co_await platform::seconds(hintHideTime);
    hintGO->setActive(false);
}

}  // namespace ui
