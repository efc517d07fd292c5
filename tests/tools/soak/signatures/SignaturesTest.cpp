#include <gtest/gtest.h>

#include "tools/soak/signatures/EngineRun.h"
#include "tools/soak/signatures/SeedSearchRun.h"

// Another signature is another game, on which the levels' seeds, stars and tutorials no longer hold. If that is meant,
// judge the levels again (docs/seedgen.md), and explain the new number in its commit.
namespace tools {
namespace {

// The same as `engine_bench 20000` prints.
TEST(Signatures, TheEnginePlaysTheSameGame) {
    EngineRun run;
    EngineRun::Watch watch;
    for (int turn = 0; turn < 20'000; ++turn) run.turn(&watch);
    EXPECT_EQ(watch.signature.value, 0x3123bbd6b0f4a9b1u);
}

// The same as `seedgen_bench` prints.
TEST(Signatures, TheSeedSearchJudgesAlike) { EXPECT_EQ(runSeedSearch(6).signature.value, 0xa5a3517da221e457u); }

}  // namespace
}  // namespace tools
