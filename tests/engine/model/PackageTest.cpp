/*
 * Builds packages, routes, colour rotations and boxes by hand and checks what they work out from
 * their own data, with no board or game loop behind them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/model/Package.h"

namespace engine {
namespace {

// A negative `floorPoints` leaves the unit without a floor part. Otherwise the number is also the
// column of the floor, which is how {1, 10} finds a unit below.
ActionUnit unitWith(int points, int iteration, int floorPoints = -1) {
    ActionUnit unit{.numberPoints = points, .numberIteration = iteration};
    if (floorPoints >= 0)
        unit.actionSubstrate =
            ActionUnitSub{.numberPoint = floorPoints, .substrate = GSubstrate{.position = PVector2{1, floorPoints}}};
    return unit;
}

TEST(Package, ShowsItsOwnPointsOrThoseOfItsUnits) {
    Package match{.numberIteration = 2, .numberPoints = 60};
    match.packageUnits.push_back(unitWith(20, 2, 10));
    match.packageUnits.push_back(unitWith(20, 2, 10));
    EXPECT_EQ(match.score(), 140);
    EXPECT_EQ(match.totalScore(), 140);

    Package booster{.numberIteration = 3};
    booster.packageUnits.push_back(unitWith(20, 0));
    booster.packageUnits.push_back(unitWith(30, 1));
    EXPECT_EQ(booster.totalScore(), 50);
    EXPECT_EQ(match.findUnitByPosition({1, 10}), &match.packageUnits[0]) << "found by its floor";
}

// Index 7 lands in the last part, 2. Parts hold pointers into `packageUnits`, in the order of the
// units, so the vector must not grow while they are used.
TEST(Package, AnAreaOutOfRangeJoinsTheNearest) {
    Package package;
    for (int idx : {1, 0, 7, 1}) package.packageUnits.push_back({.idx = idx});
    auto parts = package.glimmerdewParts();
    EXPECT_THAT(parts[1], testing::ElementsAre(&package.packageUnits[0], &package.packageUnits[3]));
    EXPECT_EQ(parts[2].size(), 1u);
}

TEST(Snapshots, ARouteKnowsItsDirections) {
    BoardLayout layout(TypeField::RECT, 3, 2);
    layout[0].links[3].type = TypeLink::MAIN;
    GEPath path;
    path.setTrajectory(layout, {0, 2, 3});
    EXPECT_EQ(path.trajectory[2].direction, Direction::DIR_2);
    EXPECT_EQ(path.directionResponse, Direction::DIR_1);
}

// Colours 1 to 6 turn in a ring: with a shift of 3, 1 becomes 4 and 4 wraps round to 1. 0 and 7
// stay as they are, and `stored` undoes `shown`.
TEST(Snapshots, ColoursTurnOnlyAsTheyAreShown) {
    ColorRotation rotation{true, 3};
    for (auto [stored, shown] : {std::pair{0, 0}, {1, 4}, {3, 6}, {4, 1}, {7, 7}}) {
        EXPECT_EQ(rotation.shown(stored), shown);
        EXPECT_EQ(rotation.stored(shown), stored);
    }
    EXPECT_EQ(ColorRotation().shown(4), 4);
}

// The last layer is on top. The lock of two layers takes two hits, and only the third, which
// empties the box, returns true.
TEST(Box, AHitTakesTheLockBeforeTheJewel) {
    Box box;
    box.element.layers = {{.typeElement = TypeElement::JEWEL}, {.typeElement = TypeElement::LOCKED, .numberLayer = 2}};
    EXPECT_FALSE(box.action());
    EXPECT_EQ(box.element.type(), TypeElement::LOCKED);
    EXPECT_FALSE(box.action());
    EXPECT_EQ(box.element.type(), TypeElement::JEWEL);
    EXPECT_TRUE(box.action());
    EXPECT_FALSE(box.hasElement());
}

}  // namespace
}  // namespace engine
