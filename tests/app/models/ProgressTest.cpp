#include <chrono>
#include <limits>
#include <tuple>
#include <vector>

#include "Models.h"
#include "tests/support/TimeZone.h"

namespace app {
namespace {

using namespace testing;
using namespace std::chrono_literals;
using protocol::UserLevelData;

struct ProgressTest : Models {
    ProgressTest() { app.levelModel.locations = {{11, 1, {{1}, {2}}}, {12, 2, {}}, {13, 3, {{3}}}}; }
};

TEST_F(ProgressTest, StatisticsLeaveTheScoreAlone) {
    LevelModel& levels = app.levelModel;
    levels.updateLevelsResults(3, std::nullopt);
    EXPECT_FALSE(levels.getLevelResult(3));

    levels.updateLevelsResults(3,
                               std::vector<UserLevelData>{{.level_id = 3, .score = 9, .statistics = {{7, 4, 3, 1}}}});
    EXPECT_THAT(*levels.getLevelResult(3), FieldsAre(0, 0, 7, 4, 1, 3, false, false));
    EXPECT_FALSE(levels.isLevelComplete(3) || levels.isPlayingLevelFirstTime(3));

    levels.updateLevelsResults(3, std::vector{sample::scored(1)});
    EXPECT_TRUE(levels.isPlayingLevelFirstTime(3));
    EXPECT_EQ(levels.getLocationNumber(3), 3);
    EXPECT_EQ(levels.getLocationNumber(4), 0);
}

TEST_F(ProgressTest, TheCheatKeepsWhatWasWonAndGivesThreeStarsForTheRest) {
    app.levelModel.getLevel(1)->ensureResult() = {.amountStars = 1, .scores = 70};
    const auto progress = app.levelModel.createLevelsProgress(99, false);
    ASSERT_THAT(progress, SizeIs(3));
    EXPECT_THAT(progress[0], FieldsAre(0, "", 1, 1, 70, 0, 1, _));
    EXPECT_THAT(progress[2], FieldsAre(2, "", 3, 3, Gt(0), 0, 1, _));
    EXPECT_THAT(app.levelModel.createLevelsProgress(3, true), ElementsAre(FieldsAre(0, "", 1, 0, 0, 0, 0, _)));
}

TEST_F(ProgressTest, TheServersTutorialsReplaceTheStoredOnes) {
    using Items = std::vector<protocol::UserTutorialData>;
    TutorialModel& model = app.tutorialModel;
    model.tutorialLevels = {{101, 1}, {102, 2}, {103, 3}};
    app.sqlGameService.setTutorialCompleted(103, 3);
    model.setTutorialProgress(Items{{.tutorial_id = 9, .completion_state = 1},
                                    {.tutorial_id = 101, .completion_state = 1},
                                    {.tutorial_id = 102, .completion_state = 2}});
    model.setTutorialProgress(std::nullopt);
    EXPECT_THAT(model.getAllTutorialCompleted(), Optional(ElementsAre(FieldsAre(1))));
    EXPECT_TRUE(model.isTutorialLevelAndNotCompleted(2));
    EXPECT_FALSE(model.isTutorialLevelAndNotCompleted(1) || model.isTutorialLevelAndNotCompleted(4));

    model.setTutorialProgress(Items());
    EXPECT_FALSE(model.getAllTutorialCompleted());
}

TEST_F(ProgressTest, RateUsIsAskedAfterAFineWinAndOnceADay) {
    using enum RateUsChoice;
    TimeZone zone("UTC-10");  // it is ten in the evening there
    app.rateUsModel.setup();
    const struct {
        int level, stars;
        bool isRecord;
        RateUsChoice choice;
        std::chrono::hours askedAgo;
        bool isAsked;
    } cases[] = {
        {12, 3, true, None, 0h, true},  {12, 2, true, None, 0h, false},   {12, 3, false, None, 0h, false},
        {13, 3, true, None, 0h, false}, {20, 3, true, None, 0h, true},    {9, 3, true, Later, 21h, false},
        {9, 3, true, Later, 23h, true}, {9, 3, true, Accept, 99h, false}, {9, 3, true, Reject, 99h, false},
    };
    for (const auto& c : cases) {
        const LevelResult result{.amountStars = c.stars, .isNewRecord = c.isRecord};
        EXPECT_EQ(app.rateUsModel.checkRateUs(c.level, &result, c.choice, now * 1000 - c.askedAgo / 1ms), c.isAsked)
            << "case " << &c - cases;
    }
    EXPECT_FALSE(app.rateUsModel.checkRateUs(12, nullptr, None, 0));
    EXPECT_TRUE(app.rateUsModel.checkRateUsShowingDate(std::numeric_limits<std::int64_t>::min()));
}

TEST_F(ProgressTest, TheServersClockGoesOnWithTheDevices) {
    EXPECT_GT(app.serverModel.getServerTime(), now * 30);
    app.serverModel.setServerTime(1000);
    setTime(now + 30);
    app.serverModel.setServerTime(0);
    EXPECT_EQ(app.serverModel.getServerTime(), 1030);
}

TEST_F(ProgressTest, ATipIsNotGivenTwiceInARow) {
    EXPECT_FALSE(app.tipsModel.getRandomTip(true));
    app.tipsModel.setup();
    const TipsModel::Tip* last = nullptr;
    for (int draw = 0; draw < 100; ++draw) {
        const TipsModel::Tip* tip = app.tipsModel.getRandomTip(true);
        ASSERT_NE(tip, last);
        last = tip;
    }
}

}  // namespace
}  // namespace app
