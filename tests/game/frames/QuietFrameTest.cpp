#include "platform/render/Graphics.h"
#include "tests/game/ingame/PlayedLevel.h"
#include "tests/support/Allocations.h"

namespace {

struct QuietFrames : PlayedLevel {
    // Nobody touches the screen. Of a hundred frames once all has settled: those that allocate, and those in which a
    // countdown is told that a second has passed.
    void watch() {
        for (int settling = 0; settling < 180; ++settling) frame();
        bool hasTicked = false;
        const platform::Lifetime watching;
        const auto tick = [&](const auto&...) { hasTicked = true; };
        app().clientController.updateTimerOfLifes.connect(watching, tick);
        app().dailyBonusTimerTickedSignal.connect(watching, tick);
        app().offerTimerTickedSignal.connect(watching, tick);
        ticks = busyBetweenTicks = 0;
        for (int i = 0; i < 100; ++i) {
            hasTicked = false;
            const bool isBusy = frame() > 0;
            ticks += hasTicked;
            busyBetweenTicks += isBusy && !hasTicked;
        }
    }

    // What a frame allocates. A picture that is seen for the first time, as when Tilmo first blinks, may need memory.
    std::size_t frame() {
        auto& graphics = world().get<platform::Graphics>();
        const std::size_t before = allocations;
        world().step(1 / 60.0f);
        const std::size_t stepped = allocations - before;
        if (meetsNewPictures) graphics.paint();
        const std::size_t beforePainting = allocations;
        graphics.paint();
        return stepped + allocations - beforePainting;
    }

    bool meetsNewPictures = false;
    int ticks = 0, busyBetweenTicks = 0;
};

// Between the end of a move and the first hint.
TEST_F(QuietFrames, OfALevelAllocateNothing) {
    enter(10);
    play("play 1");
    watch();
    EXPECT_EQ(busyBetweenTicks, 0);
    EXPECT_EQ(ticks, 0);
}

// With a life on its way and an offer that runs out: three countdowns.
TEST_F(QuietFrames, OfStartWindowLobbyAndShopAllocateOnlyWhenACountdownTicks) {
    beginAsPlayer(25, 150, 3);
    meetsNewPictures = true;
    const auto expectQuiet = [this](const char* screen) {
        watch();
        EXPECT_EQ(busyBetweenTicks, 0) << screen;
        EXPECT_LE(ticks, 8) << screen;
    };
    expectQuiet("start window");
    enterQuietLobby();
    expectQuiet("lobby");
    play("tap AddCoins \n wait for ShopPopup");
    expectQuiet("shop");
}

}  // namespace
