#include <gtest/gtest.h>

#include "level/core/RectGrid.h"

namespace level {
namespace {

using platform::Vec2;

void expectNear(Vec2 found, Vec2 wanted) {
    EXPECT_NEAR(found.x, wanted.x, 1e-5);
    EXPECT_NEAR(found.y, wanted.y, 1e-5);
}

TEST(RectGrid, LaysTheFieldOutAroundTheStagesOrigin) {
    const RectGrid grid(3, 9, {1, 1}, {0.1f, 0.2f});
    expectNear(grid.totalSize(), {10, 3.8f});
    expectNear(grid.position({0, 0}), {-4.4f, 1.2f});
    expectNear(grid.position({1, 4}), {0, 0});
    expectNear(grid.position({2, 8}), {4.4f, -1.2f});
    expectNear(grid.position({2, 4}, 2, GridDirection::Up), grid.position({0, 4}));
    expectNear(grid.position({1, 8}, 1, GridDirection::Right), {5.5f, 0});
    expectNear(grid.boundsPosition({1, 4}, GridDirection::DownLeft), {-0.5f, -0.5f});
    const engine::PVector2 cells[] = {{0, 0}, {0, 8}};
    expectNear(grid.position(cells), {0, 1.2f});
}

TEST(RectGrid, FindsTheCellUnderAPoint) {
    const RectGrid grid(3, 9, {1, 1}, {0.1f, 0.2f});
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < 9; ++j)
            for (Vec2 way : {Vec2(0, 0), Vec2(0.49f, 0.49f), Vec2(-0.49f, -0.49f)})
                EXPECT_EQ(grid.coordsByPosition(grid.position({i, j}) + way), engine::PVector2(i, j));
    EXPECT_FALSE(grid.coordsByPosition(grid.position({1, 4}) + Vec2(0.55f, 0))) << "a gap";
    EXPECT_FALSE(grid.coordsByPosition(grid.position({-1, 4})));
    EXPECT_FALSE(grid.coordsByPosition(grid.position({1, 9})));
}

TEST(RectGrid, NamesTheDirectionOfAWay) {
    const struct {
        Vec2 way;
        GridDirection straight, free;
    } cases[] = {
        {{1, 1}, GridDirection::Right, GridDirection::UpRight},
        {{-1, 1}, GridDirection::Left, GridDirection::UpLeft},
        {{-1, -1}, GridDirection::Left, GridDirection::DownLeft},
        {{1, -1}, GridDirection::Right, GridDirection::DownRight},
        {{0.4f, -1}, GridDirection::Down, GridDirection::Down},
        {{1, 2}, GridDirection::Up, GridDirection::Up},
        {{0.7f, 1}, GridDirection::Up, GridDirection::UpRight},
        {{0, 0}, GridDirection::None, GridDirection::None},
    };
    for (const auto& [way, straight, free] : cases) {
        EXPECT_EQ(directionOf(way, true), straight) << way.x << ", " << way.y;
        EXPECT_EQ(directionOf(way, false), free) << way.x << ", " << way.y;
    }
    EXPECT_EQ(inverted(GridDirection::UpLeft), GridDirection::DownRight);
    EXPECT_EQ(inverted(GridDirection::None), GridDirection::None);
}

}  // namespace
}  // namespace level
