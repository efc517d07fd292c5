#pragma once

#include <vector>

#include "ui/base/MediatorBase.h"
#include "ui/shop/DailyPopups.h"

namespace ui {

// Shows the week. A bonus that waits is revealed and handed on to its reward popup, and meanwhile there is no way out.
class DailyLoginPopupMediator : public PopupViewMediator<DailyLoginPopup> {
public:
    DailyLoginPopupMediator(const UIContext& context, DailyLoginPopup& view);
    void onBackButton() override;

private:
    void subscribe() override;
    void onShowing() override;
    void onShowed() override;

    void showRewards(int dayIndex, const app::UserDailyBonus& bonus, bool showVfx);
    platform::Routine reveal(app::UserDailyBonus bonus);

    bool _lockInput = false;
};

// What the two reward popups share: they tell the server that the bonus was seen, and end only with the claim, however
// that turns out.
template <class View>
class DailyRewardMediator : public PopupViewMediator<View> {
public:
    void onBackButton() override {}

protected:
    DailyRewardMediator(const UIContext& context, View& view);

    void takeBonus();  // when the popup shows
    void reportShowing() { this->commandInvoker.showDailyBonus(_dailyBonusId); }
    void claim();

    std::vector<DailyReward> rewards;

private:
    int _dailyBonusId = 0;
};

class DailyRewardNormalPopupMediator : public DailyRewardMediator<DailyRewardNormalPopup> {
public:
    DailyRewardNormalPopupMediator(const UIContext& context, DailyRewardNormalPopup& view);

private:
    void onShowing() override;
    void onShowed() override;
};

class DailyRewardSpecialPopupMediator : public DailyRewardMediator<DailyRewardSpecialPopup> {
public:
    DailyRewardSpecialPopupMediator(const UIContext& context, DailyRewardSpecialPopup& view);

private:
    void onShowing() override;
    void onShowed() override;
    void onHided() override { uiController.showResourcePanel(); }
};

}  // namespace ui
