#include "tools/seedgen/job/LevelJudge.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <optional>
#include <utility>

#include "platform/data/Json.h"

namespace tools {

using namespace engine;

namespace {

constexpr std::size_t startsKept = 3;
constexpr int firstPlays = 60;  // of every start
constexpr int morePlays = 300;  // of those that may be kept

// For whom a level is meant, and how often he should win it at least.
struct Player {
    Bot bot;
    double won;  // the share of his plays
};
Player playerOf(int level) {
    if (level <= 5) return {Bot::Beginner, 1};
    if (level <= 10) return {Bot::Beginner, 0.8};
    if (level <= 20) return {Bot::Learner, 0.45};
    return {Bot::Regular, 0.6};
}

// Two digits are exact enough for a border.
int rounded(double points) {
    const double unit = std::pow(10, std::max(std::floor(std::log10(std::max(points, 1.0))) - 1, 1.0));
    return int(std::floor(points / unit) * unit);
}

std::string percent(double share) { return " " + std::to_string(std::lround(share * 100)) + "%"; }

}  // namespace

LevelJudge::LevelJudge(const platform::Resources& resources, JobConsole& console, int threads, int startsPerLevel,
                       std::uint64_t chance)
    : _resources(resources),
      _console(console),
      _startsPerLevel(startsPerLevel),
      _chance(chance),
      _seedGen(resources, RuleSet::load(resources)),
      _plays(resources, threads) {}

void LevelJudge::judge(int numberLevel) {
    std::optional<LevelConfig> level = LoaderLevelDataFromResource(_resources).LoadLevel(numberLevel, 0);
    if (!level) return _console.complain("there is no level " + std::to_string(numberLevel));
    const std::string name = "level " + std::to_string(numberLevel) + ": ";
    const Player player = playerOf(numberLevel);
    level->emptyStartField();

    std::vector<Start> starts;
    double sum = 0;
    for (int number = 1; number <= _startsPerLevel; ++number) {
        _console.showProgress(name + std::to_string(number) + " of " + std::to_string(_startsPerLevel) + " starts");
        level->seedConfig.id = numberLevel * 100 + number;
        _seedGen.loadLevelConfig(*level, number, _chance + std::uint64_t(number));
        Start& start = starts.emplace_back(play(*level, _seedGen.seedConfig(), player.bot, firstPlays));
        start.isOverAtOnce = play(*level, start.seed, Bot::Regular, firstPlays).figures.wonAtOnce > 0.2;
        sum += start.figures.won;
    }

    // The level decides how hard it is, and not the luck of its start; but nobody is to lose all day. Shuffles are no
    // fun, and a cascade that wins by itself does so at every retry.
    const double aim = std::max(sum / _startsPerLevel, player.won);
    const auto keepBest = [&](std::size_t count) {
        std::ranges::stable_sort(starts, {}, [aim](const Start& start) {
            return std::pair(start.isOverAtOnce, std::abs(start.figures.won - aim) + start.figures.shuffles);
        });
        starts.erase(starts.begin() + std::min(std::ptrdiff_t(count), std::ssize(starts)), starts.end());
    };
    keepBest(4 * startsKept);
    for (Start& start : starts) start.figures = play(*level, start.seed, player.bot, morePlays).figures;
    keepBest(startsKept);
    if (starts.back().figures.won < player.won - 0.1)
        return _console.complain(name + "too hard: it needs more moves or smaller goals");
    if (!write(numberLevel, starts)) return;

    std::string line = name + "won" + percent(sum / _startsPerLevel) + " from all starts; from the kept ones";
    for (const Start& start : starts) line += percent(start.figures.won);
    line += "; stars";
    for (int border : starBorders(*level, starts.front().seed)) line += " " + std::to_string(border);
    _console.say(line);
}

LevelJudge::Start LevelJudge::play(LevelConfig level, const SeedConfig& seed, Bot bot, int times) {
    level.setSeed(seed);
    return {seed, LevelFigures(_plays.play(level, times, bot))};
}

bool LevelJudge::write(int numberLevel, std::vector<Start>& starts) {
    const std::filesystem::path folder =
        _resources.folder() / "GameData" / ("lv" + std::to_string(numberLevel)) / "seeds";
    auto file = [&](int number) { return folder / (std::to_string(number) + ".txt"); };
    int number = 1;
    for (Start& start : starts) {
        start.seed.id = numberLevel * 100 + number;
        start.seed.typeSID = TypeSid::A;
        if (!platform::writeFile(file(number), start.seed.serializeSIDConfig() + '\n')) {
            _console.complain(file(number).string() + " can't be written");
            return false;
        }
        ++number;
    }
    while (std::filesystem::remove(file(number))) ++number;
    return true;
}

// Who wins has a star, however clumsily it was done. Four wins in ten have the third.
std::array<int, 3> LevelJudge::starBorders(const LevelConfig& level, const SeedConfig& seed) {
    const Bot player = playerOf(level.numberLevel).bot == Bot::Beginner ? Bot::Beginner : Bot::Regular;
    const LevelFigures figures = play(level, seed, player, morePlays).figures;
    int lowest = figures.points(0);
    if (const int random = play(level, seed, Bot::Random, morePlays).figures.points(0); random > 0)
        lowest = std::min(lowest, random);
    return {rounded(0.4 * lowest), rounded(figures.points(0.2)), rounded(figures.points(0.6))};
}

}  // namespace tools
