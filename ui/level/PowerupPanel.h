#pragma once

#include <vector>

#include "app/models/AppTypes.h"
#include "framework/view/UIViewBase.h"
#include "platform/animation/Tween.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"

namespace ui {

using app::PowerUpType;

// The button of one power-up, with its stock, or with a plus where that is empty. It has a canvas of its own, so that
// it can lie above the tutorial's mask and take touches while the window takes none.
class PowerupItem : public framework::UIViewBase {
public:
    PowerUpType powerupType = PowerUpType::None;
    platform::Handle<platform::Element> powerupItemRect;
    platform::Handle<platform::Canvas> canvas;
    platform::Handle<platform::Object> activeContainer, inactiveContainer;
    platform::Handle<platform::Object> selectionPowerupImage, addPowerupButton, adsIcon;
    platform::Handle<platform::Label> powerupCountText;
    platform::Colour activeCountColor, inactiveCountColor;

    // Only while it is available.
    platform::Event<PowerUpType> powerupButtonClicked, addPowerupButtonClicked;
    void onPowerupButtonClicked();
    void onAddPowerupButtonClicked();

    void highligth(bool active);  // one that isn't takes no touches
    void setPowerupRaycasterEnabled(bool isActive) { canvas->takesTouches = isActive; }
    void setPowerupAvailable(bool isAvailable);
    void setSelectionPowerupActive(bool isActive) { selectionPowerupImage->setActive(isActive); }
    void showAdsIcons(bool visible) { adsIcon->setActive(visible); }

    void setPowerupCount(int count);
    void addFreePowerupCount(int count, int freeCount);  // rolls from the first to their sum
    void setPowerupCountText(int count);
    void setPowerupCountVisible(bool isVisible);  // or else the plus
    void setAddPowerupButtonActive(bool isActive) { addPowerupButton->setActive(isActive); }
    void setPowerupCountTextActive(bool isActive) { powerupCountText->object().setActive(isActive); }

private:
    bool _isAvailable = false;
    platform::Tween _countTweener;
};
const platform::Type& typeOf(const PowerupItem*);

// The bar of power-ups. It shows and reports; what is said of a type without an item is passed over.
class PowerupPanel : public framework::UIViewBase {
public:
    std::vector<platform::Handle<PowerupItem>> powerupItems;

    // Only while the bar is clickable.
    platform::Event<PowerUpType> powerupClicked, addPowerupClicked;
    void setPanelClickable(bool clickable) { _isPanelClickable = clickable; }

    PowerupItem* getPowerupItem(PowerUpType type) const;
    platform::Element* getPowerupItemRect(PowerUpType type) const;

    void highligthPowerupItem(PowerUpType type);  // and no other
    void setEnableRaycast(bool isEnable);
    void setPowerupItemEnableRaycast(PowerUpType type, bool isEnable);

    void setPowerupItemAvailable(PowerUpType type, bool isAvailable);
    void setSelectionOfPowerupItemActive(PowerUpType type, bool isActive);
    void setPowerupItemCount(PowerUpType type, int count);
    void addFreePowerupItemCount(PowerUpType type, int count, int freeCount);
    void setAddPowerupButtonActive(PowerUpType type, bool isActive);
    void setPowerupCountTextActive(PowerUpType type, bool isActive);
    void showAvailableAdsIcon(PowerUpType type, bool visible);
    void removeAllAdsOffers();

protected:
    void initialize() override;

private:
    bool _isPanelClickable = true;
};
const platform::Type& typeOf(const PowerupPanel*);

}  // namespace ui
