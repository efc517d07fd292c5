#include <cmath>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <memory>
#include <string>
#include <vector>

#include "framework/components/Components.h"
#include "framework/device/TapwiseInputManager.h"
#include "platform/program/InputScript.h"
#include "platform/program/Program.h"
#include "platform/render/Graphics.h"
#include "ui/map/Components.h"
#include "ui/map/MapComponent.h"
#include "ui/map/MapController.h"
#include "ui/map/MapEnvironment.h"
#include "ui/map/MapLocker.h"
#include "ui/map/MapNode.h"
#include "ui/map/MapPlayer.h"

using namespace platform;
using namespace ui;
using app::NodeType;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The scene "Map", attached as the application does it.
class Map : public testing::Test {
protected:
    void open(const std::string& size = "720x1280") {
        program = Program::headless({"--size", size, "--frames", "1"});
        framework::registerFrameworkComponents(program->scenes());
        registerMapComponents(program->scenes());
        Object& fingers = program->world().root().addChild("Input");
        fingers.add<Gestures>();
        input = &fingers.add<framework::TapwiseInputManager>();
        load();
    }

    void load() {
        map = program->scenes().create("Map").get<MapController>();
        scroller = map->mapComponent.get();
        map->initialize(*input);
        map->setupCamera(0);
        map->mapNodeClicked.connect(*map, [this](int node) { clicked.push_back(node + 1); });
        map->mapNodePlayerArrived.connect(*map, [this](int node) { arrived.push_back(node + 1); });
    }

    // The levels before that one are won, with 1, 2, 3, 1... stars.
    void reach(int unlocked, int levelsCount = 60) {
        std::vector<app::Level> levels;
        for (int number = 1; number <= levelsCount; ++number) {
            app::Level& level = levels.emplace_back();
            level.number = number;
            level.isCurrent = number == unlocked;
            if (number >= unlocked) continue;
            level.result = std::make_shared<app::LevelResult>();
            level.result->scores = 100;
            level.result->amountStars = (number - 1) % 3 + 1;
        }
        player.lastUnlockedLevel = unlocked;
        map->setupLevels(player, levels);
    }

    void play(const std::string& script) { ASSERT_EQ(program->play(script), ""); }
    void step(int frames = 1) {
        while (frames-- > 0) program->world().step(1 / 60.0f);
    }
    const Picture* picture(const std::string& name) { return program->world().get<Graphics>().pictures().find(name); }
    MapNode& node(int level) { return map->mapNode(level - 1); }
    Object& avatar() { return *map->mapPlayer->avatar; }
    Vec2 pixelOf(const Object& object) { return scroller->mapCamera->toScreen(object.worldPosition()); }

    // The view's left edge, in units of the canvas from the beginning of the map.
    float viewLeft() {
        const float inPage = scroller->mapCamera->view().x - scroller->leftStopper->worldPosition().x;
        return float(scroller->currentLocation()) * MapComponent::backWidth + inPage * 100;
    }

    // What a player sees of a level: "completed **- lit".
    std::string look(int level) {
        std::string seen = node(level).nodeImage->picture->name().substr(std::string("map/node_").size()) + ' ';
        for (std::size_t i = 0; i < 3; ++i) {
            if (node(level).starsActive[i]->isActive()) seen += '*';
            if (node(level).starsDisabled[i]->isActive()) seen += '-';
        }
        return seen + (node(level).pathImage[0]->picture == picture("map/path_open") ? " lit" : "");
    }

    std::unique_ptr<Program> program;
    framework::TapwiseInputManager* input = nullptr;
    MapController* map = nullptr;
    MapComponent* scroller = nullptr;
    app::Player player;
    std::vector<int> clicked, arrived;  // levels
};

constexpr float mapWidth = 6 * MapComponent::backWidth;

TEST_F(Map, FocusBringsANodeToTheMiddleAsFarAsTheEndsAllow) {
    const struct {
        int level;
        float x;  // on its page
        int current;
        float pixel;
    } cases[] = {{25, 700, 2, 360}, {25, 100, 1, 360}, {1, 300, 0, 192}, {60, 1235, 5, 528}, {51, 170, 4, 360}};
    open();
    for (const auto& [level, x, current, pixel] : cases) {
        node(level).object().setPosition(Vec2{x - MapComponent::backWidth / 2, -900});
        map->setFocusAtNode(level - 1);
        EXPECT_EQ(scroller->currentLocation(), current) << level;
        EXPECT_NEAR(pixelOf(node(level).object()).x, pixel, 0.1) << level;
        play("tap 50% 90%\ntap 50% 90%\nwait 5");
        EXPECT_NEAR(pixelOf(node(level).object()).x, pixel, 0.1) << "a double tap moved " << level;
    }
}

TEST_F(Map, ItStaysUnderTheFingerAndADragClicksNothing) {
    open();
    map->setFocusAtNode(14);
    const Vec2 from = pixelOf(node(15).object());
    const std::string y = std::to_string(int(from.y));
    play("down 1 360 " + y + "\nmove 1 300 " + y + "\nmove 1 160 " + y + "\nwait 90\nup 1\nwait 2");
    EXPECT_NEAR(pixelOf(node(15).object()).x, 160, 1);
    EXPECT_EQ(pixelOf(node(15).object()).y, from.y);
    EXPECT_THAT(clicked, IsEmpty());
}

TEST_F(Map, FromEndToEndAndBackItNeverLeapsNorShowsAnythingBeyondItsPages) {
    for (const auto& [size, seen] : {std::pair{"1080x2400", 900.0f}, {"720x1280", 1125.0f}, {"1920x1080", 1500.0f}}) {
        open(size);
        for (const float way : {1.0f, -1.0f}) {
            for (int drag = 0; drag < 30; ++drag) {
                program->script().play("drag",
                                       way > 0 ? "drag 68% 50% to 32% 50% in 12" : "drag 32% 50% to 68% 50% in 12");
                for (int frame = 0; frame < 40; ++frame) {
                    const float before = viewLeft();
                    step();
                    ASSERT_THAT((viewLeft() - before) * way, testing::AllOf(testing::Ge(-0.1f), testing::Le(200)));
                    ASSERT_THAT(viewLeft(), testing::AllOf(testing::Ge(-0.1f), testing::Le(mapWidth - seen + 0.1f)));
                    ASSERT_EQ(scroller->backPlace0->picture, scroller->backs[std::size_t(scroller->currentLocation())]);
                }
            }
            EXPECT_NEAR(viewLeft(), way > 0 ? mapWidth - seen : 0, 0.1) << size;
            step(300);
        }
    }
}

TEST_F(Map, AGlideDiesDownOrIsStoppedByAFinger) {
    open();
    for (const bool isStopped : {false, true}) {
        map->setFocusAtNode(14);
        play("drag 70% 90% to 50% 90% in 6");
        const float lifted = viewLeft();
        step(5);
        EXPECT_GT(viewLeft(), lifted + 10);
        play(isStopped ? "tap 50% 90%" : "wait 200");
        const float rested = viewLeft();
        step(5);
        EXPECT_EQ(viewLeft(), rested);
    }
}

TEST_F(Map, ATapClicksOnceHoweverOftenItWasInitializedAndNeverAfterRelease) {
    open();
    map->initialize(*input);
    map->setFocusAtNode(0);
    play("tap Level2\nwait 30");
    EXPECT_THAT(clicked, ElementsAre(2));

    map->release();
    const float before = viewLeft();
    play("tap Level2\ndrag 90% 50% to 10% 50% in 10");
    EXPECT_THAT(clicked, ElementsAre(2));
    EXPECT_EQ(viewLeft(), before);
}

TEST_F(Map, EveryLevelIsClearOfTheBarsAndOfTheOthersAndCanBeTapped) {
    open("1080x2400");
    for (int level = 1; level <= 60; ++level) {
        map->setFocusAtNode(level - 1);
        clicked.clear();
        play("tap Level" + std::to_string(level) + "\nwait 20");
        EXPECT_THAT(clicked, ElementsAre(level));
        EXPECT_NEAR(pixelOf(node(level).object()).y, 1200, 720) << level;
    }
}

TEST_F(Map, OnAWideScreenItKeepsToAColumnWhoseSidesTakeTouches) {
    open("1920x1080");
    map->setFocusAtNode(14);
    EXPECT_NEAR(scroller->mapCamera->viewport.width * 1920, 810, 0.01);
    const float before = viewLeft();
    play("drag 20% 50% to 5% 50% in 10\ndrag 95% 50% to 80% 50% in 10");
    EXPECT_EQ(viewLeft(), before);
}

TEST_F(Map, ItFitsItselfAgainWhenTheScreenChangesItsShape) {
    open();
    map->setFocusAtNode(59);
    scroller->setMapPos({7, 0});
    const Connection resized = program->world().input.connect([this] { program->world().screen = {1920, 1080}; });
    step(3);
    EXPECT_NEAR(scroller->mapCamera->view().width, 15, 0.01);
    EXPECT_NEAR(viewLeft(), mapWidth - 1500, 0.1);
}

TEST_F(Map, TheCameraKeepsToItsSizesAndADoubleTapResetsIt) {
    open();
    for (const auto& [asked, given] : {std::pair{0.0f, 10.0f}, {20.0f, 10.23f}, {3.0f, 6.0f}}) {
        map->setupCamera(asked);
        EXPECT_EQ(map->getCameraSize(), given);
    }
    play("tap 50% 90%\ntap 50% 90%\nwait 1");
    EXPECT_EQ(map->getCameraSize(), 10);
}

TEST_F(Map, NodesShowTheProgressAndForgetThatOfAnotherAccount) {
    open();
    reach(12);
    EXPECT_EQ(look(1), "completed *-- lit");
    EXPECT_EQ(look(9), "completed *** lit");
    EXPECT_EQ(look(12), "current  lit");
    EXPECT_EQ(look(13), "locked ");
    EXPECT_EQ(node(60).levelText->text, "60");
    reach(2);
    EXPECT_EQ(look(9), "locked ");
}

TEST_F(Map, ANodeWithoutALevelIsLockedAndOpensNothing) {
    open();
    reach(3, 2);
    map->setType(2, NodeType::Current);
    map->setFocusAtNode(2);
    play("tap Level3\nwait 2");
    EXPECT_EQ(look(3), "locked ");
    EXPECT_THAT(clicked, IsEmpty());
}

TEST_F(Map, TheFirstFriendAtALevelIsShownAndPhotosFindTheirOwners) {
    open();
    reach(5);
    app::Friends friends;
    for (const int level : {0, 1, 5, 5, 200}) {
        friends.push_back(std::make_shared<app::Friend>());
        friends.back()->lastUnlockedLevel = level;
        friends.back()->socialId = "friend" + std::to_string(friends.size());
    }
    map->setupFriends(friends);
    for (int level = 1; level <= 60; ++level) EXPECT_EQ(node(level).friendBadge->isActive(), level == 5) << level;

    player.socialId = "me";
    player.photo = picture("map/star");
    friends[2]->photo = picture("map/boat");
    friends[3]->photo = picture("map/leaf");
    map->setupUser(player, player);
    for (const auto& one : friends) map->setupUser(player, *one);
    EXPECT_EQ(node(5).friendPhoto->picture, friends[2]->photo);
    EXPECT_EQ(map->mapPlayer->playerPhoto->picture, player.photo);

    reach(5);
    EXPECT_FALSE(node(5).friendBadge->isActive());
}

TEST_F(Map, TheAvatarWalksToTheNextLevelAlsoOntoAnotherPageAndOutOfSight) {
    open();
    for (const auto& [level, watched] : {std::pair{5, 5}, {21, 21}, {35, 1}}) {
        player.isMoveToNextNode = player.isActivateNextLevel = true;
        reach(level);
        EXPECT_EQ(look(level), "locked ");
        map->setFocusAtNode(level - 1);
        map->setPlayerToNode(level - 2);
        const Vec2 from = pixelOf(avatar());
        arrived.clear();
        map->movePlayer(player);
        EXPECT_FALSE(player.isActivateNextLevel);
        EXPECT_NEAR((pixelOf(avatar()) - from).length(), 0, 0.1) << level;

        map->setFocusAtNode(watched - 1);
        step(112);
        EXPECT_THAT(arrived, IsEmpty());
        step(4);
        EXPECT_EQ(look(level), "current  lit");
        step(200);
        EXPECT_THAT(arrived, ElementsAre(level));
        map->setFocusAtNode(level - 1);
        EXPECT_NEAR((pixelOf(avatar()) - pixelOf(node(level).object())).length(), 0, 0.1) << level;
    }
}

TEST_F(Map, TheAvatarStaysWhereThereIsNothingToWalkTo) {
    open();
    for (const auto& [level, isToMove] : {std::pair{5, false}, {61, true}}) {
        player.isMoveToNextNode = isToMove;
        player.isActivateNextLevel = true;
        reach(level);
        map->movePlayer(player);
        step(130);
        EXPECT_TRUE(player.isActivateNextLevel);
    }
    EXPECT_THAT(arrived, IsEmpty());
    EXPECT_EQ(look(60), "completed *** lit");
}

TEST_F(Map, TheAvatarCoversNoNumber) {
    open();
    const Image& pin = *map->mapPlayer->playerImage;
    for (int level = 1; level <= 60; ++level) {
        map->setFocusAtNode(level - 1);
        map->setPlayerToNode(level - 1);
        const int first = (level - 1) / 10 * 10 + 1;
        for (int other = first; other < first + 10; ++other)
            for (float x : {-30.0f, 30.0f}) {  // where two digits end, at their feet
                const Vec3 foot = node(other).levelText->object().toWorld({x, -20, 0});
                EXPECT_FALSE(pin.rect().contains(pin.object().toLocal(foot).flat())) << level << " covers " << other;
            }
    }
}

TEST_F(Map, TheAvatarIsSeenFromTheNeighbouringPagesOnly) {
    open();
    map->setPlayerToNode(34);
    for (int page = 0; page < 6; ++page) {
        scroller->setLocation(page);
        ASSERT_EQ(avatar().isActive(), std::abs(page - 3) <= 1) << page;
        if (avatar().isActive()) {
            EXPECT_NEAR(pixelOf(avatar()).x, pixelOf(node(35).object()).x, 0.1) << page;
        }
    }
}

TEST_F(Map, GatesStandOpenAndALockedOneHidesThePathBehindIt) {
    open();
    ASSERT_EQ(scroller->contentLockers.size(), 5u);
    MapLocker& gate = *scroller->contentLockers[0];
    const Object& path = node(11).pathImage[0]->object();
    EXPECT_FALSE(gate.isLocked());
    gate.setLocked();
    EXPECT_TRUE(gate.isLocked() && !gate.unlockedImage->isActive() && !path.isActive());
    gate.setDisabled();
    EXPECT_TRUE(!gate.isLocked() && !gate.unlockedImage->isActive() && path.isActive());
    gate.setFriendImage(7, picture("map/star"));
    EXPECT_EQ(gate.friendImages[2]->picture, picture("map/star"));
}

TEST_F(Map, FlungFromEndToEndInItsFirstSecondItHoldsOnlyThePageInSight) {
    open("108x240");
    Graphics& graphics = program->world().get<Graphics>();
    const Connection painted = program->world().frameEnd.connect([&] { graphics.paint(); });
    step();
    const std::size_t first = graphics.pictureBytes();
    for (const char* fling : {"drag 95% 50% to 5% 50% in 4", "drag 5% 50% to 95% 50% in 4"}) {
        for (int i = 0; i < 15; ++i) play(fling);
        step(200);
        EXPECT_EQ(graphics.pictureBytes(), first) << fling;
    }
}

TEST_F(Map, AfterFiftyLoadsNothingIsLeftOver) {
    open("90x160");
    Graphics& graphics = program->world().get<Graphics>();
    const std::size_t scenes = program->world().root().children().size() - 1;
    for (int round = 0; round < 50; ++round) {
        if (round > 0) load();
        step(2);
        if (round == 49) graphics.paint();
        map->object().destroy();
    }
    EXPECT_EQ(program->world().root().children().size(), scenes);
    EXPECT_FALSE(input->on(GestureType::Swipe).hasListeners());
    EXPECT_EQ(graphics.pictureBytes(), 0u);
}

}  // namespace
