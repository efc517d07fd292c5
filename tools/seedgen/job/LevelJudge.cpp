#include "tools/seedgen/job/LevelJudge.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "tools/playtest/LevelPlayer.h"

namespace tools {

using namespace engine;

namespace {

constexpr std::size_t seedsKept = 3;
constexpr int openMoves = 2;  // all of them are tried; then the bot plays on
constexpr int randomPlays = 300;

// Whom a level has to please: a beginner, who makes any move and should win all the same, or a player with an eye for
// boosters who doesn't think ahead, and for whom it should still be a game.
struct Player {
    std::vector<std::string> strategies;
    double wonShare;
};
const Player& playerOf(int level) {
    static const Player beginner{{"MATCH"}, 1};
    static const Player player{{"SBD", "SbCmb", "COMBO", "SB", "CrSB", "CrB", "Tr_Rb", "Tr", "Rb"}, 0.9};
    return level <= 5 ? beginner : player;
}

// Two digits are exact enough for a border.
int rounded(double points) {
    const double unit = std::pow(10, std::max(std::floor(std::log10(std::max(points, 1.0))) - 1, 1.0));
    return int(std::floor(points / unit) * unit);
}

}  // namespace

LevelJudge::LevelJudge(const platform::Resources& resources, StackThread& stackThread, std::vector<int> levels,
                       int seedsPerLevel)
    : _resources(resources), _stackThread(stackThread), _levels(std::move(levels)), _seedsPerLevel(seedsPerLevel) {
    _stackThread.callbackFin = [this](JudgedSeed judged) { take(std::move(judged)); };
    _stackThread.callbackFinStack = [this] {
        choose();
        ++_at;
        judge();
    };
}

void LevelJudge::started() { judge(); }

void LevelJudge::judge() {
    _candidates.clear();
    if (_at == _levels.size()) return world().quit();
    std::optional<LevelConfig> level;
    try {
        level = LoaderLevelDataFromResource(_resources).LoadLevel(_levels[_at], 0);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "seedgen: %s\n", error.what());
    }
    if (!level) {
        std::fprintf(stderr, "seedgen: there is no level %d\n", _levels[_at]);
        _hasFailed = true;
        return world().quit();
    }
    _stackThread.setConfig(SGConfigItem{.hasExtraStep = true,
                                        .levelId = _levels[_at],
                                        .numberSeeds = _seedsPerLevel,
                                        .limitation = openMoves,
                                        .strategyOfBot = playerOf(_levels[_at]).strategies},
                           std::move(*level), false);
    _stackThread.Run();
}

void LevelJudge::take(JudgedSeed judged) {
    if (!judged.error.empty()) {
        std::fprintf(stderr, "seedgen: %s\n", judged.error.c_str());
        _hasFailed = true;
        return world().quit();
    }
    const GResult result(true, judged.seed, judged.statistics);
    Candidate& candidate = _candidates.emplace_back(Candidate{.seed = std::move(judged.seed)});
    candidate.plays = int(judged.statistics.size());
    candidate.won = (result.numberA + 0.5 * result.numberB) / std::max(candidate.plays, 1);
    for (const GStatistic& play : judged.statistics)
        if (play.score > 0) candidate.scores.push_back(play.score);
    _stackThread.actionNext();
}

void LevelJudge::choose() {
    std::array<int, 4> classes{};
    for (const Candidate& candidate : _candidates) ++classes[std::size_t(candidate.seed.typeSID)];
    // Of equals the seed that offers more ways to begin is the better one.
    std::ranges::stable_sort(_candidates, {}, [wonShare = playerOf(_levels[_at]).wonShare](const Candidate& candidate) {
        return std::tuple(candidate.seed.typeSID == TypeSid::C, std::abs(candidate.won - wonShare), -candidate.plays);
    });
    std::printf("%3d  %d A, %d B, %d C;", _levels[_at], classes[1], classes[2], classes[3]);
    if (std::size_t(classes[1] + classes[2]) < seedsKept) {
        std::printf("  too hard: it needs more moves or smaller goals\n");
        _hasFailed = true;
        return;
    }

    _candidates.resize(seedsKept);
    const std::filesystem::path folder =
        _resources.folder() / "GameData" / ("lv" + std::to_string(_levels[_at])) / "seeds";
    std::vector<std::int32_t> scores;
    std::printf("  won");
    for (int number = 1; Candidate & candidate : _candidates) {
        candidate.seed.id = _levels[_at] * 100 + number;
        const std::filesystem::path file = folder / (std::to_string(number++) + ".txt");
        if (!platform::writeFile(file, candidate.seed.serializeSIDConfig() + '\n')) {
            std::fprintf(stderr, "seedgen: %s can't be written\n", file.c_str());
            _hasFailed = true;
        }
        std::printf(" %.0f%%", candidate.won * 100);
        scores.insert(scores.end(), candidate.scores.begin(), candidate.scores.end());
    }
    for (std::size_t number = seedsKept + 1; std::filesystem::remove(folder / (std::to_string(number) + ".txt"));
         ++number) {
    }

    // Who wins has a star, however clumsily it was done.
    LevelPlayer player(_resources);
    std::int32_t lowest = *std::ranges::min_element(scores);
    for (int play = 0; play < randomPlays; ++play)
        if (const PlayedLevel played = player.play(_levels[_at], std::uint64_t(play), Bot::Random); played.isWon)
            lowest = std::min(lowest, played.score);
    std::ranges::sort(scores);
    auto border = [&](std::size_t percent) { return rounded(scores[(scores.size() - 1) * percent / 100]); };
    std::printf(";  stars %d %d %d\n", rounded(0.4 * lowest), border(25), border(60));
    std::fflush(stdout);
}

}  // namespace tools
