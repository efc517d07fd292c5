#include <memory>
#include <tuple>
#include <vector>

#include "Core.h"
#include "tests/support/TimeZone.h"

namespace app {
namespace {

using namespace testing;
using namespace protocol;
using sample::Heard;
using sample::scored;

struct PlayerControllerTest : Core {
    PlayerController& controller = app.playerController;
    UserData state = sample::gameState();

    void login() { controller.setGameProgress(game.unixTime(), state); }
};

TEST_F(PlayerControllerTest, StaticDataBecomesLevelsTutorialsRewardsAndPurchases) {
    EXPECT_EQ(app.levelModel.getLocationNumber(5), 2);
    EXPECT_THAT(app.tutorialModel.tutorialLevels,
                ElementsAre(FieldsAre(101, 1, TutorialCategoryType::Hard, TutorialLevelType::General, IsNull(), _, 0),
                            FieldsAre(102, 2, TutorialCategoryType::Hard, TutorialLevelType::General, NotNull(), _, 0),
                            FieldsAre(106, 6, TutorialCategoryType::Soft, TutorialLevelType::Powerup, IsNull(),
                                      PowerUpType::SwapTwo, 3)));
    const auto& purchases = app.purchaseModel.internalPurchasesList();
    ASSERT_THAT(purchases, SizeIs(7));
    EXPECT_EQ(purchases[2]->product.tag, "purchase_powerup_swap_two");
    EXPECT_EQ(purchases[5]->product.id, "lifesRefillPurchase");
    EXPECT_EQ(purchases[6]->product.id, "movesPurchase");

    StaticData newer = sample::staticData();
    newer.rewards = {{.id = 1, .type = 1, .value = 40}, {.id = 2, .type = 99, .value = 1}};
    newer.social_rewards = {{.id = 7, .powerup = {{0, 7, 5, 2}, {0, 7, 1, 9}}}};
    app.staticModel.init(newer);
    app.staticController.applyData();

    using enum VirtualResourceType;
    auto gives = [](float amount, VirtualResourceType type) {
        return Pointee(Field(&Reward::resource, VirtualResource{amount, type}));
    };
    EXPECT_THAT(app.rewardModel.staticRewardsList, ElementsAre(gives(40, Coins), gives(1, None)));
    EXPECT_THAT(app.rewardModel.rewardsList, ElementsAre(gives(1, Lifes), gives(2, PowerupShuffle), gives(0, Coins),
                                                         gives(50, Coins), gives(3, PowerupSwapTwo)));
}

TEST_F(PlayerControllerTest, LevelsUnlockInTheOrderOfTheServersList) {
    using Levels = std::vector<UserLevelData>;
    Levels all;
    for (int level = 1; level <= 8; ++level) all.push_back(scored(level));
    const std::pair<List<UserLevelData>, int> cases[] = {
        {Levels{scored(2), scored(1), scored(3)}, 2},
        {Levels{scored(1), scored(99), scored(2), scored(3), scored(4, 0)}, 4},
        {std::nullopt, 4},
        {all, 8},
        {Levels(), 1},
    };
    for (const auto& [levels, unlocked] : cases) {
        controller.setLevelProgress(levels);
        EXPECT_EQ(stored().LastUnlockedLevel, unlocked);
        for (const Level& level : app.levelModel.getLevels()) EXPECT_EQ(level.isCurrent, level.number == unlocked);
    }
    EXPECT_FALSE(app.levelModel.getLevelResult(1));
}

TEST_F(PlayerControllerTest, ASecondLoginListsEveryRewardOnce) {
    state.user_tutorial_rewards = {{{61, 0, 101}, {62, 0, 102}, {63, 0, 999}}};
    state.social_rewards = {{{71, 0, 7}, {72, 0, 999}}};
    login();
    EXPECT_THAT(asked, ElementsAre("tutorial reward 61", "social reward 71", "social reward 72"));
    login();
    EXPECT_THAT(app.rewardModel.playerRewardsList,
                ElementsAre(Pointee(Field(&Reward::id, 7)), Pointee(Field(&Reward::id, 62))));
}

TEST_F(PlayerControllerTest, TheTutorialsRewardIsDueOnceItsLevelIsWon) {
    Heard checked(app.playerRewardCheckedSignal);
    state.user_tutorial_rewards = {{{62, 0, 102}}};
    state.social_rewards = {{{71, 0, 7}}};
    state.user_level = {{scored(1)}};
    login();
    controller.checkRewards();
    controller.setLevelProgress(std::vector{scored(1), scored(2)});
    controller.checkRewards();

    isReachable = false;
    controller.checkRewards();
    const auto reward = app.tutorialModel.getTutorialLevel(2)->reward;
    EXPECT_TRUE(controller.receiveReward(reward));
    controller.checkRewards();
    EXPECT_THAT(checked, ElementsAre(FieldsAre(false, nullptr), FieldsAre(true, reward), FieldsAre(true, reward),
                                     FieldsAre(false, nullptr)));
    EXPECT_EQ(stored().Coins, 350);

    Heard failed(app.rewardFailedSignal);
    EXPECT_FALSE(controller.receiveReward(nullptr));
    EXPECT_THAT(failed, SizeIs(1));
}

TEST_F(PlayerControllerTest, EachKindOfResourceGoesWhereItBelongs) {
    using enum VirtualResourceType;
    Heard moves(app.playerExtraMovesAddedSignal);
    app.clientController.removeLifes(4);
    for (VirtualResourceType type : {Coins, Lifes, Moves, PowerupRemoveLine, Cash, BoosterBomb, None})
        controller.addVirtualResource({2.9f, type});
    EXPECT_EQ(stored().Coins, 2);
    EXPECT_EQ(stored().Lives, 3);
    EXPECT_THAT(stored().PowerUps, HasSubstr(R"("Type":2,"Amount":2)"));
    EXPECT_THAT(moves, ElementsAre(FieldsAre(2)));
    controller.addVirtualResource({0, LifesRefill});
    EXPECT_EQ(stored().Lives, 5);
}

TEST_F(PlayerControllerTest, TheEndOfTheHardTutorialIsToldOnce) {
    EXPECT_FALSE(controller.isTutorialCompleted(TutorialCategoryType::Hard));
    for (int level : {1, 2, 2, 3}) controller.setTutorialCompleted(level);
    EXPECT_THAT(asked, ElementsAre("tutorial 101", "hard tutorial complete", "tutorial 102", "tutorial 102"));
    EXPECT_TRUE(app.tutorialModel.isHardTutorialComplete);
    EXPECT_FALSE(controller.isTutorialCompleted(TutorialCategoryType::Soft));
    EXPECT_FALSE(controller.checkTutorialArrowAfterLevel(2));
    app.levelModel.getLevel(2)->ensureResult().playedTimes = 1;
    EXPECT_TRUE(controller.checkTutorialArrowAfterLevel(2));
}

TEST_F(PlayerControllerTest, APowerUpsTutorialLeavesThePlayerWhatHeHasNotUsed) {
    controller.receiveTemporaryReward(app.rewardModel.getRewardByTypeAndActionType(
        VirtualResourceType::PowerupSwapTwo, RewardForActionType::PowerUpInSoftTutorial));
    app.powerUpModel.minusFreePowerUp(PowerUpType::SwapTwo, 1);
    controller.setTutorialCompleted(6);

    controller.loadLocalPlayer();
    EXPECT_EQ(app.powerUpModel.powerUps[PowerUpType::SwapTwo],
              (PowerUp{PowerUpStatus::Available, PowerUpType::SwapTwo, 2, 0}));
    EXPECT_TRUE(app.tutorialModel.hasTutorialCompleted(6));
}

TEST_F(PlayerControllerTest, StrangersGiftsShareOneAnonymousSender) {
    const auto owl = FriendsModel::createFriend("owl", "0wl", nullptr, nullptr);
    app.friendModel.addFriend(owl);
    auto from = [](int id, std::string sender) {
        return UserSocialGiftData{.id = id, .sender_user_model = UserProfileData{.facebook_id = sender}};
    };
    for (int load = 0; load < 2; ++load) controller.loadGifts(std::vector{from(1, "wolf"), {.id = 2}, from(3, "owl")});

    const auto anonymous = app.friendModel.friends[""];
    EXPECT_THAT(app.giftsModel.incomingGifts,
                ElementsAre(FieldsAre(3, owl, NotNull()), FieldsAre(1, anonymous, _), FieldsAre(2, anonymous, _)));
    EXPECT_TRUE(anonymous->isAnonymous && anonymous->photo);
    controller.loadGifts(std::nullopt);
    EXPECT_EQ(app.giftsModel.incomingGiftsCount(), 0);
}

TEST_F(PlayerControllerTest, WhoSaidLaterIsAskedTomorrowInAnyTimeZone) {
    using namespace std::chrono_literals;
    app.rateUsModel.setup();
    app.inGameModel.levelNumber = 9;
    app.inGameModel.levelResult = std::make_shared<LevelResult>(LevelResult{.amountStars = 3, .isNewRecord = true});
    for (const char* name : {"UTC+8", "UTC-13"}) {  // half past midnight, and half past nine in the evening
        TimeZone zone(name);
        controller.setGameResources(0, {.rate_accept = 3, .rate_accept_timestamp = game.unixTime()});
        EXPECT_FALSE(controller.isRateUsRequired()) << name;
        game.skip(24h);
        EXPECT_TRUE(controller.isRateUsRequired()) << name;
    }
}

}  // namespace
}  // namespace app
