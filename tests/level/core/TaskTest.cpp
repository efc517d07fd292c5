#include <gtest/gtest.h>

#include "tools/soak/level/HeadlessPresentation.h"

namespace level {
namespace {

// Writes down what happens to it.
class Worker : public GameTask {
public:
    Worker(GameContext& context, std::vector<std::string>& heard) : GameTask(context), _heard(heard) {}
    void finish() { _conditionComplete = true; }

protected:
    void run() override { _heard.push_back("run"); }
    void execute() override { _heard.push_back("execute"); }
    void complete() override { _heard.push_back("complete"); }

private:
    std::vector<std::string>& _heard;
};

struct TaskTest : testing::Test {
    tools::HeadlessPresentation presentation;
    GameContext context{presentation, platform::Rng(1)};
    std::vector<std::string> heard;
    std::vector<platform::Connection> connections;
    double time = 0;

    TaskTest() {
        EventSignalScope& events = context.events;
        hear(events.taskStartingSignal, "starting");
        hear(events.taskRunningSignal, "running");
        hear(events.taskStoppingSignal, "stopping");
        hear(events.taskCompletingSignal, "completing");
    }
    void hear(Signal<TaskBase&>& signal, const char* name) {
        connections.push_back(signal.connect([this, name](TaskBase&) { heard.push_back(name); }));
    }
    std::shared_ptr<Worker> make() { return context.taskManager.make<Worker>(7, heard); }
    void tick() { context.tick(time += 0.125, 0.125f); }
};

TEST_F(TaskTest, AOneShotTaskIsDoneWhenItsStartReturns) {
    const auto task = make();
    task->setOneShot(true);
    task->setOnComplete([&] { heard.push_back("on complete"); });
    task->setOnRelease([&] { heard.push_back("on release"); });
    context.taskManager.start(task);
    const std::vector<std::string> wanted{"starting",   "running",  "run",         "execute",   "stopping",
                                          "completing", "complete", "on complete", "on release"};
    EXPECT_EQ(heard, wanted);
    heard.clear();
    tick();
    task->stop(true);
    EXPECT_TRUE(heard.empty());
}

TEST_F(TaskTest, ADelayedTaskRunsOnTheFirstTickAtItsTime) {
    tick();
    const auto task = make();
    task->setDelay(0.5f);
    context.taskManager.start(task);
    for (int i = 0; i < 3; ++i) tick();
    EXPECT_EQ(task->state(), TaskState::Started);
    tick();
    EXPECT_EQ(task->state(), TaskState::Running);
    task->finish();
    tick();
    EXPECT_EQ(task->state(), TaskState::Completed);
}

TEST_F(TaskTest, StoppingAllReachesThoseWhoCameAMomentAgoButNotThePermanentOnes) {
    const auto old = make(), permanent = make();
    permanent->setPermanent(true);
    context.taskManager.start(old);
    context.taskManager.start(permanent);
    tick();
    const auto young = make();
    context.taskManager.start(young);
    heard.clear();
    context.taskManager.stopAll(false);
    EXPECT_EQ(heard, (std::vector<std::string>{"stopping", "stopping"}));
    EXPECT_EQ(old->state(), TaskState::Stopped);
    EXPECT_EQ(young->state(), TaskState::Stopped);
    EXPECT_TRUE(permanent->isActive());
    context.taskManager.stopAll(true);
    EXPECT_EQ(permanent->state(), TaskState::Stopped);
}

TEST_F(TaskTest, ATaskOfAnEarlierPlayHasNoSayInTheNext) {
    const auto task = make();
    task->setOneShot(true);
    task->setOnComplete([] { FAIL() << "the level was restarted before"; });
    connections.push_back(context.events.taskCompletingSignal.connect([&](TaskBase&) {
        ++context.playNumber;
        heard.clear();
    }));
    context.taskManager.start(task);
    EXPECT_TRUE(heard.empty());
}

}  // namespace
}  // namespace level
