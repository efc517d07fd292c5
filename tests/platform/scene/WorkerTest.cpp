#include <gtest/gtest.h>

#include "platform/scene/Log.h"
#include "platform/scene/Worker.h"

using namespace platform;

namespace {

TEST(Worker, DoesItsJobsInTurnAndAllOfThem) {
    expectExceptions(10);
    std::vector<int> done;  // without a lock: the worker hands it back with `wait` and its end
    {
        Worker worker;
        worker.wait();
        for (int round = 0; round < 50; ++round) {
            for (int i = 0; i < 20; ++i)
                worker.run([&done] {
                    done.push_back(int(done.size()));
                    if (done.size() % 100 == 0) throw std::runtime_error("a job that fails");
                });
            if (round % 2 == 0) continue;
            worker.wait();
            EXPECT_EQ(int(done.size()), (round + 1) * 20);
        }
        EXPECT_TRUE(worker.isIdle());
        worker.run([&done] { done.push_back(-1); });
    }
    ASSERT_EQ(done.size(), 1001u);
    EXPECT_EQ(done[999], 999);
    EXPECT_EQ(done.back(), -1);
}

}  // namespace
