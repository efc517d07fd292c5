// How many positions a second the seed generator judges on one core:
//
//     seedgen_bench [SEEDS]
//
// A position is a move with everything that follows from it, the search for the next moves and the bot's choice. The
// signature is a hash over how far the target was in each of them.
#include <chrono>
#include <cstdio>

#include "platform/data/Options.h"
#include "tools/soak/signatures/SeedSearchRun.h"

namespace {

int measure(const platform::Options& options) {
    using Clock = std::chrono::steady_clock;
    const Clock::time_point start = Clock::now();
    const tools::SeedSearchRun run = tools::runSeedSearch(options.numberAt(0, 1).value_or(6));
    const double seconds = std::chrono::duration<double>(Clock::now() - start).count();
    const auto positions = double(run.positions);
    std::printf("positions_per_second: %.0f\n%.1f us a position\nsignature: %016llx\n", positions / seconds,
                seconds / positions * 1e6, static_cast<unsigned long long>(run.signature.value));
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "seedgen_bench", .arguments = "[SEEDS]", .purpose = "Times the seed search."};
    return platform::runMain(usage, argc, argv, measure);
}
