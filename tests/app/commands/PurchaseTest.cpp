#include "Commands.h"

namespace app {
namespace {

using namespace std::chrono_literals;

// A player who has the first power-up and the first booster, and 150 coins.
class Belongings : public Commands {
protected:
    Belongings() {
        logIn();
        winUpTo(8);
        listenToPurchases();
    }

    void listenToPurchases() {
        listen(app().purchaseSuccessSignal, "bought");
        listen(app().purchaseFailedSignal, "refused");
        listen(app().playerExtraMovesAddedSignal, "moves");
    }

    std::vector<std::string> buy(VirtualResourceType type) {
        commands().internalPurchaseCommon(*app().purchaseModel.getPurchaseByType(type), hear("complete"),
                                          hearFailure());
        return takeHeard();
    }
    std::vector<std::string> buyBooster() {
        commands().buyBoosterCommand(app().boosterModel.getUserBoosterByType(BoosterType::Line)->id, hearFailure());
        return takeHeard();
    }
};

TEST_F(Belongings, CoinsBuyUntilTheyAreTooFew) {
    EXPECT_THAT(buy(VirtualResourceType::Moves), ElementsAre("moves 5", "complete"));
    EXPECT_THAT(buy(VirtualResourceType::PowerupRemoveOne), ElementsAre("complete"));
    EXPECT_EQ(owned(PowerUpType::RemoveOne), 3);
    EXPECT_EQ(player().coins, 0);

    EXPECT_THAT(buy(VirtualResourceType::Moves), ElementsAre("refused"));
    EXPECT_TRUE(app().offerModel.hasOutOfCoinsOffer());
    EXPECT_THAT(buy(VirtualResourceType::PowerupRemoveOne), ElementsAre("refused"));
    EXPECT_THAT(buyBooster(), ElementsAre("refused"));
    EXPECT_THAT(buy(VirtualResourceType::PowerupShuffle), ElementsAre("fail 114"));
}

TEST_F(Belongings, APurchaseIsPaidOnceHoweverOftenItsAnswerIsLost) {
    using enum VirtualResourceType;
    ASSERT_EQ(run(&Do::cheatSetCoins, 1000), "complete");
    const auto loseAnswer = [&] { line.cut("purchase", Cut::Reply); };
    loseAnswer();
    line.takeRequests();
    EXPECT_THAT(buy(Moves), ElementsAre("fail 0"));
    EXPECT_EQ(line.takeRequests().size(), 1u) << "a server that knows no numbers would charge again";
    EXPECT_THAT(buy(Moves), ElementsAre("fail 0")) << "offline";
    EXPECT_THAT(buffer(), IsEmpty());
    goOnline();
    EXPECT_THAT(buy(Moves), ElementsAre("moves 5", "complete"));
    EXPECT_EQ(player().coins, 940);

    // The player tries again, buys something else in between, and starts the game anew.
    loseAnswer();
    EXPECT_THAT(buy(Moves), ElementsAre("fail 0"));
    goOnline();
    EXPECT_THAT(buy(PowerupRemoveOne), ElementsAre("complete"));
    EXPECT_EQ(player().coins, 790);
    restart();
    logIn();
    listenToPurchases();
    EXPECT_THAT(buy(Moves), ElementsAre("moves 5", "complete"));
    EXPECT_EQ(player().coins, 790);
    EXPECT_THAT(buy(Moves), ElementsAre("moves 5", "complete"));
    EXPECT_EQ(player().coins, 730) << "that one is new";
}

// What the server keeps, the next login shows. Whoever presses then wants more of it.
TEST_F(Belongings, WhatHasArrivedWithoutItsAnswerIsNotMistakenForTheNextPurchase) {
    ASSERT_EQ(run(&Do::cheatSetCoins, 1000), "complete");
    for (const bool hasSeenThem : {false, true}) {
        const int before = owned(PowerUpType::RemoveOne);
        line.cut("purchase", Cut::Reply);
        EXPECT_THAT(buy(VirtualResourceType::PowerupRemoveOne), ElementsAre("fail 0"));
        goOnline();
        if (hasSeenThem) run(&Do::loginAsGuest);
        EXPECT_THAT(buy(VirtualResourceType::PowerupRemoveOne), ElementsAre("complete"));
        EXPECT_EQ(owned(PowerUpType::RemoveOne), before + (hasSeenThem ? 6 : 3));
    }
    EXPECT_EQ(player().coins, 730);
}

TEST_F(Belongings, NothingIsBoughtWithoutTheServersYes) {
    line.answer("purchase/moves", R"({"status":2})");
    EXPECT_THAT(buy(VirtualResourceType::Moves), ElementsAre("fail -2"));
    line.answer("purchase/booster", R"({"status":9})");
    EXPECT_THAT(buyBooster(), ElementsAre("fail -2"));
}

TEST_F(Belongings, OffersTellSuccessByASignalAndFailureByAnAction) {
    listen(app().offersLoadedSignal, "loaded");
    listen(app().offerClosedSignal, "closed");
    line.answer("offers", errorReply(3));
    commands().loadOffers(hearFailure());
    commands().loadOffers(hearFailure());
    EXPECT_THAT(takeHeard(), ElementsAre("fail -2", "loaded"));
    ASSERT_EQ(app().offerModel.allOffers().size(), 1u);
    const std::shared_ptr<Offer> offer = app().offerModel.allOffers()[0];

    line.takeRequests();
    commands().showOffer(nullptr);
    commands().showOffers({offer});
    commands().closeOffer(77, hearFailure());
    commands().closeOffer(offer->id, hearFailure());
    EXPECT_THAT(takeHeard(), ElementsAre("fail 117", "closed"));
    EXPECT_EQ(line.takeRequests().at(0).field("offers%5B%5D"), std::to_string(offer->id));
    EXPECT_THAT(app().offerModel.allOffers(), IsEmpty());
}

TEST_F(Belongings, APendingPurchaseIsAnnouncedOnlyWithOffers) {
    const auto consume = [&](const std::string& more) {
        line.answer("consume",
                    R"({"products":[{"product_id":"gems","is_test":1}],"user_model":{"gold":9})" + more + "}");
        commands().consumePendingPurchases({"a", "b"},
                                           [&](const Do::Products& paid) { heard.push_back(paid.at(0).productId); });
        return takeHeard();
    };
    EXPECT_THAT(consume(""), ElementsAre("gems"));
    EXPECT_EQ(player().coins, 9);
    EXPECT_TRUE(app().powerUpModel.isAllowedPowerUp(PowerUpType::RemoveOne)) << "the reply had no list";
    EXPECT_THAT(consume(R"(,"offers":[])"), ElementsAre("bought", "gems"));
}

TEST_F(Commands, TheDailyBonusIsAskedForAfterTheTutorialAndOnceAMinute) {
    logIn();
    listen(app().dailyBonusesLoadedSignal, "loaded");
    listen(app().dailyBonusClaimedSignal, "claimed");
    const auto load = [&] {
        commands().getDailyBonuses(hear("complete"));
        EXPECT_THAT(takeHeard(), ElementsAre("complete", "loaded"));
        return line.takeRequests().size();
    };
    EXPECT_EQ(load(), 0u);
    winUpTo(5);
    line.answer("daily-bonuses", "{}");
    EXPECT_EQ(load(), 1u);
    EXPECT_EQ(load(), 1u) << "that reply had no schedule";
    skip(59s);
    EXPECT_EQ(load(), 0u);
    skip(1s);
    EXPECT_EQ(load(), 1u);

    commands().claimDailyBonus(app().dailyBonusModel.dailyBonus().value().id, hear("complete"));
    EXPECT_THAT(takeHeard(), ElementsAre("complete", "claimed"));
    EXPECT_EQ(player().coins, 170);
    EXPECT_FALSE(app().dailyBonusModel.hasDailyBonus());
}

TEST_F(Belongings, AVideoSignalsBeforeItReports) {
    listen(app().vadsExtraLiveAcceptedSignal, "life");
    listen(app().vadsExtraMovesAcceptedSignal, "more");
    listen(app().vadsExtraPowerUpAcceptSignal, "power-up");
    const struct {
        void (Do::*accept)(Do::Action, Do::OnFail);
        std::string signal;
    } videos[] = {{&Do::vadsExtraLiveAccept, "life"},
                  {&Do::vadsExtraMovesAccept, "more"},
                  {&Do::vadsExtraPowerUpAccept, "power-up"}};

    for (const auto& video : videos) {
        const auto accept = [&] {
            (commands().*video.accept)(hear("complete"), hearFailure());
            return takeHeard();
        };
        goOnline();
        ASSERT_EQ(run(&Do::vadsExtraPowerUpActivation), "complete");
        line.edit("vads", R"("static_reward_id":)", R"("static_reward_id":99)");
        EXPECT_THAT(accept(), ElementsAre(video.signal + " 0", "fail 117"));
        line.answer("vads", errorReply(224));
        EXPECT_THAT(accept(), ElementsAre(video.signal + " 0", "fail 116"));
        line.cut("vads");
        EXPECT_THAT(accept(), ElementsAre(video.signal + " 0", "fail 0"));
        EXPECT_THAT(accept(), ElementsAre("fail 0")) << "started offline";
    }
}

// After a lost answer the player watches another one. A login in between may have shown him what the first has brought.
TEST_F(Belongings, TwoVideosForOneLostAnswerBringWhatOnePromised) {
    ASSERT_EQ(run(&Do::vadsExtraPowerUpActivation), "complete");
    const PowerUpType powerUp = app().adsModel.availablePowerUp();
    const auto kept = [&] { return player().lifes + owned(powerUp); };
    const struct {
        void (Do::*accept)(Do::Action, Do::OnFail);
        int keeps;
        std::vector<std::string> signals;
    } videos[] = {{&Do::vadsExtraLiveAccept, 1, {}},
                  {&Do::vadsExtraPowerUpAccept, 1, {}},
                  {&Do::vadsExtraMovesAccept, 0, {"moves 5"}}};
    for (const bool hasLoggedIn : {false, true}) {
        ASSERT_EQ(run(&Do::cheatSetLifes, 1), "complete");
        for (const auto& video : videos) {
            const int before = kept();
            line.cut("vads", Cut::Reply);
            EXPECT_EQ(run(video.accept), "fail 0");
            goOnline();
            if (hasLoggedIn) run(&Do::loginAsGuest);
            EXPECT_EQ(run(video.accept), "complete");
            EXPECT_EQ(kept(), before + video.keeps);
            EXPECT_EQ(takeHeard(), video.signals);
        }
        skip(std::chrono::hours(24));
    }
}

// A life that has come already is no reason to watch another video.
TEST_F(Belongings, AProfileWithTheLifeOfALostAnswerTakesItsVideoOffTheList) {
    ASSERT_EQ(run(&Do::cheatSetLifes, 1), "complete");
    line.cut("vads", Cut::Reply);
    EXPECT_EQ(run(&Do::vadsExtraLiveAccept), "fail 0");
    goOnline();
    listen(app().vadsExtraLiveCheckedSignal, "life");
    commands().vadsExtraLiveCheck();
    EXPECT_THAT(takeHeard(), ElementsAre("life 1"));
    EXPECT_EQ(run(&Do::startLevelCommand, 9, std::vector<int>()), "complete");
    EXPECT_EQ(player().lifes, 2);
    commands().vadsExtraLiveCheck();
    EXPECT_THAT(takeHeard(), ElementsAre("life 0"));
}

TEST_F(Commands, AVideoIsOnOfferAfterTheTutorialAndOutsideItsCooldown) {
    logIn();
    listen(app().vadsExtraMovesCheckedSignal, "moves");
    listen(app().vadsExtraLiveCheckedSignal, "life");
    const auto check = [&] {
        commands().vadsExtraMovesCheck();
        commands().vadsExtraLiveCheck();
        return takeHeard();
    };
    EXPECT_THAT(check(), ElementsAre("moves 0", "life 0"));
    winUpTo(5);
    EXPECT_THAT(check(), ElementsAre("moves 1", "life 1"));
    ASSERT_EQ(run(&Do::vadsExtraMovesAccept), "complete");
    EXPECT_THAT(check(), ElementsAre("moves 0", "life 1"));
    skip(std::chrono::seconds(app().constantsData.vadsMovesCooldown + 1));
    EXPECT_THAT(check(), ElementsAre("moves 1", "life 1"));
}

}  // namespace
}  // namespace app
