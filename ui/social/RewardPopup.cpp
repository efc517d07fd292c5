#include "ui/social/RewardPopup.h"

#include <algorithm>

#include "platform/scene/Fields.h"

namespace ui {

using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(RewardPopup, (framework::UIPopupView),
                      (popupTitle, rewardNameText, messageText, claimButtonText, resourceItemsPanel, claimButton,
                       okayButton, claimButtonClicked, okayButtonClicked, faderButtonClicked))
const Type& typeOf(const RewardPopup*) { return record<RewardPopup>("RewardPopup"); }

BOOST_DESCRIBE_STRUCT(RewardPanel, (framework::UIPanelView), (productItemsPanel))
const Type& typeOf(const RewardPanel*) { return record<RewardPanel>("RewardPanel"); }

BOOST_DESCRIBE_STRUCT(CoinsRewardItem, (framework::UIViewBase), (coinsRewardAmountText))
const Type& typeOf(const CoinsRewardItem*) { return record<CoinsRewardItem>("CoinsRewardItem"); }

void RewardPopup::setup() {
    claimButton->setActive(_popupType == RewardPopupTypes::NotCollected);
    okayButton->setActive(_popupType == RewardPopupTypes::Collected);
}

void CoinsRewardItem::setRewardAmount(int amount) { coinsRewardAmountText->text = std::to_string(std::max(amount, 0)); }

}  // namespace ui
