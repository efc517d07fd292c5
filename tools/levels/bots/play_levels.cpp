// Plays the packaged levels with bots and says how they went:
//
//     play_levels random|careful TIMES [LEVEL...]
//
// A player does better than random moves and mostly worse than careful ones. The points are the fewest, the median and
// the best fifth of the plays that were won.
#include <algorithm>
#include <cstdio>
#include <span>

#include "platform/data/Number.h"
#include "tools/levels/bots/LevelPlayer.h"

namespace {

void print(int level, const std::vector<tools::PlayedLevel>& plays) {
    int left = 0, shuffles = 0, stuck = 0;
    std::array<int, 4> stars{};
    std::vector<int> scores;  // of those that were won
    for (const tools::PlayedLevel& play : plays) {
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

}  // namespace

int main(int count, char** arguments) {
    std::string_view name = count > 2 ? arguments[1] : "";
    std::vector<int> numbers;  // how often, then the levels
    for (int i = 2; i < count; ++i) numbers.push_back(platform::parseNumber<int>(arguments[i]).value_or(0));
    if ((name != "random" && name != "careful") ||
        std::ranges::any_of(numbers, [](int number) { return number < 1; })) {
        std::fprintf(stderr, "usage: play_levels random|careful TIMES [LEVEL...]\n");
        return 2;
    }
    const tools::Bot bot = name == "random" ? tools::Bot::Random : tools::Bot::Careful;
    const platform::Resources resources(platform::assetsFolder());
    const engine::LoaderLevelDataFromResource packaged(resources);
    for (int level = 1; count == 3 && packaged.hasLevel(level); ++level) numbers.push_back(level);
    try {
        tools::LevelPlayer player(resources);
        for (int level : std::span(numbers).subspan(1)) {
            std::vector<tools::PlayedLevel> plays;
            for (int seed = 0; seed < numbers[0]; ++seed) plays.push_back(player.play(level, std::uint64_t(seed), bot));
            print(level, plays);
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "play_levels: %s\n", error.what());
        return 1;
    }
    return 0;
}
