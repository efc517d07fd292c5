#include "tools/leveltool/editors/BalanceController.h"

#include <algorithm>
#include <numeric>

namespace tools {

using namespace engine;

void BalanceController::actionUpdateByLevelConfig() {
    actionCreateConfig();
    if (!entries().empty()) _entry = 0;
}

Outcome BalanceController::actionCheckColor(int color, bool isActive) {
    PaletteConfig& palette = _level.paletteConfig;
    if (!isActive && palette.getArrayColors() == std::vector{color}) throw Refusal("The last colour has to stay");
    palette.activeColors[std::size_t(color - 1)] = isActive;
    return "The level has " + countText(std::size_t(palette.calcNumberActiveColors()), "colour");
}

Outcome BalanceController::actionCreateConfig() {
    const int colors = _level.paletteConfig.calcNumberActiveColors();
    _avarange = colors > 0 ? countNumberActionTiles() / colors + 1 : 0;
    _fresh = {.colourBalance = std::vector<std::int32_t>(maxColors, _avarange)};
    _entry.reset();
    return "A fresh step: Add puts it into the level";
}

Outcome BalanceController::actionViewConfig(std::size_t entry) {
    _entry = entry;
    return "The step for move " + std::to_string(currConfig().numberStep);
}

Outcome BalanceController::actionAddedConfig() {
    _level.seedConfig.balancing.push_back(TuningStep(currConfig()));
    return "Added a step for move " + std::to_string(currConfig().numberStep);
}

Outcome BalanceController::actionRemoveBalanceItem(std::size_t entry) {
    std::vector<TuningStep>& steps = _level.seedConfig.balancing;
    const int move = steps[entry].numberStep;
    auto isRemoved = [move](const TuningStep& step) { return step.numberStep == move; };
    if (_entry && isRemoved(currConfig())) actionCreateConfig();
    if (_entry) *_entry -= std::size_t(std::count_if(steps.data(), &current(), isRemoved));
    return "Removed " + countText(std::erase_if(steps, isRemoved), "step") + " for move " + std::to_string(move);
}

Outcome BalanceController::actionSaveToFile() const {
    const std::filesystem::path file = std::filesystem::absolute("balancConfig.txt");
    saveFile(file, platform::toJson(entries()));
    return "Saved " + file.string();
}

Outcome BalanceController::actionChangeType() {
    TuningStepType& type = current().type;
    type = type == TuningStepType::CHECK_POINT ? TuningStepType::CHANGE_BALANCE : TuningStepType::CHECK_POINT;
    return "The step's kind: " + std::string(platform::nameOf(type));
}

Outcome BalanceController::actionChangeColorBalance(int color, std::string_view text) {
    const int count = current().colourBalance[std::size_t(color - 1)] = parseCount(text, 0, mostCount);
    return "The refill aims at " + std::to_string(count) + " of colour " + std::to_string(color);
}

Outcome BalanceController::actionChangeNumberStep(std::string_view text) {
    current().numberStep = parseInt(text, mostPoints);
    return "The step takes over at move " + std::to_string(currConfig().numberStep);
}

Outcome BalanceController::actionChangeNumberMatches(std::string_view text) {
    current().numberMatches = parseInt(text, mostCount);
    return "The refill aims at " + countText(std::size_t(currConfig().numberMatches), "possible move");
}

std::string BalanceController::leftElements() const {
    const std::vector<std::int32_t>& counts = currConfig().colourBalance;
    const std::int64_t sum = std::accumulate(counts.begin(), counts.begin() + maxColors, std::int64_t(0));
    return "Left Elements : " + std::to_string(maxColors * _avarange - sum);
}

int BalanceController::countNumberActionTiles() const {
    return int(std::ranges::count_if(_level.maskMoveField,
                                     [](const TileConfig& tile) { return tile.typeTile != TypeTile::HIDE; }));
}

}  // namespace tools
