#include "Editing.h"

namespace tools {
namespace {

using namespace engine;
using testing::ElementsAre;

class RuleEditors : public Editing {
protected:
    RuleEditors() { goal.updateViewInfo(); }

    std::vector<int> goalColors() const {
        std::vector<int> colors;
        for (std::size_t row = 0; row < goal.numberRows(); ++row) colors.push_back(goal.row(row).component->color);
        return colors;
    }
    void addStep(const char* move) {
        balance.actionChangeNumberStep(move);
        balance.actionAddedConfig();
    }

    BalanceController& balance = creator.balancController;
    TutorialConstructor& tutorial = creator.tutorial;
};

TEST_F(RuleEditors, AKindOfGoalComesBackAsItWasLeftUntilANewLevel) {
    goal.changeTypeTarget(TypeTarget::HIGHT_SCORE);
    goal.changeValueHightScore("1500");
    goal.changeTypeTarget(TypeTarget::RECIPE);
    for (int color : {2, 3}) goal.addRecipeComponent(color, TypeElement::JEWEL);
    goal.changeTypeTarget(TypeTarget::HIGHT_SCORE);
    EXPECT_EQ(goal.amount(TypeTrSetting::SCORE), 1500);
    goal.changeTypeTarget(TypeTarget::RECIPE);
    EXPECT_EQ(level.levelTarget.configuration[0].type, TypeTrSetting::USER_SCORE);
    EXPECT_THAT(goalColors(), ElementsAre(1, 2, 3));
    goal.removeRecipeComponent(1);
    EXPECT_THAT(goalColors(), ElementsAre(1, 3));

    creator.createLevelConfig(0, {3, 3});
    goal.updateViewInfo();
    goal.changeTypeTarget(TypeTarget::HIGHT_SCORE);
    EXPECT_EQ(goal.amount(TypeTrSetting::SCORE), 0);
}

TEST_F(RuleEditors, OnlyJewelsChangeTheirColourAndGoalsHaveALimit) {
    goal.changeTypeTarget(TypeTarget::RECIPE);
    goal.addRecipeComponent(6, TypeElement::JEWEL);
    goal.addRecipeComponent(7, TypeElement::JEWEL);
    while (goal.numberRows() < 7) goal.addRecipeComponent(0, TypeElement::STONE);
    EXPECT_REFUSED(goal.addRecipeComponent(1, TypeElement::JEWEL), "7 goals at most");
    for (std::size_t row : {0u, 1u}) goal.changeColor(row);
    for (std::size_t row : {2u, 3u}) EXPECT_REFUSED(goal.changeColor(row), "Only a goal of jewels");
    EXPECT_THAT(goalColors(), ElementsAre(2, 1, 7, 0, 0, 0, 0));
    for (const char* amount : {"-1", "99999999999", "1.5", ""})
        EXPECT_REFUSED(goal.changeNeedToCollect(0, amount), "refused");
}

TEST_F(RuleEditors, EjectionStepsAreReadUpToWhatIsNoNumber) {
    goal.changeTypeTarget(TypeTarget::RECIPE_SPECIAL);
    for (auto [typed, stored] : {std::pair{"", ""}, {"4,,9", "4"}, {" 3, 7,12", "3,7,12"}}) {
        goal.updateStepInjection(0, typed);
        EXPECT_EQ(goal.stepInjects(0), stored);
        EXPECT_TRUE(goal.row(0).component->stepsEjection);
    }
    std::string tooMany = "1";
    for (int step = 0; step < 32; ++step) tooMany += ",1";
    for (const std::string& typed : {tooMany, std::string("1,-2"), std::string("1,40000")})
        EXPECT_NE(refusalOf([&] { goal.updateStepInjection(0, typed); }), "") << typed;
    goal.changeStepInjection(2, "");
    EXPECT_EQ(goal.stepInjects(0), "3,7,0");
}

TEST_F(RuleEditors, AFreshStepSharesTheTilesOutAmongTheColours) {
    creator.createLevelConfig(0, {9, 9});
    for (int color : {6, 7}) balance.actionCheckColor(color, false);
    balance.actionCreateConfig();
    EXPECT_THAT(balance.currConfig().colourBalance, testing::Each(17));
    balance.actionChangeColorBalance(1, "20");
    EXPECT_EQ(balance.leftElements(), "Left Elements : -3");

    for (int color : {2, 3, 4, 5}) balance.actionCheckColor(color, false);
    EXPECT_REFUSED(balance.actionCheckColor(1, false), "The last colour");
    LevelConfig opened = level;
    opened.paletteConfig.activeColors = {};
    creator.setLevelConfig(opened, "");
    EXPECT_THAT(balance.currConfig().colourBalance, testing::Each(0));
}

TEST_F(RuleEditors, TheLevelsOwnStepsAreEdited) {
    for (const char* move : {"3", "3", "5"}) addStep(move);
    balance.actionChangeNumberMatches("9");
    EXPECT_EQ(balance.entries()[2].numberMatches, 0) << "what was added is a copy";

    balance.actionViewConfig(2);
    balance.actionRemoveBalanceItem(1);
    balance.actionChangeType();
    ASSERT_EQ(level.seedConfig.balancing.size(), 1u);
    EXPECT_EQ(level.seedConfig.balancing[0].type, TuningStepType::CHECK_POINT);

    creator.setLevelConfig(level, "");
    balance.actionChangeNumberMatches("4");
    EXPECT_EQ(level.seedConfig.balancing[0].numberMatches, 4) << "after a load the first is the current one";
    balance.actionRemoveBalanceItem(0);
    EXPECT_FALSE(balance.currentEntry());
}

TEST_F(RuleEditors, ATutorialStepGoesRoundItsKindsAndPowerUps) {
    tutorial.actionCreateConfig();
    const SGTutorialConfig& step = tutorial.getConfig()[0];
    tutorial.actionChangeTypeTutorial(0);
    EXPECT_EQ(step.type, TypeTutorial::POWER_UP_BUY);
    for (const char* text : {"Shuffle", "Remove One", "Line", "Swap", "Area 3 at 3x3", "Shuffle"}) {
        EXPECT_EQ(TutorialConstructor::converPowerUp(step.activePowerUp), text);
        tutorial.actionChangeTypePowerUp(0);
    }
    for (int press = 0; press < 6; ++press) tutorial.actionChangeTypeTutorial(0);
    EXPECT_EQ(step, SGTutorialConfig{.type = TypeTutorial::MATCH_SET});

    tutorial.loadConfig({{.type = TypeTutorial::HINT, .activePowerUp = TypePower::POWER_UP_SWAP},
                         {.type = TypeTutorial::POWER_UP_SET, .activePowerUp = TypePower::POWER_UP_SWAP}});
    EXPECT_EQ(tutorial.getConfig()[0].activePowerUp, TypePower::NO_POWER);
    EXPECT_EQ(tutorial.getConfig()[1].activePowerUp, TypePower::POWER_UP_SWAP);
}

TEST_F(RuleEditors, ThePickerStaysWithItsStep) {
    for (int step = 0; step < 2; ++step) tutorial.actionCreateConfig();
    tutorial.actionSelectItems(1, &SGTutorialConfig::inputPosition);
    tutorial.actionRemoveConfig(0);
    for (PVector2 cell : {PVector2{0, 1}, {2, 3}, {1, 1}, {2, 3}}) tutorial.actionOnClickItem(cell);
    EXPECT_THAT(tutorial.getConfig()[0].inputPosition, ElementsAre(PVector2{0, 1}, PVector2{1, 1}));
    tutorial.actionRemoveConfig(0);
    EXPECT_REFUSED(tutorial.actionOnClickItem({}), "First choose");
}

}  // namespace
}  // namespace tools
