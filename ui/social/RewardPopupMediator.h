#pragma once

#include <memory>

#include "ui/base/MediatorBase.h"
#include "ui/social/RewardPopup.h"

namespace ui {

// Shows the model's current reward, and claims the one that the tutorial leaves. Every other reward has been given
// before the popup opens.
class RewardPopupMediator : public PopupViewMediator<RewardPopup> {
public:
    RewardPopupMediator(const UIContext& context, RewardPopup& view);

private:
    void subscribe() override;
    void onShowing() override;
    void onHiding() override;

    void setupView(const app::Reward& reward);
    void claim();
    void onClaimed(const std::shared_ptr<app::Reward>& reward);
    void onClaimFailed(app::AppErrorStatus status);
    void passOver();

    std::shared_ptr<app::Reward> _reward;    // that is shown
    std::shared_ptr<app::Reward> _required;  // that the lobby last asked it to claim
    bool _comesBack = false;                 // from the history, and is still filled
    bool _isClaiming = false;
};

}  // namespace ui
