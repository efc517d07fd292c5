#include <array>
#include <tuple>
#include <vector>

#include "Core.h"

namespace app {
namespace {

using namespace testing;
using enum NodeType;

struct DrawnMap : LevelMap {
    std::array<NodeType, 8> nodes{};
    int marker = -1, focus = -1;
    float camera = 0;
    bool isInitialized = false;

    void initialize(framework::TapwiseInputManager&) override { isInitialized = true; }
    void release() override { isInitialized = false; }
    void setupCamera(float size) override { camera = size; }
    float getCameraSize() const override { return camera; }
    void setEnvironmentBackground(const platform::Picture*) override {}
    void setEnvironmentCharacter(const platform::Picture*) override {}
    void setupLevels(const Player&, const std::vector<Level>&) override {}
    void setupPlayer(const Player&) override {}
    void setupFriends(const Friends&) override {}
    void setupUser(const Player&, const User&) override {}
    void movePlayer(Player&) override {}
    int mapNodesCount() const override { return int(nodes.size()); }
    void setLevel(int node, int, NodeType type, int) override { nodes.at(node) = type; }
    void setType(int node, NodeType type) override { nodes.at(node) = type; }
    void setPlayerToNode(int node) override { marker = node; }
    void setFocusAtNode(int node) override { focus = node; }
};

struct MapAdapterTest : Core {
    MapAdapter& adapter = app.mapAdapter;
    DrawnMap& map = game.world().root().addChild("Map").add<DrawnMap>();

    MapAdapterTest() { adapter.setup(map); }

    void win(int first, int last) {
        for (int level = first; level <= last; ++level) app.levelModel.getLevel(level)->ensureResult().scores = 1;
        adapter.someLevelsUpdateMethod();
    }
};

TEST_F(MapAdapterTest, TheMarkerWaitsOneNodeBackOnlyIfItHasAWayToGo) {
    for (auto [unlocked, isMoving, focusTo, marker, focus] : {std::tuple(5, false, -1, 4, 4),
                                                              {5, false, 1, 4, 1},
                                                              {5, false, 5, 4, 4},
                                                              {8, true, -1, 6, 7},
                                                              {9, true, -1, 7, 7},
                                                              {9, false, -1, 7, 7},
                                                              {1, true, -1, 0, 0}}) {
        app.player().lastUnlockedLevel = unlocked;
        app.player().isMoveToNextNode = isMoving;
        app.player().levelFocusTo = focusTo;
        adapter.setupMap();
        EXPECT_THAT(std::tie(map.marker, map.focus), FieldsAre(marker, focus)) << unlocked << " " << isMoving;
    }
}

TEST_F(MapAdapterTest, WonLevelsUnlockTheNextUpToTheLast) {
    win(1, 3);
    EXPECT_THAT(map.nodes, ElementsAre(Completed, Completed, Completed, Current, Loked, Loked, Loked, Loked));
    EXPECT_THAT(std::tuple(stored().LastUnlockedLevel, map.marker, map.focus), FieldsAre(4, 3, 3));
    win(4, 8);
    EXPECT_THAT(std::tuple(stored().LastUnlockedLevel, map.marker, map.nodes[6], map.nodes[7]),
                FieldsAre(8, 7, Completed, Current));
}

TEST_F(MapAdapterTest, AClickIsPassedOnOnceUntilTheMapIsCleared) {
    std::vector<int> clicks;
    auto listener = adapter.nodeClicked.connect([&](int node) { clicks.push_back(node); });
    app.settingsModel.setCameraSize(6);
    adapter.setup(map);
    EXPECT_EQ(adapter.getCameraSize(), 6);
    map.mapNodeClicked.raise(2);

    adapter.clear();
    adapter.clear();
    map.mapNodeClicked.raise(3);
    EXPECT_THAT(clicks, ElementsAre(2));
    EXPECT_FALSE(map.isInitialized);
    EXPECT_EQ(adapter.getLevelsCount(), 0);
}

}  // namespace
}  // namespace app
