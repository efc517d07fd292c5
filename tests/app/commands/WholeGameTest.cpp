#include <mutex>
#include <set>

#include "Commands.h"
#include "app/commands/PurchaseService.h"
#include "app/models/DomainTypeConverter.h"
#include "platform/data/Rng.h"

namespace app {
namespace {

using testing::HasSubstr;

class WholeGame : public Commands {
protected:
    // What the player has, as the models see it and as the server does.
    void expectAgreement(const std::string& step) {
        SCOPED_TRACE("after " + step);
        settle();
        const protocol::UserData state = serverState();
        EXPECT_EQ(player().coins, state.user_model->gold);
        EXPECT_EQ(player().lifes, state.user_model->lives);
        EXPECT_EQ(player().lastUnlockedLevel, state.user_model->last_level + 1);
        EXPECT_EQ(player().isHardTutorialCompleted, state.user_model->hard_tutor_complete == 1);
        EXPECT_EQ(player().socialId, state.user_model->facebook_id);
        EXPECT_EQ(app().rewardModel.playerRewardsList.size(), state.user_tutorial_rewards->size());
        for (const auto& level : *state.user_level)
            EXPECT_EQ(app().levelModel.getLevelScore(level.level_id), level.score);
        for (const auto& tutorial : *state.user_tutorial)
            EXPECT_TRUE(app().tutorialModel.hasTutorialCompleted(tutorial.tutorial_id));
        for (const auto& item : *state.user_powerup) {
            const PowerUpType type = DomainTypeConverter::getPowerUpTypeById(app().constantsData, item.powerup_id);
            EXPECT_EQ(owned(type), item.count);
            EXPECT_EQ(int(app().powerUpModel.getPowerUpStatus(type)), item.status);
        }
        for (const auto& item : *state.user_booster) {
            const BoosterType type = app().boosterModel.getBoosterConfigurationById(item.static_booster_id)->type;
            EXPECT_EQ(app().boosterModel.getUserBoosterByType(type)->count, item.count);
        }
    }

    template <class Operation, class... Arguments>
    void step(const std::string& name, Operation operation, Arguments... arguments) {
        EXPECT_EQ(run(operation, arguments...), "complete") << name;
        noteSecrets();
        expectAgreement(name);
    }

    void pay(const std::string& productId) {
        context().purchaseService().purchaseItem(productId);
        EXPECT_EQ(headless().program().play(
                      "wait for StoreSheet \n tap Sheet/Panel/Pay \n wait for no StoreSheet \n wait 60"),
                  "");
        noteSecrets();
        expectAgreement(productId);
    }

    void noteSecrets() {
        for (const Line::Request& request : line.takeRequests())
            for (const char* name : {"auth_key", "security_key", "signed_data", "receipt", "hwid"})
                if (const std::string value = request.field(name); !value.empty()) secrets.insert(value.substr(0, 24));
    }

    const Purchase& forCoins(VirtualResourceType type) { return *app().purchaseModel.getPurchaseByType(type); }
    int offerFor(OfferCostType cost) {
        commands().loadOffers();
        settle();
        for (const auto& offer : app().offerModel.allOffers())
            if (offer->costType == cost) return offer->id;
        return 0;
    }

    std::set<std::string> secrets;
};

TEST_F(WholeGame, ModelsAndServerAgreeAfterEveryStep) {
    std::mutex lock;
    std::string log;
    const auto logging = platform::listenToLog([&](const platform::LogLine& entry) {
        const std::lock_guard held(lock);
        log += entry.text;
    });
    options.configure = [](BuildEnvironment& build) { build.testingConfiguration.isLogEnabled = true; };
    restart();

    ASSERT_EQ(run(&Do::loadApp), "complete");
    step("the login", &Do::connectAsGuest, nullptr);
    for (int level = 1; level <= 5; ++level) {
        winUpTo(level);
        expectAgreement("level " + std::to_string(level));
    }
    step("the reward", &Do::tutorialReceiveReward, app().rewardModel.playerRewardsList.at(0)->id);
    step("the schedule", &Do::getDailyBonuses);
    commands().showDailyBonus(app().dailyBonusModel.dailyBonus().value().id);
    step("the daily bonus", &Do::claimDailyBonus, app().dailyBonusModel.dailyBonus().value().id);
    EXPECT_EQ(player().coins, 370);

    pay("gemwend.coins.2");
    EXPECT_EQ(player().coins, 920);

    winUpTo(8);
    pay(app().offerModel.getOfferById(offerFor(OfferCostType::IAP))->product.value().storePackageId);
    EXPECT_EQ(player().coins, 1420);
    step("power-ups", &Do::internalPurchaseCommon, forCoins(VirtualResourceType::PowerupRemoveOne));
    commands().buyBoosterCommand(app().boosterModel.getUserBoosterByType(BoosterType::Line)->id);
    expectAgreement("boosters");
    for (int loss = 0; loss < 5; ++loss) {
        step("a start", &Do::startLevelCommand, 9, std::vector<int>());
        app().clientController.takeLife(true);
        step("a loss", &Do::loseLevel, 9, 0);
    }
    step("a video for a life", &Do::vadsExtraLiveAccept);
    step("an offer for coins", &Do::buyOfferWithPremiumCurrency, offerFor(OfferCostType::Premium));

    step("a start", &Do::startLevelCommand, 9,
         std::vector{app().boosterModel.getUserBoosterByType(BoosterType::Line)->id});
    step("the offer of a video", &Do::vadsExtraPowerUpActivation);
    step("a video for a power-up", &Do::vadsExtraPowerUpAccept);
    step("a power-up", &Do::levelConsumePowerUp, 9, PowerUpType::RemoveOne);
    step("moves", &Do::internalPurchaseCommon, forCoins(VirtualResourceType::Moves));
    step("a video for moves", &Do::vadsExtraMovesAccept);
    step("leaving", &Do::leaveLevel, 9, 3);
    step("a refill", &Do::internalPurchaseCommon, forCoins(VirtualResourceType::LifesRefill));
    step("the rating", &Do::setRateUs, RateUsChoice::Later);
    EXPECT_EQ(player().rateUsChoice, RateUsChoice::Later);

    step("a start", &Do::startLevelCommand, 9, std::vector<int>());
    step("a loss", &Do::loseLevel, 9, 0);
    ASSERT_EQ(connectAsFacebook(), "complete");
    step("the friends", &Do::getSocialData);
    step("a friend's gift", &Do::socialAcceptGift, app().giftsModel.incomingGifts.at(0).id);
    EXPECT_EQ(player().lifes, 5);

    const int coins = player().coins;
    restart();
    EXPECT_EQ(player().coins, coins);
    logIn();
    expectAgreement("a restart");

    std::lock_guard held(lock);
    EXPECT_THAT(log, HasSubstr("receipt=***"));
    EXPECT_GE(secrets.size(), 4u);
    for (const std::string& secret : secrets) EXPECT_EQ(log.find(secret), log.npos) << secret;
    EXPECT_EQ(log.find("purchaseToken"), log.npos);
}

// A player who tries again, on a line that loses every fourth request or reply, with a game that is killed now and
// then.
class BadLine : public WholeGame, public testing::WithParamInterface<int> {
protected:
    BadLine() {
        line.weather = [this] {
            const int roll = random.below(8);
            return roll == 0 ? Cut::Request : roll == 1 ? Cut::Reply : Cut::None;
        };
    }

    bool oneIn(int count) { return random.below(count) == 0; }

    template <class Operation, class... Arguments>
    bool tryTo(Operation operation, Arguments... arguments) {
        goOnline();
        const std::string report = run(operation, arguments...);
        EXPECT_THAT(report, testing::AnyOf("complete", "fail 0"));
        return report == "complete";
    }

    void comeBack() {
        restart();
        while (!tryTo(&Do::loadApp) || !tryTo(&Do::connectAsGuest, nullptr)) ASSERT_FALSE(HasFailure());
        EXPECT_GT(player().lastUnlockedLevel, won);
        for (int level : tutorials) EXPECT_TRUE(app().tutorialModel.hasTutorialCompleted(level)) << level;
    }

    void play(int level) {
        if (!tryTo(&Do::startLevelCommand, level, std::vector<int>())) return;
        if (app().tutorialModel.isTutorialLevelAndNotCompleted(level)) {
            app().powerUpModel.addToFreePowerUp(app().tutorialModel.getTutorialLevelPowerUp(level), 3);
            app().playerController.setTutorialCompleted(level);
            settle();
            tutorials.insert(level);
        }
        if (losses < 4 && oneIn(4)) {
            app().clientController.takeLife(true);
            ++losses;
            tryTo(&Do::loseLevel, level, 0);
        } else if (oneIn(8)) {  // killed while the record is under way
            goOnline();
            line.cut("level/record", oneIn(2) ? Cut::Request : Cut::Reply);
            commands().completeLevel(level, 500, 1, 2);
            comeBack();
        } else if (tryTo(&Do::completeLevel, level, 500, 1, 2)) {
            won = level;
        }
    }

    void collect() {
        for (const auto& reward : Rewards(app().rewardModel.playerRewardsList))
            tryTo(&Do::tutorialReceiveReward, reward->id);
        if (tryTo(&Do::getDailyBonuses) && app().dailyBonusModel.hasDailyBonus())
            tryTo(&Do::claimDailyBonus, app().dailyBonusModel.dailyBonus()->id);
    }

    platform::Rng random{std::uint64_t(GetParam())};
    int won = 0, losses = 0;
    std::set<int> tutorials;
};

TEST_P(BadLine, NothingWonIsLostAndNothingCountsTwice) {
    comeBack();
    while (player().lastUnlockedLevel < 10 && !HasFailure()) {
        play(player().lastUnlockedLevel);
        collect();
        EXPECT_LE(player().coins, 370);
        if (oneIn(5)) comeBack();
    }

    line.weather = nullptr;
    comeBack();
    collect();
    expectAgreement("the game");
    EXPECT_EQ(player().coins, 370);
    EXPECT_EQ(owned(PowerUpType::RemoveOne), 3);
    EXPECT_GE(player().lifes, 5 - losses);
    EXPECT_THAT(buffer(), IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Seeds, BadLine, testing::Range(1, 5));

}  // namespace
}  // namespace app
