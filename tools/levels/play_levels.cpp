// Plays the packaged levels with bots and says how they went:
//
//     play_levels random|careful TIMES [LEVEL...]
//
// A player does better than random moves and mostly worse than careful ones. The points are the fewest, the median and
// the best fifth of the plays that were won.
#include <algorithm>
#include <cstdio>

#include "engine/bots/LevelPlayer.h"
#include "platform/data/Options.h"

namespace {

void print(int level, const std::vector<engine::PlayedLevel>& plays) {
    int left = 0, shuffles = 0, stuck = 0;
    std::array<int, 4> stars{};
    std::vector<int> scores;  // of those that were won
    for (const engine::PlayedLevel& play : plays) {
        shuffles += play.shuffles;
        stuck += play.isStuck;
        if (!play.isWon) continue;
        left += play.movesLeft;
        ++stars[std::size_t(play.stars)];
        scores.push_back(play.score);
    }
    std::sort(scores.begin(), scores.end());
    auto score = [&](std::size_t percent) { return scores.empty() ? 0 : scores[(scores.size() - 1) * percent / 100]; };
    std::printf(
        "%3d  won %3zu%%  with %4.1f moves left, %5d %5d %5d points, %d/%d/%d/%d stars;  %.1f shuffles, %d stuck\n",
        level, scores.size() * 100 / plays.size(), scores.empty() ? 0 : double(left) / double(scores.size()), score(0),
        score(50), score(80), stars[0], stars[1], stars[2], stars[3], double(shuffles) / double(plays.size()), stuck);
}

int playAll(const platform::Options& options) {
    const std::vector<std::string>& arguments = options.arguments();
    if (arguments[0] != "random" && arguments[0] != "careful")
        throw platform::UsageError("there is no bot " + arguments[0]);
    const engine::Bot bot = arguments[0] == "random" ? engine::Bot::Random : engine::Bot::Careful;
    const int times = *options.numberAt(1, 1);
    const platform::Resources resources(platform::assetsFolder());
    const engine::LoaderLevelDataFromResource packaged(resources);
    std::vector<int> levels;
    for (std::size_t i = 2; i < arguments.size(); ++i) levels.push_back(*options.numberAt(i, 1));
    for (int level = 1; arguments.size() == 2 && packaged.hasLevel(level); ++level) levels.push_back(level);

    engine::LevelPlayer player(resources);
    for (int level : levels) {
        std::vector<engine::PlayedLevel> plays;
        for (int seed = 0; seed < times; ++seed) plays.push_back(player.play(level, std::uint64_t(seed), bot));
        print(level, plays);
    }
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "play_levels",
                                .arguments = "random|careful TIMES [LEVEL...]",
                                .purpose = "Plays the packaged levels with a bot and says how they went."};
    return platform::runMain(usage, argc, argv, playAll);
}
