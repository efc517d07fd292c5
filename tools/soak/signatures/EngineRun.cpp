#include "tools/soak/signatures/EngineRun.h"

#include <chrono>

#include "tools/levels/text/LevelText.h"

namespace tools {

using namespace engine;

namespace {

void add(Signature& signature, PVector2 cell) { signature.add(std::uint64_t(cell.i * 16 + cell.j)); }

void add(Signature& signature, const Package& package) {
    signature.add(std::uint64_t(package.typePackage) << 32 | std::uint64_t(package.typePower) << 16 |
                  std::uint64_t(package.typeMatch) << 8 | std::uint64_t(package.packageState));
    signature.add(std::uint64_t(package.packageIndex) << 32 | std::uint64_t(package.totalScore()));
    for (const ActionUnit& unit : package.packageUnits) {
        signature.add(std::uint64_t(unit.typeModified) << 32 | std::uint64_t(unit.score()));
        if (unit.element) signature.add(std::uint64_t(unit.element->id));
        if (auto position = unit.getPosition()) add(signature, *position);
        if (unit.chain) add(signature, *unit.chain);
    }
}

void add(Signature& signature, const TrafficInstruction& way) {
    signature.add(std::uint64_t(way.element.id) << 8 | std::uint64_t(way.element.color));
    for (const Traffic& step : way.instruction) add(signature, step.position);
}

template <class Call>
auto timed(EngineRun::Watch* watch, EngineRun::Phase phase, Call call) {
    if (!watch) return call();
    const auto start = std::chrono::steady_clock::now();
    auto result = call();
    watch->seconds[phase] += std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    ++watch->calls[phase];
    return result;
}

}  // namespace

EngineRun::EngineRun() : _configurator(_resources, platform::Rng(1)) {
    std::string level =
        "moves 900\ngoal score 999999999\ncolours blue green orange violet red yellow\nrepaint no\nboard\n";
    for (int i = 0; i < 9; ++i) level += ". . . . . . . . .\n";
    _configurator.loadPointerToConfig();
    _configurator.loadLevelConfig(readLevelText(level, 1, "bench"), false);
    restart();
}

void EngineRun::turn(Watch* watch) {
    CoreLoop& loop = _configurator.loop();
    if (loop.target().limitation.currentValue == 0) restart();
    const std::vector<StepMatch> steps = timed(watch, Moves, [&] { return loop.findStepMatches(); });
    if (steps.empty()) {
        timed(watch, Shuffle, [&] { return loop.shufflingField(); });
        if (loop.isLevelComplete() == LevelState::NO_MORE_MOVES) restart();
    } else {
        const std::array cells = steps[std::size_t(core().play().rng.below(int(steps.size())))].cells();
        timed(watch, Input, [&] { return loop.input(cells); });
        if (watch)
            for (PVector2 cell : cells) add(watch->signature, cell);
    }
    for (;;) {
        const std::vector<PhasePackage> packages = timed(watch, Matches, [&] { return loop.activateMatches(); });
        if (packages.empty()) break;
        const std::vector<TrafficInstruction> ways = timed(watch, Fill, [&] { return loop.fillGameField(); });
        if (!watch) continue;
        for (const PhasePackage& package : packages) add(watch->signature, std::get<Package>(package));
        for (const TrafficInstruction& way : ways) add(watch->signature, way);
    }
}

void EngineRun::restart() {
    _configurator.loop().restartGameLevel(false);
    _configurator.loop().fillGameField();
}

}  // namespace tools
