#include <gtest/gtest.h>

#include "level/core/EntityLabels.h"
#include "tools/soak/level/HeadlessPresentation.h"

namespace level {
namespace {

// Lasts as long as it is told to.
class Wait : public AnimationBase {
public:
    Wait(GameContext& context, float duration, float delay = 0) : AnimationBase(context) {
        setDuration(duration);
        setDelay(delay);
    }
};

// Frames of an eighth of a second, which add up exactly.
struct TimelineTest : testing::Test {
    tools::HeadlessPresentation presentation;
    GameContext context{presentation, platform::Rng(1)};
    AnimationManagerService& animations = context.animationManager;
    int frame = 0;

    void tick() { context.tick(++frame * 0.125, 0.125f); }
    std::shared_ptr<Wait> wait(float duration, float delay = 0) {
        return std::make_shared<Wait>(context, duration, delay);
    }
};

TEST_F(TimelineTest, AddsUpTheLengthOfItsEntries) {
    const TimelinePtr appended = animations.timeline();
    EXPECT_EQ(appended->append(wait(0.5f, 0.2f)), 0);
    EXPECT_FLOAT_EQ(appended->duration(), 0.7f);
    EXPECT_FLOAT_EQ(appended->appendCallback([] {}), 0.7f);
    EXPECT_EQ(appended->prepend(wait(0.5f, 0.2f)), 0);
    EXPECT_FLOAT_EQ(appended->duration(), 1.4f);
    EXPECT_FLOAT_EQ(appended->totalDuration(), 1.4f);

    const TimelinePtr inserted = animations.timeline();
    EXPECT_FLOAT_EQ(inserted->insert(0.1f, wait(0.5f, 0.2f)), 0.1f);
    EXPECT_FLOAT_EQ(inserted->duration(), 0.8f);
    EXPECT_EQ(inserted->insert(3, nullptr), 0);
    EXPECT_FLOAT_EQ(inserted->duration(), 0.8f);
}

TEST_F(TimelineTest, FiresEntriesInTheOrderOfTheirTimeUpToAFrameLate) {
    std::vector<std::pair<int, std::string>> heard;
    const TimelinePtr timeline = animations.timeline();
    for (const auto& [time, name] : {std::pair(0.5f, "b"), {0.25f, "a"}, {0.0f, "at once"}})
        timeline->insertCallback(time, [&, name] { heard.emplace_back(frame, name); });
    timeline->setOnComplete([&] { heard.emplace_back(frame, "end"); });
    tick();
    animations.start(timeline);
    for (int i = 0; i < 6; ++i) tick();
    // It ticks once inside its start and again from the next frame on.
    const std::vector<std::pair<int, std::string>> wanted{{1, "at once"}, {3, "a"}, {5, "b"}, {5, "end"}};
    EXPECT_EQ(heard, wanted);
    EXPECT_EQ(animations.count(), 0u);
}

TEST_F(TimelineTest, EndsWhenTheLastOfItsAnimationsHas) {
    const TimelinePtr outer = animations.timeline();
    const TimelinePtr inner = animations.timeline();
    const auto longest = wait(1);
    inner->insert(0.25f, longest);
    outer->insert(0, inner);
    outer->setDuration(0.125f);
    animations.start(outer);
    while (frame < 50 && longest->state() != TaskState::Completed) tick();
    EXPECT_TRUE(outer->isActive());
    tick();
    EXPECT_EQ(inner->state(), TaskState::Completed);
    tick();
    EXPECT_EQ(outer->state(), TaskState::Completed);
}

TEST_F(TimelineTest, EndsAtOnceWhenThereIsNothingInIt) {
    const TimelinePtr timeline = animations.timeline();
    animations.start(timeline);
    EXPECT_EQ(timeline->state(), TaskState::Completed);
}

TEST_F(TimelineTest, StopsAllThatItStartedAndForgetsTheRest) {
    std::vector<AnimationBase*> stopped;
    std::vector<TaskBase*> completed;
    auto stopping = context.events.animationStoppingSignal.connect([&](AnimationBase& a) { stopped.push_back(&a); });
    auto completing = context.events.taskCompletingSignal.connect([&](TaskBase& task) { completed.push_back(&task); });
    const TimelinePtr timeline = animations.timeline();
    const auto running = wait(2), waiting = wait(1);
    timeline->insert(0, running);
    timeline->insert(1, waiting);
    timeline->insertCallback(0.5f, [] { FAIL() << "it was stopped before"; });
    timeline->setLabel(EntityLabels::HintAnimation);
    animations.start(timeline);
    tick();
    animations.stopByLabel(EntityLabels::HintAnimation);
    for (int i = 0; i < 10; ++i) tick();
    EXPECT_EQ(stopped, (std::vector<AnimationBase*>{running.get(), waiting.get(), timeline.get()}));
    EXPECT_TRUE(completed.empty());
}

TEST_F(TimelineTest, IsStoppedWithAllOthersAlsoInTheFrameInWhichItStarted) {
    tick();
    const TimelinePtr timeline = animations.timeline();
    timeline->insertCallback(0.5f, [] { FAIL() << "it was stopped before"; });
    animations.start(timeline);
    animations.stopAll();
    for (int i = 0; i < 10; ++i) tick();
    EXPECT_EQ(timeline->state(), TaskState::Stopped);
    EXPECT_EQ(animations.count(), 0u);
}

TEST_F(TimelineTest, SurvivesACallbackThatStopsIt) {
    TimelinePtr timeline = animations.timeline();
    int later = 0;
    timeline->insertCallback(0.25f, [&] {
        timeline = nullptr;
        animations.stopAll();
    });
    timeline->insertCallback(0.25f, [&] { ++later; });
    animations.start(timeline);
    for (int i = 0; i < 5; ++i) tick();
    EXPECT_EQ(later, 0);
    EXPECT_EQ(animations.count(), 0u);
}

TEST_F(TimelineTest, AnAnimationWaitsOutItsDelayAndThenRunsForItsFullLength) {
    const auto animation = wait(0.25f, 0.5f);
    std::vector<int> frames;
    animation->setOnRun([&] { frames.push_back(frame); });
    animation->setOnComplete([&] { frames.push_back(frame); });
    tick();
    animations.start(animation);
    for (int i = 0; i < 8; ++i) tick();
    EXPECT_EQ(frames, (std::vector{5, 6}));
}

TEST_F(TimelineTest, AnEffectShowsItsActorWhileItRunsAndPutsItAway) {
    presentation.initialize(context);
    const EffectPtr effect = presentation.effect(EntityLabels::RemoveOnePowerupEffect, {1, 2}, {});
    platform::Object& actor = effect->effectActor()->object();
    EXPECT_FALSE(actor.isActive());
    animations.start(effect);
    EXPECT_TRUE(actor.isActive());
    animations.stopByTargetId(effect->effectActor()->id());
    EXPECT_FALSE(actor.isActive());
    EXPECT_EQ(presentation.actorsInUse(), 0);
    EXPECT_FALSE(effect->effectActor());
}

}  // namespace
}  // namespace level
