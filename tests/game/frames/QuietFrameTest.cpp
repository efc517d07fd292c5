#include "platform/render/Graphics.h"
#include "tests/game/ingame/PlayedLevel.h"
#include "tests/support/Allocations.h"

// Between the end of a move and the first hint.
TEST_F(PlayedLevel, AQuietFrameAllocatesNothing) {
    enter(10);
    play("play 1");
    const auto frame = [this] {
        const std::size_t before = allocations;
        world().step(1 / 60.0f);
        world().get<platform::Graphics>().paint();
        return allocations - before;
    };
    for (int settling = 0; settling < 180; ++settling) frame();
    int busyFrames = 0;
    for (int i = 0; i < 100; ++i) busyFrames += frame() > 0;
    EXPECT_EQ(busyFrames, 0);
}
