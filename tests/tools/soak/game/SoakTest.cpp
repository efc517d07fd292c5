#include <cstdint>
#include <gtest/gtest.h>

#include "tools/soak/game/Soak.h"

namespace {

// A fault is thrown, and tells its steps. `game_soak` plays the same seeds.
struct GameSoak : testing::TestWithParam<std::uint32_t> {
    tools::SoakFigures figures;
};

TEST_P(GameSoak, APlayerWhoDoesEverythingWrongKeepsHisBooksAndHisWayOn) {
    tools::soakGame(GetParam(), 1, figures);
    EXPECT_GE(figures.logins, 2);
}

TEST_P(GameSoak, ASpoiltReplyEndsInAnErrorOrTheGameGoesOn) {
    tools::spoilReplies(GetParam(), 2, 2, figures);
    EXPECT_GE(figures.spoiltReplies, 2);
}

// Its kills go by the machine's clock, so no two runs are alike and it is no gate: ask for it by name. The first test
// kills too, between two frames.
TEST_P(GameSoak, DISABLED_AKillAtAnyMomentLeavesTheBooksRight) {
    tools::killAtRandom(GetParam(), 2, figures);
    EXPECT_GE(figures.logins, 2);
}

INSTANTIATE_TEST_SUITE_P(Seeds, GameSoak, testing::Values(1, 2));

}  // namespace
