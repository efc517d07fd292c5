#pragma once

#include <span>
#include <vector>

#include "framework/view/UIScreenView.h"
#include "platform/ui/Label.h"
#include "platform/ui/Slider.h"
#include "ui/parts/MilestoneBar.h"

namespace ui {

// A gift on the bar of social points, with the points that it takes.
class ProgressGift : public framework::UIViewBase {
public:
    float leftBoundary = 0, rightBoundary = 0;  // in values of the bar
    platform::Handle<platform::Label> needSocialPointsAmountText;

    void setNeedSocialPointsAmount(int amount);  // at least 0
    int needSocialPointsAmount() const { return _needSPAmount; }

private:
    int _needSPAmount = 0;
};

// How far the player's social points have come, from one gift to the next.
class SocialPointsProgressPanel : public framework::UIPanelView {
public:
    platform::Handle<platform::Slider> giftsProgressBarSlider;
    std::vector<platform::Handle<ProgressGift>> progressGifts;

    void setup(std::span<const int> needGiftsSPAmount);     // one for each gift
    void setSocialPointsAmountToProgressBar(int spAmount);  // a full bar stays full

private:
    MilestoneBar _bar;
};

const platform::Type& typeOf(const ProgressGift*);
const platform::Type& typeOf(const SocialPointsProgressPanel*);

}  // namespace ui
