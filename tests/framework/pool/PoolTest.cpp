#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/pool/PoolManager.h"
#include "tests/support/Allocations.h"

using namespace framework;
using platform::Object;
using testing::ElementsAre;

namespace {

struct PoolTest : testing::Test {
    GameObjectPool& add(const char* name, int preloadCount = 0, int preloadFrames = 0) {
        auto pool = std::make_unique<GameObjectPool>(scenes.parse(name, "{}"));
        pool->name = name;
        pool->grouping = true;
        pool->preloadCount = preloadCount;
        pool->preloadOverFrames = preloadFrames > 0;
        pool->preloadFrames = preloadFrames;
        return manager.addPool(std::move(pool));
    }
    void step(int frames = 1) {
        while (frames-- > 0) world.step(1 / 8.f);
    }

    platform::World world;
    platform::Scenes& scenes = world.root().add<platform::Scenes>(platform::Resources("."));
    PoolManager& manager = world.root().addChild("Pools").add<PoolManager>();
    Object& stage = world.root().addChild("Stage");
};

TEST_F(PoolTest, PreloadsEachFramesShare) {
    GameObjectPool& gems = add("Gem", 10, 3);
    GameObjectPool& limited = add("Stone", 10, 3);
    limited.limitObjects = true;
    limited.limitCount = 5;
    GameObjectPool& late = add("Effect", 2);
    late.preloadDelay = 0.5f;
    add("Nothing");
    std::string heard;
    manager.onPreloadingStarted = [&] { heard += "started "; };
    manager.onPreloadingFinished = [&] { heard += "finished "; };

    manager.preload();
    std::vector<int> gemCounts, stoneCounts, lateCounts;
    while (!manager.isPreloaded() && gemCounts.size() < 20) {
        EXPECT_TRUE(manager.isPreloading());
        step();
        gemCounts.push_back(gems.poolCount());
        stoneCounts.push_back(limited.poolCount());
        lateCounts.push_back(late.poolCount());
    }
    EXPECT_THAT(gemCounts, ElementsAre(4, 7, 10, 10, 10, 10, 10));
    EXPECT_THAT(stoneCounts, ElementsAre(2, 4, 5, 5, 5, 5, 5));
    EXPECT_THAT(lateCounts, ElementsAre(0, 0, 0, 0, 2, 2, 2));
    EXPECT_EQ(heard, "started finished ");

    EXPECT_EQ(gems.parent->name(), "gem_group");
    const auto& resting = gems.parent->children();
    EXPECT_EQ(resting[0]->name(), "Gem_0");
    EXPECT_EQ(resting[9]->name(), "Gem_9");
    EXPECT_FALSE(resting[9]->isActive());

    Object* out = manager.spawn("Gem", stage, true);
    platform::Handle<Object> kept = out;
    manager.unload();
    EXPECT_FALSE(kept);
    EXPECT_FALSE(manager.isPreloaded());
    EXPECT_EQ(manager.spawn("Gem", stage, true), nullptr);
    EXPECT_TRUE(manager.object().children().empty());

    // A player who leaves while it loads, and comes back.
    add("Gem", 2, 2);
    manager.preload();
    step();
    manager.unload();
    step(5);
    EXPECT_FALSE(manager.isPreloaded());
    add("Gem", 2, 2);
    manager.preload();
    step();
    manager.setEnabled(false);
    EXPECT_FALSE(manager.isPreloading());
    manager.setEnabled(true);
    manager.preload();
    step(5);
    EXPECT_TRUE(manager.isPreloaded());
    EXPECT_EQ(manager.findPoolByName("Gem")->poolCount(), 2);
}

TEST_F(PoolTest, AMissingTemplateFailsThePreloading) {
    platform::expectExceptions(1);
    auto pool = std::make_unique<GameObjectPool>(platform::Template());
    pool->name = "gem_blue";
    pool->preloadCount = 1;
    manager.addPool(std::move(pool));
    std::string failure;
    manager.onPreloadingFailed = [&](const std::string& reason) {
        failure = reason;
        manager.unload();
    };
    manager.preload();
    step(3);
    EXPECT_EQ(failure, "Prefab with key: 'gem_blue' not added in the object pool");
    EXPECT_FALSE(manager.isPreloading() || manager.isPreloaded());
}

TEST_F(PoolTest, TheLimitHasFourStrategies) {
    GameObjectPool& gems = add("Gem");
    gems.limitObjects = true;
    gems.limitCount = 2;
    Object* first = gems.spawn(true);
    Object* second = gems.spawn(true);
    try {
        gems.spawn(true);
        ADD_FAILURE();
    } catch (const std::runtime_error& error) {
        EXPECT_STREQ(error.what(),
                     "Pool max instances limit error, pool prefab: Gem, max instances: 2, pool count: 0, "
                     "spawn count: 2");
    }
    gems.limitStrategy = PoolLimitStrategy::None;
    EXPECT_EQ(manager.spawn("Gem", stage, true), nullptr);
    gems.limitStrategy = PoolLimitStrategy::Recycle;
    EXPECT_THAT(gems.spawn(true), testing::AnyOf(first, second));
    EXPECT_EQ(gems.spawnCount(), 2);
    gems.limitStrategy = PoolLimitStrategy::Grow;
    EXPECT_THAT(gems.spawn(true), testing::Not(testing::AnyOf(nullptr, first, second)));

    // What was destroyed with its surroundings no longer counts.
    gems.limitStrategy = PoolLimitStrategy::Error;
    first->destroy();
    second->destroy();
    EXPECT_NE(gems.spawn(true), nullptr);
    EXPECT_EQ(gems.totalCount(), 2);
}

TEST_F(PoolTest, InstancesComeBackOnce) {
    GameObjectPool& gems = add("Gem");
    gems.pendingTime = 0.5f;
    Object* a = manager.spawn("Gem", stage, true);
    Object* b = manager.spawn("Gem", stage, true);
    EXPECT_EQ(a->parent(), &stage);
    EXPECT_TRUE(a->isActiveInTree());
    a->setPosition(platform::Vec2{3, 4});
    a->setRotation(90);
    manager.despawn(*a);
    manager.despawn(*a);
    manager.despawn(stage);
    EXPECT_FALSE(gems.despawn(*a) || gems.despawn(stage));
    EXPECT_TRUE(stage.isActive());
    EXPECT_EQ(a->parent(), gems.parent.get());
    EXPECT_FALSE(a->isActive());
    EXPECT_EQ(gems.poolCount(), 1);
    EXPECT_EQ(gems.spawnCount(), 1);
    step(3);
    manager.despawn(*b);
    step(1);
    EXPECT_EQ(manager.spawn("Gem", stage, true), a);  // it has rested longer
    EXPECT_EQ(a->worldPosition(), platform::Vec3());
    EXPECT_EQ(a->worldRotation(), 0);
    EXPECT_EQ(manager.spawn("Gem", stage, true), b);  // better than none
}

TEST_F(PoolTest, AnInstanceMaySpawnOthersWhileItComesAndGoes) {
    struct Crowd : platform::Component {
        GameObjectPool* pool = nullptr;
        void enabled() override {
            for (int i = 0; pool && i < 100; ++i) pool->spawn(true);
        }
        void disabled() override {
            enabled();
            if (pool) pool->despawn(object());
        }
    };
    GameObjectPool& gems = add("Gem");
    Object* first = gems.spawn(true);
    auto& crowd = first->add<Crowd>();
    gems.despawn(*first);
    crowd.pool = &gems;
    EXPECT_EQ(gems.spawn(true), first);
    EXPECT_EQ(gems.spawnCount(), 101);
    gems.despawn(*first);
    EXPECT_EQ(gems.spawnCount() + gems.poolCount(), 201);
    EXPECT_EQ(gems.poolCount(), 1);

    struct Bubble : platform::Component {
        void disabled() override { object().destroy(); }
    };
    Object& bubble = *gems.spawn(true);
    bubble.add<Bubble>();
    EXPECT_FALSE(gems.despawn(bubble));
}

TEST_F(PoolTest, ReuseAllocatesNothing) {
    for (int i = 0; i < 40; ++i) add(("Kind" + std::to_string(i)).c_str(), 10);
    manager.preload();
    step(4);
    ASSERT_TRUE(manager.isPreloaded());
    std::vector<Object*> out(10);
    for (int round = 0; round < 3; ++round) {
        allocations = 0;
        for (Object*& object : out) object = manager.spawn("Kind39", stage, true);
        for (Object* object : out) manager.despawn(*object);
    }
    EXPECT_EQ(allocations, 0);
}

}  // namespace
