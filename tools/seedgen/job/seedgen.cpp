// Judges start positions of levels by playing them with bots (docs/seedgen.md):
//
//     seedgen                     does the job that lies in the current folder, and writes there what comes out
//     seedgen --server FILE       takes the level from the admin server and sends everything there
//     seedgen --levels [N...]     finds start positions for the game's own levels and keeps the best
//
// It ends by itself, with 0 when all went well.
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdio>
#include <thread>

#include "platform/data/Json.h"
#include "platform/data/Number.h"
#include "tools/seedgen/job/LevelJudge.h"
#include "tools/seedgen/job/TestGenerator.h"

namespace {

using Clock = std::chrono::steady_clock;

struct Options {
    std::string assets = platform::assetsFolder();
    std::string server;
    bool isJudgingLevels = false;
    bool isRecording = true;
    int threads = int(std::thread::hardware_concurrency());
    int seeds = 24;
    std::uint64_t chance = platform::Rng::unseeded().next();
    std::vector<int> levels;
};

[[noreturn]] void usage(const char* fault) {
    if (*fault) std::fprintf(stderr, "seedgen: %s\n", fault);
    std::fprintf(*fault ? stderr : stdout,
                 "usage: seedgen [--server FILE] [--no-records] [OPTIONS]\n"
                 "       seedgen --levels [N...] [--seeds N] [OPTIONS]\n"
                 "  --server FILE    asks the admin server that the file names\n"
                 "  --no-records     writes neither traces nor state packs\n"
                 "  --levels         judges the packaged levels, all of them or those named\n"
                 "  --seeds N        how many start positions are tried for each of them (24)\n"
                 "  --random N       the same number gives the same seeds\n"
                 "  --threads N      how many seeds are judged side by side\n"
                 "  --assets FOLDER  the game's data\n");
    std::exit(*fault ? 2 : 0);
}

template <class Number = int>
Number number(const char* text) {
    const auto value = platform::parseNumber<Number>(text);
    if (!value) usage((std::string(text) + " is no number").c_str());
    return *value;
}

Options readOptions(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view option = arguments[i];
        auto value = [&] {
            if (++i == count) usage((std::string(option) + " needs a value").c_str());
            return arguments[i];
        };
        if (option == "--help")
            usage("");
        else if (option == "--server")
            options.server = value();
        else if (option == "--no-records")
            options.isRecording = false;
        else if (option == "--levels")
            options.isJudgingLevels = true;
        else if (option == "--seeds")
            options.seeds = number(value());
        else if (option == "--random")
            options.chance = number<std::uint64_t>(value());
        else if (option == "--threads")
            options.threads = number(value());
        else if (option == "--assets")
            options.assets = value();
        else if (options.isJudgingLevels && !option.starts_with("-"))
            options.levels.push_back(number(arguments[i]));
        else
            usage(("there is no option " + std::string(option)).c_str());
    }
    if (!options.server.empty() && !options.isRecording) usage("the admin server wants the records");
    if (options.seeds < 3) usage("each level keeps three seeds");
    return options;
}

// Set by the operator's Ctrl-C and by a machine that shuts down.
volatile std::sig_atomic_t isStopped = 0;

// `share` is how much of everything has been done after so many seconds.
std::string progressText(int level, const tools::StackThread::Progress& progress, double seconds, double share) {
    const auto& [n, a, b, c] = progress.branches;
    char text[160];
    std::snprintf(text, sizeof text, "level %d: %d of %d seeds judged, %d plays (%d A, %d B, %d C)", level,
                  progress.seeds, progress.ofSeeds, n + a + b + c, a, b, c);
    std::string line = text;
    if (share < 0.001) return line;  // nobody can tell yet
    const int left = int(seconds / share - seconds);
    std::snprintf(text, sizeof text, ", %d:%02d left", left / 60, left % 60);
    return line + text;
}

void run(const Options& options, tools::JobConsole& console) {
    const platform::Resources resources(options.assets);
    tools::JobFolder folder;
    platform::World world;
    platform::Object& root = world.root();
    auto& stackThread = root.add<tools::StackThread>(
        tools::RunnerSettings{.resources = &resources,
                              .folder = options.isRecording && !options.isJudgingLevels ? &folder : nullptr,
                              .chance = options.chance,
                              .isCountingScore = options.isJudgingLevels},
        options.threads);

    auto play = [&](auto& job) {
        const Clock::time_point start = Clock::now();
        Clock::time_point shown = start;
        while (!isStopped) {
            world.step(0);
            if (world.isQuitting()) return;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            const Clock::time_point now = Clock::now();
            if (now - shown < std::chrono::milliseconds(200)) continue;
            shown = now;
            console.showProgress(progressText(job.levelId(), stackThread.progress(),
                                              std::chrono::duration<double>(now - start).count(), job.shareDone()));
        }
        console.complain("stopped");
    };
    if (options.isJudgingLevels) {
        std::vector<int> levels = options.levels;
        const engine::LoaderLevelDataFromResource packaged(resources);
        for (int level = 1; options.levels.empty() && packaged.hasLevel(level); ++level) levels.push_back(level);
        if (levels.empty()) throw platform::DataError("there are no levels in " + options.assets);
        play(root.add<tools::LevelJudge>(resources, stackThread, console, levels, options.seeds));
    } else {
        tools::NetworkService* network = nullptr;
        if (!options.server.empty()) {
            const std::optional<std::string> text = platform::readFile(options.server);
            if (!text) throw platform::DataError(options.server + " can't be read");
            root.add<platform::Network>();
            network = &root.add<tools::NetworkService>(
                platform::fromJson<tools::AdminServer>(*text, {.source = options.server, .strict = true}));
        }
        play(root.add<tools::TestGenerator>(resources, folder, stackThread, console, network));
    }
    if (const tools::StackThread::Progress all = stackThread.progress(); all.seconds > 0)
        console.say(std::to_string(all.nodes) + " positions, " +
                    std::to_string(std::llround(double(all.nodes) / all.seconds)) + " a second on one core");
}

}  // namespace

int main(int count, char** arguments) {
    const Options options = readOptions(count, arguments);
    for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isStopped = 1; });
    tools::JobConsole console;
    try {
        run(options, console);
    } catch (const std::exception& error) {
        console.complain(error.what());
    }
    return console.hasComplained();
}
