#include <gtest/gtest.h>

#include "framework/scene/AssetLibrary.h"
#include "framework/scene/MonoSingleton.h"
#include "framework/scene/TransformExtensions.h"

using namespace platform;
using namespace framework;

namespace {

struct Context : MonoSingleton<Context> {
    int initialized = 0;
    void initialize() override { ++initialized; }
};
struct Adapter : MonoGlobalSingleton<Adapter> {};

TEST(MonoSingleton, IsTheOnlyOneOfItsKind) {
    World world;
    Context* context = Context::instance(world);
    EXPECT_EQ(context->object().name(), "Context");
    EXPECT_EQ(context->initialized, 1);
    Object& second = world.root().addChild("Second");
    Handle<Object> gone = second;
    second.add<Context>();
    EXPECT_FALSE(gone);
    EXPECT_EQ(Context::instance(world), context);

    World other;
    EXPECT_NE(Context::instance(other), context);
}

TEST(MonoSingleton, MayBeAskedForBeforeItIsCreated) {
    struct Impatient : Component {
        void created() override { Context::instance(world()); }
    };
    World world;
    Object& object = world.root().addChild("App");
    object.setActive(false);
    object.add<Impatient>();
    Context& context = object.add<Context>();
    object.setActive(true);
    EXPECT_EQ(Context::instance(world), &context);
    EXPECT_EQ(context.initialized, 1);
}

TEST(MonoSingleton, IsNotMadeWhileTheProgramEnds) {
    struct Last : Component {
        void destroyed() override { EXPECT_EQ(Context::instance(world()), nullptr); }
    };
    World world;
    world.root().addChild("Last").add<Last>();
}

TEST(MonoSingleton, AGlobalOneOutlivesItsScene) {
    World world;
    Object& scene = world.root().addChild("Scene");
    Adapter& adapter = scene.addChild("Store").add<Adapter>();
    scene.destroy();
    world.step(0);
    EXPECT_EQ(Adapter::instance(world), &adapter);
}

TEST(AssetLibrary, GivesSomethingForEveryKey) {
    auto colours = fromJson<ColorAssetLibrary>(R"({"tint": "#ff0000", "rim": "#0000ff", "tint": "#00ff00"})");
    EXPECT_EQ(colours.getDataByKey("tint"), (Colour{0, 1, 0}));  // the later one
    EXPECT_EQ(colours.getDataByKey("unknown"), (Colour{1, 1, 1, 1}));
    EXPECT_EQ(VectorAssetLibrary().getDataByKey("unknown"), Vec3());
    EXPECT_EQ(SpriteAssetLibrary().getDataByKey("unknown"), nullptr);
    EXPECT_FALSE(PrefabAssetLibrary().getDataByKey("unknown"));
}

TEST(TransformExtensions, ChangeOnlyTheirAxes) {
    using namespace TransformExtensions;
    World world;
    Object& parent = world.root().addChild("Parent");
    parent.setPosition(Vec3(1, 1, 1));
    Object& object = parent.addChild("Object");
    setPosition(object, XY, {5, 6, 7});
    EXPECT_EQ(object.worldPosition(), Vec3(5, 6, 1));
    setLocalPosition(object, Z, {5, 6, 7});
    EXPECT_EQ(object.position(), Vec3(4, 5, 7));
    flip(object, XZ);
    EXPECT_EQ(object.scale(), Vec3(-1, 1, -1));
    flipPostive(object);
    EXPECT_EQ(object.scale(), Vec3(1, 1, -1));
    object.setRotation(30);
    resetLocal(object);
    EXPECT_EQ(object.worldPosition(), parent.worldPosition());
}

}  // namespace
