#include <array>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <memory>
#include <string>
#include <vector>

#include "framework/components/Components.h"
#include "platform/program/Program.h"
#include "platform/program/Sight.h"
#include "ui/character/Components.h"
#include "ui/level/Components.h"
#include "ui/level/InGameWindow.h"
#include "ui/parts/Components.h"

using namespace platform;
using namespace ui;
using engine::TypeElement;
using engine::TypeTarget;
using engine::TypeTrSetting;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;
using EmoType = EmoTextComponent_t::EmoType;

namespace {

// The level's window alone, without a field and without the application.
class LevelWindow : public testing::Test {
protected:
    LevelWindow() {
        framework::registerFrameworkComponents(program->scenes());
        registerCharacterComponents(program->scenes());
        registerPartComponents(program->scenes());
        registerInGameComponents(program->scenes());
        program->scenes().registerComponents<SettingsPanel>();
        window = program->scenes().create("ingame/InGameWindow").get<InGameWindow>();
        window->show();
        step();
    }

    void step(int frames = 1, float seconds = 0.05f) {
        for (; frames > 0; --frames) program->world().step(seconds);
    }
    // What a label shows, each time that it changes.
    std::vector<std::string> watch(const Label& label, int frames) {
        std::vector<std::string> texts;
        for (std::string last = label.text; frames > 0; --frames) {
            step();
            if (label.text != last) texts.push_back(last = label.text);
        }
        return texts;
    }

    GoalElement& icon(GoalElementType type) { return *window->goalPanel->elementsGoalPanel->getGoalElement(type); }
    std::vector<std::string> goalsShown() {
        std::vector<std::string> shown;
        for (const Label* label : window->goalPanel->object().findAll<Label>())
            shown.push_back(label->object().parent()->name() + ' ' + label->text);
        return shown;
    }
    std::vector<bool> stars() {
        std::vector<bool> shown;
        for (const auto& star : window->progressPanel->starProgressBarPanel->activeStars)
            shown.push_back(star->isVisible());
        return shown;
    }
    float bar() { return window->progressPanel->starProgressBarPanel->starProgressBarSlider->value; }
    std::vector<std::string> wordsShown() {
        std::vector<std::string> keys;
        for (const Label* label : window->emoTextComponent->object().findAll<Label>()) keys.push_back(label->key);
        return keys;
    }

    std::unique_ptr<Program> program = Program::headless();
    InGameWindow* window;
};

engine::TrSetting collect(TypeElement type, int color, int need, bool isOptional = false) {
    return {.optional = isOptional,
            .type = TypeTrSetting::ELEMENT,
            .component = engine::TrComponent{.typeElement = type, .color = color},
            .needToCollected = need};
}

}  // namespace

TEST_F(LevelWindow, ATargetShowsTheGoalsOfItsType) {
    const engine::TrSetting points{.type = TypeTrSetting::SCORE, .needToCollected = 1'001'000, .collected = 1000};
    const engine::TrSetting floors{.type = TypeTrSetting::FLOOR, .needToCollected = 12};
    struct Case {
        TypeTarget type;
        std::vector<engine::TrSetting> settings;
        std::vector<std::string> shown;
    };
    for (const Case& one : std::vector<Case>{
             {TypeTarget::HIGHT_SCORE, {floors, points}, {"Points 1,000,000"}},
             {TypeTarget::HIGHT_SCORE, {floors}, {}},
             {TypeTarget::CLEAR_FLOOR, {points, floors}, {"Floor 12"}},
             {TypeTarget::CLEAR_FLOOR, {points}, {}},
             {TypeTarget::RECIPE,
              {collect(TypeElement::JEWEL, 4, 9), collect(TypeElement::JEWEL, 5, 3, true),
               collect(TypeElement::MOSSBEARDS, 7, 2), collect(TypeElement::STONE, 0, 6), floors},
              {"Violet 9", "Stone 6"}},
             {TypeTarget::RECIPE_SPECIAL, {collect(TypeElement::GRAB_3, 0, 2)}, {"Collectable 2"}},
             {TypeTarget::STANDOFF, {points, floors}, {}},
         }) {
        engine::Target target{.type = one.type};
        for (const auto& setting : one.settings) target.configuration.push_back(setting);
        showTarget(*window->goalPanel, target);
        EXPECT_EQ(goalsShown(), one.shown) << nameOf(one.type);
    }
    EXPECT_EQ(icon(GoalElementType::BottomRowElement).icon->picture,
              window->goalPanel->elementsGoalPanel->collectables[3]);
}

TEST_F(LevelWindow, ATrailFliesInAnArcAndReportsShortlyBeforeItArrives) {
    auto& trails = *icon(GoalElementType::RedElement).object().find<GoalTrailSystem>();
    int reports = 0;
    trails.targetDone.connect(trails, [&] { ++reports; });
    trails.emite({0, 0}, {90, 0});
    step(20);
    const GoalTrailElement& copy = *trails.object().find<GoalTrailElement>();
    EXPECT_NEAR(copy.object().worldPosition().x, 45, 0.01);
    EXPECT_NEAR(copy.object().worldPosition().y, 20, 0.01);
    EXPECT_NEAR(copy.image->colour.a, 0.96875, 1e-4);
    EXPECT_NEAR(copy.object().scale().x, 0.95, 1e-4);
    step(13);
    EXPECT_EQ(reports, 0);
    step(2);
    EXPECT_EQ(reports, 1);
    step(7);
    EXPECT_FALSE(copy.object().isActive());

    for (int i = 0; i < 17; ++i) trails.emite({0, 0}, {90, 0});
    EXPECT_EQ(reports, 2) << "the seventeenth takes the first one's copy";
    trails.emite({3, 3}, {3, 3});
    step(41);
    EXPECT_EQ(reports, 19) << "each once, also one without a way";
}

TEST_F(LevelWindow, AGoalCountsDownAsTheTrailsArrive) {
    constexpr GoalElementType red = GoalElementType::RedElement;
    GoalPanel& panel = *window->goalPanel;
    for (int play = 0; play < 2; ++play) {  // the first leaves a trail in the air
        panel.setElementGoalCountTextValue(red, {0, 30}, 1);
        panel.setup(GoalPanelType::ElementsGoal);
        panel.setupGoalElement(red, 10, false);
        step();
    }
    int count = 10;
    for (float y : {-40.f, 0.f, -20.f}) panel.setElementGoalCountTextValue(red, {0, y}, --count);
    EXPECT_THAT(watch(*icon(red).goalCountText, 40), ElementsAre("9", "8", "7"));

    panel.setElementDoneImageActive(red, {0, 0}, true);
    EXPECT_FALSE(icon(red).doneImage->object().isActive());
    step(20);
    EXPECT_TRUE(icon(red).doneImage->object().isActive());
    EXPECT_EQ(icon(red).doneImage->animation->state(), "UIDone");
    EXPECT_THAT(goalsShown(), IsEmpty());
}

TEST_F(LevelWindow, TheScoreRollsDigitByDigit) {
    ProgressPanel& panel = *window->progressPanel;
    const std::array starScores{100, 200, 300};
    panel.setup(0, 25, starScores);
    panel.setScoreValue(150);
    panel.setScoreValue(-1);
    std::vector<std::string> frames;
    for (int frame = 1; frame <= 8; ++frame) step(), frames.push_back(panel.scoreText->text);
    EXPECT_THAT(frames, ElementsAre("0", "10", "20", "30", "40", "50", "150", "150"));
    EXPECT_GT(panel.scoreText->object().scale().x, 0.6f);

    struct Case {
        int from, to;
        std::vector<std::string> texts;
    };
    for (const Case& one : std::vector<Case>{{60, 180, {"70", "80", "180"}},
                                             {990, 1000, {"1,000"}},
                                             {1700, 2000, {"1,800", "1,900", "2,000"}},
                                             {0, 1005, {"001", "002", "003", "004", "005", "1,005"}}}) {
        panel.setup(one.from, 25, starScores);
        step(40);
        panel.setScoreValue(one.to);
        EXPECT_THAT(watch(*panel.scoreText, 60), ElementsAreArray(one.texts));
        EXPECT_FLOAT_EQ(panel.scoreText->object().scale().x, 0.6f) << "however swollen it was at the retry";
    }
}

TEST_F(LevelWindow, OnAWideScreenTheSwollenScoreLeavesTheLevelsNumberAlone) {
    const Connection turned = program->world().input.connect([this] { program->world().screen = {1920, 1080}; });
    ProgressPanel& panel = *window->progressPanel;
    panel.setup(0, 25, std::array{100, 200, 300});
    panel.setLevel(60);
    panel.setScoreValue(56040);
    for (int frame = 0; frame < 40; ++frame) {
        step();
        const float scoreBegins = panel.scoreText->object().toWorld({panel.scoreText->rect().x, 0, 0}).x;
        ASSERT_GT(scoreBegins, panel.levelText->object().toWorld({36, 0, 0}).x) << "where its second digit ends";
    }
}

TEST_F(LevelWindow, TheBarLightsEachStarThatTheScoreReaches) {
    ProgressPanel& panel = *window->progressPanel;
    panel.setup(0, 25, std::array{100, 200, 400});
    panel.setScoreValue(50);
    step(51);
    EXPECT_NEAR(bar(), 0.075, 0.001) << "half of its hundred steps";
    panel.setScoreValue(300);
    step(110);
    EXPECT_THAT(stars(), ElementsAre(true, true, false));
    EXPECT_NEAR(bar(), (0.69 + 0.92) / 2, 0.001);

    for (const std::array<int, 3> odd : {std::array{100, 100, 100}, {100, 50, -5}}) {
        panel.setup(0, 25, odd);
        step();
        EXPECT_THAT(stars(), ElementsAre(false, false, false));
        EXPECT_EQ(bar(), 0);
        panel.setScoreValue(100);
        step();
        EXPECT_THAT(stars(), ElementsAre(true, true, true));
        EXPECT_EQ(bar(), 1);
    }
}

TEST_F(LevelWindow, ATapPassesTheItemTheBarAndTheMask) {
    PowerupPanel& bar = *window->powerupPanel;
    std::vector<std::string> heard;
    bar.powerupClicked.connect(bar, [&](PowerUpType type) { heard.emplace_back(nameOf(type)); });
    bar.addPowerupClicked.connect(bar, [&](PowerUpType) { heard.emplace_back("add"); });
    window->settingsPanel->settingsButtonClicked.connect(bar, [&] { heard.emplace_back("settings"); });
    const auto tapAll = [&] {
        heard.clear();
        EXPECT_EQ(program->play("tap at RemoveOne \n tap at Shuffle/Active/Add \n tap at SwapTwo \n tap at Settings"),
                  "");
        return heard;
    };
    for (PowerUpType type : app::powerUpTypes) bar.setPowerupItemAvailable(type, type != PowerUpType::SwapTwo);
    bar.setPowerupItemCount(PowerUpType::RemoveOne, 2);
    bar.setPowerupItemCount(PowerUpType::Shuffle, 0);
    bar.setPowerupItemCount(PowerUpType::None, 1);
    EXPECT_THAT(tapAll(), ElementsAre("RemoveOne", "add", "settings"));

    window->setHUDButtonsEnabled(false);
    EXPECT_THAT(tapAll(), ElementsAre("settings"));

    window->setHUDButtonsEnabled(true);
    window->showMasker(true);
    window->highligthPowerupItem(PowerUpType::RemoveOne);
    EXPECT_THAT(tapAll(), ElementsAre("RemoveOne"));
}

TEST_F(LevelWindow, LentPowerUpsAreCountedOnTop) {
    PowerupItem& item = *window->powerupPanel->getPowerupItem(PowerUpType::RemoveOne);
    item.addFreePowerupCount(2, 1);
    step(4);
    EXPECT_EQ(item.powerupCountText->text, "2");
    step(3);
    EXPECT_EQ(item.powerupCountText->text, "3");

    item.addFreePowerupCount(2, 5);
    item.setPowerupCount(1);
    EXPECT_THAT(watch(*item.powerupCountText, 10), IsEmpty()) << "a newer count ends the roll";
    item.addFreePowerupCount(0, 3);
    EXPECT_EQ(item.powerupCountText->text, "3");
}

TEST_F(LevelWindow, WordsOfPraiseFollowEachOther) {
    int taken = 0;
    for (EmoType word : {EmoType::Great, EmoType::Super, EmoType::Empty})
        window->emoTextComponent->showMessage(word, false, [&] { ++taken; });
    step(4);
    EXPECT_EQ(taken, 2) << "there are two displays";
    EXPECT_THAT(wordsShown(), ElementsAre("praise_great"));
    step(16);
    EXPECT_THAT(wordsShown(), ElementsAre("praise_great", "praise_super"));
    step(20);
    EXPECT_THAT(wordsShown(), testing::Contains("praise_no_moves")) << "the last that there is";
    step(30);
    EXPECT_THAT(wordsShown(), IsEmpty());
}
