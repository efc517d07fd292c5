// How fast documents are read and written, in bytes a second. The seed generator writes megabytes for every seed.
#include <benchmark/benchmark.h>

#include "engine/config/LevelConfig.h"
#include "platform/data/Json.h"

namespace {

using engine::LevelConfig;

// A full board with its start field, as the seed generator writes them, several in a row.
std::vector<LevelConfig> levels() {
    auto level = LevelConfig::create(1, {9, 9});
    for (engine::TileConfig& tile : level.maskMoveField) {
        for (int direction = 0; direction < 8; ++direction)
            tile.linksConfig.push_back({.move = true, .direction = engine::Direction(direction)});
        level.seedConfig.primaryField.push_back(
            {.color = 3, .position = tile.position, .properties = {{.typeElement = engine::TypeElement::JEWEL}}});
    }
    return std::vector(20, level);
}

void read(benchmark::State& state) {
    std::string text = platform::toJson(levels());
    for (auto _ : state) benchmark::DoNotOptimize(platform::fromJson<std::vector<LevelConfig>>(text));
    state.SetBytesProcessed(std::int64_t(state.iterations()) * std::int64_t(text.size()));
}
BENCHMARK(read)->Unit(benchmark::kMillisecond);

void write(benchmark::State& state) {
    std::vector<LevelConfig> written = levels();
    std::size_t size = 0;
    for (auto _ : state) size = platform::toJson(written).size();
    state.SetBytesProcessed(std::int64_t(state.iterations()) * std::int64_t(size));
}
BENCHMARK(write)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
