#include <gtest/gtest.h>

#include "framework/components/Components.h"
#include "level/setup/Components.h"
#include "platform/input/Input.h"
#include "platform/program/Program.h"
#include "platform/render/Graphics.h"
#include "tools/desks/level/LevelDesk.h"

namespace tools {
namespace {

using engine::Target;
using engine::TypeElement;
using engine::TypeTarget;
using engine::TypeTrSetting;
using platform::Object;
using platform::Vec2;

// A player of the test scene: all he has is what he sees, and his finger.
class Player {
public:
    explicit Player(int level) {
        _program->world().random.reseed(3);
        framework::registerFrameworkComponents(_program->scenes());
        level::registerLevelComponents(_program->scenes());
        registerGameTestComponents(_program->scenes());
        _scene = &_program->scenes().create("game_test/GameTest");
        _game = _scene->find<level::GameController>();
        _scene->find<GameTestController>()->levelNumber = level;
    }

    Object& find(const std::string& path) { return *_scene->child("Front/Canvas/" + path); }
    bool sees(const std::string& path) { return find(path).isActiveInTree(); }
    const level::GameProgressModel& progress() { return _game->gameProxy().context().models.gameProgress; }

    void wait(int frames = 1) {
        for (; frames > 0; --frames) _program->world().step(1.f / 60);
    }
    void tap(Vec2 place) {
        touch(place, platform::Touch::Phase::Began);
        touch(place, platform::Touch::Phase::Ended);
    }
    void tap(const std::string& path) {
        const Object& object = find(path);
        tap(_program->world().get<platform::Graphics>().cameraOf(object)->toScreen(object.worldPosition()));
    }

    std::string reads(const std::string& path) { return find("Texts/" + path).get<platform::Label>()->text; }

    void playToTheEnd() {
        for (int frame = 0; reads("Game") != "Игра: Завершена"; ++frame) {
            ASSERT_LT(frame, 60'000) << "the level never ends";
            wait();
            const level::ModelScope& models = _game->gameProxy().context().models;
            if (!models.gameState.isPlayersMove()) continue;
            const auto& steps = models.handling.handlingPossibleMatches;
            const engine::StepMatch& step = steps[std::size_t(_rng.below(int(steps.size())))];
            const Vec2 from = onScreen(step.actionElements);
            const Vec2 to = onScreen(step.partner());
            touch(from, platform::Touch::Phase::Began);
            touch(from + (to - from) * 0.5f, platform::Touch::Phase::Moved);
            touch(to, platform::Touch::Phase::Moved);
            touch(to, platform::Touch::Phase::Ended);
        }
    }

private:
    void touch(Vec2 place, platform::Touch::Phase phase) {
        _program->world().get<platform::Input>().take(platform::Touch{.finger = 1, .phase = phase, .position = place});
        wait();
    }
    Vec2 onScreen(engine::PVector2 cell) {
        return _game->inputCamera->toScreen(platform::Vec3(_game->getCoordWorldPosition(cell)));
    }

    std::unique_ptr<platform::Program> _program = platform::Program::headless();
    Object* _scene = nullptr;
    level::GameController* _game = nullptr;
    platform::Rng _rng{5};
};

TEST(GameTest, AWonLevelGoesOnToItsFireworksByItself) {
    Player player(1);
    player.playToTheEnd();
    EXPECT_EQ(player.reads("Result"), "Цель: Достигнута");
    EXPECT_EQ(player.progress().playerMovesCount, 0) << "what was left of the moves became fireworks";
}

TEST(GameTest, ALostLevelGoesOnWithThreeMovesOrFromTheBeginning) {
    Player player(50);  // hopeless for whoever only makes any moves
    player.playToTheEnd();
    ASSERT_EQ(player.reads("Result"), "Цель: Провалена");
    const int scores = player.progress().playerScoresCount;
    player.tap("Buttons/Continue");
    player.wait(2);
    EXPECT_FALSE(player.sees("Buttons/Continue"));
    EXPECT_EQ(player.progress().playerMovesCount, 3);
    EXPECT_EQ(player.progress().playerScoresCount, scores);

    player.playToTheEnd();
    player.tap("Buttons/Restart");
    player.wait(2);
    EXPECT_GT(player.progress().playerMovesCount, 3);
    EXPECT_EQ(player.progress().playerScoresCount, 0);
}

TEST(GameTest, APowerUpWantsATouchAndThenAYes) {
    Player player(1);
    player.wait(150);
    player.tap("Buttons/Remove3Group");
    EXPECT_FALSE(player.sees("Buttons/Approve"));
    player.tap("High");
    ASSERT_TRUE(player.sees("Buttons/Approve"));
    player.wait(2);  // until it is in its place
    player.tap("Buttons/Approve");
    EXPECT_FALSE(player.sees("Buttons/Approve"));
    player.wait(120);
    EXPECT_GT(player.progress().playerScoresCount, 0);
}

TEST(GameTest, TellsWhatALevelAsksFor) {
    Target target;
    target.type = TypeTarget::HIGHT_SCORE;
    target.limitation.baseValue = 20;
    target.limitation.currentValue = 7;
    target.configuration.push_back({.type = TypeTrSetting::USER_SCORE, .collected = 1200});
    target.configuration.push_back({.type = TypeTrSetting::SCORE, .needToCollected = 5000, .collected = 1200});
    EXPECT_EQ(getTargetString(target, false), "Набрать очки\nКоличество ходов: 20\nНабрать очки: Да\n5000\n\n");
    EXPECT_EQ(getTargetString(target, true), "Набрать очки\nКоличество ходов: 7\nНабрать очки: Да\n1200\n\n");

    target = {};
    target.type = TypeTarget::RECIPE;
    for (auto [color, type] : {std::pair(4, TypeElement::JEWEL), {5, TypeElement::JEWEL}, {0, TypeElement::GAG}})
        target.configuration.push_back({.type = TypeTrSetting::ELEMENT,
                                        .component = engine::TrComponent{.typeElement = type, .color = color},
                                        .needToCollected = 9});
    EXPECT_EQ(getTargetString(target, false),
              "Собрать элементы\nКоличество ходов: 0\n\n\nСобрать элементы: Да\n"
              "1) Цвет: фиолетовый, Кол-во: 9, Тип: кристалл\n"
              "2) Цвет: красный, Кол-во: 9, Тип: кристалл\n"
              "3) Цвет: нет, Кол-во: 9, Тип: ");
}

}  // namespace
}  // namespace tools
