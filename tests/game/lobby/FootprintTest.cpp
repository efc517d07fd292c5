#include "tests/game/PlayedGame.h"
#include "tests/support/Allocations.h"

namespace {

struct Footprint : PlayedGame {
    std::size_t objects(const platform::Object& object) {
        std::size_t count = 1;
        for (const auto& child : object.children()) count += objects(*child);
        return count;
    }
};

TEST_F(Footprint, AQuietLobbyAllocatesOnlyWhenItsTimersTick) {
    beginAsPlayer(7, 150, 3);
    context().commandInvoker.getDailyBonuses();
    play("wait 5");
    context().commandInvoker.claimDailyBonus(app().dailyBonusModel.dailyBonus().value().id);
    ui().views.lobbyWindow->showing.connect(ui(), [this] {
        app().rewardModel.isRewardRequired = false;
        app().offerModel.offerToShow = nullptr;
    });
    play("tap PlayGuest \n wait for DailyBonus/Timer \n wait 590 \n wait 590");

    constexpr int seconds = 5, timers = 3;  // of the lives, the daily bonus and the offers
    int busyFrames = 0;
    for (int frame = 0; frame < seconds * 60; ++frame) {
        const std::size_t before = allocations;
        world().step(1 / 60.f);
        busyFrames += allocations != before;
    }
    EXPECT_LE(busyFrames, seconds * timers);
}

TEST_F(Footprint, FiftyVisitsLeaveNothingBehind) {
    beginAsPlayer(7);
    ui().views.lobbyWindow->showing.connect(ui(), [this] {
        app().rewardModel.isRewardRequired = false;
        app().offerModel.offerToShow = nullptr;
        app().dailyBonusModel.reset();
    });
    play("tap PlayGuest \n wait for LobbyWindow");
    const std::size_t objectsAtFirst = objects(world().root());
    for (int visit = 1; visit < 50; ++visit) {
        app().stateManager.activate(app::StateType::LoadingLobby);
        ASSERT_FALSE(app().mapAdapter.nodeClicked.hasListeners());
        play("wait for LobbyWindow");
    }
    EXPECT_EQ(objects(world().root()), objectsAtFirst);

    int clicks = 0;
    app().mapAdapter.nodeClicked.connect(ui(), [&](int) { ++clicks; });
    play("tap Level7 \n wait for LevelTargetPopup");
    EXPECT_EQ(clicks, 1);
}

}  // namespace
