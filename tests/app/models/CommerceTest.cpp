#include <chrono>
#include <climits>
#include <tuple>
#include <vector>

#include "Models.h"
#include "platform/render/Pictures.h"

namespace app {
namespace {

using namespace testing;
using namespace std::chrono_literals;
using namespace protocol;
using sample::Heard;

struct CommerceTest : Models {
    CommerceTest() {
        const StaticData data = sample::staticData();
        app.purchaseModel.applyStaticInternalPurchases(data.powerups);
        app.purchaseModel.applyStaticProducts(data.products);
        app.shopModel.applyShopItemsData(data.shop);
    }

    // For the lobby, and lasts a minute.
    static UserOfferData offer(int id, std::int64_t activatedAgo, std::string iconUrl = {}) {
        const OfferData data{.type = 2,
                             .icon_url = iconUrl,
                             .display_type = 2,
                             .duration = 60,
                             .duration_type = 2,
                             .bundle = {.id = 1, .bundle_content = {{1, 1, ResourceType(77), 5}}}};
        return {id, 0, 1, now - activatedAgo, data};
    }

    // Of a schedule of 30 days, of which all before `day` are received.
    static DailyBonusesResponse bonuses(int day) {
        DailyBonusesResponse response{.next_date_daily_bonus = now + 7200, .current_schedule_bonus_number = day};
        auto& schedule = response.current_schedule.emplace(DailyBonusScheduleData{.id = 3});
        auto& received = response.received_current_schedule_bonuses.emplace();
        for (int number = 1; number <= 30; ++number) {
            schedule.daily_bonuses.push_back({100 + number, number, 1});
            if (number < day) received.push_back({.id = number, .daily_bonus = schedule.daily_bonuses.back()});
        }
        return response;
    }
};

TEST_F(CommerceTest, APurchaseWithCoinsWaitsWhileThePlayerIsInTheShop) {
    PurchaseModel& model = app.purchaseModel;
    const auto moves = model.getPurchaseByType(VirtualResourceType::Moves);
    const auto pack = app.shopModel.shopProducts.at(0).purchase;
    for (const auto& purchase : {moves, moves, std::shared_ptr<Purchase>(), moves, pack, moves})
        model.setCurrentPurchase(purchase);
    EXPECT_THAT(model.previousInternalPurchases(), ElementsAre(moves));
    EXPECT_EQ(model.popPreviousInternalPurchase(), moves);
    EXPECT_FALSE(model.popPreviousInternalPurchase());
}

TEST_F(CommerceTest, APackGetsItsIdAndPriceFromTheStore) {
    EXPECT_FALSE(app.shopModel.isShopProduct("") || app.shopModel.isShopProduct("coins.1"));
    app.shopModel.updateModelWithStoreData(21, "coins.1", "$0.99", 0.99f, "$");
    const auto pack = app.purchaseModel.getShopPurchaseById("coins.1");
    ASSERT_TRUE(pack);
    EXPECT_THAT(pack->product, FieldsAre("coins.1", _, FieldsAre(110, VirtualResourceType::Coins), 100, 10, 10));
    EXPECT_THAT(pack->price, FieldsAre(0.99f, VirtualResourceType::Cash, "$", "", "$0.99"));

    EXPECT_THAT(app.purchaseModel.getPurchaseByID("coins.1"), AllOf(NotNull(), Ne(pack)));
    EXPECT_EQ(app.purchaseModel.getPurchaseByID("movesPurchase")->price.price, 70);
    app.constantsData.movesRestoreCost = 80;
    app.purchaseModel.applyStaticInternalPurchases({});
    EXPECT_EQ(app.purchaseModel.getPurchaseByID("movesPurchase")->price.price, 80) << "new data has come";
}

TEST_F(CommerceTest, AnOfferShowsOnceItsPictureIsThereAndKeepsIt) {
    OffersModel& model = app.offerModel;
    const std::vector offers{offer(1, 20), offer(2, 10, "icon"), UserOfferData{.id = 3, .status = 1}};
    model.applyOfferData(offers);
    EXPECT_THAT(model.allOffers(), SizeIs(2));
    EXPECT_THAT(model.getActiveOffers(OfferDisplayType::Lobby), ElementsAre(model.getOfferById(1)));
    EXPECT_EQ(model.getOfferById(1)->bundle.bundleContent.at(0).resource, (VirtualResource{5}));

    const platform::Picture icon;
    model.getOfferById(2)->iconTexture = &icon;
    model.applyOfferData(offers);
    EXPECT_THAT(model.getActiveOffers(OfferDisplayType::Lobby),
                ElementsAre(model.getOfferById(2), model.getOfferById(1)));
    EXPECT_THAT(model.getActiveOffers(OfferDisplayType::Shop), IsEmpty());

    const auto triggered = model.addNewOfferToShow(offer(4, 0));
    EXPECT_FALSE(model.addNewOfferToShow(offer(1, 0)));
    EXPECT_THAT(model.offerToShow, AllOf(NotNull(), triggered));
}

TEST_F(CommerceTest, AnOfferTicksAndExpiresOnce) {
    OffersModel& model = app.offerModel;
    UserOfferData endless = offer(3, 100), far = offer(4, 0);
    endless.offer.type = 1;  // fixed, without dates
    far.activation_time = LLONG_MAX;
    model.applyOfferData(std::vector{offer(1, 100), offer(2, 45), endless, far});
    Heard ticked(app.offerTimerTickedSignal);
    Heard expired(app.offerStatusChangedSignal);
    model.updateTimer();
    EXPECT_THAT(ticked, ElementsAre(FieldsAre(model.getOfferById(2), 15s), FieldsAre(_, Gt(TimeSpan(1000h)))));
    model.updateTimer();
    EXPECT_THAT(expired, ElementsAre(FieldsAre(model.getOfferById(1))));

    setTime(now + 15);
    auto reloading = app.offerStatusChangedSignal.connect([&](const auto&) { model.applyOfferData(std::nullopt); });
    model.updateTimer();
    EXPECT_THAT(expired, SizeIs(2));
}

TEST_F(CommerceTest, ALoginKeepsTheStatusOfTheLifeVideoButNotOfThePowerUps) {
    AdsModel& ads = app.adsModel;
    ads.updateLivesAdsData(2, now);
    ads.updatePowerUpAdsData(2, PowerUpType::Shuffle, now);
    ads.initLivesAdsData(-1, now);
    ads.initPowerUpAdsData(-1, PowerUpType::None, LLONG_MAX);
    EXPECT_TRUE(ads.isLifesAdsAvailable());
    EXPECT_EQ(ads.lifeAdsAvailableTime(), now + 600);
    EXPECT_FALSE(ads.isPowerUpAdsAvailable());
}

TEST_F(CommerceTest, TheScheduleIsCutToItsWeek) {
    const DailyBonusModel& model = app.dailyBonusModel;
    for (auto [day, dayOfWeek, first, count, received] : {std::tuple(0, 0, 1, 7, 0),
                                                          {5, 5, 1, 7, 4},
                                                          {7, 7, 1, 7, 6},
                                                          {10, 3, 8, 7, 2},
                                                          {14, 7, 8, 7, 6},
                                                          {29, 1, 29, 2, 0},
                                                          {-9, 0, 0, 0, 0},
                                                          {INT_MIN, 0, 0, 0, 0},
                                                          {INT_MAX, 1, 0, 0, 0}}) {
        SCOPED_TRACE(day);
        app.dailyBonusModel.apply(bonuses(day));
        EXPECT_EQ(model.currentDay(), dayOfWeek);
        EXPECT_THAT(model.receivedDailyBonuses(), SizeIs(received));
        ASSERT_EQ(std::ssize(model.scheduledDailyBonuses()), count);
        if (count == 0) continue;
        EXPECT_THAT(model.scheduledDailyBonuses()[0], FieldsAre(3, 100 + first, first, _, _, _, _, IsEmpty()));
    }
}

TEST_F(CommerceTest, TheNextBonusComesADaySoonerOnAClockThatLags) {
    DailyBonusModel& model = app.dailyBonusModel;
    DailyBonusesResponse response = bonuses(2);
    response.available_daily_bonus = UserDailyBonusData{.id = 5};  // without its day
    model.apply(response);
    EXPECT_FALSE(model.hasDailyBonus());
    EXPECT_EQ(model.getNextDailyBonusTime(), 2h);

    response.received_current_schedule_bonuses->back().created_at = now + 1800;
    response.available_daily_bonus->daily_bonus.number = 2;
    model.apply(response);
    EXPECT_EQ(model.getNextDailyBonusTime(), 2h - 24h);

    model.apply(DailyBonusesResponse());
    EXPECT_TRUE(model.hasSchedule() && model.hasDailyBonusToShow());
    model.apply(ClaimDailyBonusResponse());
    EXPECT_FALSE(model.hasSchedule() || model.hasDailyBonus());
}

}  // namespace
}  // namespace app
