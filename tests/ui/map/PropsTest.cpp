#include <algorithm>
#include <gtest/gtest.h>
#include <stdexcept>

#include "platform/data/Resources.h"
#include "platform/program/Program.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/map/Components.h"
#include "ui/map/CreateRapmTextures.h"
#include "ui/map/Props.h"

using namespace platform;
using namespace ui;

namespace {

TEST(MapProps, InTenMinutesCloudsKeepToTheirSkyAndAStarOnlyFlashes) {
    const auto program = Program::headless();
    registerMapComponents(program->scenes());
    const Object& cloud = program->scenes().create("map/FreeCloud");
    const Object& boat = program->scenes().create("map/Boat");
    const auto& star = *program->scenes().create("map/Shine").get<SpriteRenderer>();
    int returns = 0, litFrames = 0;
    float farthest = 0;
    for (int frame = 0; frame < 6000; ++frame) {
        const float before = cloud.position().x;
        program->world().step(0.1f);
        returns += cloud.position().x > before + 2000;
        litFrames += star.isEnabled();
        farthest = std::max(farthest, boat.position().x);
        ASSERT_NEAR(cloud.position().y, 0, 90);
        ASSERT_NEAR(cloud.scale().x, 100, 15);
    }
    EXPECT_NEAR(returns, 7, 2);
    EXPECT_NEAR(farthest, 47.5, 7.6);
    EXPECT_NEAR(litFrames, 400, 200);
}

TEST(CreateRapmTextures, BlendsARampIntoTheNextAndTheLastIntoItself) {
    TemporaryFolder folder;
    CreateRapmTextures tool{.ramps = {Pixels(1, 1), Pixels(1, 1)}, .textureHeight = 3};
    tool.ramps[0].words = {0xFF0000C8};
    tool.ramps[1].words = {0xFF006400};
    const auto middleOf = [&](int location, const char* name) {
        EXPECT_EQ(tool.intarpolateRampTexture(location, folder / "data"), folder / "data" / "RampTextures" / name);
        return decodePicture(readFile(folder / "data" / "RampTextures" / name).value()).value().row(1)[255];
    };
    EXPECT_EQ(middleOf(0, "Lut_Loc_01.png"), 0xFF003264);
    EXPECT_EQ(middleOf(1, "Lut_Loc_12.png"), 0xFF006400);
    EXPECT_THROW(tool.intarpolateRampTexture(2, folder / "data"), std::out_of_range);
}

}  // namespace
