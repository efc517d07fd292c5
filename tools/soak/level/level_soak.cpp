// Plays the packaged levels to their end through touches, without a picture, and says whether all went as it must:
//
//     level_soak [PLAYS] [SEED]        100 plays of each level unless given
//
// Between the plays anything may be asked for at any moment. It belongs under the sanitizers: ./build.sh tsan
// level_soak
#include <cstdint>

#include "platform/data/Options.h"
#include "tools/soak/engine/EveryLevel.h"
#include "tools/soak/level/LevelRun.h"

namespace {

int soak(const platform::Options& options) {
    const int plays = options.numberAt(0, 1).value_or(100);
    const std::uint64_t seed = options.numberAt<std::uint64_t>(1).value_or(1);
    const platform::Resources resources(platform::assetsFolder());
    const bool isSound = tools::playEveryLevel(resources, [&](int level) {
        tools::HeadlessTable table;
        tools::LevelRun run(resources, seed, table.table());
        for (int play = 0; play < plays; ++play) {
            run.play(level);
            run.disturb(level, 1000);
        }
        return std::to_string(plays) + " plays, " + std::to_string(run.moves) + " moves, " +
               std::to_string(run.frames) + " frames, " + std::to_string(run.wins) + " won";
    });
    return isSound && platform::exceptionCount().unexpected == 0 ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "level_soak",
                                .arguments = "[PLAYS] [SEED]",
                                .purpose = "Plays every level through random touches, without a picture."};
    return platform::runMain(usage, argc, argv, soak);
}
