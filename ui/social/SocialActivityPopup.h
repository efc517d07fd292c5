#pragma once

#include <cstdint>
#include <string>

#include "framework/view/UIPopupView.h"
#include "ui/social/FriendsPanels.h"
#include "ui/social/SocialPointsProgressPanel.h"

namespace ui {

enum class SocialActivityPopupType : std::int32_t { None, InvitePopup, GiftPopup, NoFriends, NotConnected };

// What the social popup switches between: a list of friends, or the reason why there is none.
class TabsPanel : public framework::UIPanelView {
public:
    platform::Handle<InvitePanel> invitePanel;
    platform::Handle<GiftPanel> giftPanel;
    platform::Handle<framework::UIPanelView> noFriendsPanel, notConnectedPanel;

    void switchPanels(SocialActivityPopupType type);  // the invite panel stays as the document has it
    void setGiftFriends(app::Friends friends);
    void setInviteFriends(app::Friends friends);
    void resetAllItems();

private:
    void updateNoFriendsPanelActiveState();

    bool _inviteType = true;
};

// The friends' screen of the lobby. The document leads the events of its panels to those of the popup.
class SocialActivityPopup : public framework::UIPopupView {
public:
    platform::Handle<TabsPanel> tabsPanel;
    platform::Handle<SocialPointsProgressPanel> socialPointsProgressPanel;
    platform::Event<> closeButtonClicked, faderButtonClicked, connectButtonClicked, inviteAllButtonClicked;
    platform::Event<std::string> sendGiftButtonClicked;  // with a social id
    platform::Event<SocialActivityPopupType> switchPopupTypeButtonClicked;

    void setup(SocialActivityPopupType type);
    void switchPanels(SocialActivityPopupType type);
    SocialActivityPopupType socialActivityPopupType() const { return _socialActivityPopupType; }

protected:
    void initialize() override;

private:
    SocialActivityPopupType _socialActivityPopupType = SocialActivityPopupType::None;
};

const platform::Type& typeOf(const SocialActivityPopupType*);
const platform::Type& typeOf(const TabsPanel*);
const platform::Type& typeOf(const SocialActivityPopup*);

}  // namespace ui
