#include <cstdint>
#include <cstdio>
#include <exception>

#include "platform/data/Options.h"
#include "tools/soak/game/Soak.h"

namespace {

int soak(const platform::Options& options) {
    const int first = options.number("--seed").value_or(1), runs = options.number("--runs", 1).value_or(1);
    const int minutes = options.number("--minutes", 1).value_or(60);
    const auto spoilt = options.number("--spoil", 1), kills = options.number("--kills", 1);
    const int mostInStart = options.number("--in-start", 1).value_or(200);
    if (options.has("--minutes") + options.has("--spoil") + options.has("--kills") > 1)
        throw platform::UsageError("--minutes, --spoil and --kills exclude each other");

    tools::SoakFigures figures;
    int failed = 0;
    for (int run = 0; run < runs; ++run) {
        const std::uint32_t seed = std::uint32_t(first) + std::uint32_t(run);
        try {
            if (spoilt)
                tools::spoilReplies(seed, *spoilt, mostInStart, figures);
            else if (kills)
                tools::killAtRandom(seed, *kills, figures);
            else
                tools::soakGame(seed, minutes, figures);
        } catch (const std::exception& fault) {
            std::printf("Seed %u has failed: %s\n", seed, fault.what());
            ++failed;
        }
        std::printf(
            "After seed %u: %.2f hours, %d starts, %d kills, %d mishaps, %d spoilt replies, %d logins, %d wins\n", seed,
            double(figures.frames) / (60 * 3600), figures.starts, figures.kills, figures.mishaps, figures.spoiltReplies,
            figures.logins, figures.wins);
        std::fflush(stdout);
    }
    for (const auto& [operation, count] : figures.operations)
        std::printf("  %s: %d carried out, %d spoilt\n", operation.c_str(), count.carriedOut, count.spoilt);
    std::printf("%d of %d runs have failed\n", failed, runs);
    return failed > 0;
}

}  // namespace

int main(int argc, char** argv) {
    return platform::runMain(
        {.name = "game_soak",
         .purpose = "Plays the whole game without a window as a player who does everything wrong, and keeps his books.",
         .options = {{"--seed", "N", "one seed is one run"},
                     {"--runs", "N", "so many runs, with the seeds that follow"},
                     {"--minutes", "N", "of the game's frames in a run, with mishaps on the line; 60 unless given"},
                     {"--spoil", "N", "instead: spoils the replies of a recorded game in turn, so many in a run"},
                     {"--in-start", "N", "with --spoil: at most so many in one start of the game; 200 unless given"},
                     {"--kills", "N", "instead: kills gemwend at random moments of the journey, so often in a run"}}},
        argc, argv, soak);
}
