#include "tools/soak/signatures/SeedSearchRun.h"

#include <bit>

#include "tools/seedgen/search/SeedGen.h"

namespace tools {

SeedSearchRun runSeedSearch(int seeds) {
    const platform::Resources resources(platform::assetsFolder());
    const engine::LoaderLevelDataFromResource loader(resources);
    SeedGen seedGen(resources, engine::RuleSet::load(resources));
    seedGen.setConfig({.limitation = 2, .strategyOfBot = {"SB", "CrB", "Tr_Rb", "Tr", "Rb"}});

    Signature signature;
    for (int number : {4, 8, 13, 18}) {
        engine::LevelConfig level = *loader.LoadLevel(number, 0);
        level.seedConfig.primaryField.clear();
        for (int seed = 1; seed <= seeds; ++seed) {
            seedGen.loadLevelConfig(level, seed, std::uint64_t(seed));
            seedGen.startStreamGenerator();
            for (const GStatistic& play : seedGen.statistics())
                for (float progress : play.dynamic) signature.add(std::bit_cast<std::uint32_t>(progress));
        }
    }
    return {signature, std::int64_t(seedGen.progress().nodes)};
}

}  // namespace tools
