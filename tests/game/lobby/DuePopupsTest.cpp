#include <array>
#include <string>
#include <vector>

#include "platform/program/Sight.h"
#include "tests/game/PlayedGame.h"
#include "ui/shop/DailyPopups.h"

namespace {

using namespace std::chrono_literals;
using app::RateUsChoice;
using testing::ElementsAre;

constexpr auto claim = "daily-bonuses/claim/";
constexpr auto rate = "cmd_id=user_set_rate_accept";

// What the lobby opens by itself. The tutorial's reward and the offers are left to the scripts that are about them.
struct DuePopups : PlayedGame {
    void enter(bool asksForARating = false) {
        const platform::Connection chosen = ui().views.lobbyWindow->showing.connect([&] {
            app().rewardModel.isRewardRequired = false;
            app().offerModel.offerToShow = nullptr;
            app().rateUsModel.isRateUsRequired = asksForARating;
        });
        play("tap PlayGuest \n wait for LobbyWindow");
    }
    void comeBack() {
        play("skip 60");  // the daily bonus is asked for once a minute at most
        app().stateManager.activate(app::StateType::LoadingLobby);
        play("wait for LobbyWindow");
    }
    void expectTheLobbyIsFree() {
        play("wait 40");
        EXPECT_FALSE(app().uiManager.hasPopupsOnScreen()) << platform::listScreen(world());
    }
};

struct DailyBonus : DuePopups {
    void SetUp() override { beginAsPlayer(7); }

    // A week in which nothing has been received, and whose bonus of today holds this.
    void offer(int day, app::DailyBonusType type, std::vector<app::protocol::BundleContentData> content) {
        app::protocol::DailyBonusesResponse week{.current_schedule_bonus_number = day};
        week.current_schedule.emplace();
        for (int number = 1; number <= 7; ++number) week.current_schedule->daily_bonuses.push_back({.number = number});
        week.available_daily_bonus = {.id = 77, .daily_bonus = {.number = day, .type = int(type)}};
        week.available_daily_bonus->daily_bonus.bundle.bundle_content = std::move(content);
        app().dailyBonusModel.apply(week);
        ui().showDailyLoginPopup();
    }
};

TEST_F(DailyBonus, TheCalendarRevealsItForThreeSecondsAndThenItIsClaimed) {
    enter();
    play(R"(
        wait for DailyLoginPopup
        expect Day1/Today
        expect no Day2/Today
        expect Day7/Day "Day 7"
        tap DailyLoginPopup/Panel/Close
        key Escape
        wait 120
        expect Day1/Rewards/First "x20"
        expect no DailyRewardNormalPopup
        wait 45
        expect DailyRewardNormalPopup "Day 1"
        wait for no DailyLoginPopup
        key Escape
        tap Claim
        wait for Coins/Text "170"
    )");
    expectTheLobbyIsFree();
    EXPECT_EQ(countRequests("daily-bonuses/show"), 1);
    EXPECT_EQ(countRequests(claim), 1);

    play(R"(
        expect DailyBonus/Timer
        tap DailyBonus
        wait for Day1/Check
        expect no Day1/Cover
        expect Day2/Cover
        expect no Restart
        skip 90000
        wait for Restart
        expect no DailyLoginPopup/Panel/Next
        expect no DailyBonus/Timer
    )");
    ui::as<ui::DailyLoginPopup>(ui().views.dailyLoginPopup).setTime(26h + 3min + 4s);
    play("expect Next/Timer \"1:02:03:04\" \n key Escape \n wait for no DailyLoginPopup");
}

TEST_F(DailyBonus, TheSeventhDayHasTwoPresentsAndHidesTheBarAndThenAWeekBeginsAnew) {
    for (int day = 1; day < 7; ++day) {
        context().commandInvoker.getDailyBonuses();
        play("wait 3");
        context().commandInvoker.claimDailyBonus(app().dailyBonusModel.dailyBonus().value().id);
        play("wait 3 \n skip 86400 \n wait 1");
    }
    const int coins = app().player().coins;
    enter();
    play(R"(
        wait for Day6/Check
        wait for Day7/Rewards/Plus
        expect no Day6/Rewards/Plus
        wait for DailyRewardSpecialPopup "Day 7"
        expect no ResourcesPanel
        expect Presents/First "x60"
        expect Presents/Plus
        expect Presents/Second "x2"
        tap Claim
        wait for ResourcesPanel
    )");
    play("wait for Coins/Text \"" + std::to_string(coins + 60) + '"');

    play("wait 40 \n skip 86400");
    comeBack();
    play("wait for DailyLoginPopup \n expect Day1/Today \n expect no Day1/Check \n expect no Day2/Check");
}

TEST_F(DailyBonus, TheNextOneComesAlsoAfterTheClockWasSetBack) {
    enter();
    play("tap Claim \n wait for Coins/Text \"170\" \n wait 40 \n skip -50400");  // to the evening before
    comeBack();
    play("wait 40 \n skip 18000");
    comeBack();
    play("wait for DailyLoginPopup \n expect Day2/Today");
}

TEST_F(DailyBonus, WhatCoversTheCalendarIsNotCoveredInTurn) {
    enter();
    play("wait for DailyLoginPopup \n wait 170");
    ui().showGeneralErrorPopup();
    play(R"(
        wait 200
        expect InformationPopup
        expect no DailyLoginPopup
        expect no DailyRewardNormalPopup
        tap Okay
        wait for Day1/Cover
        tap Claim
    )");
    expectTheLobbyIsFree();
}

TEST_F(DailyBonus, OddBundlesAndDaysCanBeClaimedOrLeft) {
    using enum app::DailyBonusType;
    const app::protocol::BundleContentData unknown{.resource_type = app::protocol::ResourceType(99), .count = 5};
    enterQuietLobby();
    const std::string refused = "tap Claim \n tap Okay \n wait for no InformationPopup \n";
    const platform::Connection once =
        ui().views.informationPopup->showing.connect([&] { app().dailyBonusModel.reset(); });

    offer(0, Normal, {});
    play("wait 1 \n expect no Today \n" + refused);
    offer(2, Normal, {unknown, unknown});
    play("wait for DailyRewardNormalPopup/Panel/Present \"x5\" \n" + refused);
    offer(3, Special, {unknown, unknown, unknown});
    play("wait for Presents/Second \"x5\" \n wait 160 \n" + refused);
    offer(-4, Special, {unknown});
    play("wait for Presents/First \n expect no Presents/Plus \n expect no Presents/Second \n" + refused);
    expectTheLobbyIsFree();
}

// --- Whatever becomes of a request, the player reads why and has the lobby again.

enum class Trouble { Refused, Maintenance, CutOff };
constexpr std::array troubleNames{"Refused", "Maintenance", "CutOff"};

struct TroubledRequest : DuePopups, testing::WithParamInterface<Trouble> {
    // The back key is pressed while the request runs.
    void send(const std::string& request, const std::string& button) {
        const std::string code = GetParam() == Trouble::Maintenance ? "105" : "0";
        platform::HttpMishap mishap{.losesRequest = GetParam() == Trouble::CutOff, .isLate = [this] { return isLate; }};
        if (!mishap.losesRequest) mishap.answer = R"({"id":)" + code + R"(,"status":"error"})";
        befall(request, std::move(mishap));
        play("tap " + button + "\n wait 5");
    }
    void readWhy() {
        isLate = false;
        play("wait 30 \n expect no LoadingPopup");
        EXPECT_TRUE(ui().hasOpenedPopups());
        if (ui().getCurrentPopup() == ui().views.noInternetConnectionPopup.get())
            play("tap TryAgain");
        else
            play("expect InformationPopup \n key Escape");
    }

    bool isLate = true;
};

TEST_P(TroubledRequest, OfAClaimWaitsForTheNextVisit) {
    beginAsPlayer(7);
    enter();
    send(claim, "Claim");
    play("key Escape");
    readWhy();
    expectTheLobbyIsFree();

    comeBack();
    play("wait for DailyRewardNormalPopup \n expect no DailyLoginPopup \n tap Claim \n wait for Coins/Text \"170\"");
}

TEST_P(TroubledRequest, OfARatingPutsTheQuestionOff) {
    beginAsPlayer(10);
    enter(true);
    send(rate, "RateUs");
    readWhy();
    play("wait for DailyLoginPopup");
    EXPECT_EQ(app().player().rateUsChoice, RateUsChoice::Later);
    EXPECT_GT(app().player().rateUsTimestamp, 0);
}

INSTANTIATE_TEST_SUITE_P(Lobby, TroubledRequest,
                         testing::Values(Trouble::Refused, Trouble::Maintenance, Trouble::CutOff),
                         [](const auto& info) { return troubleNames[info.index]; });

// --- Rate us

TEST_F(DuePopups, EachAnswerToRateUsIsSentAndEndsTheQuestion) {
    beginAsPlayer(10);
    enterQuietLobby();
    for (const auto& [answer, choice] : {std::pair{"key Escape", RateUsChoice::Later},
                                         {"tap Never", RateUsChoice::Reject},
                                         {"tap RateUsPopup/Panel/Close", RateUsChoice::Later},
                                         {"tap RateUs", RateUsChoice::Accept}}) {
        app().rateUsModel.isRateUsRequired = true;
        ui().showRateUsPopup();
        play(std::string("wait 30 \n tap 2% 2% \n") + answer + "\n wait for no RateUsPopup");
        EXPECT_EQ(app().player().rateUsChoice, choice) << answer;
        EXPECT_FALSE(app().rateUsModel.isRateUsRequired);
    }
    EXPECT_EQ(countRequests(rate), 4);
}

TEST_F(DuePopups, OfflineTheQuestionStays) {
    beginAsPlayer(10);
    enter(true);
    play("wait for RateUsPopup");
    app().connectionModel.isConnected = false;
    play("tap Never \n tap TryAgain \n wait for no NoInternetConnectionPopup \n expect RateUsPopup");
    EXPECT_EQ(countRequests(rate), 0);
}

// --- The chain

TEST_F(DuePopups, ComeInTheirOrderAndThenTheAvatarWalks) {
    beginAsPlayer(30);
    std::vector<std::string> shown;
    for (auto* popup : ui().views.object().findAll<framework::UIPopupView>(platform::Among::All))
        if (!popup->isBlocker) popup->showed.connect(ui(), [&, popup] { shown.push_back(popup->object().name()); });
    ui().views.lobbyWindow->showing.connect(ui(), [&] {
        app().rateUsModel.isRateUsRequired = app().player().isMoveToNextNode = true;
        app().rewardModel.isRewardRequired = true;
        app().rewardModel.currentReward = app().rewardModel.rewardsList.front();
        app().offerModel.offerToShow = app().offerModel.allOffers().at(0);
    });
    play("tap PlayGuest \n tap Never \n wait for RewardPopup");
    app().rewardModel.isRewardRequired = false;
    ui().hideCurrentPopup();
    play("wait for OfferPopup");
    app().offerModel.offerToShow = nullptr;
    ui().hideCurrentPopup();
    play("wait for DailyRewardNormalPopup \n tap Claim \n wait for LevelTargetPopup");
    EXPECT_THAT(shown, ElementsAre("RateUsPopup", "RewardPopup", "OfferPopup", "DailyLoginPopup",
                                   "DailyRewardNormalPopup", "LevelTargetPopup"));
}

TEST_F(DuePopups, OneThatIsCoveredWaitsAndTheLobbyCanBeLeftMeanwhile) {
    beginAsPlayer(10);
    enter(true);
    play("wait for RateUsPopup");
    ui().showGeneralErrorPopup();
    play("wait 60 \n expect InformationPopup \n expect no RateUsPopup \n tap Okay \n wait for RateUsPopup");
    app().stateManager.activate(app::StateType::LoadingLobby);
    play("wait 2 \n expect LoadingLobbyWindow \n expect no RateUsPopup");
}

}  // namespace
