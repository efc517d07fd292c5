#include <cmath>
#include <gtest/gtest.h>

#include "platform/ui/Glide.h"

namespace {

constexpr float frame = 1 / 60.0f;

struct Sheet : platform::Glide {
    Sheet() { length = 1000, window = 500; }

    void swipe(float way, int frames, int rest = 0) {
        hold();
        for (int i = 0; i < frames; ++i) drag(way / float(frames), frame);
        for (int i = 0; i < rest; ++i) drag(0, frame);
        release();
    }
    int framesToRest(float seconds = frame) {
        int frames = 0;
        while (isMoving() && frames < 1000) step(seconds), ++frames;
        return frames;
    }
};

TEST(Glide, FollowsTheFingerAndGlidesOn) {
    Sheet sheet;
    sheet.hold();
    sheet.drag(120, frame);
    EXPECT_EQ(sheet.position(), 120);

    sheet.jump(0);
    sheet.swipe(100, 6);  // 1000 in a second
    int frames = sheet.framesToRest();
    EXPECT_GT(sheet.position(), 350);
    EXPECT_LT(frames, 180);

    sheet.jump(0);
    sheet.swipe(100, 6, 15);  // the finger rested before it let go
    EXPECT_EQ(sheet.framesToRest(), 0);
    EXPECT_NEAR(sheet.position(), 100, 0.01);
}

TEST(Glide, GetsFasterFromFlickToFlick) {
    Sheet sheet;
    sheet.length = 1e6;
    sheet.swipe(100, 4);
    float once = sheet.speed();
    sheet.swipe(100, 4);
    EXPECT_GT(sheet.speed(), once * 1.5f);
    sheet.swipe(-100, 4);  // the other way there is nothing to add
    EXPECT_NEAR(sheet.speed(), -once, 1);
    sheet.swipe(100, 4);
    sheet.swipe(100, 60);  // slowly
    EXPECT_LT(sheet.speed(), 120);
}

TEST(Glide, GivesWayAtItsEndsAndComesBack) {
    Sheet sheet;
    sheet.hold();
    sheet.drag(-300, frame);
    EXPECT_LT(sheet.position(), -80);
    EXPECT_GT(sheet.position(), -200);
    float seen = sheet.position();
    sheet.release();
    sheet.hold();  // caught on its way back
    sheet.drag(0, frame);
    EXPECT_NEAR(sheet.position(), seen, 0.01);
    sheet.release();
    EXPECT_LT(sheet.framesToRest(), 60);
    EXPECT_EQ(sheet.position(), 0);

    sheet.swipe(400, 4);  // thrown against the far end
    sheet.framesToRest();
    EXPECT_EQ(sheet.position(), 1000);
}

TEST(Glide, SettlesTheSameAtAnyFrameRate) {
    for (float seconds : {1 / 240.0f, frame, 0.1f, 0.5f}) {
        Sheet sheet;
        sheet.swipe(100, 6);
        sheet.settle(320);
        EXPECT_LT(float(sheet.framesToRest(seconds)) * seconds, 1.5) << seconds;
        EXPECT_EQ(sheet.position(), 320) << seconds;
    }
}

}  // namespace
