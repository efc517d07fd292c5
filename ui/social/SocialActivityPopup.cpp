#include "ui/social/SocialActivityPopup.h"

#include <utility>

#include "framework/core/DebugUtils.h"
#include "platform/scene/Fields.h"

namespace ui {

using framework::DebugGroup;
using framework::DebugUtils;
using platform::record;
using platform::Type;

BOOST_DESCRIBE_ENUM(SocialActivityPopupType, None, InvitePopup, GiftPopup, NoFriends, NotConnected)
const Type& typeOf(const SocialActivityPopupType*) {
    return platform::enumeration<SocialActivityPopupType>("SocialActivityPopupType");
}

BOOST_DESCRIBE_STRUCT(TabsPanel, (framework::UIPanelView), (invitePanel, giftPanel, noFriendsPanel, notConnectedPanel))
const Type& typeOf(const TabsPanel*) { return record<TabsPanel>("TabsPanel"); }

BOOST_DESCRIBE_STRUCT(SocialActivityPopup, (framework::UIPopupView),
                      (tabsPanel, socialPointsProgressPanel, closeButtonClicked, faderButtonClicked,
                       connectButtonClicked, inviteAllButtonClicked, sendGiftButtonClicked,
                       switchPopupTypeButtonClicked))
const Type& typeOf(const SocialActivityPopup*) { return record<SocialActivityPopup>("SocialActivityPopup"); }

void TabsPanel::switchPanels(SocialActivityPopupType type) {
    using enum SocialActivityPopupType;
    DebugUtils::log("SocialActivityPopup_SwitchPanels", DebugGroup::Other);
    _inviteType = type == InvitePopup;
    giftPanel->setVisible(type == GiftPopup);
    notConnectedPanel->setVisible(type == NotConnected);
    noFriendsPanel->setVisible(type == NoFriends);
}

void TabsPanel::setGiftFriends(app::Friends friends) {
    DebugUtils::log("SocialActivityPopup_SetGiftFriends. FriendsCount - " + std::to_string(friends.size()),
                    DebugGroup::Other);
    giftPanel->setData(std::move(friends));
    updateNoFriendsPanelActiveState();
}

void TabsPanel::setInviteFriends(app::Friends friends) {
    invitePanel->setData(std::move(friends));
    updateNoFriendsPanelActiveState();
}

void TabsPanel::resetAllItems() {
    invitePanel->resetAllItems();
    giftPanel->resetAllItems();
}

void TabsPanel::updateNoFriendsPanelActiveState() {
    noFriendsPanel->setVisible((_inviteType ? invitePanel->getNumberOfCells() : giftPanel->getNumberOfCells()) == 0);
}

void SocialActivityPopup::initialize() {
    UIPopupView::initialize();
    DebugUtils::log("SocialActivityPopup_Initialize", DebugGroup::Social);
}

void SocialActivityPopup::setup(SocialActivityPopupType type) {
    DebugUtils::log("SocialActivityPopup_Setup - " + std::string(platform::nameOf(type)), DebugGroup::Social);
    switchPanels(type);
}

void SocialActivityPopup::switchPanels(SocialActivityPopupType type) {
    _socialActivityPopupType = type;
    tabsPanel->switchPanels(type);
}

}  // namespace ui
