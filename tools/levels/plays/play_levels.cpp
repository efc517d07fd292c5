// Plays the packaged levels with a bot and says how they went:
//
//     play_levels random|beginner|learner|regular|careful TIMES [LEVEL...]
//
// The points are the fewest of the plays that were won, the median, and those that the best fifth has passed.
#include <cstdio>
#include <map>
#include <thread>

#include "platform/data/Json.h"
#include "platform/data/Options.h"
#include "tools/levels/plays/LevelPlays.h"

namespace {

const std::map<std::string, engine::Bot> bots{{"random", engine::Bot::Random},
                                              {"beginner", engine::Bot::Beginner},
                                              {"learner", engine::Bot::Learner},
                                              {"regular", engine::Bot::Regular},
                                              {"careful", engine::Bot::Careful}};

void print(int level, const tools::LevelFigures& figures) {
    std::printf("%3d  won %3.0f%%  with %4.1f moves left, %6d %6d %6d points", level, figures.won * 100,
                figures.movesLeft, figures.points(0), figures.points(0.5), figures.points(0.8));
    for (int stars : {1, 2, 3}) std::printf("%s%.0f%%", stars == 1 ? ", stars " : "/", figures.stars[stars] * 100);
    std::printf(";  %.2f shuffles, %d stuck\n", figures.shuffles, figures.stuck);
    std::fflush(stdout);
}

int playAll(const platform::Options& options) {
    const std::vector<std::string>& arguments = options.arguments();
    const auto bot = bots.find(arguments[0]);
    if (bot == bots.end()) throw platform::UsageError("there is no bot " + arguments[0]);
    const int times = *options.numberAt(1, 1);
    const platform::Resources resources(options.text("--assets").value_or(platform::assetsFolder()));
    const engine::LoaderLevelDataFromResource packaged(resources);
    std::vector<int> levels;
    for (std::size_t i = 2; i < arguments.size(); ++i) levels.push_back(*options.numberAt(i, 1));
    for (int level = 1; arguments.size() == 2 && packaged.hasLevel(level); ++level) levels.push_back(level);

    tools::LevelPlays plays(resources,
                            options.number("--threads", 1).value_or(int(std::thread::hardware_concurrency())));
    for (int number : levels) {
        const std::optional<engine::LevelConfig> level = packaged.LoadLevel(number, 1);
        if (!level) throw platform::DataError("there is no level " + std::to_string(number));
        print(number, tools::LevelFigures(plays.play(*level, times, bot->second)));
    }
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "play_levels",
                                .arguments = "random|beginner|learner|regular|careful TIMES [LEVEL...]",
                                .purpose = "Plays the packaged levels with a bot and says how they went.",
                                .options = {{"--threads", "N", "how many plays go on side by side"},
                                            {"--assets", "FOLDER", "the game's data"}}};
    return platform::runMain(usage, argc, argv, playAll);
}
