#include <chrono>
#include <cstdint>
#include <gmock/gmock.h>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "framework/components/Components.h"
#include "framework/view/UIManager.h"
#include "platform/program/Program.h"
#include "ui/parts/Components.h"
#include "ui/social/Components.h"
#include "ui/social/InboxMessagesPopup.h"
#include "ui/social/RewardPopup.h"
#include "ui/social/SocialActivityPopup.h"

using namespace std::chrono_literals;
using namespace ui;
using testing::ElementsAre;

namespace {

constexpr std::int64_t now = 1'000'000'000;

// Friend n has the id "n".
app::Friends manyFriends(int count) {
    app::Friends friends;
    for (int n = 0; n < count; ++n)
        friends.push_back(std::make_shared<app::Friend>(app::Friend{{.socialId = std::to_string(n), .name = "Ann"}}));
    return friends;
}

struct SocialViews : testing::Test {
    SocialViews() {
        framework::registerFrameworkComponents(program->scenes());
        registerPartComponents(program->scenes());
        registerSocialComponents(program->scenes());
    }

    template <class Popup>
    Popup& open(const std::string& document) {
        platform::Object& window = program->scenes().create("ui/Window");
        window.setActive(true);
        Popup& popup = *program->scenes().create(document, window).get<Popup>();
        window.add<framework::UIManager>().showPopup(&popup, false);
        return popup;
    }
    void play(std::string script) { EXPECT_EQ(program->play(std::move(script)), ""); }
    void scrollTo(const PanelBase& panel, int row) {
        panel.scroller->jumpTo(row);
        play("wait 2");
    }

    std::unique_ptr<platform::Program> program = platform::Program::headless();
};

struct FriendsViews : SocialViews {
    FriendsViews() {
        gifts.currentTime = [] { return now; };
    }

    void listGifts() {
        popup.setup(SocialActivityPopupType::GiftPopup);
        popup.tabsPanel->setGiftFriends(friends);
        play("wait 2");
    }
    // What stands in a gift row: its button, or its timer's text.
    std::string stateOf(const std::string& id) {
        const GiftPanelItem& row = *gifts.getPanelItem<GiftPanelItem>(id);
        return (row.button->isRunning() ? "button" : "") +
               (row.nextGiftTimerText->isRunning() ? row.nextGiftTimerText->text : "");
    }

    SocialActivityPopup& popup = open<SocialActivityPopup>("social/SocialActivityPopup");
    GiftPanel& gifts = *popup.tabsPanel->giftPanel;
    InvitePanel& invites = *popup.tabsPanel->invitePanel;
    app::Friends friends = manyFriends(40);
};

TEST_F(FriendsViews, AGiftRowHasItsButtonOrTheTimeUntilItComesBack) {
    const struct {
        std::int64_t possibleAt;
        std::string state;
    } cases[] = {{0, "button"},
                 {-5, "button"},
                 {now, "button"},
                 {now + 1, "00:00"},
                 {now + 5'415'000, "01:30"},
                 {now + 86'400'000, "23:59"}};
    for (const auto& [possibleAt, state] : cases) {
        friends[0]->giftTimestampClient = possibleAt;
        listGifts();
        EXPECT_EQ(stateOf("0"), state) << possibleAt;
        EXPECT_EQ(friends[0]->giftTimestampClient, state == "button" ? 0 : possibleAt);
    }
}

TEST_F(FriendsViews, AReusedRowRaisesOneEventAndWaitsOnlyForItsOwnFriend) {
    std::vector<std::string> sent;
    const auto listening = popup.sendGiftButtonClicked.connect([&](const std::string& id) { sent.push_back(id); });
    listGifts();
    gifts.setItemButtonEnable("0", false);
    gifts.setItemButtonEnable("1", false);
    scrollTo(gifts, 20);
    for (const auto& cell : gifts.scroller->cells())
        EXPECT_TRUE(cell.object->get<GiftPanelItem>()->button->isInteractable) << cell.row;
    gifts.setItemButtonEnable("0", true);  // out of sight
    scrollTo(gifts, 0);
    EXPECT_FALSE(gifts.getPanelItem("1")->button->isInteractable);
    EXPECT_TRUE(gifts.getPanelItem("0")->button->isInteractable);
    gifts.getPanelItem("0")->button->clicked.raise();
    EXPECT_THAT(sent, ElementsAre("0"));
}

TEST_F(FriendsViews, OnlyRowsInSightAreChanged) {
    listGifts();
    for (const char* id : {"1", "30"}) {
        gifts.setItemName(id, "ann@home");
        gifts.switchItemSendGiftEnabled(id, false, 2h);
        gifts.setItemNextGiftTimerValue(id, 90s);
    }
    EXPECT_EQ(stateOf("1"), "00:01");
    EXPECT_EQ(gifts.getPanelItem("1")->nameText->style.font, "text");
    scrollTo(gifts, 30);
    EXPECT_EQ(stateOf("30"), "button");
    EXPECT_EQ(gifts.getPanelItem("30")->nameText->text, "Ann");
    EXPECT_EQ(gifts.getPanelItem("30")->nameText->style.font, "title");
}

TEST_F(FriendsViews, ARowThatIsAddedByHandSendsItsGiftToo) {
    std::string sent;
    const auto listening = popup.sendGiftButtonClicked.connect([&](const std::string& id) { sent = id; });
    gifts.addPanelItem("extra", nullptr, "Bo").button->clicked.raise();
    EXPECT_EQ(sent, "extra");
}

TEST_F(FriendsViews, AFriendCanBeInvitedUpToTheLimitAndAfterTheCooldown) {
    invites.inviteLimit = friends[0]->inviteCount = 3;
    friends[1]->inviteCount = 4;
    friends[2]->intiteTimestampClient = now;
    invites.setVisible(true);
    popup.setup(SocialActivityPopupType::InvitePopup);
    popup.tabsPanel->setInviteFriends(friends);
    play("wait 2 \n expect no NoFriends");
    for (const auto& [id, isEnabled] : {std::pair{"0", true}, {"1", false}, {"2", false}}) {
        const InvitePanelItem& row = *invites.getPanelItem<InvitePanelItem>(id);
        EXPECT_EQ(row.button->isInteractable, isEnabled) << id;
        EXPECT_EQ(row.icon->opacity, isEnabled ? 1 : 0.5f) << id;
    }

    std::string invited;
    const auto listening = invites.inviteButtonClicked.connect([&](const std::string& id) { invited = id; });
    invites.removePanelItem("0");
    EXPECT_EQ(invites.getPanelItem("0"), nullptr);
    invites.setItemInviteButtonEnable("2", true);
    invites.getPanelItem("2")->button->object().setName("Chosen");
    play("tap Chosen");
    EXPECT_EQ(invited, "2");

    popup.tabsPanel->setInviteFriends({});
    play("wait 2 \n expect NoFriends \n expect no InviteRow");
}

TEST_F(FriendsViews, TheBarOfSocialPointsJumpsOverEachGift) {
    SocialPointsProgressPanel& bar = *popup.socialPointsProgressPanel;
    bar.setup(std::vector{30, 100, 250});
    EXPECT_EQ(bar.progressGifts[1]->needSocialPointsAmountText->text, "100");
    for (const auto& [points, value] : {std::pair{15, 0.1f}, {30, 0.3f}, {65, 0.425f}, {999, 1.0f}, {0, 1.0f}}) {
        bar.setSocialPointsAmountToProgressBar(points);
        EXPECT_FLOAT_EQ(bar.giftsProgressBarSlider->value, value) << points;
    }
    bar.setup(std::vector{-4, 0, 10});
    bar.setSocialPointsAmountToProgressBar(0);
    EXPECT_FLOAT_EQ(bar.giftsProgressBarSlider->value, 0.65f);
}

TEST_F(SocialViews, TheInboxShowsTheVeryListThatItWasGiven) {
    InboxContentPanel& inbox = *open<InboxMessagesPopup>("social/InboxMessagesPopup").inboxContentPanel;
    MessagesPanel& messages = *inbox.messagesPanel;
    messages.removePanelItem("7");  // without data
    const auto sender = manyFriends(1).front();
    std::vector<app::Gift> gifts{{7, sender, nullptr}, {8, sender, nullptr}, {9, sender, nullptr}};
    messages.setData(gifts);
    inbox.setup(InboxPanelType::MessagesPanel);
    messages.removePanelItem("8");
    play("wait 2 \n expect MessageRow");
    EXPECT_EQ(gifts.size(), 2u);
    EXPECT_EQ(messages.getPanelItem("8"), nullptr);
    EXPECT_NE(messages.getPanelItem("9"), nullptr);

    gifts.clear();  // as a reply may
    play("wait 2 \n expect no MessageRow");
}

TEST_F(SocialViews, ARewardHasTheButtonOfItsType) {
    RewardPopup& popup = open<RewardPopup>("social/RewardPopup");
    for (const auto& [type, seen] : {std::pair{RewardPopupTypes::NotCollected, "expect Claim \n expect no Okay"},
                                     {RewardPopupTypes::Collected, "expect no Claim \n expect Okay"},
                                     {RewardPopupTypes::Notification, "expect no Claim \n expect no Okay"}}) {
        popup.setType(type);
        popup.setup();
        play(seen);
    }
}

TEST_F(SocialViews, ARewardInCoinsIsNeverBelowNothing) {
    const platform::Template model =
        program->scenes().parse("Coins", R"({"Label": {}, "CoinsRewardItem": {"coinsRewardAmountText": "."}})");
    CoinsRewardItem& item = *model.create(program->world().root()).get<CoinsRewardItem>();
    for (const auto& [amount, shown] : {std::pair{1200, "1200"}, {-3, "0"}}) {
        item.setRewardAmount(amount);
        EXPECT_EQ(item.coinsRewardAmountText->text, shown);
    }
}

}  // namespace
