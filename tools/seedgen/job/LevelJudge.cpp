#include "tools/seedgen/job/LevelJudge.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <optional>

#include "engine/bots/LevelPlayer.h"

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

LevelJudge::LevelJudge(const platform::Resources& resources, StackThread& stackThread, JobConsole& console,
                       std::vector<int> levels, int seedsPerLevel)
    : _resources(resources),
      _stackThread(stackThread),
      _console(console),
      _levels(std::move(levels)),
      _seedsPerLevel(seedsPerLevel) {
    _stackThread.callbackFin = [this](JudgedSeed judged) { take(std::move(judged)); };
    _stackThread.callbackFinStack = [this] {
        try {
            choose();
        } catch (const std::exception& error) {
            return fail(error.what());
        }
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
        return fail(error.what());
    }
    if (!level) return fail("there is no level " + std::to_string(_levels[_at]));
    _stackThread.setConfig(SGConfigItem{.hasExtraStep = true,
                                        .levelId = _levels[_at],
                                        .numberSeeds = _seedsPerLevel,
                                        .limitation = openMoves,
                                        .strategyOfBot = playerOf(_levels[_at]).strategies},
                           std::move(*level), false);
    _stackThread.Run();
}

void LevelJudge::take(JudgedSeed judged) {
    if (!judged.error.empty()) return fail(judged.error);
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
    std::string line = "level " + std::to_string(_levels[_at]) + ": " + std::to_string(classes[1]) + " A, " +
                       std::to_string(classes[2]) + " B, " + std::to_string(classes[3]) + " C; ";
    if (std::size_t(classes[1] + classes[2]) < seedsKept)
        return _console.complain(line + "too hard: it needs more moves or smaller goals");

    // Of equals the seed that offers more ways to begin is the better one.
    std::ranges::stable_sort(_candidates, {}, [wonShare = playerOf(_levels[_at]).wonShare](const Candidate& candidate) {
        return std::tuple(candidate.seed.typeSID == TypeSid::C, std::abs(candidate.won - wonShare), -candidate.plays);
    });
    _candidates.resize(seedsKept);
    writeSeeds();

    line += "won";
    for (const Candidate& candidate : _candidates) line += " " + std::to_string(std::lround(candidate.won * 100)) + "%";
    line += "; stars";
    for (int border : starBorders()) line += " " + std::to_string(border);
    _console.say(line);
}

void LevelJudge::writeSeeds() {
    const std::filesystem::path folder =
        _resources.folder() / "GameData" / ("lv" + std::to_string(_levels[_at])) / "seeds";
    auto file = [&](int number) { return folder / (std::to_string(number) + ".txt"); };
    int number = 1;
    for (Candidate& candidate : _candidates) {
        candidate.seed.id = _levels[_at] * 100 + number;
        if (!platform::writeFile(file(number), candidate.seed.serializeSIDConfig() + '\n'))
            _console.complain(file(number).string() + " can't be written");
        ++number;
    }
    while (std::filesystem::remove(file(number))) ++number;
}

// Who wins has a star, however clumsily it was done. The bot's better plays have the others.
std::array<int, 3> LevelJudge::starBorders() const {
    std::vector<std::int32_t> scores;
    for (const Candidate& candidate : _candidates)
        scores.insert(scores.end(), candidate.scores.begin(), candidate.scores.end());
    std::ranges::sort(scores);
    std::int32_t lowest = scores.front();
    LevelPlayer player(_resources);
    for (int play = 0; play < randomPlays; ++play)
        if (const PlayedLevel played = player.play(_levels[_at], std::uint64_t(play), Bot::Random); played.isWon)
            lowest = std::min(lowest, played.score);
    auto border = [&](std::size_t percent) { return rounded(scores[(scores.size() - 1) * percent / 100]); };
    return {rounded(0.4 * lowest), border(25), border(60)};
}

void LevelJudge::fail(const std::string& reason) {
    _console.complain(reason);
    world().quit();
}

}  // namespace tools
