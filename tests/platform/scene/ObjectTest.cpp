#include <gmock/gmock.h>
#include <map>
#include <random>

#include "platform/scene/World.h"

using namespace platform;
using testing::ElementsAre;

namespace {

// Writes down what happens to it.
struct Diary : Component {
    std::vector<std::string>& lines;
    std::function<void(const std::string&)> meanwhile;

    explicit Diary(std::vector<std::string>& lines) : lines(lines) {}
    void note(const char* event) {
        lines.push_back(object().name() + " " + event);
        if (meanwhile) meanwhile(event);
    }
    void created() override { note("created"); }
    void enabled() override { note("enabled"); }
    void started() override { note("started"); }
    void update() override { note("update"); }
    void lateUpdate() override { note("lateUpdate"); }
    void disabled() override { note("disabled"); }
    void destroyed() override { note("destroyed"); }
};

struct ObjectTest : testing::Test {
    std::vector<std::string> lines;
    World world;

    std::vector<std::string> told() { return std::exchange(lines, {}); }
    Object& add(const char* name, Object& parent) {
        Object& object = parent.addChild(name);
        object.add<Diary>(lines);
        return object;
    }
};

TEST_F(ObjectTest, CallbacksFollowTheObjectsLife) {
    Object& popup = world.root().addChild("popup");
    popup.setActive(false);
    popup.add<Diary>(lines);
    Object& button = add("button", popup);
    EXPECT_THAT(told(), ElementsAre());

    popup.setActive(true);
    EXPECT_THAT(told(), ElementsAre("popup created", "button created", "popup enabled", "button enabled"));
    world.step(0.1f);
    EXPECT_THAT(told(), ElementsAre("popup started", "button started", "popup update", "button update",
                                    "popup lateUpdate", "button lateUpdate"));

    popup.setActive(false);
    EXPECT_TRUE(button.isActive());
    EXPECT_FALSE(button.isActiveInTree());
    popup.setActive(true);
    EXPECT_THAT(told(), ElementsAre("popup disabled", "button disabled", "popup enabled", "button enabled"));

    Handle<Object> kept = button;
    popup.destroy();
    EXPECT_THAT(told(), ElementsAre("popup disabled", "button disabled", "popup destroyed", "button destroyed"));
    EXPECT_FALSE(kept);
    EXPECT_TRUE(world.root().children().empty());
    world.step(0.1f);
    EXPECT_THAT(told(), ElementsAre());
}

TEST_F(ObjectTest, ScenesEndBeforeTheServicesThatTheyUse) {
    {
        World world;
        world.root().setName("service");
        world.root().add<Diary>(lines);
        add("scene", world.root());
        told();
    }
    EXPECT_THAT(told(), ElementsAre("scene disabled", "scene destroyed", "service disabled", "service destroyed"));
}

// Whatever a callback does to the tree, nobody is called who is gone, and nobody twice.
TEST_F(ObjectTest, CallbacksMayDestroyAndSwitch) {
    for (const char* moment : {"created", "enabled", "started", "update", "lateUpdate", "disabled", "destroyed"})
        for (int action = 0; action < 4; ++action) {
            SCOPED_TRACE(std::string(moment) + " " + std::to_string(action));
            Object& parent = world.root().addChild("parent");
            parent.setActive(false);
            add("first", parent);
            Object& actor = add("actor", parent);
            Handle<Object> last = add("last", parent);
            actor.get<Diary>()->meanwhile = [&, done = false](const std::string& event) mutable {
                if (event != moment || std::exchange(done, true)) return;
                if (action == 0) actor.destroy();
                if (action == 1) parent.destroy();
                if (action == 2) parent.setActive(false), parent.setActive(true);
                if (action == 3 && last) last->destroy(), add("new", actor);
            };
            Handle<Object> kept = parent;
            parent.setActive(true);
            world.step(0.1f);
            world.step(0.1f);
            if (kept) kept->setActive(false);
            if (kept) kept->destroy();
            world.step(0.1f);

            std::map<std::string, int> balance;
            for (const std::string& line : told()) {
                auto [name, event] = std::pair(line.substr(0, line.find(' ')), line.substr(line.find(' ') + 1));
                bool isOnce = event == "created" || event == "destroyed";
                int count = isOnce ? ++balance[line] : event == "enabled" ? ++balance[name] : balance[name];
                EXPECT_EQ(count, 1) << line;
                if (event == "disabled") --balance[name];
            }
        }
}

// Goes through its life in the right order and does whatever it likes on the way.
struct Busy : Component {
    std::function<void(Object&)>& act;
    std::string state = "new";

    explicit Busy(std::function<void(Object&)>& act) : act(act) {}
    ~Busy() { EXPECT_TRUE(state == "new" || state == "gone") << state; }
    void become(const char* next, const char* before) {
        EXPECT_EQ(state, before) << "when it became " << next;
        state = next;
        act(object());
    }
    void created() override { become("off", "new"); }
    void enabled() override { become("on", "off"); }
    void update() override { become("on", "on"); }
    void parentChanged() override { act(object()); }
    void disabled() override { become("off", "on"); }
    void destroyed() override { become("gone", "off"); }
};

TEST_F(ObjectTest, CallbacksMayDoAnythingToAnything) {
    std::mt19937 random(1);
    auto pick = [&](int count) { return int(random() % unsigned(count)); };
    for (int round = 0; round < 300 && !HasFailure(); ++round) {
        std::vector<Handle<Object>> objects;
        int left = 0;
        std::function<void(Object&)> act;
        World world;
        auto any = [&]() -> Object& {
            Handle<Object> one = objects.empty() ? nullptr : objects[pick(int(objects.size()))];
            return one ? *one : world.root();
        };
        auto grow = [&](Object& parent) {
            objects.push_back(parent.addChild("child"));
            if (objects.back()) objects.back()->add<Busy>(act);
        };
        act = [&](Object& self) {
            while (left > 0 && pick(3) == 0) {
                --left;
                Object& one = pick(3) == 0 ? self : any();
                int what = pick(9);
                if (what < 3) grow(one);
                if (&one == &world.root()) continue;
                if (what == 3) one.destroy();
                if (what == 4) one.destroyChildren();
                if (what == 5) one.setActive(!one.isActive());
                if (Busy* busy = one.get<Busy>(); busy && what == 6) busy->setEnabled(!busy->isEnabled());
                if (what == 7) one.setContent([&](Object& host) { grow(host), act(host); });
                if (Object& parent = any(); what == 8 && !parent.isBelow(one)) one.setParent(parent);
            }
        };
        world.root().add<Busy>(act);
        for (int frame = 0; frame < 10; ++frame) {
            left = 30;
            for (int i = 0; i < 10; ++i) act(any());
            world.step(0.1f);
            left = 0;
            for (Busy* busy : world.root().findAll<Busy>(Among::All)) {
                const Object& object = busy->object();
                const Object* parent = object.parent();
                EXPECT_EQ(object.isActiveInTree(), object.isActive() && (!parent || parent->isActiveInTree()));
                EXPECT_EQ(busy->state == "on", busy->isEnabled() && object.isActiveInTree());
            }
        }
        left = 30;  // also while the world ends
    }
}

// A pool takes back whatever is switched off.
TEST_F(ObjectTest, WhatIsBeingDestroyedStaysNowhere) {
    Object& pool = world.root().addChild("Pool");
    Object& gem = add("gem", world.root());
    gem.get<Diary>()->meanwhile = [&](const std::string& event) {
        if (event != "disabled") return;
        gem.setParent(pool);
        gem.setOrder(0);
        gem.destroy();
    };
    told();
    gem.destroy();
    gem.setOrder(0);
    EXPECT_FALSE(Handle<Object>(gem));
    EXPECT_THAT(told(), ElementsAre("gem disabled", "gem destroyed"));
    EXPECT_EQ(world.root().children().size(), 1u);
    EXPECT_TRUE(pool.children().empty());
    world.step(0);
}

TEST_F(ObjectTest, AnErrorEndsItsCallbackOnlyAndIsToldOnce) {
    expectExceptions(60);
    std::vector<std::string> logged, stacks;
    auto listening = listenToLog([&](const LogLine& line) {
        logged.emplace_back(line.text);
        stacks.emplace_back(line.stack);
        throw std::runtime_error("nobody wants to know");
    });
    bool hasMoves = false;
    add("bad", world.root()).get<Diary>()->meanwhile = [&](const std::string& event) {
        if (event == "update" && !hasMoves) throw std::runtime_error("no moves left");
    };
    add("good", world.root());
    for (int i = 0; i < 60; ++i) world.step(0.1f);
    EXPECT_EQ(lines.back(), "good lateUpdate");
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_THAT(logged[0], testing::AllOf(testing::HasSubstr("bad: "), testing::HasSubstr("no moves left")));
    EXPECT_THAT(stacks[0], testing::HasSubstr("World::step"));

    hasMoves = true;
    for (int i = 0; i < 60; ++i) world.step(0.1f);
    ASSERT_EQ(logged.size(), 2u);
    EXPECT_THAT(logged[1], testing::HasSubstr("no moves left (came 60 times)"));
}

TEST_F(ObjectTest, ANewParentLeavesThePlaceInTheWorld) {
    Object& turned = world.root().addChild("turned");
    turned.setPosition({10, 20, -5});
    turned.setRotation(90);
    turned.setScale({2, -2, 1});
    Object& piece = world.root().addChild("piece");
    piece.setPosition({3, 4, 1});
    piece.setRotation(30);
    auto places = [&] {
        Vec3 corner = piece.toWorld({1, 1, 0});
        return std::vector{corner.x, corner.y, corner.z, piece.worldRotation()};
    };
    auto before = places();

    piece.setParent(turned);
    EXPECT_THAT(places(), testing::Pointwise(testing::FloatNear(1e-4f), before));
    EXPECT_FLOAT_EQ(piece.position().z, 6);
    piece.setParent(world.root());
    EXPECT_THAT(places(), testing::Pointwise(testing::FloatNear(1e-4f), before));

    piece.setParent(turned, Keep::LocalPlace);
    EXPECT_NEAR(piece.position().x, 3, 1e-4);
    EXPECT_NEAR(piece.worldPosition().x, 10 + 2 * 4, 1e-4);
    turned.setPosition({0, 0, 0});
    EXPECT_NEAR(piece.worldPosition().x, 2 * 4, 1e-4);
    turned.setRotation(0);
    EXPECT_NEAR(piece.worldPosition().x, 2 * 3, 1e-4);
    turned.setScale(1);
    EXPECT_NEAR(piece.worldPosition().x, 3, 1e-4);
    EXPECT_THROW(turned.setParent(piece), std::logic_error);
}

TEST_F(ObjectTest, ChildrenHaveAnOrder) {
    Object& list = world.root().addChild("list");
    for (const char* name : {"a", "b", "c", "d"}) list.addChild(name);
    auto order = [&] {
        std::string names;
        for (const auto& child : list.children()) names += child->name();
        return names;
    };
    list.child("a")->setOrder(2);
    EXPECT_EQ(order(), "bcad");
    list.child("d")->setOrder(0);
    EXPECT_EQ(order(), "dbca");
    list.child("b")->setOrder(99);
    EXPECT_EQ(order(), "dcab");
    list.child("c")->destroy();
    EXPECT_EQ(order(), "dab");
    EXPECT_EQ(list.child("b")->order(), 2);
    EXPECT_EQ(world.root().child("list/a"), list.child("a"));
}

TEST_F(ObjectTest, SearchesPassOverWhatIsInactiveUnlessAsked) {
    Object& menu = world.root().addChild("menu");
    Object& hidden = add("hidden", menu);
    add("shown", menu);
    hidden.setActive(false);
    EXPECT_EQ(menu.find<Diary>()->object().name(), "shown");
    EXPECT_EQ(menu.find<Component>(Among::All)->object().name(), "hidden");
    EXPECT_EQ(world.root().findAll<Diary>(Among::All).size(), 2u);
    EXPECT_EQ(hidden.findAbove<Diary>()->object().name(), "hidden");
}

}  // namespace
