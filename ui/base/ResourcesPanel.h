#pragma once

#include <string>

#include "framework/view/UIScreenView.h"
#include "platform/animation/Tween.h"
#include "platform/ui/Label.h"

namespace ui {

// The bar with the player's lives and coins. It lies above the popups, which switch its two buttons as they need.
// It has no place for social points: what is said of them changes nothing.
class ResourcesPanel : public framework::UIPanelView {
public:
    platform::Handle<platform::Object> lifesPanel, coinsPanel, addLifesButton, addCoinsButton;
    platform::Handle<platform::Label> lifesCountText, nextLifeRestoringTimerText, coinsCountText;
    platform::Event<> addLifesButtonClicked, addCoinsButtonClicked, addSocialPointsButtonClicked, coinsIconClicked;

    void setupPanels(bool isLifesPanelActive, bool isCoinsPanelActive, bool isSocialPointsPanelActive);
    void setLifesPanelActive(bool isActive) { lifesPanel->setActive(isActive); }
    void setCoinsPanelActive(bool isActive) { coinsPanel->setActive(isActive); }
    void setSocialPointsPanelActive(bool) {}

    // Below 0 they show 0. A number that changes in sight makes its group bounce, and coins roll to it.
    void setLifesCount(int count) { setCount(*lifesCountText, count, *lifesPanel); }
    void setCoinsCount(int count);
    void setSocialPointsCount(int) {}
    void setNextLifeRestoringTime(std::string timer) { nextLifeRestoringTimerText->text = std::move(timer); }

    void setAddLifesButtonEnable(bool enable) { addLifesButton->setActive(enable); }
    void changeAddCoinsButtonVisibility(bool isVisible) { addCoinsButton->setActive(isVisible); }

private:
    static void setCount(platform::Label& label, int count, platform::Object& group);

    int _coins = -1;  // to which it rolls; none yet
    platform::Tween _rollingCoins;
};
const platform::Type& typeOf(const ResourcesPanel*);

}  // namespace ui
