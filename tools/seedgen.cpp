// Judges start positions of levels by playing them with bots (docs/seedgen.md):
//
//     seedgen                     does the job that lies in the current folder, and writes there what comes out
//     seedgen --server FILE       takes the level from the admin server and sends everything there
//     seedgen --levels [N...]     finds start positions for the game's own levels and keeps the best
//
// It ends by itself, with 0 when all went well.
#include <chrono>
#include <cstdio>
#include <unistd.h>

#include "platform/data/Json.h"
#include "platform/data/Number.h"
#include "tools/seedgen/job/LevelJudge.h"
#include "tools/seedgen/job/TestGenerator.h"

namespace {

using Clock = std::chrono::steady_clock;

struct Options {
    std::string assets = ASSETS_DIR;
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

std::uint64_t number(const char* text) {
    const auto value = platform::parseNumber<std::uint64_t>(text);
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
            options.seeds = int(number(value()));
        else if (option == "--random")
            options.chance = number(value());
        else if (option == "--threads")
            options.threads = int(number(value()));
        else if (option == "--assets")
            options.assets = value();
        else if (options.isJudgingLevels && !option.starts_with("-"))
            options.levels.push_back(int(number(arguments[i])));
        else
            usage(("there is no option " + std::string(option)).c_str());
    }
    if (!options.server.empty() && !options.isRecording) usage("the admin server wants the records");
    if (options.seeds < 3) usage("each level keeps three seeds");
    return options;
}

// One line that is written over itself.
class ProgressLine {
public:
    void show(const tools::StackThread& stackThread, int level) {
        if (!_isTerminal || Clock::now() < _next) return;
        _next = Clock::now() + std::chrono::milliseconds(200);
        const tools::StackThread::Progress progress = stackThread.progress();
        if (progress.share < _share) _start = Clock::now();  // another level
        _share = progress.share;
        const double passed = std::chrono::duration<double>(Clock::now() - _start).count();
        const int left = _share > 0.001 ? int(passed / _share * (1 - _share)) : 0;
        const auto& [n, a, b, c] = progress.branches;
        std::fprintf(stderr, "\rlevel %d: %d seeds judged, %d plays (%d A, %d B, %d C), %d:%02d left \033[K", level,
                     progress.seeds, n + a + b + c, a, b, c, left / 60, left % 60);
    }
    void clear() const {
        if (_isTerminal) std::fprintf(stderr, "\r\033[K");
    }

private:
    bool _isTerminal = isatty(STDERR_FILENO);
    Clock::time_point _start = Clock::now(), _next = _start;
    double _share = 0;
};

int run(const Options& options) {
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

    ProgressLine line;
    auto play = [&](auto& job) {
        while (!world.isQuitting()) {
            world.step(0);
            line.show(stackThread, job.levelId());
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        line.clear();
        return job.hasFailed();
    };
    bool hasFailed;
    if (options.isJudgingLevels) {
        std::vector<int> levels = options.levels;
        for (int level = 1; options.levels.empty() && resources.has("GameData/lv" + std::to_string(level) + "/config");)
            levels.push_back(level++);
        hasFailed = play(root.add<tools::LevelJudge>(resources, stackThread, levels, options.seeds));
    } else {
        tools::NetworkService* network = nullptr;
        if (!options.server.empty()) {
            const std::optional<std::string> text = platform::readFile(options.server);
            if (!text) throw platform::DataError(options.server + " can't be read");
            root.add<platform::Network>();
            network = &root.add<tools::NetworkService>(
                platform::fromJson<tools::AdminServer>(*text, {.source = options.server, .strict = true}));
        }
        hasFailed = play(root.add<tools::TestGenerator>(resources, folder, stackThread, network));
    }
    const tools::StackThread::Progress progress = stackThread.progress();
    if (progress.seconds > 0)
        std::fprintf(stderr, "%lld positions, %.0f a second on one core\n", static_cast<long long>(progress.nodes),
                     double(progress.nodes) / progress.seconds);
    return hasFailed;
}

}  // namespace

int main(int count, char** arguments) {
    const Options options = readOptions(count, arguments);
    try {
        return run(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "seedgen: %s\n", error.what());
        return 1;
    }
}
