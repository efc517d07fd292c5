#include "PlayedLevel.h"

namespace level {
namespace {

using engine::TypeTutorial;

struct Tutorial : PlayedLevel {
    // Two steps: the move, and a word about it.
    void start(int step,
               std::vector<engine::SGTutorialConfig> steps = {
                   {.type = TypeTutorial::MATCH_SET, .inputPosition = {{2, 3}, {1, 3}}, .backlightPosition = {{0, 0}}},
                   {.type = TypeTutorial::HINT}}) {
        initialize(". . . . . .\n. B B . . .\n. . . B . .\n. . . . . .\n");
        engine::CoreConfigurator& configurator = *payload.coreSettings.coreConfigurator;
        configurator.core().loadTutorialConfig(std::move(steps));
        configurator.setTutorialMode(true);
        game.initialize(payload);
        EventSignalScope& events = context.events;
        hear(events.tutorialStartedSignal, "tutorial started");
        hear(events.tutorialEndedSignal, "tutorial ended");
        hear(events.tutorialStepStartedSignal, "step started");
        hear(events.tutorialStepEndedSignal, "step ended");
        connections.push_back(events.playerTurnStartedSignal.connect([this, step](int turn, bool) {
            if (turn == 1) game.startTutorial(step);
        }));
        game.start(0);
        while (!context.models.gameState.isPlayersMove() && frame < 1000) tick();
    }
};

TEST_F(Tutorial, LeadsThroughItsSteps) {
    start(0);
    EXPECT_EQ(Heard(heard.end() - 3, heard.end()),
              (Heard{"turn started 1 no", "tutorial started 1", "step started 1 yes"}));
    EXPECT_EQ(presentation.highlights.size(), 2u);

    heard.clear();
    swap({0, 0}, {0, 1});
    EXPECT_TRUE(heard.empty()) << "another move";
    swap({2, 3}, {1, 3});
    tick();
    EXPECT_EQ(std::ranges::count(heard, "step ended 1 no"), 1);
    EXPECT_EQ(std::ranges::count(heard, "turn ended 1 yes"), 1);
    while (context.models.playerActivity.turnNumber < 2 && frame < 10000) tick();
    EXPECT_EQ(heard.back(), "step started 2 no");

    heard.clear();
    game.changeTutorialStep();
    game.changeTutorialStep();
    EXPECT_EQ(heard, (Heard{"step ended 2 yes", "tutorial ended 2"}));
    EXPECT_TRUE(context.core.loop().isInputable({0, 0})) << "the player is free";
}

TEST_F(Tutorial, TheFirstCellForThePawIsSeenToBeChosen) {
    const engine::TypePower paw = engine::TypePower::POWER_UP_SWAP;
    start(0, {{.type = TypeTutorial::POWER_UP_ENABLE, .activePowerUp = paw},
              {.type = TypeTutorial::POWER_UP_SET, .activePowerUp = paw, .inputPosition = {{0, 0}, {3, 5}}}});
    game.togglePowerUp(paw);
    game.changeTutorialStep();
    EXPECT_EQ(presentation.highlights.size(), 2u);
    tap({3, 5});
    EXPECT_EQ(presentation.highlights.size(), 1u);
    tap({0, 0});
    EXPECT_EQ(presentation.highlights.size(), 2u);
}

TEST_F(Tutorial, HintsComeAgainAfterAWhile) {
    payload.tutorialHintsSettings = {.isEnabled = true, .lastActivityDelay = 5, .intervalTime = 3};
    start(0);
    const double began = context.time();
    std::vector<double> hints;
    connections.push_back(context.events.taskStartingSignal.connect([&](TaskBase& task) {
        if (task.label() == EntityLabels::TutorialHintTask) hints.push_back(context.time() - began);
    }));
    tick(64 * 10);
    ASSERT_EQ(hints.size(), 2u);
    EXPECT_NEAR(hints[0], 5, 0.02);
    EXPECT_NEAR(hints[1], 8, 0.02);

    game.changeTutorialStep();  // this one only says something
    tick(64 * 10);
    EXPECT_EQ(hints.size(), 2u);
}

TEST_F(Tutorial, ARestartTakesItsMasksAway) {
    start(0);
    EXPECT_EQ(presentation.masks.size(), 1u);
    game.start(0);
    EXPECT_TRUE(presentation.masks.empty());
}

TEST_F(Tutorial, AStepBeyondTheLastIsTheLast) {
    start(99);
    EXPECT_EQ(context.models.tutorial.tutorialStep.type, TypeTutorial::HINT);
    EXPECT_TRUE(context.models.tutorial.isLastTutorialStep);
}

}  // namespace
}  // namespace level
