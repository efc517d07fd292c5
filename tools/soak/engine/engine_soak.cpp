// Plays the packaged levels to their end with random moves and says whether the board was always sound:
//
//     engine_soak [PLAYS] [SEED]       1000 plays of each level unless given
//
// It belongs under the sanitizers: ./build.sh asan engine_soak
#include <cstdint>
#include <memory>

#include "platform/data/Options.h"
#include "tools/soak/engine/EveryLevel.h"
#include "tools/soak/engine/RandomPlay.h"

namespace {

int soak(const platform::Options& options) {
    const int plays = options.numberAt(0, 1).value_or(1000);
    const std::uint64_t seed = options.numberAt<std::uint64_t>(1).value_or(1);
    const platform::Resources resources(platform::assetsFolder());
    const std::shared_ptr<const engine::RuleSet> rules = engine::RuleSet::load(resources);
    const bool isSound = tools::playEveryLevel(resources, [&](int level) {
        engine::CoreConfigurator configurator(resources);
        configurator.setRules(rules);
        configurator.core().setSeed(seed);
        configurator.loadLevel(level);
        tools::RandomPlay player(configurator);
        for (int play = 0; play < plays; ++play) player.play();
        return std::to_string(plays) + " plays, " + std::to_string(player.moves()) + " moves, " +
               std::to_string(player.wins()) + " won";
    });
    return isSound ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "engine_soak",
                                .arguments = "[PLAYS] [SEED]",
                                .purpose = "Plays every level with random moves and checks the board."};
    return platform::runMain(usage, argc, argv, soak);
}
