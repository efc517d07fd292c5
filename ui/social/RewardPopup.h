#pragma once

#include <string>
#include <utility>

#include "framework/view/UIPopupView.h"
#include "ui/base/UIController.h"
#include "ui/parts/ResourceItemsPanel.h"

namespace ui {

// Presents one reward: with a button to claim it, or to take note of one that has been given already.
class RewardPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Label> popupTitle, rewardNameText, messageText, claimButtonText;
    platform::Handle<ResourceItemsPanel> resourceItemsPanel;
    platform::Handle<platform::Object> claimButton, okayButton;
    platform::Event<> claimButtonClicked, okayButtonClicked, faderButtonClicked;

    void setType(RewardPopupTypes type) { _popupType = type; }
    void setup();  // shows the type's button; a notification has none

    void setPopupTitle(std::string text) { popupTitle->text = std::move(text); }
    void setButtonText(std::string text) { claimButtonText->text = std::move(text); }
    void setRewardName(std::string text) { rewardNameText->text = std::move(text); }
    void setRewardMessage(std::string text) { messageText->text = std::move(text); }

private:
    RewardPopupTypes _popupType = RewardPopupTypes::None;
};

// A row of rewards as a panel of its own.
class RewardPanel : public framework::UIPanelView {
public:
    platform::Handle<ResourceItemsPanel> productItemsPanel;
};

// A reward in coins as a bare number.
class CoinsRewardItem : public framework::UIViewBase {
public:
    platform::Handle<platform::Label> coinsRewardAmountText;

    void setRewardAmount(int amount);
};

const platform::Type& typeOf(const RewardPopup*);
const platform::Type& typeOf(const RewardPanel*);
const platform::Type& typeOf(const CoinsRewardItem*);

}  // namespace ui
