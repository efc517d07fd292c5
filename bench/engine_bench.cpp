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

#include "platform/data/Options.h"
#include "tools/soak/signatures/EngineRun.h"

namespace {

using tools::EngineRun;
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

constexpr std::array<const char*, EngineRun::phases> phaseNames{"search of all moves", "swap", "matches",
                                                                "fall and colouring", "shuffles"};

double copySeconds(const engine::CoreLogic& core) {
    constexpr int copies = 1'000'000;
    static engine::PlayState copy;
    const Clock::time_point start = Clock::now();
    for (int i = 0; i < copies; ++i) {
        copy = core.state();
        asm volatile("" : : "r"(&copy) : "memory");
    }
    return since(start) / copies;
}

int measure(const platform::Options& options) {
    const int turns = options.numberAt(0, 1).value_or(100'000);
    EngineRun run;
    Clock::time_point start = Clock::now();
    for (int turn = 0; turn < turns; ++turn) run.turn();
    const double perTurn = since(start) / turns;

    Bare bare(platform::Rng(1));
    start = Clock::now();
    for (int turn = 0; turn < 10 * turns; ++turn) bare.turn();
    const double perBareTurn = since(start) / (10 * turns);

    std::printf("turns_per_second: %.0f\n", 1 / perTurn);
    std::printf("bare_turns_per_second: %.0f\n", 1 / perBareTurn);
    std::printf("share: 1/%.1f\n", perTurn / perBareTurn);
    std::printf("copy_of_the_play_state: %.3f us\n", copySeconds(run.core()) * 1e6);

    // The same game once more, watched.
    EngineRun again;
    EngineRun::Watch watch;
    for (int turn = 0; turn < turns; ++turn) again.turn(&watch);
    for (std::size_t phase = 0; phase < EngineRun::phases; ++phase)
        std::printf("%-20s %6.2f us a turn, %5.2f calls\n", phaseNames[phase], watch.seconds[phase] / turns * 1e6,
                    double(watch.calls[phase]) / turns);
    std::printf("signature: %016llx\n", static_cast<unsigned long long>(watch.signature.value));
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "engine_bench", .arguments = "[TURNS]", .purpose = "Times the engine."};
    return platform::runMain(usage, argc, argv, measure);
}
