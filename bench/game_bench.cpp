// What the whole game costs at 1080x2400, on the first two days of the journey and from there to the end of the map.
// Times are processor time, as if there were one core, so a busy machine hardly shows in them. A start and a load count
// all threads, the server's too; a frame counts those that it has to wait for. Triangles are put together, but not
// rasterised, and no sound is decoded.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <functional>
#include <malloc.h>
#include <stdexcept>
#include <string>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <vector>

#include "game/Game.h"
#include "game/steps/Journey.h"
#include "platform/input/Input.h"
#include "platform/render/Graphics.h"
#include "platform/scene/Log.h"
#include "tests/support/Allocations.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/base/MediatorBase.h"

namespace {

using app::StateType;

double msOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}
double processorMs() { return msOf(CLOCK_PROCESS_CPUTIME_ID); }
double threadMs() { return msOf(CLOCK_THREAD_CPUTIME_ID); }
double wallMs() { return msOf(CLOCK_MONOTONIC); }

double quantile(std::vector<double> values, double part) {
    std::ranges::sort(values);
    return values[std::size_t(part * double(values.size() - 1))];
}

void print(const char* name, double value) { std::printf("%s: %.2f\n", name, value); }

platform::ProgramSettings onATallPhone() {
    platform::ProgramSettings settings = game::Game::settings();
    settings.width = 1080;
    settings.height = 2400;
    return settings;
}

// One start of the game, of which every frame is painted and timed.
class Run {
public:
    Run(int day, const std::filesystem::path& folder, bool isFirst = false)
        : _isFirst(isFirst),
          _began(processorMs()),
          _program(platform::Program::headless(game::journeyDay(day, folder), onATallPhone())),
          _game(game::Game::open(*_program)) {
        platform::World& world = _program->world();
        world.input.connect(_life, [this] { beginFrame(); });
        world.frameEnd.connect(_life, [this] { endFrame(); });
    }

    void playTheDay() {
        if (_program->run() != 0) throw std::runtime_error("the day's script has failed");
    }
    void play(const std::string& script) {
        if (const std::string fault = _program->play(script); !fault.empty()) throw std::runtime_error(fault);
    }

    double sinceStart() const { return processorMs() - _began; }
    double worstFrame() const { return _worst; }  // outside the preloader and the loading windows

    // The median of two seconds without a touch, and how many of their frames allocate.
    double quietFrame(const char* screen) {
        play("wait 90");
        std::vector<double> times;
        int allocating = 0;
        for (int frame = 0; frame < 120; ++frame) {
            const std::size_t before = allocations;
            _program->world().step(1 / 60.f);
            allocating += allocations != before;
            times.push_back(_last);
        }
        std::printf("  %s: %.3f ms, %d of 120 frames allocate\n", screen, quantile(times, 0.5), allocating);
        return quantile(times, 0.5);
    }

    // By the clock on the wall, with the frame that takes the reply.
    double requestTime() {
        std::vector<double> times;
        for (int request = 0; request < 300; ++request) {
            const auto start = std::chrono::steady_clock::now();
            bool isAnswered = false;
            _game.context()->commandInvoker.startLevelCommand(1, {}, [&] { isAnswered = true; });
            while (!isAnswered) _program->world().step(1 / 60.f);
            times.push_back(
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        }
        return quantile(times, 0.99);
    }

    // What the heap holds in the lobby, so that two levels can be compared.
    void printMemory(int level) {
        const struct mallinfo2 heap = mallinfo2();
        const double all = double(heap.uordblks + heap.hblkhd) / (1 << 20);
        const double pictures = double(_program->world().get<platform::Graphics>().pictureBytes()) / (1 << 20);
        std::printf("  after level %d: %.1f MB of pictures, %.1f MB besides\n", level, pictures, all - pictures);
    }

private:
    void beginFrame() {
        // The frame before a touch is the one in which the bot has thought about it: only its painting counts.
        const bool isPlayers = _program->world().get<platform::Input>().touches().empty();
        if (_counts) _worst = std::max(_worst, isPlayers ? _last : _painted);
        _frameBegan = threadMs();
        _counts = isPlayed();
    }
    void endFrame() {
        const double stepped = threadMs() - _frameBegan, paintBegan = processorMs(), seen = wallMs();
        _program->world().get<platform::Graphics>().paint();  // has pictures drawn on other threads
        // Not what they draw behind the scenes, which the clock on the wall leaves out.
        _painted = std::min(processorMs() - paintBegan, wallMs() - seen);
        _last = stepped + _painted;
        _counts = _counts && isPlayed();
        // A display leaves time between frames, in which the map's other pages are drawn.
        if (_isFirst && state() == StateType::Lobby) std::this_thread::sleep_for(std::chrono::milliseconds(4));
    }
    StateType state() const {
        return _game.context() ? _game.context()->app.stateManager.currentStateType() : StateType::None;
    }
    bool isPlayed() const {
        const StateType state = this->state();
        return state == StateType::Menu || state == StateType::Lobby || state == StateType::InGame;
    }

    bool _isFirst;
    double _began;
    std::unique_ptr<platform::Program> _program;
    const game::Game& _game;
    platform::Lifetime _life;
    double _frameBegan = 0, _painted = 0, _last = 0, _worst = 0;
    bool _counts = false;
};

void firstStart(const std::filesystem::path& folder) {
    Run run(1, folder, true);
    run.playTheDay();
    print("worst_frame_first_start_ms", run.worstFrame());
}

void secondStart(const std::filesystem::path& folder) {
    Run run(1, folder);
    run.play("tap PlayGuest \n wait for LobbyWindow");
    print("start_work_ms", run.sinceStart());
}

void longPlay(const std::filesystem::path& folder, int levels) {
    Run run(2, folder);
    run.play("wait for PlayGuest");
    double quiet = run.quietFrame("start window");
    run.playTheDay();
    print("worst_frame_ms", run.worstFrame());

    run.play("travel to 12 \n rest");  // the level before has a tutorial
    quiet = std::max(quiet, run.quietFrame("lobby"));
    run.play("tap AddCoins \n wait for ShopPopup");
    quiet = std::max(quiet, run.quietFrame("shop"));
    run.play("travel until Buttons/Play \n wait 30");
    const double beforeLevel = run.sinceStart();
    run.play("tap Buttons/Play \n wait for InGameWindow \n play 0");
    print("level_load_ms", run.sinceStart() - beforeLevel);
    print("quiet_frame_ms", std::max(quiet, run.quietFrame("level")));
    run.play("rest");
    print("request_ms", run.requestTime());

    const int lastThird = std::max(12, levels * 2 / 3);
    run.play("travel to " + std::to_string(lastThird + 1) + " \n rest");
    run.printMemory(lastThird);
    run.play("travel to " + std::to_string(levels + 1) + " \n rest");
    run.printMemory(levels);
}

// Every start is a process of its own, as a player's is: it inherits neither a warm heap nor another's peak.
void inOwnProcess(const std::function<void()>& start) {
    std::fflush(stdout);
    const pid_t child = fork();
    if (child == 0) {
        const bool isPlayed = platform::guarded("game_bench", start);
        std::fflush(stdout);
        std::_Exit(!isPlayed);  // the folder is the parent's to remove
    }
    int status = 1;
    if (child < 0 || waitpid(child, &status, 0) < 0 || status != 0) throw std::runtime_error("a start has failed");
}

int measure(const platform::Options& options) {
    const TemporaryFolder folder;
    const int levels = options.number("--levels", 12).value_or(60);
    inOwnProcess([&] { firstStart(folder); });
    inOwnProcess([&] { secondStart(folder); });
    inOwnProcess([&] { longPlay(folder, levels); });

    rusage usage{};
    getrusage(RUSAGE_CHILDREN, &usage);                       // the largest of the three
    print("peak_memory_mb", double(usage.ru_maxrss) / 1024);  // with the textures, which a window keeps on the card
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    return platform::runMain({.name = "game_bench",
                              .purpose = "Times the whole game, played without a window.",
                              .options = {{"--levels", "N", "how far it plays before it looks at the memory; 60"}}},
                             argc, argv, measure);
}
