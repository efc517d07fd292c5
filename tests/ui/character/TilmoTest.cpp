#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <memory>
#include <string>
#include <vector>

#include "platform/program/Program.h"
#include "platform/render/Graphics.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/character/Components.h"
#include "ui/character/TilmoGameCharacterController.h"
#include "ui/character/TilmoMapCharacterController.h"

using namespace platform;
using namespace ui;
using testing::ElementsAre;

namespace {

// One of Tilmo's documents, with his feet in the middle of a canvas.
template <class Controller>
struct Stage {
    explicit Stage(const std::string& document, std::vector<std::string> options = {"--frames", "1"})
        : program(Program::headless(std::move(options))) {
        registerCharacterComponents(program->scenes());
        const std::string text = R"({"Element": {}, "Canvas": {}, "CanvasScaler": {}, "children": {
            "Cover": {"position": [100, 170], "Image": {"sizeDelta": [100, 400]}},
            "Tilmo": {"template": ")" +
                                 document + "\"}}}";
        Object& canvas = program->scenes().parse("Stage", text).create(program->world().root());
        tilmo = canvas.find<Controller>();
        tilmo->skeletonAnimator->completed.connect(
            *tilmo, [this](const Skeleton::Playing& playing) { ended.push_back(playing.animation); });
    }

    void wait(float seconds) {
        for (int frame = 0; frame < int(seconds * 60); ++frame) program->world().step(1 / 60.0f);
    }
    void waitForEnds(std::size_t count) {
        for (int frame = 0; frame < 2000 && ended.size() < count; ++frame) program->world().step(1 / 60.0f);
    }

    std::unique_ptr<Program> program;
    Controller* tilmo;
    std::vector<std::string> ended;  // the animations that have been played to their end
};

using InLevel = Stage<TilmoGameCharacterController>;
using OnMap = Stage<TilmoMapCharacterController>;
using enum TilmoGameCharacterState;

TEST(TilmoInLevel, RequestsPlayAtOnceOrQueueBehindWhatPlays) {
    struct Request {
        TilmoGameCharacterState state;
        bool isForced;
    };
    const struct {
        std::vector<Request> requests;
        std::vector<std::string> played;
    } cases[] = {
        {{{Combo, false}, {Booster, false}}, {"Combo", "Booster", "Idle"}},
        {{{Combo, false}, {Booster, false}, {Tap, false}}, {"Combo", "Tap", "Idle"}},
        {{{Combo, false}, {Booster, false}, {Combo, false}}, {"Combo", "Idle", "Idle"}},
        {{{Combo, false}, {Booster, false}, {Waiting, true}}, {"Waiting", "Idle"}},
        {{{VictoryBegin, true}, {Tap, false}}, {"Victory", "Victory_loop", "Victory_loop_02", "Victory_loop_02"}},
        {{{VictoryLoop02, true}, {Combo, false}, {VictoryBegin, true}}, {"Victory_loop_02", "Victory_loop_02"}},
        {{{VictoryLoop02, true}, {Idle, true}}, {"Idle"}},
        {{{TilmoGameCharacterState(40), true}}, {"Idle"}},
    };
    InLevel stage("character/InLevel");
    for (const auto& [requests, played] : cases) {
        stage.tilmo->changeState(Idle, true);
        stage.ended.clear();
        for (const Request& request : requests) stage.tilmo->changeState(request.state, request.isForced);
        stage.waitForEnds(played.size());
        EXPECT_EQ(stage.ended, played);
    }
}

TEST(TilmoInLevel, TellsEachAnimationThatBeginsAndASecondTapDoesNotRestartTheFirst) {
    InLevel stage("character/InLevel");
    std::vector<TilmoGameCharacterState> told;
    const Connection listening = stage.tilmo->onAnimationStateChanged.connect([&](auto one) { told.push_back(one); });
    stage.waitForEnds(1);
    stage.tilmo->changeState(Tap, true);
    stage.tilmo->changeState(Tap, true);
    stage.waitForEnds(3);
    EXPECT_THAT(told, ElementsAre(Idle, Tap, Idle, Idle));
}

TEST(TilmoInLevel, EveryPowerUpComesToItsActionOnceWithinHalfASecond) {
    InLevel stage("character/InLevel");
    for (const auto state : {WithHammer, WithTeeth, WithPaw, Popper, Whisk}) {
        int actions = 0;
        stage.tilmo->setActionOnceCallback([&] { ++actions; });
        stage.tilmo->changeState(Combo, true);
        stage.wait(1);
        EXPECT_EQ(actions, 0);
        for (int use = 0; use < 2; ++use) {
            stage.tilmo->changeState(state, true);
            stage.wait(0.5f);
            EXPECT_EQ(actions, 1) << int(state);
        }
    }
}

TEST(TilmoInLevel, AnswersAFingerOnHimUnlessHeIsLockedOrTheInterfaceTakesIt) {
    const struct {
        const char* step;
        bool isLocked;
        int taps;
    } cases[] = {
        {"tap 360 750", false, 1}, {"tap 360 750", true, 0}, {"tap 200 750", false, 0}, {"tap Cover", false, 0}};
    for (const auto& [step, isLocked, expected] : cases) {
        TemporaryFolder folder;
        std::ofstream(folder / "script") << "wait 2\n" << step << "\nwait 2\n";
        InLevel stage("character/InLevel", {"--input", folder / "script"});
        int taps = 0;
        const Connection listening = stage.tilmo->actionCharacterTap.connect([&] { ++taps; });
        stage.tilmo->lockInput(isLocked);
        ASSERT_EQ(stage.program->run(), 0);
        EXPECT_EQ(taps, expected) << step;
    }
}

TEST(TilmoInLevel, TheLightOfAPlaceFallsOnHimAndNotOnHisTwinInTheLobby) {
    InLevel stage("character/InLevel");
    const Object& twin = stage.program->scenes().create("character/OnMap");
    const Colour dusk{0.8f, 0.7f, 1, 1};
    stage.tilmo->setColors(dusk, dusk);
    const auto& lit = stage.tilmo->object().child("Figure/Hips/Body")->get<Visible>()->material;
    EXPECT_EQ(lit->mainColour, dusk);
    EXPECT_EQ(lit->rimColour, dusk);
    EXPECT_NE(twin.child("Figure/Hips/Body")->get<Visible>()->material, lit);
}

TEST(TilmoOnMap, TheCallbackOfAQueuedChangeComesAtTheEndOfWhatPlays) {
    OnMap stage("character/OnMap");
    stage.tilmo->changeState(TilmoMapCharacterState::Greeting, true);
    stage.tilmo->changeState(TilmoMapCharacterState::LevelComplete, false, [&] { stage.ended.push_back("callback"); });
    stage.waitForEnds(5);
    EXPECT_THAT(stage.ended, ElementsAre("callback", "Greeting", "Level_complete", "Idle", "Idle"));
}

}  // namespace
