#include "ui/social/FriendsPanels.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include "framework/core/DebugUtils.h"
#include "framework/text/Format.h"
#include "platform/scene/Fields.h"

namespace ui {

using framework::TimeSpan;
using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(GiftPanelItem, (PanelItemBase), (nextGiftTimerText, timeFormat))
const Type& typeOf(const GiftPanelItem*) { return record<GiftPanelItem>("GiftPanelItem"); }

BOOST_DESCRIBE_STRUCT(InvitePanelItem, (PanelItemBase), (icon))
const Type& typeOf(const InvitePanelItem*) { return record<InvitePanelItem>("InvitePanelItem"); }

BOOST_DESCRIBE_STRUCT(GiftPanel, (FriendsListPanel), (sendGiftButtonClicked, turnOnInviteButtonClicked))
const Type& typeOf(const GiftPanel*) { return record<GiftPanel>("GiftPanel"); }

BOOST_DESCRIBE_STRUCT(InvitePanel, (FriendsListPanel), (inviteButtonClicked, turnOnGiftButtonClicked))
const Type& typeOf(const InvitePanel*) { return record<InvitePanel>("InvitePanel"); }

void GiftPanelItem::checkGiftTimer(app::Friend& user, std::int64_t now) {
    const bool isOver = user.giftTimestampClient <= now;
    if (isOver) user.giftTimestampClient = 0;
    switchSendGiftEnabled(isOver, TimeSpan(user.giftTimestampClient - now));
}

void GiftPanelItem::switchSendGiftEnabled(bool isGiftEnable, TimeSpan time) {
    setSendGiftButtonActive(isGiftEnable);
    setNextGiftTimerActive(!isGiftEnable, time);
}

void GiftPanelItem::setNextGiftTimerActive(bool isActive, TimeSpan time) {
    nextGiftTimerText->object().parent()->setActive(isActive);
    if (isActive) setNextGiftTimerValue(time);
}

void GiftPanelItem::setNextGiftTimerValue(TimeSpan time) {
    using std::chrono::seconds;
    constexpr seconds longest = std::chrono::days(1) - seconds(1);  // a whole day would read 00:00
    const seconds left = std::min(std::chrono::floor<seconds>(time), longest);
    nextGiftTimerText->text = framework::format(timeFormat, {left, int(nextGiftTimerText->style.size)});
}

void InvitePanelItem::checkInviteButton(const app::Friend& user, int inviteLimit) {
    setInviteButtonEnable(user.inviteCount <= inviteLimit && user.intiteTimestampClient <= 0);
}

void InvitePanelItem::setInviteButtonEnable(bool isEnable) {
    button->isInteractable = isEnable;
    icon->opacity = isEnable ? 1.0f : 0.5f;
}

void FriendsListPanel::setData(app::Friends friends) {
    _data = std::move(friends);
    reload();
}

void FriendsListPanel::updateItem(app::Friend& user) {
    if (PanelItemBase* row = getPanelItem(user.socialId)) check(*row, user);
}

void FriendsListPanel::bind(PanelItemBase& row, std::size_t dataIndex) {
    app::Friend& user = *_data.at(dataIndex);
    row.setup(user.photo, user.name, user.socialId);
    check(row, user);
}

void GiftPanel::setItemNextGiftTimerValue(std::string_view id, TimeSpan time) {
    if (auto* row = getPanelItem<GiftPanelItem>(id)) row->setNextGiftTimerValue(time);
}

void GiftPanel::switchItemSendGiftEnabled(std::string_view id, bool isActive, TimeSpan time) {
    if (auto* row = getPanelItem<GiftPanelItem>(id)) row->switchSendGiftEnabled(isActive, time);
}

void GiftPanel::check(PanelItemBase& row, app::Friend& user) {
    dynamic_cast<GiftPanelItem&>(row).checkGiftTimer(user, currentTime());
}

void GiftPanel::onItemClicked(const std::string& id) {
    framework::DebugUtils::log("OnSendGiftClicked - " + id, framework::DebugGroup::Other);
    sendGiftButtonClicked.raise(id);
}

void InvitePanel::removePanelItem(std::string_view id) {
    if (PanelItemBase* row = getPanelItem(id)) row->object().destroy();
}

void InvitePanel::setItemInviteButtonEnable(std::string_view id, bool isEnable) {
    if (auto* row = getPanelItem<InvitePanelItem>(id)) row->setInviteButtonEnable(isEnable);
}

void InvitePanel::check(PanelItemBase& row, app::Friend& user) {
    dynamic_cast<InvitePanelItem&>(row).checkInviteButton(user, inviteLimit);
}

}  // namespace ui
