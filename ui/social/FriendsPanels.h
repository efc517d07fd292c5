#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "app/models/Records.h"
#include "framework/text/DateTimeUtils.h"
#include "ui/parts/PanelBase.h"

// The two lists of the social popup. A row's id is its friend's social id; moments are local milliseconds.
namespace ui {

// A friend who plays: a button that sends him a gift, or the time until the next one may go.
class GiftPanelItem : public PanelItemBase {
public:
    platform::Handle<platform::Label> nextGiftTimerText;  // its parent is the whole timer
    std::string timeFormat;                               // of the time and the size of the letters

    void checkGiftTimer(app::Friend& user, std::int64_t now);  // clears his cooldown once it is over
    void switchSendGiftEnabled(bool isGiftEnable, framework::TimeSpan time);
    void setSendGiftButtonActive(bool isActive) { button->object().setActive(isActive); }
    void setNextGiftTimerActive(bool isActive, framework::TimeSpan time);
    void setNextGiftTimerValue(framework::TimeSpan time);
};

// A friend who doesn't play yet.
class InvitePanelItem : public PanelItemBase {
public:
    platform::Handle<platform::Image> icon;

    void checkInviteButton(const app::Friend& user, int inviteLimit);
    void setInviteButtonEnable(bool isEnable);
};

// A list of friends. They are the model's own records.
class FriendsListPanel : public PanelBase {
public:
    void setData(app::Friends friends);
    void resetAllItems() override { setData({}); }
    std::size_t getNumberOfCells() const override { return _data.size(); }

    void updateItem(app::Friend& user);  // his row shows anew whether its button may be pressed

protected:
    using PanelBase::PanelBase;

    virtual void check(PanelItemBase& row, app::Friend& user) = 0;

private:
    void bind(PanelItemBase& row, std::size_t dataIndex) override;

    app::Friends _data;
};
BOOST_DESCRIBE_STRUCT(FriendsListPanel, (PanelBase), ())

class GiftPanel : public FriendsListPanel {
public:
    GiftPanel() : FriendsListPanel(216) {}

    platform::Event<std::string> sendGiftButtonClicked;
    platform::Event<> turnOnInviteButtonClicked;
    std::function<std::int64_t()> currentTime;  // has to be there before any data

    using PanelBase::addPanelItem;
    void removePanelItem(std::string_view) override {}  // a friend who plays stays
    void setItemNextGiftTimerValue(std::string_view id, framework::TimeSpan time);
    void switchItemSendGiftEnabled(std::string_view id, bool isActive, framework::TimeSpan time);

private:
    void check(PanelItemBase& row, app::Friend& user) override;
    void onItemClicked(const std::string& id) override;
};

class InvitePanel : public FriendsListPanel {
public:
    InvitePanel() : FriendsListPanel(200) {}

    platform::Event<std::string> inviteButtonClicked;
    platform::Event<> turnOnGiftButtonClicked;
    int inviteLimit = 0;  // who has had more invitations gets no other

    void removePanelItem(std::string_view id) override;  // the row in sight, not its friend
    void setItemInviteButtonEnable(std::string_view id, bool isEnable);

private:
    void check(PanelItemBase& row, app::Friend& user) override;
    void onItemClicked(const std::string& id) override { inviteButtonClicked.raise(id); }
};

const platform::Type& typeOf(const GiftPanelItem*);
const platform::Type& typeOf(const InvitePanelItem*);
const platform::Type& typeOf(const GiftPanel*);
const platform::Type& typeOf(const InvitePanel*);

}  // namespace ui
