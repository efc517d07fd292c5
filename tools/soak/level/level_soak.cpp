// Plays the packaged levels to their end through touches, without a picture, and says whether all went as it must:
//
//     level_soak [PLAYS] [SEED]        100 plays of each level unless given
//
// Between the plays anything may be asked for at any moment. It belongs under the sanitizers: ./build.sh tsan
// level_soak
#include <cstdlib>

#include "tools/soak/engine/EveryLevel.h"
#include "tools/soak/level/LevelRun.h"

int main(int count, char** arguments) {
    const int plays = count > 1 ? std::atoi(arguments[1]) : 100;
    const auto seed = std::uint64_t(count > 2 ? std::atoll(arguments[2]) : 1);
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
    return isSound ? 0 : 1;
}
