#include "PlayedLevel.h"
#include "engine/config/DefaultRules.h"
#include "level/tasks/MovingPowerupTasks.h"
#include "level/tasks/PackageKind.h"
#include "level/tasks/ShuffleTask.h"

namespace level {
namespace {

using engine::Package;
using engine::PVector2;
using engine::TypeActionPackage;
using engine::TypePower;

struct Packages : PlayedLevel {
    Packages() { load(". . . . . . . .\n. B B . . . . .\n. . . B . . . .\n"); }

    // A row of cells that nothing happens to but that they score, each by its column.
    static Package row(TypeActionPackage type, TypePower power, int booster) {
        Package package;
        package.typePackage = type;
        package.typePower = power;
        for (int column = 0; column < 8; ++column) {
            engine::ActionUnit& unit = package.packageUnits.emplace_back();
            unit.element = engine::GElement{.id = 1000 + column, .position = PVector2{1, column}};
            unit.offsetPosition = PVector2{0, column - booster};
            unit.numberPoints = unit.color = column + 1;
        }
        package.cursorsUnits.push_back(
            {.element = package.packageUnits[std::size_t(booster)].element, .packageUnit = booster});
        return package;
    }

    // When each column scored, from the package's start.
    std::vector<double> play(Package package) {
        presentation.scores.clear();
        const double start = context.time();
        game.actions().handlePackages({std::make_shared<const Package>(std::move(package))});
        tick(64 * 4);
        std::vector<double> times(8, -1);
        for (const auto& scored : presentation.scores)
            if (scored.points <= 8) times[std::size_t(scored.points - 1)] = scored.time - start;
        return times;
    }
};

void expectTimes(const std::vector<double>& found, const std::vector<double>& wanted) {
    ASSERT_EQ(found.size(), wanted.size());
    // Up to a frame late.
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        EXPECT_GE(found[i], wanted[i] - 0.017) << i;
        EXPECT_LE(found[i], wanted[i] + 0.017) << i;
    }
}

TEST_F(Packages, GoOutFromWhereTheyWereSetOff) {
    expectTimes(play(row(TypeActionPackage::BOOSTER, TypePower::BOOSTER_LINE_HOR, 3)),
                {0.2625, 0.175, 0.0875, 0, 0.0875, 0.175, 0.2625, 0.35});
    expectTimes(play(row(TypeActionPackage::POWER_UP, TypePower::POWER_UP_LINE_HOR, 0)),
                {0.35, 0.55, 0.75, 0.95, 1.15, 1.35, 1.55, 1.75});
    expectTimes(play(row(TypeActionPackage::BOOSTER, TypePower::BOOSTER_SUPER, 0)),
                {0, 0.0614, 0.1229, 0.1843, 0.2457, 0.3071, 0.3686, 0.43});
    expectTimes(play(row(TypeActionPackage::BOOSTER_COMBO, TypePower::COMBO_SUPER_DUPER, 0)),
                {0.3, 0.4514, 0.5029, 0.5543, 0.6057, 0.6571, 0.7086, 0.76});
}

TEST_F(Packages, ShowTheirEffectWhereAndInTheColourInWhichTheyWentOff) {
    const std::tuple<TypePower, int> cases[] = {
        {TypePower::BOOSTER_LINE_HOR, 4},
        {TypePower::BOOSTER_BOMB_3x3, 4},
        {TypePower::BOOSTER_SUPER, 2},  // the colour that it clears
    };
    for (const auto& [power, color] : cases) {
        presentation.effects.clear();
        play(row(TypeActionPackage::BOOSTER, power, 3));
        ASSERT_FALSE(presentation.effects.empty());
        EXPECT_EQ(presentation.effects[0].position, game.position({1, 3}));
        EXPECT_EQ(presentation.effects[0].look.color, color) << int(power);
    }
}

TEST_F(Packages, ArePlayedOneAFrameAndWhatTheySetOffAfterThem) {
    auto make = [](TypeActionPackage type) {
        Package package;
        package.typePackage = type;
        package.typeMatch = engine::TypeMatchShape::MASK_MATCH3;
        package.packageUnits.emplace_back();
        return package;
    };
    Package first = make(TypeActionPackage::MATCH), last = make(TypeActionPackage::GRAB_BOOTS);
    first.packageUnits[0].chain = std::make_unique<Package>(std::move(last));
    std::vector<std::pair<int, int>> started;
    int handled = 0;
    const int start = frame;
    connections.push_back(context.events.taskStartingSignal.connect([&](TaskBase& task) {
        if (task.label() >= EntityLabels::Match3Task) started.emplace_back(frame - start, task.label());
    }));
    connections.push_back(context.events.packagesHandlingSuccessSignal.connect([&] { ++handled; }));
    // One that can't be shown holds nobody up.
    game.actions().handlePackages({std::make_shared<const Package>(std::move(first)),
                                   std::make_shared<const Package>(make(TypeActionPackage::PLAGUE_GROW)),
                                   std::make_shared<const Package>(make(TypeActionPackage::NO_ACTION))});
    tick(5);
    EXPECT_EQ(started, (std::vector<std::pair<int, int>>{{0, 157}, {1, 182}, {3, 181}}));
    EXPECT_EQ(handled, 1);
}

TEST(Paths, LeadThroughTheMiddleOfTheField) {
    const float wanted[][2] = {{1.707f, 0.707f}, {1, 1}, {0.293f, 0.707f}, {0, 0},
                               {0.707f, 0.293f}, {1, 1}, {0.707f, 1.707f}, {0, 2}};
    const std::vector<platform::Vec2> path = ShufflePowerupTask::path({2, 0}, {0, 2});
    ASSERT_EQ(path.size(), std::size(wanted));
    for (std::size_t i = 0; i < path.size(); ++i) {
        EXPECT_NEAR(path[i].x, wanted[i][0], 0.001) << i;
        EXPECT_NEAR(path[i].y, wanted[i][1], 0.001) << i;
    }
}

TEST(Paths, SpiralFromWhereTheElementStandsToItsNewCell) {
    for (platform::Vec2 from : {platform::Vec2(0, -2), {0, 2}, {-1, 1}, {0, 0}}) {
        const std::vector<platform::Vec2> path = ShuffleTask::spiral(from, {3, 1});
        ASSERT_EQ(path.size(), 19u);
        EXPECT_LT((path.front() - from).length(), 0.001f);
        EXPECT_EQ(path.back(), platform::Vec2(3, 1));
    }
}

TEST(Matches, OfEveryShapeAreShown) {
    for (const engine::MShape& shape : engine::generateMaskMatch()) {
        std::string board;
        for (int i = 0; i < 9; ++i, board += '\n')
            for (int j = 0; j < 9; ++j) board += std::ranges::count(shape.mask, PVector2{i - 3, j - 3}) ? "B " : ". ";
        const std::vector<Package> packages = engine::Game(board).pass();
        ASSERT_EQ(packages.size(), 1u) << board;
        EXPECT_TRUE(PackageKind::of(packages[0])) << "PackageKind.cpp has no row for\n" << board;
    }
}

}  // namespace
}  // namespace level
