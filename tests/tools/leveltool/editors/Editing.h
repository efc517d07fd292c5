#pragma once

#include <gmock/gmock.h>

#include "tests/support/TemporaryFolder.h"
#include "tools/leveltool/editors/LevelCreator.h"

namespace tools {

// Why an action is refused; empty where it isn't.
template <class Action>
std::string refusalOf(Action action) {
    try {
        action();
        return "";
    } catch (const Refusal& refusal) {
        return refusal.what();
    }
}
#define EXPECT_REFUSED(action, reason) EXPECT_THAT(refusalOf([&] { action; }), testing::HasSubstr(reason))

// A designer with a new level of 5 by 7.
class Editing : public testing::Test {
protected:
    Editing() { creator.createLevelConfig(0, {5, 7}); }

    void makePlayable() {
        for (int j = 0; j < 7; ++j) {
            tiles.setTileConfig({0, j}, true);
            tiles.actionSelectPointSloughing({4, j});
        }
        tiles.changeStateTile(engine::TypeTile::INPUT, true);
        goal.updateViewInfo();
        goal.changeNumberSteps("20");
        goal.changeTypeTarget(engine::TypeTarget::HIGHT_SCORE);
        goal.changeValueHightScore("1500");
        for (std::size_t star = 0; star < 3; ++star) goal.changeScoreStar(star, std::to_string(1000 * (star + 1)));
    }
    void makeFaulty() {  // a portal without an exit
        tiles.setTileConfig({2, 2}, false);
        tiles.changeStateLink(engine::TypeLink::PORTAL_IN, false);
    }
    static const PaletteEntry& entry(std::string_view name) {
        return *std::ranges::find(elementPalette(), name, &PaletteEntry::name);
    }
    std::string read(const std::filesystem::path& file) const { return platform::readFile(folder / file).value_or(""); }

    TemporaryFolder folder;
    platform::Resources assets{platform::assetsFolder()};
    LevelCreator creator{assets, folder / "unsaved", platform::Rng(1)};
    const engine::LevelConfig& level = creator.levelConfig();
    TileConstructor& tiles = creator.tileConstructor;
    TargetConstructor& goal = creator.targetConstructor;
};

}  // namespace tools
