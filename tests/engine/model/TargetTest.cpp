/*
 * Feeds points, elements and moves into targets built in memory or read from JSON, and checks
 * their counters, completion and progress. Counting and judging are separate steps: `incValue`
 * fills the counters, while `checkTarget` and `checkStars` settle the target and its stars
 * afterwards. `targetOf` prepares a target in the order the tests rely on, with the default score
 * counter ahead of the goals.
 */
#include <gtest/gtest.h>

#include "engine/model/Target.h"
#include "platform/data/Json.h"

namespace engine {
namespace {

TrSetting goal(TypeTrSetting type, int need) { return {.type = type, .needToCollected = need}; }

TrSetting collect(int color, TypeElement kind, int need) {
    return {.type = TypeTrSetting::ELEMENT, .component = TrComponent{color, kind}, .needToCollected = need};
}

// The default configuration puts the user score at index 0, so the given goals start at index 1.
// Progress is reset last, when all the goals are there.
Target targetOf(TypeTarget type, std::initializer_list<TrSetting> goals) {
    Target target{.type = type};
    target.defaultConfiguration();
    for (const TrSetting& setting : goals) target.configuration.push_back(setting);
    target.resetProgress();
    return target;
}

// The goal's counter stops at its need: 50 + 50 gives a score of 100 but only 80 collected. For a
// recipe the points reach the score alone, and `incValue` returns false.
TEST(Target, CountsAPointForTheScoreGoalOnlyWhereTheScoreIsTheGoal) {
    Target score = targetOf(TypeTarget::HIGHT_SCORE, {goal(TypeTrSetting::SCORE, 80)});
    EXPECT_TRUE(score.incValue(TypeTrSetting::USER_SCORE, 50));
    EXPECT_TRUE(score.incValue(TypeTrSetting::USER_SCORE, 50));
    EXPECT_EQ(score.score(), 100);
    EXPECT_EQ(score.configuration[1].collected, 80);
    score.checkTarget();
    EXPECT_TRUE(score.complete);

    Target recipe = targetOf(TypeTarget::RECIPE, {goal(TypeTrSetting::SCORE, 80)});
    EXPECT_FALSE(recipe.incValue(TypeTrSetting::USER_SCORE, 50));
    EXPECT_EQ(recipe.score(), 50);
    EXPECT_EQ(recipe.configuration[1].collected, 0);
}

// The first jewel fills the goal for one, the second goes to the goal for two. Progress is the
// mean of the goals, (1/1 + 1/2) / 2 = 0.75, not the share of all elements; the optional score
// counter has no part in it.
TEST(Target, PassesElementsOnToTheNextGoalOfTheirKind) {
    Target target =
        targetOf(TypeTarget::RECIPE, {collect(2, TypeElement::JEWEL, 1), collect(2, TypeElement::JEWEL, 2)});
    EXPECT_TRUE(target.incValue(2, TypeElement::JEWEL));
    EXPECT_TRUE(target.incValue(2, TypeElement::JEWEL));
    EXPECT_FALSE(target.incValue(3, TypeElement::JEWEL));
    EXPECT_TRUE(target.configuration[1].complete);
    EXPECT_EQ(target.configuration[2].collected, 1);
    EXPECT_DOUBLE_EQ(target.calculateProgress(), 0.75);
    target.checkTarget();
    EXPECT_FALSE(target.complete);

    EXPECT_TRUE(target.decValue(2, TypeElement::JEWEL)) << "only the open goal loses it";
    EXPECT_EQ(target.configuration[2].collected, 0);
}

// Such a goal accepts nothing, yet counts as full progress. A target without goals has a progress
// of 0 instead.
TEST(Target, AGoalThatNeedsNothingIsDone) {
    Target target = targetOf(TypeTarget::CLEAR_FLOOR, {goal(TypeTrSetting::FLOOR, 0)});
    EXPECT_FALSE(target.incValue(TypeTrSetting::FLOOR, 1));
    target.checkTarget();
    EXPECT_TRUE(target.complete);
    EXPECT_DOUBLE_EQ(target.calculateProgress(), 1);
    EXPECT_DOUBLE_EQ(targetOf(TypeTarget::NONE, {}).calculateProgress(), 0);
}

// With 2000 points `checkStars` grants the second star, but `getStarsCount(2000)` counts only
// stars whose points are exceeded, here the first. A clone keeps the score but not the granted
// stars.
TEST(Target, AStarIsReachedWithItsPointsButAScoreMustPassThem) {
    Target target = targetOf(TypeTarget::NONE, {});
    target.stars = {{.numberPoints = 1000}, {.numberPoints = 2000}, {.numberPoints = 3000}};
    target.incValue(TypeTrSetting::USER_SCORE, 2000);
    target.checkStars();
    EXPECT_EQ(target.getStarsCount(), 2);
    EXPECT_EQ(target.getStarsCount(2000), 1);
    EXPECT_EQ(target.clone().getStarsCount(), 0);
    EXPECT_EQ(target.clone().score(), 2000);
}

// The one move is spent, and the second call finds none and returns false. Five extra moves
// against a base of 1 give 1 - 5 = -4 taken, and a large deduction stops at 0.
TEST(Target, MovesEndAtNone) {
    Target target = targetOf(TypeTarget::NONE, {});
    target.limitation = {.extraValue = 5, .baseValue = 1};
    target.resetProgress();
    EXPECT_TRUE(target.decLimitation());
    EXPECT_FALSE(target.decLimitation());
    target.addExtraValue();
    EXPECT_EQ(target.limitation.howMuchTake(), -4) << "bought moves turn it back";
    target.incLimitation(-20);
    EXPECT_EQ(target.limitation.howMuchLeft(), 0);
}

// Each `enjection` moves on to the next number of steps, and -1 means that none is left or that
// there is no schedule. The component is put into the target used up, so the 5 at the end comes
// from `resetProgress`.
TEST(Target, CollectablesEnterByTheirSchedule) {
    TrComponent component{.typeElement = TypeElement::GRAB, .stepsEjection = {{5, 12}}};
    EXPECT_EQ(component.getStepsEnjection(), 5);
    component.enjection();
    EXPECT_EQ(component.getStepsEnjection(), 12);
    component.enjection();
    EXPECT_EQ(component.getStepsEnjection(), -1);
    EXPECT_EQ(TrComponent().getStepsEnjection(), -1);

    Target target;
    target.configuration.push_back({.component = component});
    target.resetProgress();
    EXPECT_EQ(target.configuration.back().component->getStepsEnjection(), 5) << "the next try begins anew";
}

// `collected` comes before `needToCollected` here, so it can be limited only once both are known.
// Completion follows from the counts and not from the stored `false`; an optional counter is
// neither capped at its need nor completed.
TEST(Target, ReadsCountersWhateverTheOrderOfTheirKeys) {
    auto target = platform::fromJson<Target>(
        R"({"configuration":[{"collected":12,"complete":false,"needToCollected":10,"optional":false,"type":3},)"
        R"({"collected":-3,"needToCollected":10},{"collected":12,"needToCollected":10,"optional":true}],"limitation":{"currentValue":-1}})");
    EXPECT_EQ(target.configuration[0].collected, 10);
    EXPECT_TRUE(target.configuration[0].complete);
    EXPECT_EQ(target.configuration[1].collected, 0);
    EXPECT_EQ(target.configuration[2].collected, 12);
    EXPECT_FALSE(target.configuration[2].complete);
    EXPECT_EQ(target.limitation.currentValue, 0);
    EXPECT_TRUE(target.limitation.optional);
}

// The text is compared whole, so the order of the keys counts too. The score counter appears
// twice, first in the configuration and again as `userScore`, and `leftOfCollected` is 9 - 0.
TEST(Target, IsWrittenWithWhatFollowsFromIt) {
    Target target = targetOf(TypeTarget::RECIPE, {collect(2, TypeElement::JEWEL, 9)});
    std::string setting =
        R"({"complete":false,"optional":true,"type":1,"component":null,"needToCollected":0,"collected":0,"leftOfCollected":0})";
    EXPECT_EQ(
        platform::toJson(target),
        R"({"complete":false,"type":2,"limitation":{"type":0,"optional":true,"extraValue":0,"baseValue":0,)"
        R"("currentValue":0,"howMuchLeft":0,"howMuchTake":0},"stars":[],"configuration":[)" +
            setting +
            R"(,{"complete":false,"optional":false,"type":4,"component":{"colorCmp":2,"typeElement":1,)"
            R"("stepsEjection":null,"color":0},"needToCollected":9,"collected":0,"leftOfCollected":9}],"userScore":)" +
            setting + "}");
}

}  // namespace
}  // namespace engine
