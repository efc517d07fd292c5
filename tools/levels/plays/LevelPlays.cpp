#include "tools/levels/plays/LevelPlays.h"

#include <algorithm>
#include <atomic>
#include <future>

namespace tools {

using engine::PlayedLevel;

LevelPlays::LevelPlays(const platform::Resources& resources, int threads) {
    for (int i = 0; i < threads; ++i) _players.emplace_back(resources);
}

std::vector<PlayedLevel> LevelPlays::play(const engine::LevelConfig& level, int times, engine::Bot bot) {
    std::vector<PlayedLevel> plays(static_cast<std::size_t>(times));
    std::atomic<std::size_t> next = 0;
    std::vector<std::future<void>> parts;
    for (engine::LevelPlayer& player : _players)
        parts.push_back(std::async(std::launch::async, [&] {
            for (std::size_t play; (play = next++) < plays.size();) plays[play] = player.play(level, play, bot);
        }));
    for (std::future<void>& part : parts) part.get();
    return plays;
}

LevelFigures::LevelFigures(const std::vector<PlayedLevel>& plays) {
    for (const PlayedLevel& play : plays) {
        shuffles += play.shuffles;
        stuck += play.isStuck;
        if (!play.isWon) continue;
        wonAtOnce += play.movesLeft >= 5 * play.moves;
        movesLeft += play.movesLeft;
        ++stars[std::size_t(play.stars)];
        scores.push_back(play.score);
    }
    std::ranges::sort(scores);
    const double wins = std::max(double(scores.size()), 1.0);
    won = double(scores.size()) / double(plays.size());
    wonAtOnce /= double(plays.size());
    shuffles /= double(plays.size());
    movesLeft /= wins;
    for (double& share : stars) share /= wins;
}

int LevelFigures::points(double share) const {
    return scores.empty() ? 0 : scores[std::size_t(share * double(scores.size() - 1))];
}

}  // namespace tools
