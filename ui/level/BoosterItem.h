#pragma once

#include <string>
#include <utility>

#include "app/models/AppTypes.h"
#include "platform/ui/Label.h"

namespace ui {

using app::BoosterType;

// A booster that can be taken into a level: locked, out of stock, in stock or ticked.
class BoosterItem : public platform::Component {
public:
    static constexpr float hintHideTime = 1.5f;  // seconds

    BoosterType boosterType = BoosterType::None;
    platform::Handle<platform::Object> activeBooster, inactiveBooster;
    platform::Handle<platform::Object> normalBackground, selectedBackground, disabledBackground;
    platform::Handle<platform::Object> checkImage, buyBoosterButton, hintGO;
    platform::Handle<platform::Object> openAnimation;  // a locked look on top, which breaks open when it is switched on
    platform::Handle<platform::Label> boosterCount, hintText;

    platform::Event<BoosterType> boosterItemSelected, buyBoosterClicked;
    void onBoosterSelected() { boosterItemSelected.raise(boosterType); }
    void onBuyBoosterClicked() { buyBoosterClicked.raise(boosterType); }

    void setAvailable(bool isAvailable);
    void setSelected(bool isSelected);
    void setCount(int count) { boosterCount->text = std::to_string(count); }
    void showBuyButton(bool isVisible) { buyBoosterButton->setActive(isVisible); }
    void setHintText(std::string text) { hintText->text = std::move(text); }
    void showHint(bool isVisible);  // it goes by itself
    void showOpenAnimation(bool isVisible = true) { openAnimation->setActive(isVisible); }

private:
    void changeImages();
    platform::Routine hideHintSoon();

    bool _isAvailable = false;
    bool _isSelected = false;
};
const platform::Type& typeOf(const BoosterItem*);

}  // namespace ui
