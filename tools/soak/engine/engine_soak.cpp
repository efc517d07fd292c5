// Plays the packaged levels to their end with random moves and says whether the board was always sound:
//
//     engine_soak [PLAYS] [SEED]       1000 plays of each level unless given
//
// It belongs under the sanitizers: ./build.sh asan engine_soak
#include <cstdint>
#include <cstdio>
#include <memory>

#include "platform/data/Number.h"
#include "tools/soak/engine/EveryLevel.h"
#include "tools/soak/engine/RandomPlay.h"

int main(int count, char** arguments) {
    const int plays = count > 1 ? platform::parseNumber<int>(arguments[1]).value_or(0) : 1000;
    const auto seed = count > 2 ? platform::parseNumber<std::uint64_t>(arguments[2]) : 1;
    if (plays < 1 || !seed) {
        std::fprintf(stderr, "usage: engine_soak [PLAYS] [SEED]\n");
        return 2;
    }
    const platform::Resources resources(platform::assetsFolder());
    const std::shared_ptr<const engine::RuleSet> rules = engine::RuleSet::load(resources);
    const bool isSound = tools::playEveryLevel(resources, [&](int level) {
        engine::CoreConfigurator configurator(resources);
        configurator.setRules(rules);
        configurator.core().setSeed(*seed);
        configurator.loadLevel(level);
        tools::RandomPlay player(configurator);
        for (int play = 0; play < plays; ++play) player.play();
        return std::to_string(plays) + " plays, " + std::to_string(player.moves()) + " moves, " +
               std::to_string(player.wins()) + " won";
    });
    return isSound ? 0 : 1;
}
