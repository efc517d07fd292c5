#include <climits>
#include <tuple>
#include <vector>

#include "Models.h"
#include "app/models/DomainTypeConverter.h"

namespace app {
namespace {

using namespace testing;
using enum PowerUpType;
using sample::Heard;
using PowerUpList = std::vector<protocol::UserPowerUpData>;
using BoosterList = std::vector<protocol::UserBoosterData>;
using BelongingsTest = Models;

TEST_F(BelongingsTest, LivesStayBetweenNoneAndFive) {
    for (auto [before, added, isAdded, after] :
         {std::tuple(4, 3, true, 5), {5, 3, false, 5}, {6, 3, true, 5}, {1, 2, true, 3}, {1, INT_MAX, true, 5}}) {
        app.player().lifes = before;
        EXPECT_EQ(app.playerModel.addLifes(added), isAdded) << before << " + " << added;
        EXPECT_EQ(app.player().lifes, after) << before << " + " << added;
    }
    app.player().lifes = 1;
    EXPECT_TRUE(app.playerModel.removeLife());
    EXPECT_FALSE(app.playerModel.removeLife());
}

TEST_F(BelongingsTest, CoinsAreSpentOnlyIfTheyAreThere) {
    Heard coins(app.playerCoinsChangedSignal);
    app.playerModel.addCoins(10);
    EXPECT_FALSE(app.playerModel.spendCoins(11));
    EXPECT_TRUE(app.playerModel.spendCoins(10));
    app.playerModel.addCoins(INT_MAX);
    app.playerModel.addCoins(1);
    EXPECT_THAT(coins, ElementsAre(FieldsAre(10), FieldsAre(0), FieldsAre(INT_MAX), FieldsAre(INT_MAX)));
}

TEST_F(BelongingsTest, LentPowerUpsCountTwiceBetweenTransferAndReset) {
    PowerUpModel& model = app.powerUpModel;
    Heard lent(app.playerFreePowerupChangedSignal);
    model.addTemporaryPowerUp(VirtualResourceType::Coins, 3);
    model.addTemporaryPowerUp(VirtualResourceType::PowerupSwapTwo, 4);
    EXPECT_THAT(lent, ElementsAre(FieldsAre(SwapTwo, 0, 4)));
    EXPECT_FALSE(model.spendPowerUp(SwapTwo, 1));
    EXPECT_TRUE(model.minusFreePowerUp(SwapTwo, 1));

    model.addPowerUp(SwapTwo, 2);
    model.transferFreeToPermanentPowerUp(SwapTwo);
    EXPECT_EQ(model.getPowerUpFullAmount(SwapTwo), 8);
    model.resetFreePowerUps();

    Heard changed(app.playerPowerupChangedSignal);
    EXPECT_TRUE(model.spendPowerUp(SwapTwo, 1));
    EXPECT_THAT(changed, ElementsAre(FieldsAre(SwapTwo, 4)));
    EXPECT_THAT(app.sqlGameService.getPlayer()->PowerUps, HasSubstr(R"("Type":3,"Amount":4)"));
}

TEST_F(BelongingsTest, TheServersPowerUpsLockWhatTheyDontList) {
    PowerUpModel& model = app.powerUpModel;
    model.setUserPowerUps(PowerUpList{{.powerup_id = 5, .count = 9, .status = 2}});
    Heard allowed(app.playerPowerupAllowedSignal);
    Heard changed(app.playerPowerupChangedSignal);
    model.setUserPowerUps(PowerUpList{{.powerup_id = 99, .count = 1, .status = 2},
                                      {.powerup_id = 1, .count = 2, .status = 2},
                                      {.powerup_id = 2, .count = 3, .status = 17}});
    EXPECT_THAT(allowed, ElementsAre(FieldsAre(RemoveOne, false), _, _, _, FieldsAre(Shuffle, false),
                                     FieldsAre(RemoveOne, true), FieldsAre(RemoveLine, false)));
    EXPECT_THAT(changed, ElementsAre(FieldsAre(RemoveOne, 2), FieldsAre(RemoveLine, 3), _, _, FieldsAre(Shuffle, 0)));

    model.powerUps.clear();
    ASSERT_TRUE(app.storageService.loadPlayer());
    EXPECT_THAT(entries(model.powerUps), SizeIs(5));
    EXPECT_EQ(model.powerUps[RemoveOne], (PowerUp{PowerUpStatus::Available, RemoveOne, 2}));
    EXPECT_EQ(model.powerUps[RemoveLine], (PowerUp{PowerUpStatus::None, RemoveLine, 3}));
    EXPECT_EQ(model.powerUps[Shuffle], (PowerUp{PowerUpStatus::Locked, Shuffle, 0}));
}

TEST_F(BelongingsTest, AnAbsentListOfAmountsIsNotAnEmptyOne) {
    PowerUpModel& model = app.powerUpModel;
    model.setPowerUpStatus(RemoveOne, PowerUpStatus::Available);
    Heard changed(app.playerPowerupChangedSignal);
    model.setPowerUpsLiteWithSignal(PowerUpList{{.powerup_id = 1, .count = 2}});
    model.setPowerUpsLite(std::nullopt);
    EXPECT_EQ(model.getPowerUpAmount(RemoveOne), 2);
    model.setPowerUpsLite(PowerUpList());
    EXPECT_TRUE(model.hasNoPowerUp(RemoveOne) && model.isAllowedPowerUp(RemoveOne));
    EXPECT_THAT(changed, ElementsAre(FieldsAre(RemoveOne, 2)));
}

TEST_F(BelongingsTest, BoostersAreFiledUnderTheirTypes) {
    BoosterModel& model = app.boosterModel;
    model.setBoostersConfiguration(sample::staticData().boosters);
    const BoosterList bomb{{1, 0, 32, protocol::BoosterStatus::Available, 3}};
    model.setUserBoosters(BoosterList{{2, 0, 31, {}, 1}, {3, 0, 99, {}, 1}, {4, 0, 31, {}, 6}}, bomb);
    EXPECT_THAT(entries(model.getUserBoosters()), ElementsAre(Pair(BoosterType::Line, FieldsAre(4, _, 6, false))));

    model.setUserBoosters(BoosterList());
    EXPECT_THAT(entries(model.getUserBoosters()), IsEmpty());
    EXPECT_THAT(entries(model.getUnlockedBoosters()), ElementsAre(Pair(BoosterType::Bomb, FieldsAre(1, _, 3, true))));
    model.setUserBoosters(bomb);
    EXPECT_THAT(entries(model.getUnlockedBoosters()), IsEmpty());
}

TEST_F(BelongingsTest, EveryPowerUpFindsItsWayBackThroughEveryNumbering) {
    using namespace DomainTypeConverter;
    for (PowerUpType type : powerUpTypes) {
        const VirtualResourceType resource = getPowerupPurchaseType(type);
        EXPECT_EQ(int(resource), int(type) + 25);
        EXPECT_EQ(convertServerToClientResource(protocol::ResourceType(int(type) + 5)), resource);
        EXPECT_EQ(getPowerupType(getPowerupType(type)), type);
        EXPECT_EQ(getPowerUpTypeById(app.constantsData, getPowerUpIdByResourceType(app.constantsData, resource)), type);
    }
    EXPECT_EQ(getPowerUpType(level::CoreInputType::PowerupRemove3Group3x3), Remove3Area3x3);
    EXPECT_EQ(getPowerupType(engine::TypePower::POWER_UP_LINE_HOR), None);
    EXPECT_EQ(getPowerUpIdByType(app.constantsData, None), 0);
    EXPECT_EQ(convertServerToClientResource(protocol::ResourceType(14)), VirtualResourceType::None);

    // Before the static data the first comparison wins.
    EXPECT_EQ(getPowerUpTypeById({}, 0), RemoveOne);
    EXPECT_EQ(getRateUsChoiceType({}, 0), RateUsChoice::Accept);
}

TEST(GoalTest, AGoalHasThePictureOfWhatIsShown) {
    using enum engine::TypeElement;
    for (auto [element, shown, picture] : {std::tuple(JEWEL, 4, GoalElementType::PinkElement),
                                           {JEWEL, 7, GoalElementType::None},
                                           {GRAB, 0, GoalElementType::BottomRowElement},
                                           {GRAB_3, 0, GoalElementType::BottomRowElement},
                                           {STOPPER, 0, GoalElementType::Stopper},
                                           {GAG, 0, GoalElementType::None}})
        EXPECT_EQ(DomainTypeConverter::getGoalElementType({.colorCmp = 1, .typeElement = element, .color = shown}),
                  picture);
}

}  // namespace
}  // namespace app
