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
#include "platform/data/Options.h"
#include "tools/seedgen/job/LevelJudge.h"
#include "tools/seedgen/job/TestGenerator.h"

namespace {

using Clock = std::chrono::steady_clock;

// The names are spelled again in readSettings(), and the 48 in the help is its default for
// "--seeds"; they have to change together.
platform::Usage usage() {
    return {.name = "seedgen",
            .arguments = "[LEVEL...]",
            .purpose = "Judges start positions with bots. Without options it does the job in the current folder.",
            .options = {{"--server", "FILE", "asks the admin server that the file names"},
                        {"--no-records", "", "writes neither traces nor state packs"},
                        {"--levels", "", "judges the packaged levels, all of them or those named"},
                        {"--seeds", "N", "how many start positions are tried for each of them (48; it keeps 3)"},
                        {"--random", "N", "the same number gives the same seeds"},
                        {"--threads", "N", "how many seeds are judged side by side"},
                        {"--assets", "FOLDER", "the game's data"}}};
}

// An empty `server` means a job with files alone, and empty `levels` with "--levels" means all
// packaged ones.
struct Settings {
    std::string assets;
    std::string server;
    bool isJudgingLevels;
    bool isRecording;
    int threads;
    int seeds;
    std::uint64_t chance;
    std::vector<int> levels = {};
};

// Turns the options into settings and refuses combinations that can't work. Without "--random"
// each start draws a new chance, so a run can be repeated only if the number was given.
// hardware_concurrency() may return 0 when it can't tell; StackThread then still makes one
// searcher.
Settings readSettings(const platform::Options& options) {
    Settings settings{.assets = options.text("--assets").value_or(platform::assetsFolder()),
                      .server = options.text("--server").value_or(""),
                      .isJudgingLevels = options.has("--levels"),
                      .isRecording = !options.has("--no-records"),
                      .threads = options.number("--threads", 1).value_or(int(std::thread::hardware_concurrency())),
                      .seeds = options.number("--seeds", 3).value_or(48),
                      .chance = options.number<std::uint64_t>("--random").value_or(platform::Rng::unseeded().next())};
    for (const std::string& level : options.arguments())
        settings.levels.push_back(platform::Options::toNumber(level, 1));
    if (!settings.levels.empty() && !settings.isJudgingLevels)
        throw platform::UsageError("levels are named after --levels");
    // The upload reads each state pack back from the folder, and without records none would be
    // written.
    if (!settings.server.empty() && !settings.isRecording)
        throw platform::UsageError("the admin server wants the records");
    return settings;
}

// Set by the operator's Ctrl-C and by a machine that shuts down.
volatile std::sig_atomic_t isStopped = 0;

// `share` is how much of everything has been done after so many seconds.
std::string progressText(int level, const tools::StackThread::Progress& progress, double seconds, double share) {
    // The first class has no figure of its own in the line, but it counts in the sum of plays.
    const auto& [n, a, b, c] = progress.branches;
    char text[160];
    std::snprintf(text, sizeof text, "level %d: %d of %d seeds judged, %d plays (%d A, %d B, %d C)", level,
                  progress.seeds, progress.ofSeeds, n + a + b + c, a, b, c);
    std::string line = text;
    if (share < 0.001) return line;  // nobody can tell yet
    // The time so far is scaled up to the whole: 30 seconds at a share of 0.25 make 120 in all, so
    // 90 are left, shown as "1:30". The check above also keeps a share of 0 out of the division.
    const int left = int(seconds / share - seconds);
    std::snprintf(text, sizeof text, ", %d:%02d left", left / 60, left % 60);
    return line + text;
}

void doJob(const platform::Resources& resources, const Settings& settings, tools::JobConsole& console) {
    // The handler only sets a flag, as little else is allowed inside one. The loop below sees it
    // on its next round.
    for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isStopped = 1; });
    // Declared before the world and so destroyed after it: the runner's threads, which write into
    // this folder, are joined while it still exists.
    tools::JobFolder folder;
    platform::World world;
    platform::Object& root = world.root();
    // Without records only the runner loses the folder. The job below still gets it and writes
    // seeds, statistics and its own notes there.
    auto& stackThread = root.add<tools::StackThread>(
        tools::RunnerSettings{
            .resources = &resources, .folder = settings.isRecording ? &folder : nullptr, .chance = settings.chance},
        settings.threads);
    tools::NetworkService* network = nullptr;
    if (!settings.server.empty()) {
        root.add<platform::Network>();
        network = &root.add<tools::NetworkService>(tools::AdminServer::read(settings.server));
    }
    auto& job = root.add<tools::TestGenerator>(resources, folder, stackThread, console, network);

    const Clock::time_point start = Clock::now();
    Clock::time_point shown = start;
    // Each step lets the runner hand over a finished seed and the job's waiting routines go on, so
    // the loop must keep turning until the world quits. The short sleep leaves the cores to the
    // threads that judge.
    while (!isStopped && !world.isQuitting()) {
        world.step(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        const Clock::time_point now = Clock::now();
        // The line is renewed at most five times a second, because progress() takes the lock the
        // threads need to deliver seeds.
        if (now - shown < std::chrono::milliseconds(200)) continue;
        shown = now;
        console.showProgress(progressText(job.levelId(), stackThread.progress(),
                                          std::chrono::duration<double>(now - start).count(), job.shareDone()));
    }
    // Here the loop was left by a signal and not by the job, and the complaint makes the program
    // end with an error.
    if (!world.isQuitting()) console.complain("stopped");
    // The seconds are processor time summed over the threads, so the rate doesn't grow with their
    // number: 3000000 positions in 12 such seconds are 250000 a second. They stay 0 until a seed
    // is finished, and then there is nothing to divide by.
    if (const tools::StackThread::Progress all = stackThread.progress(); all.seconds > 0)
        console.say(std::to_string(all.nodes) + " positions, " +
                    std::to_string(std::llround(double(all.nodes) / all.seconds)) + " a second on one core");
}

void judgeLevels(const platform::Resources& resources, const Settings& settings, tools::JobConsole& console) {
    std::vector<int> levels = settings.levels;
    const engine::LoaderLevelDataFromResource packaged(resources);
    // Counts up to the first number that is not packaged: with levels 1 to 40 and 42, the last is
    // judged only when named. The condition asks the settings, as `levels` itself is no longer
    // empty after the first round.
    for (int level = 1; settings.levels.empty() && packaged.hasLevel(level); ++level) levels.push_back(level);
    if (levels.empty()) throw platform::DataError("there are no levels in " + settings.assets);
    tools::LevelJudge judge(resources, console, settings.threads, settings.seeds, settings.chance);
    for (int level : levels) judge.judge(level);
}

int judge(const platform::Options& options) {
    // Stands outside the try block, so that a UsageError reaches runMain() and does not become a
    // complaint of the job.
    const Settings settings = readSettings(options);
    tools::JobConsole console;
    try {
        const platform::Resources resources(settings.assets);
        (settings.isJudgingLevels ? judgeLevels : doJob)(resources, settings, console);
    } catch (const std::exception& error) {
        console.complain(error.what());
    }
    // Errors caught above and complaints made along the way count alike: false becomes exit code
    // 0, true becomes 1.
    return console.hasComplained();
}

}  // namespace

int main(int argc, char** argv) { return platform::runMain(usage(), argc, argv, judge); }
