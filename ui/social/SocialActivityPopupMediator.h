#pragma once

#include <memory>
#include <string>

#include "ui/base/MediatorBase.h"
#include "ui/social/SocialActivityPopup.h"

namespace ui {

// Lists the friends who play and sends them gifts; connects a player who isn't yet, and invites the others.
class SocialActivityPopupMediator : public PopupViewMediator<SocialActivityPopup> {
public:
    SocialActivityPopupMediator(const UIContext& context, SocialActivityPopup& view);

private:
    void subscribe() override;
    void onShowing() override;
    void onHided() override { view.tabsPanel->resetAllItems(); }

    void setupFriends();
    platform::Routine updateEveryMinute();
    void updateFriends();

    void sendGift(const std::string& socialId);
    void onGiftSent(app::Friend& receiver, const std::shared_ptr<app::Reward>& socialReward);
    void showSocialReward(std::shared_ptr<app::Reward> socialReward);
    void inviteAll();
    void connect();

    GiftPanel& giftPanel() const { return *view.tabsPanel->giftPanel; }
    FriendsListPanel& panelOf(const app::Friend& user) const;
};

}  // namespace ui
