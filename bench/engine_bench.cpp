// How many turns a second the engine plays, on one core, beside the least that a turn of such a game can be:
//
//     engine_bench [TURNS]
//
// A turn is the search for all moves, a random one of them, and everything that follows until the board is still. The
// signature is a hash over all that happened: another signature is another game.
#include <array>
#include <chrono>
#include <cstdint>
#include <cstdio>
#include <string>
#include <vector>

#include "engine/core/CoreConfigurator.h"
#include "platform/data/Number.h"
#include "tools/levels/text/LevelText.h"

namespace {

using namespace engine;
using Clock = std::chrono::steady_clock;

double since(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }

// ---------------------------------------------------------------------------------------------------
// The least: a board of bytes, all moves listed, one played, threes removed and random colours on top.

class Bare {
public:
    explicit Bare(platform::Rng rng) : _rng(rng) { refill(true); }

    void turn() {
        int count = 0;
        for (int i = 0; i < side; ++i)
            for (int j = 0; j < side; ++j) {
                const std::uint8_t* cell = &at(i, j);
                if (j + 1 < side && isMove<1, row>(cell)) _moves[std::size_t(count++)] = {i, j, i, j + 1};
                if (i + 1 < side && isMove<row, 1>(cell)) _moves[std::size_t(count++)] = {i, j, i + 1, j};
            }
        if (count == 0) {
            refill(true);
            return;
        }
        const auto [i, j, k, l] = _moves[std::size_t(_rng.below(count))];
        std::swap(at(i, j), at(k, l));
        while (removeThrees()) refill(false);
    }

private:
    static constexpr int side = 9;

    static constexpr int row = 16;

    std::uint8_t& at(int i, int j) { return _board[std::size_t((i + 2) * row + j + 2)]; }  // 0 all around

    bool isInThree(int i, int j) {
        const std::uint8_t* cell = &at(i, j);
        auto same = [&](int offset) { return cell[offset] == *cell; };
        return (same(-1) && (same(-2) || same(1))) || (same(1) && same(2)) ||
               (same(-row) && (same(-2 * row) || same(row))) || (same(row) && same(2 * row));
    }
    // Whether a colour that comes to a cell from `-ahead` completes a line there.
    template <int ahead, int across>
    static bool completes(const std::uint8_t* cell, std::uint8_t color) {
        auto same = [&](int offset) { return cell[offset] == color; };
        return (same(ahead) && same(2 * ahead)) || (same(across) && (same(2 * across) || same(-across))) ||
               (same(-across) && same(-2 * across));
    }
    template <int ahead, int across>
    static bool isMove(const std::uint8_t* cell) {
        return completes<ahead, across>(cell + ahead, cell[0]) || completes<-ahead, across>(cell, cell[ahead]);
    }
    bool removeThrees() {
        std::array<bool, side * side> gone;
        bool any = false;
        for (int i = 0; i < side; ++i)
            for (int j = 0; j < side; ++j) any |= gone[std::size_t(i * side + j)] = isInThree(i, j);
        if (!any) return false;
        for (int j = 0; j < side; ++j) {
            int to = side - 1;
            for (int i = side - 1; i >= 0; --i)
                if (!gone[std::size_t(i * side + j)]) at(to--, j) = at(i, j);
            for (; to >= 0; --to) at(to, j) = 0;
        }
        return true;
    }
    void refill(bool all) {
        for (int i = 0; i < side; ++i)
            for (int j = 0; j < side; ++j)
                if (all || at(i, j) == 0) at(i, j) = std::uint8_t(1 + _rng.below(6));
    }

    platform::Rng _rng;
    std::array<std::uint8_t, 16 * 16> _board{};
    std::array<std::array<int, 4>, 2 * side * side> _moves;
};

// ---------------------------------------------------------------------------------------------------

enum Phase { MOVES, INPUT, MATCHES, FILL, SHUFFLE, phases };
constexpr std::array<const char*, phases> phaseNames{"search of all moves", "swap", "matches", "fall and colouring",
                                                     "shuffles"};

// A run with or without a look at what happens.
struct Watch {
    bool isOn = false;
    std::array<double, phases> seconds{};
    std::array<int, phases> calls{};
    std::uint64_t signature = 14695981039346656037ull;

    void add(std::uint64_t value) { signature = (signature ^ value) * 1099511628211ull; }
    void add(PVector2 cell) { add(std::uint64_t(cell.i * 16 + cell.j)); }
    void add(const Package& package) {
        add(std::uint64_t(package.typePackage) << 32 | std::uint64_t(package.typePower) << 16 |
            std::uint64_t(package.typeMatch) << 8 | std::uint64_t(package.packageState));
        add(std::uint64_t(package.packageIndex) << 32 | std::uint64_t(package.totalScore()));
        for (const ActionUnit& unit : package.packageUnits) {
            add(std::uint64_t(unit.typeModified) << 32 | std::uint64_t(unit.score()));
            if (unit.element) add(std::uint64_t(unit.element->id));
            if (auto position = unit.getPosition()) add(*position);
            if (unit.chain) add(*unit.chain);
        }
    }

    template <class Call>
    auto phase(Phase phase, Call call) {
        if (!isOn) return call();
        const Clock::time_point start = Clock::now();
        auto result = call();
        seconds[phase] += since(start);
        ++calls[phase];
        return result;
    }
};

class Player {
public:
    Player() : _configurator(_resources, platform::Rng(1)), _core(_configurator.core()), _loop(_configurator.loop()) {
        std::string level =
            "moves 900\ngoal score 999999999\ncolours blue green orange violet red yellow\nrepaint no\nboard\n";
        for (int i = 0; i < 9; ++i) level += ". . . . . . . . .\n";
        _configurator.loadPointerToConfig();
        _configurator.loadLevelConfig(tools::readLevelText(level, 1, "bench"), false);
        restart();
    }

    void turn(Watch& watch) {
        if (_loop.target().limitation.currentValue == 0) restart();
        const std::vector<StepMatch> steps = watch.phase(MOVES, [&] { return _loop.findStepMatches(); });
        if (steps.empty()) {
            watch.phase(SHUFFLE, [&] { return _loop.shufflingField(); });
            if (_loop.isLevelComplete() == LevelState::NO_MORE_MOVES) restart();
        } else {
            const StepMatch& step = steps[std::size_t(_core.play().rng.below(int(steps.size())))];
            const std::array cells = step.cells();
            watch.phase(INPUT, [&] { return _loop.input(cells); });
            if (watch.isOn) watch.add(cells[0]), watch.add(cells[1]);
        }
        for (;;) {
            const std::vector<PhasePackage> packages = watch.phase(MATCHES, [&] { return _loop.activateMatches(); });
            if (packages.empty()) break;
            const std::vector<TrafficInstruction> ways = watch.phase(FILL, [&] { return _loop.fillGameField(); });
            if (!watch.isOn) continue;
            for (const PhasePackage& package : packages) watch.add(std::get<Package>(package));
            for (const TrafficInstruction& way : ways) {
                watch.add(std::uint64_t(way.element.id) << 8 | std::uint64_t(way.element.color));
                for (const Traffic& step : way.instruction) watch.add(step.position);
            }
        }
    }

    double copySeconds() {
        constexpr int copies = 1'000'000;
        static PlayState copy;
        const Clock::time_point start = Clock::now();
        for (int i = 0; i < copies; ++i) {
            copy = _core.state();
            asm volatile("" : : "r"(&copy) : "memory");
        }
        return since(start) / copies;
    }

private:
    void restart() {
        _loop.restartGameLevel(false);
        _loop.fillGameField();
    }

    platform::Resources _resources{platform::assetsFolder()};
    CoreConfigurator _configurator;
    CoreLogic& _core;
    CoreLoop& _loop;
};

}  // namespace

int main(int count, char** arguments) {
    const int turns = count > 1 ? platform::parseNumber<int>(arguments[1]).value_or(0) : 100'000;
    if (turns < 1) {
        std::fprintf(stderr, "usage: engine_bench [TURNS]\n");
        return 2;
    }

    Player player;
    Watch quiet;
    Clock::time_point start = Clock::now();
    for (int turn = 0; turn < turns; ++turn) player.turn(quiet);
    const double perTurn = since(start) / turns;

    Bare bare(platform::Rng(1));
    start = Clock::now();
    for (int turn = 0; turn < 10 * turns; ++turn) bare.turn();
    const double perBareTurn = since(start) / (10 * turns);

    std::printf("turns_per_second: %.0f\n", 1 / perTurn);
    std::printf("bare_turns_per_second: %.0f\n", 1 / perBareTurn);
    std::printf("share: 1/%.1f\n", perTurn / perBareTurn);
    std::printf("copy_of_the_play_state: %.3f us\n", player.copySeconds() * 1e6);

    // The same game once more, watched.
    Player again;
    Watch watch{.isOn = true};
    for (int turn = 0; turn < turns; ++turn) again.turn(watch);
    for (std::size_t phase = 0; phase < phases; ++phase)
        std::printf("%-20s %6.2f us a turn, %5.2f calls\n", phaseNames[phase], watch.seconds[phase] / turns * 1e6,
                    double(watch.calls[phase]) / turns);
    std::printf("signature: %016llx\n", static_cast<unsigned long long>(watch.signature));
}
