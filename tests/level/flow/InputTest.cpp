#include "PlayedLevel.h"

namespace level {
namespace {

using engine::TypePower;
using platform::Vec2;

struct Input : PlayedLevel {};

TEST_F(Input, ASwipeCountsFromAQuarterOfACell) {
    for (const auto& [length, isSwapped] : {std::pair(0.24f, false), {0.25f, true}}) {
        load(oneMove);
        const Vec2 start = game.position({2, 3});
        game.input.touchStart(start);
        game.input.swipeStart();
        game.input.swipe(start + Vec2(0, length));
        EXPECT_EQ(context.core.isPhaseOutstanding(), isSwapped);
        game.input.swipe(start + Vec2(0, length));
        game.input.touchUp(start + Vec2(0, 1));
        EXPECT_EQ(context.models.inputSelection.selection.size(), isSwapped ? 0u : 1u);
    }
}

TEST_F(Input, ASwipeMayStrayIntoTheCellsBesideIt) {
    load(oneMove);
    const Vec2 start = game.position({2, 3}) + Vec2(-0.45f, 0);
    game.input.touchStart(start);
    game.input.swipeStart();
    game.input.swipe(start + Vec2(-0.1f, 0.25f));
    EXPECT_TRUE(context.core.isPhaseOutstanding());
}

TEST_F(Input, ASwipeThatHasLeftBothCellsSelectsNothing) {
    load(oneMove);
    const Vec2 start = game.position({3, 3});
    game.input.touchStart(start);
    game.input.swipeStart();
    game.input.swipe(start + Vec2(0, 2));
    EXPECT_FALSE(context.core.isPhaseOutstanding());
}

TEST_F(Input, TheSecondCellOfNoSwapBeginsAnother) {
    load(oneMove);
    tap({0, 0});
    tap({3, 5});
    EXPECT_EQ(context.models.inputSelection.selection, (std::vector<engine::PVector2>{{3, 5}}));
    EXPECT_EQ(presentation.highlights.size(), 1u);
    tap({3, 5});
    EXPECT_EQ(context.models.inputSelection.selection.size(), 1u);
}

TEST_F(Input, APowerUpWaitsForItsApproval) {
    load(oneMove);
    game.togglePowerUp(TypePower::POWER_UP_REMOVE_ONE);
    EXPECT_EQ(heard.back(), "activation 14 yes yes");
    heard.clear();
    game.approveInput();
    EXPECT_TRUE(heard.empty()) << "nobody has asked";
    game.input.touchStart(game.position({2, 2}));
    EXPECT_EQ(heard, Heard{"control 1"});
    game.input.touchUp(game.position({2, 2}));
    EXPECT_EQ(heard, (Heard{"control 1", "control 3", "approving awaited 2"}));
    tap({0, 0});
    game.togglePowerUp(TypePower::POWER_UP_SHUFFLE);
    tick(10);
    EXPECT_EQ(heard.size(), 3u) << "touches do nothing now";

    heard.clear();
    game.approveInput();
    game.approveInput();
    tick();
    EXPECT_EQ(heard, (Heard{"selection reset", "control 1", "deactivation 14", "selection reset", "input started 2 yes",
                            "input handled 2 yes"}));
    tickToTurn();
    EXPECT_EQ(context.models.gameProgress.playerMovesCount, 20);
    EXPECT_EQ(context.models.playerActivity.turnNumber, 2);
    EXPECT_EQ(presentation.effects.back().label, EntityLabels::RemoveOnePowerupEffect);
}

TEST_F(Input, APowerUpLetGoBesideTheFieldStaysInHand) {
    load(oneMove);
    game.togglePowerUp(TypePower::POWER_UP_REMOVE_ONE);
    game.input.touchStart(game.position({2, 2}));
    heard.clear();
    game.input.touchUp({100, 100});
    EXPECT_EQ(heard, (Heard{"control 2", "selection reset"}));
    EXPECT_TRUE(presentation.highlights.empty());
    EXPECT_EQ(game.activatedPowerUp(), TypePower::POWER_UP_REMOVE_ONE);

    game.togglePowerUp(TypePower::POWER_UP_REMOVE_ONE);
    EXPECT_EQ(game.activatedPowerUp(), TypePower::NO_POWER);
    swap({2, 3}, {1, 3});
    tick();
    EXPECT_EQ(context.models.gameProgress.playerMovesCount, 19);
    EXPECT_EQ(game.target().limitation.currentValue, 19) << "for the engine it is out of hand too";
}

TEST_F(Input, TakingAnotherPowerUpPutsTheFirstAway) {
    load(oneMove);
    game.togglePowerUp(TypePower::POWER_UP_REMOVE_ONE);
    heard.clear();
    game.togglePowerUp(TypePower::POWER_UP_SWAP);
    EXPECT_EQ(heard, (Heard{"deactivation 14", "selection reset", "selection reset", "activation 20 yes yes"}));
}

TEST_F(Input, ATapWithTheLinePowerUpIsSeenAndUsesNothing) {
    load(oneMove);
    game.togglePowerUp(TypePower::POWER_UP_LINE);
    tap({2, 2});
    EXPECT_EQ(presentation.highlights.size(), 1u);
    EXPECT_EQ(game.gameControl(), GameControlType::Player);
}

TEST_F(Input, ALineIsOneStrokeWhateverWasTappedBefore) {
    load(oneMove);
    game.togglePowerUp(TypePower::POWER_UP_LINE);
    tap({0, 0});
    game.input.touchStart(game.position({3, 1}));
    game.input.swipeStart();
    game.input.swipe(game.position({3, 2}));
    game.input.touchUp(game.position({3, 2}));
    EXPECT_EQ(context.models.inputSelection.selection, (std::vector<engine::PVector2>{{3, 1}, {3, 2}}));
    EXPECT_EQ(presentation.highlights.size(), 6u) << "the row";
}

// A second finger, or a call, takes the lift away.
TEST_F(Input, AFingerThatNeverLiftsAimsAtNothing) {
    load(oneMove);
    game.togglePowerUp(TypePower::POWER_UP_REMOVE_ONE);
    game.input.touchStart(game.position({2, 2}));
    tap({0, 5});
    EXPECT_EQ(game.gameControl(), GameControlType::Approving);
    EXPECT_EQ(context.models.inputSelection.selection, (std::vector<engine::PVector2>{{0, 5}}));
}

TEST_F(Input, APowerUpThatIsPutAwayInACascadeGivesNoTurn) {
    load(oneMove);
    swap({2, 3}, {1, 3});
    tick(30);
    game.deactivatePowerUp();
    EXPECT_EQ(game.gameControl(), GameControlType::Game);
}

TEST_F(Input, ACancelledPowerUpIsPutAway) {
    load(oneMove);
    game.togglePowerUp(TypePower::POWER_UP_SHUFFLE);
    tap({0, 0});
    heard.clear();
    game.cancelInput();
    EXPECT_EQ(heard, (Heard{"selection reset", "deactivation 19", "selection reset", "control 2"}));
}

TEST_F(Input, EveryPowerUpComesToItsEnd) {
    for (TypePower powerUp : {TypePower::POWER_UP_REMOVE_ONE, TypePower::POWER_UP_LINE, TypePower::POWER_UP_SWAP,
                              TypePower::POWER_UP_AREA_3, TypePower::POWER_UP_SHUFFLE}) {
        load(oneMove);
        game.togglePowerUp(powerUp);
        game.input.touchStart(game.position({2, 2}));
        game.input.swipeStart();
        game.input.swipe(game.position({2, 3}));
        game.input.touchUp(game.position({2, 3}));
        if (powerUp == TypePower::POWER_UP_SWAP) tap({0, 5});
        EXPECT_EQ(game.gameControl(), GameControlType::Approving) << int(powerUp);
        if (powerUp == TypePower::POWER_UP_LINE) {
            EXPECT_EQ(presentation.highlights.size(), 6u) << "the row that it will take";
        }
        game.approveInput();
        tickToTurn();
        for (const engine::GElement& element : context.core.core().getGElements()) {
            const DisplayActor* view = presentation.element(element.id);
            ASSERT_TRUE(view) << int(powerUp);
            EXPECT_LT((view->object().position() - platform::Vec3(game.position(*element.position))).flat().length(),
                      0.001f);
        }
    }
}

TEST_F(Input, BoostersArePlacedWhereThereIsRoom) {
    load(oneMove);
    game.placeBoosters({{TypePower::BOOSTER_LINE_HOR, 2}});
    tickToTurn();
    EXPECT_EQ(context.core.core()
                  .getGElements([](const engine::GElement& e) { return e.power != TypePower::NO_POWER; })
                  .size(),
              2u);

    // A package without a cell is done at once.
    load("B- G| O- V|\nV| R- Y| G-\n");
    game.placeBoosters({{TypePower::BOOSTER_LINE_HOR, 1}});
    tick(3);
    EXPECT_EQ(heard, (Heard{"control 1", "control 2"}));
}

// A super booster brings moves of its own, and takes the colour of a jewel that another move may have needed.
TEST_F(Input, PlacedBoostersChangeTheMovesOfTheTurn) {
    load(oneMove);
    game.placeBoosters({{TypePower::BOOSTER_SUPER, 24}});
    tickToTurn();
    EXPECT_GT(context.models.handling.handlingPossibleMatches.size(), 1u);
    EXPECT_EQ(context.models.playerActivity.turnNumber, 1);

    for (std::uint64_t seed = 0; seed < 8; ++seed) {
        load("B [B] G O V B\n[G] [O] B V G B\n");
        context.core.core().setSeed(seed);
        game.placeBoosters({{TypePower::BOOSTER_SUPER, 1}});
        tickToTurn();
        EXPECT_FALSE(context.models.handling.handlingPossibleMatches.empty()) << "seed " << seed;
    }
}

TEST_F(Input, HintsComeWhenNothingIsDone) {
    payload.hintsSettings = {.isEnabled = true, .lastActivityDelay = 5, .intervalTime = 3};
    load(oneMove);
    const double start = context.time();
    std::vector<double> inactive, hints;
    connections.push_back(context.events.playerInactivityOccurredSignal.connect(
        [&](float) { inactive.push_back(context.time() - start); }));
    connections.push_back(
        context.events.matchHintHandlingStartedSignal.connect([&](int) { hints.push_back(context.time() - start); }));
    tick(64 * 9);
    ASSERT_EQ(inactive.size(), 1u);
    ASSERT_EQ(hints.size(), 2u);
    EXPECT_NEAR(inactive[0], 5, 0.02);
    EXPECT_NEAR(hints[0], 5, 0.02);
    EXPECT_NEAR(hints[1], 8.8, 0.02);

    // With a power-up in hand there are none, and without it the player has time again.
    game.togglePowerUp(TypePower::POWER_UP_SHUFFLE);
    tick(64 * 9);
    game.togglePowerUp(TypePower::POWER_UP_SHUFFLE);
    tick(64 * 4);
    EXPECT_EQ(hints.size(), 2u);
    tick(64 + 1);
    EXPECT_EQ(hints.size(), 3u);
    // The move that is shown stops the hint, and its task with it.
    const auto step = *context.models.handling.handlingHintMatch;
    swap(step.actionElements, step.partner());
    int hintTasks = 0;
    connections.push_back(context.events.taskStoppingSignal.connect(
        [&](TaskBase& task) { hintTasks += task.label() == EntityLabels::MatchHintTask; }));
    tick(2);
    EXPECT_EQ(hintTasks, 1);

    tickToTurn();
    tick(64 * 6);
    EXPECT_EQ(
        std::ranges::count(context.models.handling.handlingPossibleMatches, *context.models.handling.handlingHintMatch),
        1)
        << "each turn has a hint of its own";
}

}  // namespace
}  // namespace level
