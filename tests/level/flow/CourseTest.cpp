#include <set>

#include "PlayedLevel.h"

namespace level {
namespace {

using engine::LevelState;

struct Course : PlayedLevel {};

TEST_F(Course, ALevelIsReadyAndStartedWhenTheCallsReturn) {
    Heard tasks;
    auto add = [&](const char* what) {
        return [&tasks, what](TaskBase& task) {
            if (task.label() < EntityLabels::FallingBounceAnimation)
                tasks.push_back(std::to_string(task.label()) + what + std::to_string(task.id()));
        };
    };
    connections.push_back(context.events.taskStartingSignal.connect(add(" starting ")));
    connections.push_back(context.events.taskCompletingSignal.connect(add(" completing ")));
    initialize(oneMove);
    EXPECT_EQ(tasks, (Heard{"101 starting 1", "101 completing 1"}));
    EXPECT_EQ(heard, Heard{"initialized"});
    EXPECT_EQ(presentation.tiles, 24);

    tasks.clear();
    heard.clear();
    game.start(0.5f);
    EXPECT_EQ(tasks, (Heard{"102 starting 2", "102 completing 2", "103 starting 4", "104 starting 3"}));
    EXPECT_EQ(heard, (Heard{"selection reset", "started no"}));

    heard.clear();
    tick(31);
    EXPECT_TRUE(heard.empty());
    tick(1);
    EXPECT_EQ(heard, Heard{"control 1"});
}

TEST_F(Course, AMatchingSwapSpendsAMoveBeforeItIsSeen) {
    load(oneMove);
    swap({2, 3}, {1, 3});
    heard.clear();
    tick();
    EXPECT_EQ(heard,
              (Heard{"control 1", "moves 19 -1 1", "selection reset", "turn ended 1 no", "input started 1 yes"}));
    EXPECT_EQ(game.target().limitation.currentValue, 19);
    heard.clear();
    tick(12);
    EXPECT_TRUE(heard.empty()) << "the swap is still moving";
    tick(4);
    EXPECT_EQ(heard, Heard{"input handled 1 yes"});
    tickToTurn();
    EXPECT_EQ(context.models.playerActivity.turnNumber, 2);
}

TEST_F(Course, WhatFallsStraightBounces) {
    load(oneMove);
    int bounces = 0;
    bool isFilled = false;
    connections.push_back(context.events.animationStartingSignal.connect(
        [&](AnimationBase& animation) { bounces += animation.label() == EntityLabels::FallingBounceAnimation; }));
    connections.push_back(context.events.fillHandlingSuccessSignal.connect([&] { isFilled = true; }));
    swap({2, 3}, {1, 3});
    while (!isFilled && frame < 10000) tick();
    EXPECT_EQ(bounces, 6) << "three above the match, and three that enter";
}

TEST_F(Course, ASwapThatMakesNothingIsTakenBack) {
    load(oneMove);
    const int first = context.core.core().getGElement(engine::PVector2{0, 0})->id;
    swap({0, 0}, {0, 1});
    heard.clear();
    tick(40);
    EXPECT_EQ(heard, (Heard{"control 1", "input started 1 no", "control 2", "input handled 1 no"}));
    EXPECT_EQ(presentation.element(first)->object().position(), platform::Vec3(game.position({0, 0})));
    heard.clear();
    swap({2, 3}, {1, 3});
    tick();
    EXPECT_EQ(std::ranges::count(heard, "turn ended 1 no"), 1);
}

TEST_F(Course, ASecondSwapWhileTheEngineThinksIsNone) {
    load(". B B . . B B .\n. . . B B . . .\n. . . . . . . .\n");
    context.taskConfigs = TaskConfigs::allUseThread(true);
    swap({1, 3}, {0, 3});
    ASSERT_TRUE(context.core.isPhaseOutstanding());
    swap({1, 4}, {0, 4});
    game.togglePowerUp(engine::TypePower::POWER_UP_REMOVE_ONE);
    EXPECT_EQ(heard.back(), "activation 14 no yes");
    tickToTurn();
    EXPECT_EQ(context.models.gameProgress.playerMovesCount, 19);
    EXPECT_EQ(context.models.playerActivity.turnNumber, 2);
}

TEST_F(Course, WithoutMovesALevelFailsAndGoesOnWithMoreOfThem) {
    load(oneMove, "moves 1\ngoal score 100000\nrepaint no\n");
    swap({2, 3}, {1, 3});
    for (int i = 0; i < 2000 && context.models.gameState.state == GameStateType::Started; ++i) tick();
    ASSERT_GE(heard.size(), 3u);
    EXPECT_EQ(Heard(heard.end() - 3, heard.end()), (Heard{"failed 3", "control 1", "finished"}));

    const int scores = context.models.gameProgress.playerScoresCount;
    EXPECT_GT(scores, 0);
    heard.clear();
    game.continueGame(5, 0);
    EXPECT_EQ(context.models.gameProgress.playerScoresCount, scores);
    while (heard.size() < 4 && frame < 10000) tick();
    EXPECT_EQ(heard, (Heard{"moves 5 5 2", "started yes", "control 2", "turn started 2 no"}));
}

TEST_F(Course, AVictoryWaitsUntilItWasShownAndThenPlaysTheRest) {
    load(oneMove, "moves 13\ngoal blue 3\nrepaint no\n");
    swap({2, 3}, {1, 3});
    tick(2000);
    EXPECT_EQ(heard.back(), "completed 4");
    EXPECT_EQ(context.models.gameState.state, GameStateType::Started);
    heard.clear();
    game.checkGameTargetState();
    game.checkGameTargetState();
    tick(5000);
    EXPECT_EQ(context.models.gameState.state, GameStateType::Finished);
    EXPECT_EQ(std::ranges::count(heard, "completed 1"), 1);
    EXPECT_EQ(std::ranges::count(heard, "finished"), 1);
    // Thirteen steps were thirteen moves, less the one that was made.
    EXPECT_EQ(std::ranges::count_if(heard, [](const std::string& text) { return text.ends_with(" -1 3"); }), 12);
    game.continueGame(5, 0);
    EXPECT_EQ(context.models.gameState.state, GameStateType::Finished) << "only a lost game goes on";
}

TEST_F(Course, AWonLevelIsWonAlsoWhenNoJewelIsLeftForTheFireworks) {
    load(oneMove, "moves 13\ngoal blue 3\nrepaint no\n");
    engine::CoreLogic& core = context.core.core();
    core.play().state.target.incValue(1, engine::TypeElement::JEWEL, 3);
    core.play().state.target.checkTarget();
    core.updateCurrentStateLevel();
    context.models.gameCache.targetState = LevelState::FIREWORK;
    context.events.fireworksProcessSuccessSignal.dispatch({CorePackagesPacket::ActionFireworks, {}});
    EXPECT_EQ(heard, Heard{"completed 1"});
    tick(1000);
    EXPECT_EQ(heard.back(), "finished");
}

TEST_F(Course, ARestartOrAReleaseInAnyEventEndsThePlayAtOnce) {
    enum Act { Restart, Release };
    for (Act act : {Restart, Release}) {
        load(oneMove, "moves 1\ngoal score 100000\nrepaint no\n");
        auto leave = [&] { act == Restart ? game.start(0) : game.release(); };
        auto onFailure =
            context.events.gameTargetFailedSignal.connect([&](const engine::Target&, LevelState) { leave(); });
        swap({2, 3}, {1, 3});
        tick(1000);
        EXPECT_EQ(context.models.gameState.state, act == Restart ? GameStateType::Started : GameStateType::None);
        EXPECT_EQ(presentation.actorsInUse(), act == Restart ? 24 : 0);
        EXPECT_EQ(context.models.playerActivity.turnNumber, act == Restart ? 1 : 0);
    }
}

// A play ends when its last task does, also the one that such a listener would begin.
TEST_F(Course, NothingBeginsWhileALevelIsLeft) {
    load(oneMove);
    int ends = 0;
    auto onEnd = context.events.taskStoppingSignal.connect([&](TaskBase& task) {
        if (task.label() != EntityLabels::WatchPlayerActivityTask || ++ends > 5) return;
        initialize(oneMove);
        game.start(0);
    });
    game.release();
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(context.core.isLoaded());
}

TEST_F(Course, ALevelCanBeLeftWhileItIsStarted) {
    initialize(oneMove);
    auto onPreset = context.events.taskCompletingSignal.connect([&](TaskBase& task) {
        if (task.label() == EntityLabels::PresetFieldTask) game.release();
    });
    game.start(0);
    tick(100);
    EXPECT_EQ(presentation.actorsInUse(), 0);
    EXPECT_FALSE(context.core.isLoaded());
    EXPECT_EQ(heard.back(), "selection reset");
}

TEST_F(Course, ALevelCanBeBegunWhileTheTasksOfAnotherAreStopped) {
    load(oneMove);
    swap({2, 3}, {1, 3});
    tick(5);
    bool hasBegun = false;
    auto onEnd = context.events.taskStoppingSignal.connect([&](TaskBase&) {
        if (std::exchange(hasBegun, true)) return;
        initialize(oneMove);
        game.start(0.5f);
    });
    game.start(0);
    EXPECT_TRUE(hasBegun);
    tickToTurn();
}

TEST_F(Course, APhaseThatFailsIsReported) {
    platform::expectExceptions(1);
    load(oneMove);
    std::string error;
    connections.push_back(
        context.events.coreProcessFailedSignal.connect([&](const std::string& text) { error = text; }));
    context.core.startPhase([](engine::CoreLoop&) -> CoreProcessPacket { throw std::runtime_error("spoilt"); }, true);
    context.core.loop();
    tick();
    EXPECT_EQ(error, "spoilt");
    game.start(0);
    tickToTurn();
}

TEST_F(Course, ElementsAreDrawnAtRandomFromTheLastToTheFirst) {
    load(oneMove);
    auto isBlue = [](const engine::GElement& element) { return element.color == 1; };
    const std::vector<engine::GElement> blue = context.core.core().getGElements(isBlue);
    ASSERT_EQ(blue.size(), 3u);
    EXPECT_EQ(context.core.getRandomElements(isBlue, 5, context.rng), (std::vector{blue[2], blue[1], blue[0]}));
    std::set<std::vector<int>> pairs;
    for (int i = 0; i < 100; ++i) {
        const std::vector<engine::GElement> pair = context.core.getRandomElements(isBlue, 2, context.rng);
        ASSERT_EQ(pair.size(), 2u);
        pairs.insert({pair[0].id, pair[1].id});
    }
    EXPECT_EQ(pairs.size(), 3u);
}

TEST_F(Course, StarsAreReachedInOrderAndOnce) {
    struct Change {
        int scores;
        std::vector<int> reached;
        bool all;
        bool operator==(const Change&) const = default;
    };
    std::vector<Change> changes;
    load(oneMove, "moves 20\nstars 100 200 300\ngoal score 100000\nrepaint no\n");
    connections.push_back(context.events.playerScoresCountChangedSignal.connect(
        [&](int scores, bool isReached, const std::vector<int>& reached, bool all) {
            EXPECT_EQ(isReached, !reached.empty());
            changes.push_back({scores, reached, all});
        }));
    for (int delta : {250, 100, 10, -1000}) context.progress.changePlayerScores(delta);
    EXPECT_EQ(changes, (std::vector<Change>{{250, {0, 1}, false}, {350, {2}, true}, {360, {}, true}, {0, {}, true}}));
}

TEST_F(Course, GoalsCountWhatTheEngineCounts) {
    load(oneMove, "moves 20\ngoal blue 2\nrepaint no\n");
    engine::TrSetting goal = context.models.gameProgress.targetElementsProgress[0];
    const int color = goal.component->color;
    int counted = 0;
    connections.push_back(context.events.targetElementsProgressChangedSignal.connect(
        [&](const engine::GElement&, const engine::TrSetting&) { ++counted; }));

    struct Case {
        engine::TypeElement goal, type;
        bool isFlagged;
        int counted;
    };
    using enum engine::TypeElement;
    for (const Case& c : {Case{JEWEL, JEWEL, true, 1},
                          {JEWEL, JEWEL, false, 0},
                          {GAG, GAG, true, 0},
                          {GRAB, GRAB, false, 1},
                          {GRAB_2, GRAB_2, false, 1},
                          {MOSSBEARDS, MOSSBEARDS, true, 1},
                          {STONE, JEWEL, true, 0}}) {
        goal.component->typeElement = c.goal;
        goal.needToCollected = 1;
        // Of two goals for the same only the first ever counts.
        context.models.gameProgress.targetElementsProgress = {goal, goal};
        engine::ActionUnit unit;
        unit.typeModified = engine::TypeModified::DELETE;
        unit.isChangeRecipeTarget = c.isFlagged;
        unit.lastState = engine::GElement{.id = 1, .color = color};
        unit.lastState->properties.push_back({.type = c.type});
        counted = 0;
        for (int i = 0; i < 2; ++i) context.progress.updateTargetElementsProgress(unit);
        EXPECT_EQ(counted, c.counted) << int(c.type);
    }
}

}  // namespace
}  // namespace level
