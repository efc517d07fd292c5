#include <functional>
#include <string>
#include <tuple>
#include <vector>

#include "level/core/EffectAnimation.h"
#include "level/core/EntityLabels.h"
#include "level/tasks/ActionPackageTask.h"
#include "level/tasks/PackageKind.h"
#include "tests/game/ingame/PlayedLevel.h"
#include "ui/level/InGameReactions.h"
#include "ui/level/QuitLevelPopup.h"

using namespace testing;
using engine::LevelState;

namespace {

constexpr const char* record = "level/record";

// A level with a generous number of moves, and one that is hopeless for who plays badly.
constexpr int easyLevel = 6, hardLevel = 10;

std::size_t countObjects(const platform::Object& object) {
    std::size_t count = 1;
    for (const auto& child : object.children()) count += countObjects(*child);
    return count;
}

}  // namespace

TEST_F(PlayedLevel, AWinWithMovesLeftIsCelebratedOnceAndRecordedOnce) {
    enter(easyLevel);
    int cheers = 0;
    const auto counting = ui().views.preVictoryPopup->showing.connect([&] { ++cheers; });
    play("play \n expect Fireworks \n wait for no PreVictoryPopup \n key Escape \n wait 30");
    EXPECT_EQ(ui().getCurrentPopup(), nullptr) << "there is nothing to quit any more, and the result waits a second";
    play("wait for LevelTargetPopup");

    EXPECT_EQ(cheers, 1);
    EXPECT_EQ(countRequests(record), 1);
    EXPECT_EQ(lives(), 5);
    EXPECT_FALSE(app().clientController.isTakeLife());
    EXPECT_TRUE(app().player().isMoveToNextNode);
    const engine::Target target = app().inGameModel.currentTarget();
    EXPECT_EQ(app().inGameModel.playerScore, target.score());
    EXPECT_EQ(app().levelModel.getLevelScore(easyLevel), target.score());
    EXPECT_EQ(app().levelModel.getLevel(easyLevel)->amountStars(), target.getStarsCount());
    play("wait for Plank/Score/Count \"" + ui::withThousands(target.score()) +
         "\" \n expect Hud/Goal/Panel/Goals/Elements/Stone/Done");
    EXPECT_THAT(analyticsEvents(), IsSupersetOf({"level_started", "level_completed"}));
}

TEST_F(PlayedLevel, AWinHoldsWithAllItsPointsForWhoLeavesDuringTheVictory) {
    enter(easyLevel);
    const TemporaryFolder left;  // as a game leaves it that is killed in the first frame of the cheer
    const auto leaving = world().frameEnd.connect([&] {
        if (ui().views.preVictoryPopup->isVisible() && std::filesystem::is_empty(left))
            std::filesystem::copy(folder, left, std::filesystem::copy_options::recursive);
    });
    play("play \n wait for LevelTargetPopup");
    const engine::Target target = app().inGameModel.currentTarget();

    line.takeRequests();
    for (const char* later : {"2026-05-01T11:00", "2026-05-01T12:00"}) {
        begin({"--data", left, "--date", later});
        play("wait for PlayGuest");
        EXPECT_EQ(lives(), 5) << "also before the login";
        enterQuietLobby();
        EXPECT_EQ(app().levelModel.getLevelScore(easyLevel), target.score());
        EXPECT_EQ(app().levelModel.getLevel(easyLevel)->amountStars(), target.getStarsCount());
        EXPECT_EQ(app().player().lastUnlockedLevel, easyLevel + 1);
        EXPECT_EQ(lives(), 5);
    }
    EXPECT_EQ(countRequests(record), 1);
    end();  // while its folder is there
}

TEST_F(PlayedLevel, WithoutANetworkTheResultWaitsForTheLastPointsAndThenForTheNetwork) {
    enter(easyLevel);
    const auto early = events().gameTargetCompletedSignal.connect(
        [this](const auto&, LevelState) { app().noConnectionFixedSignal.dispatch(true); });
    const auto cut = events().gameTargetCompletedSignal.connect([this](const auto&, LevelState state) {
        if (state == LevelState::COMPLETE) world().get<platform::Network>().http.setOffline(true);
    });
    play("play \n wait for NoInternetConnectionPopup \n wait 200");
    EXPECT_EQ(countRequests(record), 0);
    play("online \n tap TryAgain \n wait for LevelTargetPopup");
    EXPECT_EQ(countRequests(record), 1);
    EXPECT_EQ(app().levelModel.getLevelScore(easyLevel), app().inGameModel.currentTarget().score());
}

TEST_F(PlayedLevel, AResultThatFindsNoNetworkUnderABlockerIsNotForgotten) {
    enter(easyLevel);
    const auto cut = events().gameTargetCompletedSignal.connect([this](const auto&, LevelState state) {
        if (state != LevelState::COMPLETE) return;
        ui().showLoadingPopup();
        world().get<platform::Network>().http.setOffline(true);
    });
    play("play \n wait 200 \n expect no NoInternetConnectionPopup");
    ui().hideLoadingPopup();
    play("wait for NoInternetConnectionPopup \n online \n tap TryAgain \n wait for Buttons/Next");
    EXPECT_EQ(countRequests(record), 1);
}

TEST_F(PlayedLevel, TheResultFollowsAMaintenanceNotice) {
    enter(easyLevel);
    refuse(record, maintenance);
    play("play \n wait for InformationPopup \n wait 200 \n expect no LevelTargetPopup \n key Escape");
    play("wait for LevelTargetPopup");
}

TEST_F(PlayedLevel, GivingUpCostsOneLifeWhateverBecomesOfTheRecord) {
    enter(hardLevel);
    for (int error : {0, 100, maintenance}) {
        SCOPED_TRACE(error);
        const int before = lives();
        if (error) refuse(record, error);
        leaveMoves(1);
        play("play badly \n wait for OutOfMovesPopup");
        EXPECT_EQ(lives(), before);
        play("tap OutOfMovesPopup/Panel/Close");
        if (error == maintenance) play("wait for InformationPopup \n wait 30 \n key Escape");
        play("wait for LevelTargetPopup \n wait for no LoadingPopup");
        EXPECT_EQ(lives(), before - 1);

        play("tap Buttons/Retry \n wait for GoalReinforcementStrip \n play 0");
        play("expect Moves/Count \"" + std::to_string(game().target().limitation.baseValue) + '"');
        play("expect Plank/Score/Count \"0\"");
    }
    EXPECT_EQ(countRequests(record), 3);
}

TEST_F(PlayedLevel, APowerUpPopupOfTheLastCascadeDoesNotComeBackOverTheRetry) {
    enter(hardLevel);
    leaveMoves(1);
    auto asking = events().playerMovesCountChangedSignal.connect(
        [this](auto&&...) { window().powerupPanel->addPowerupClicked.raise(app::PowerUpType::RemoveOne); });
    play("play badly \n wait 120");
    asking.end();
    play(R"(
        expect no OutOfMovesPopup
        tap PowerupPurchasePopup/Panel/Close
        tap OutOfMovesPopup/Panel/Close
        tap Buttons/Retry
        wait for GoalReinforcementStrip
        wait for no GoalReinforcementStrip
        wait 30
        expect no PowerupPurchasePopup
    )");
}

TEST_F(PlayedLevel, AWinWithTheLastMoveIsShownAfterWhatHasOpenedInItsCascade) {
    enter(easyLevel);
    const std::vector<std::tuple<std::function<void()>, std::string>> cases{
        {[&] { window().powerupPanel->addPowerupClicked.raise(app::PowerUpType::RemoveOne); }, "tap Panel/Close"},
        {[&] { ui().showServerOnMaintenancePopup(); }, "key Escape"},
    };
    for (const auto& [open, close] : cases) {
        SCOPED_TRACE(close);
        const auto reached = events().targetElementsProgressChangedSignal.connect([&](auto&&, const auto& progress) {
            if (progress.leftOfCollected() > 0) return;
            leaveMoves(0);
            open();
        });
        play("play \n wait for PreVictoryPopup \n wait 300 \n" + close + "\n wait for Buttons/Next");
        restart();
    }
}

TEST_F(PlayedLevel, AfterTheFifthLossAnOfferComesBeforeTheResult) {
    enter(hardLevel);
    for (int loss = 1; loss <= 5; ++loss) {
        if (loss > 1) play("tap Buttons/Retry \n wait for GoalReinforcementStrip \n play 0");
        leaveMoves(1);
        play("play badly \n tap OutOfMovesPopup/Panel/Close");
    }
    play(R"(
        wait for OfferPopup "Second wind"
        tap OfferPopup/Panel/Buy
        wait for OfferPurchaseSuccessPopup
        wait 60
        expect no LevelTargetPopup
        key Escape
        wait for LevelTargetPopup
    )");
}

TEST_F(PlayedLevel, WhoIsStillLearningIsOfferedNoMoves) {
    beginAsPlayer(3);
    load(2);
    leaveMoves(1);
    play("play badly \n wait for LevelTargetPopup \n wait 30");
    EXPECT_EQ(countRequests(record), 1);
    EXPECT_EQ(lives(), 4);
}

TEST_F(PlayedLevel, ExtraMovesGoOnWithTheSamePlay) {
    enter(hardLevel);
    leaveMoves(1);
    play("play badly \n wait for OutOfMovesPopup");
    ui().hide(ui().views.outOfMovesPopup);
    game().continueGame(2, 0);
    play("play 0 \n expect no GoalReinforcementStrip \n play badly \n wait for OutOfMovesPopup");
    EXPECT_EQ(countRequests(record), 0);
    EXPECT_TRUE(app().clientController.isTakeLife());
}

TEST_F(PlayedLevel, ABoardWithoutAMoveIsToldOfOnceNothingBlocks) {
    enter(hardLevel);
    ui().showLoadingPopup();
    events().gameTargetFailedSignal.dispatch(game().target(), LevelState::NO_MORE_MOVES);
    game().actions().finishGame();
    play("wait 200 \n expect no InGameMessageStrip");
    ui().hideLoadingPopup();

    int results = 0;
    const auto counting = ui().views.levelTargetPopup->showing.connect([&] { ++results; });
    play("wait for InGameMessageStrip \n wait 78 \n tap 50% 50% \n wait 120 \n expect LevelTargetPopup");
    EXPECT_EQ(results, 1) << "the timer adds nothing to the tap";
    EXPECT_EQ(lives(), 4);
    EXPECT_EQ(countRequests(record), 1);
}

TEST_F(PlayedLevel, AnAbandonedPlayEndsNoSecondTime) {
    enter(hardLevel);
    leaveMoves(1);
    window().playAbandoned.raise();
    play("play badly \n wait 200");
    EXPECT_EQ(ui().getCurrentPopup(), nullptr);
    EXPECT_EQ(countRequests(record), 0);
}

TEST_F(PlayedLevel, QuittingDuringTheWinningMoveIsNotShownAsAWin) {
    enter(easyLevel);
    platform::Connection quitting = events().targetElementsProgressChangedSignal.connect([this](auto&&...) {
        if (!game().target().complete || ui().hasOpenedPopups()) return;
        ui().showQuitLevelPopup();
        ui::as<ui::QuitLevelPopup>(ui().views.quitLevelPopup).quitLevelButtonClicked.raise();
    });
    play("play \n wait for LevelTargetPopup \n expect Buttons/Retry");
    EXPECT_FALSE(app().levelModel.isLevelComplete(easyLevel));

    quitting.end();
    play("tap Buttons/Retry \n wait for GoalReinforcementStrip");
    play("play \n wait for LevelTargetPopup \n expect Buttons/Next");
}

TEST_F(PlayedLevel, ACascadeThatEndsThePlayTakesTheQuestionOfQuittingAway) {
    enter(hardLevel);
    leaveMoves(1);
    const auto asking = events().playerTurnEndedSignal.connect([this](int, bool) { ui().showQuitLevelPopup(); });
    play(R"(
        play badly
        expect QuitLevelPopup
        tap OutOfMovesPopup/Panel/Close
        tap Buttons/Retry
        wait for GoalReinforcementStrip
        wait 200
        expect no QuitLevelPopup
    )");
}

TEST_F(PlayedLevel, TheBackKeyFoldsTheSettingsInAndThenAsks) {
    enter(hardLevel);
    play(R"(
        tap InGameWindow/Hud/SettingsPanel/Settings
        key Escape
        expect no SettingsPanel/Opened
        expect no QuitLevelPopup
        key Escape
        wait for QuitLevelPopup
    )");
}

TEST_F(PlayedLevel, AFailingEngineLeadsToTheLobbyAndCostsNothing) {
    enter(hardLevel);
    events().coreProcessFailedSignal.dispatch("broken");
    play("tap InformationPopup/Panel/Okay \n wait for LobbyWindow");
    EXPECT_EQ(lives(), 5);
    EXPECT_FALSE(app().clientController.isTakeLife());
    EXPECT_EQ(countRequests(record), 0);
}

TEST_F(PlayedLevel, LongFireworksHurryUp) {
    enter(25);  // its four colours cascade on and on
    leaveMoves(99);
    std::int64_t won = 0;
    events().gameTargetCompletedSignal.connect(window(), [&](auto&&...) { won = won ? won : world().frame(); });
    play("travel until Buttons/Next");
    EXPECT_LT((world().frame() - won) / 60, 28) << "seconds, of which the first six are unhurried";

    play("tap Buttons/Next \n wait for LobbyWindow");
    load(hardLevel);
    const double begin = game().context().time();
    play("wait 60 \n expect no Fireworks");
    EXPECT_NEAR(game().context().time() - begin, 1, 0.1) << "the next level is not in a hurry";
}

TEST_F(PlayedLevel, ChosenBoostersArePlacedAtTheFirstTurnOnly) {
    using enum engine::TypePower;
    enter(hardLevel);
    app().inGameModel.selectedBoosters = {{BOOSTER_LINE_HOR, BOOSTER_LINE_VER}, {BOOSTER_BOMB_3x3}, {BOOSTER_SUPER}};
    const auto boosters = [this] {
        std::vector<engine::TypePower> powers;
        const engine::Board& board = game().context().core.core().state().board;
        for (int cell = 0; cell < board.size(); ++cell)
            if (board[cell].element.power != NO_POWER) powers.push_back(board[cell].element.power);
        return powers;
    };
    restart();
    EXPECT_THAT(boosters(), UnorderedElementsAre(BOOSTER_LINE_HOR, BOOSTER_LINE_VER, BOOSTER_BOMB_3x3, BOOSTER_SUPER));
    restart();
    EXPECT_THAT(boosters(), IsEmpty());
}

TEST_F(PlayedLevel, TheFieldFillsItsSquareOnEveryScreen) {
    enter(hardLevel);
    const platform::Camera& camera = *context().gameController.inputCamera;
    EXPECT_NEAR(camera.size, 8.64, 1e-3);
    const auto turning = world().input.connect([this] { world().screen = {1920, 1080}; });
    play("wait 3");
    EXPECT_NEAR(camera.pixelsPerUnit(), 1000 / 9.0, 0.01);
    const platform::Vec2 middle = camera.toScreen(context().gameController.fieldSettings.stage->worldPosition());
    EXPECT_NEAR((middle - *platform::screenPoint(window().gameFieldRectTransform->object())).length(), 0, 0.1);
    play("play 1");
}

TEST_F(PlayedLevel, TheFieldFitsAgainAfterAScreenThatLastedOneFrame) {
    enter(hardLevel);
    const platform::Camera& camera = *context().gameController.inputCamera;
    const float upright = camera.size;
    {
        const auto turning = world().input.connect([this] { world().screen = {1920, 1080}; });
        world().step(1.0f / 60);
    }
    play("wait 3");
    EXPECT_EQ(camera.size, upright);
}

TEST_F(PlayedLevel, WhatHappensOnTheFieldHasItsSoundAndItsWord) {
    using namespace level::EntityLabels;
    using Sounds = ui::InGameSoundMediator;
    enter(hardLevel);
    const auto effect = [this](int label, int layers) {
        level::EffectAnimation task(game().context());
        task.setLabel(label);
        task.setLevel(layers);
        return Sounds::soundOf(task);
    };
    EXPECT_EQ(effect(StoneDestructionEffect, 2), "stone_destruction_2");
    EXPECT_EQ(effect(StoneDestructionEffect, 4), "");
    EXPECT_EQ(effect(LockDestructionEffect, 1), "lock_destruction");
    EXPECT_EQ(effect(GemDestructionEffect, 1), "");

    std::vector<std::string_view> heard;
    const auto hearing = events().taskRunningSignal.connect([&](level::TaskBase& task) {
        if (task.label() < Match3Task || task.label() > Match5Task || !heard.empty()) return;
        heard.push_back(Sounds::soundOf(task));
        const auto late = std::make_shared<engine::Package>();
        late->packageState = engine::PackageState::PASSIVE;
        late->packageIndex = 9;
        const auto& match = dynamic_cast<level::ActionPackageTask&>(task);
        level::ActionPackageTask cascade(game().context(), late, *level::PackageKind::of(*match.package()));
        cascade.setLabel(Match3Task);
        heard.push_back(Sounds::soundOf(cascade));
    });
    play("play badly 1 \n wait 120");
    EXPECT_THAT(heard, ElementsAre("active_match", "passive_match_8"));

    events().playerScoresCountChangedSignal.dispatch(90'000, true, {1, 2}, true);
    play("wait for Praise/First/Word \"Awesome!\" \n expect Praise/First/Extra");
}

TEST_F(PlayedLevel, FiftyLevelsLeaveNothingBehind) {
    enter(hardLevel);
    const auto census = [this] {
        play("wait 120");
        return std::tuple(countObjects(world().root()), world().root().findAll<platform::Component>().size(),
                          world().routineCount());
    };
    const auto reenter = [this] {
        context().gameController.releaseGame();
        load(hardLevel);
    };
    reenter();
    const auto before = census();
    for (int level = 0; level < 50; ++level) reenter();
    EXPECT_EQ(census(), before);

    const int checks = countRequests("level_consume_powerup");
    givePowerUps(2);
    play("tap Powerups/RemoveOne \n touch 4,2 \n play 0");
    EXPECT_EQ(countRequests("level_consume_powerup"), checks + 1) << "nobody listens twice";
}
