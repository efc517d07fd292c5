#include "tools/soak/signatures/SeedSearchRun.h"

#include <bit>
#include <string_view>

#include "tools/levels/text/LevelText.h"
#include "tools/seedgen/search/SeedGen.h"

namespace tools {

namespace {

// Drawn for this run alone: whoever draws a packaged level anew changes no signature.
constexpr std::string_view drawings[] = {
    R"(
        moves 26
        colours blue green orange red yellow
        balance 0 moves 5 others 8
        goal floor
        board
        -  -   .   .   .   .   -  -
        .  .   .   .   .   .   .  .
        .  .   ._  ._  G_  ._  .  .
        .  .   G_  G_  O@_ *_  .  .
        .  .   .   ._  G_  .   .  .
        .  (.) p_  ._  ._  p_  (.) .
        -  -   .   .   .   .   -  -
    )",
    R"(
        moves 27
        colours blue green violet yellow
        goal stone
        goal stopper
        goal yellow 18
        board
        .  .  .   .    .    .   .  .
        .  .  .   .>a  .>b  .   .  .
        .  .  -   -    -    -   .  .
        .  .  s   .<a  .<b  s   .  .
        .  x  s2  .    .    s2  x  .
        .  .  s   [.]  [.]  s   .  .
        .  .  .   Y    Y    .   .  .
    )",
};

}  // namespace

SeedSearchRun runSeedSearch(int seeds) {
    const platform::Resources resources(platform::assetsFolder());
    SeedGen seedGen(resources, engine::RuleSet::load(resources));
    seedGen.setConfig({.limitation = 2, .strategyOfBot = {"SB", "CrB", "Tr_Rb", "Tr", "Rb"}});

    Signature signature;
    for (std::string_view drawing : drawings) {
        const engine::LevelConfig level = readLevelText(drawing, 1, "seed search");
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
