/*
 * Turns the points each gift needs into milestones of the bar, and moves the slider to the value
 * the bar returns for a total. Call setup first, as it gives the bar its milestones.
 */
#include "ui/social/SocialPointsProgressPanel.h"

#include <algorithm>
#include <string>
#include <utility>

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(ProgressGift, (framework::UIViewBase), (leftBoundary, rightBoundary, needSocialPointsAmountText))
const platform::Type& typeOf(const ProgressGift*) { return platform::record<ProgressGift>("ProgressGift"); }

BOOST_DESCRIBE_STRUCT(SocialPointsProgressPanel, (framework::UIPanelView), (giftsProgressBarSlider, progressGifts))
const platform::Type& typeOf(const SocialPointsProgressPanel*) {
    return platform::record<SocialPointsProgressPanel>("SocialPointsProgressPanel");
}

void ProgressGift::setNeedSocialPointsAmount(int amount) {
    _needSPAmount = std::max(amount, 0);
    needSocialPointsAmountText->text = std::to_string(_needSPAmount);
}

void SocialPointsProgressPanel::setup(std::span<const int> needGiftsSPAmount) {
    std::vector<MilestoneBar::Milestone> milestones;
    // The shorter list sets the count: 4 gifts with 3 amounts make 3 milestones, and the fourth
    // gift keeps its text.
    for (std::size_t i = 0; i < std::min(progressGifts.size(), needGiftsSPAmount.size()); ++i) {
        ProgressGift& gift = *progressGifts[i];
        gift.setNeedSocialPointsAmount(needGiftsSPAmount[i]);
        // Read back from the gift, so an amount of -5 counts as 0 here just as on its label.
        milestones.push_back({gift.leftBoundary, gift.rightBoundary, gift.needSocialPointsAmount()});
    }
    _bar.setup(std::move(milestones));
}

void SocialPointsProgressPanel::setSocialPointsAmountToProgressBar(int spAmount) {
    giftsProgressBarSlider->setValue(_bar.advanceTo(spAmount));
}

}  // namespace ui
