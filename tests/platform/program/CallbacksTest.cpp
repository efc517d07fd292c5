#include <gtest/gtest.h>

#include "platform/animation/Animator.h"
#include "platform/animation/ClipPlayer.h"
#include "platform/animation/Skeleton.h"
#include "platform/animation/Tween.h"
#include "platform/input/Gestures.h"
#include "platform/program/Program.h"
#include "platform/ui/ScrollList.h"
#include "platform/ui/Slider.h"
#include "platform/ui/TextField.h"
#include "platform/ui/Toggle.h"

using namespace platform;

namespace {

// Everything that can call back, in one small scene.
constexpr const char* scene = R"({
    "Element": {}, "Canvas": {}, "CanvasScaler": {"reference": [400, 800]},
    "children": {
        "Actor": {
            "Element": {"sizeDelta": [400, 800]},
            "children": {
                "Button": {"position": [0, 300], "Image": {"sizeDelta": [100, 100]}, "Button": {}},
                "Toggle": {"position": [0, 150], "Image": {"sizeDelta": [100, 100]}, "Toggle": {}},
                "Slider": {"position": [0, 0], "Image": {"sizeDelta": [100, 100]}, "Slider": {}},
                "Field": {
                    "position": [0, -150], "Image": {"sizeDelta": [100, 100]}, "TextField": {"label": "Text"},
                    "children": {"Text": {"Label": {"sizeDelta": [100, 100]}}}
                },
                "List": {
                    "position": [0, -300], "Image": {"sizeDelta": [100, 100], "clips": true}, "ScrollList": {},
                    "children": {"Rows": {"Element": {"sizeDelta": [100, 100]}}}
                },
                "Moving": {"Element": {}, "ClipPlayer": {}, "Skeleton": {}}
            }
        }
    }
})";

ClipPointer clip() {
    auto clip = std::make_shared<Clip>();
    clip->length = 0.05f;
    clip->events = {{0.02f, "event"}};
    return clip;
}

struct CallbacksTest : testing::Test {
    std::unique_ptr<Program> program = Program::headless({"--frames", "1", "--size", "400x800"});
    World& world = program->world();
    std::function<void()> act;
    std::vector<Connection> connections;
    Handle<Object> stage, actor;
    int calls = 0;

    void call() {
        ++calls;
        if (auto once = std::exchange(act, nullptr)) once();
    }
    template <class... Args>
    void listen(Event<Args...>& event) {
        connections.push_back(event.connect([this](Args...) { call(); }));
    }
    template <class C>
    C& get(const char* path) {
        return *actor->child(path)->get<C>();
    }
    void touch(Touch::Phase phase, Vec2 at) {
        world.get<Input>().take(Touch{0, phase, at});
        world.step(1 / 60.f);
    }
    void tap(Vec2 at) {
        touch(Touch::Phase::Began, at);
        touch(Touch::Phase::Ended, at);
    }
};

// Objects are destroyed, scenes unloaded and routines stopped from inside every kind of callback.
TEST_F(CallbacksTest, MayEndWhateverCalledThem) {
    using Listen = std::function<void()>;
    const std::pair<const char*, Listen> kinds[] = {
        {"input", [&] { listen(world.input); }},
        {"layout", [&] { listen(world.layout); }},
        {"draw", [&] { listen(world.draw); }},
        {"frameEnd", [&] { listen(world.frameEnd); }},
        {"touched", [&] { listen(world.get<Input>().touched); }},
        {"gesture", [&] { listen(actor->add<Gestures>().recognised); }},
        {"click", [&] { listen(get<Button>("Button").clicked); }},
        {"toggle", [&] { listen(get<Toggle>("Toggle").changed); }},
        {"slider", [&] { listen(get<Slider>("Slider").changed); }},
        {"typed", [&] { listen(get<TextField>("Field").changed); }},
        {"resized", [&] { listen(get<Element>("Moving").resized); }},
        {"cell",
         [&] {
             auto& list = get<ScrollList>("List");
             list.setRows({[] { return 100; }, [](int) { return 30.f; },
                           [this, &list](int) -> Object& {
                               Object& cell = list.cellFor(program->scenes().get("cell"));
                               call();
                               return cell;
                           }});
         }},
        {"routine",
         [&] {
             get<Button>("Button").start([this]() -> Routine {
                 co_await frame();
                 call();
             });
         }},
        {"condition",
         [&] {
             get<Button>("Button").start([this]() -> Routine {
                 std::vector<bool> answers{false};
                 co_await until([&] {
                     call();
                     return answers[0];
                 });
             });
         }},
        {"tween step", [&] { play(get<Button>("Button"), Tween([this](float) { call(); }, {.seconds = 0.1f})); }},
        {"tween done",
         [&] { play(get<Button>("Button"), Tween([](float) {}, {.seconds = 0.1f, .done = [this] { call(); }})); }},
        {"clip",
         [&] {
             get<ClipPlayer>("Moving").clips["clip"] = clip();
             get<ClipPlayer>("Moving").play();
             listen(get<ClipPlayer>("Moving").happened);
         }},
        {"animator",
         [&] {
             auto animator = std::make_unique<Animator>();
             animator->states["state"] = {.clip = clip(), .next = "state"};
             listen(animator->happened);
             actor->child("Moving")->add(std::move(animator));
         }},
        {"skeleton",
         [&] {
             get<Skeleton>("Moving").animations["run"] = clip();
             get<Skeleton>("Moving").set(0, "run", true);
             listen(get<Skeleton>("Moving").completed);
         }},
    };
    const std::pair<const char*, std::function<void()>> actions[] = {
        {"destroy the parts", [&] { actor->destroyChildren(); }},
        {"destroy the object", [&] { actor->destroy(); }},
        {"unload the scene", [&] { stage->destroy(); }},
        {"switch off and on", [&] { actor->setActive(false), actor->setActive(true); }},
        {"stop the routines",
         [&] {
             for (Component* component : actor->findAll<Component>()) component->stopRoutines();
         }},
        {"throw",
         [] {
             expectExceptions(1);
             throw std::runtime_error("meant to");
         }},
    };
    program->scenes().parse("cell", R"({"Element": {"sizeDelta": [100, 30]}})");
    Template document = program->scenes().parse("stage", scene);
    for (const auto& [kind, listen] : kinds)
        for (const auto& [action, act] : actions) {
            SCOPED_TRACE(std::string(kind) + ": " + action);
            calls = 0;
            stage = document.create(world.root());
            actor = stage->child("Actor");
            world.step(1 / 60.f);
            listen();
            this->act = act;
            if (actor && actor->child("Moving")) get<Element>("Moving").sizeDelta = {10, 10};
            for (float y : {700.f, 550.f, 400.f, 250.f, 100.f}) {
                tap({220, y});
                world.get<Input>().type("a");
            }
            tap({10, 10});  // beside the interface
            for (int i = 0; i < 12; ++i) world.step(1 / 60.f);
            EXPECT_GE(calls, 1);
            connections.clear();
            if (stage) stage->destroy();
            world.step(1 / 60.f);
        }
    EXPECT_EQ(world.root().children().size(), 1u);  // the camera
}

}  // namespace
