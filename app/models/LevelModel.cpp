#include "app/models/LevelModel.h"

#include <algorithm>

#include "app/models/AppModelScope.h"
#include "app/models/Lookup.h"
#include "engine/core/CoreConfigurator.h"
#include "framework/text/Format.h"

namespace app {

using protocol::UserLevelData;

const Location* LevelModel::getLocation(int levelNumber) const {
    const Location* last = nullptr;
    for (const Location& location : locations)
        if (findBy(location.levels, &Level::number, levelNumber)) last = &location;
    return last;
}

int LevelModel::getLocationNumber(int levelNumber) const {
    const Location* location = getLocation(levelNumber);
    return location ? location->number : 0;
}

Level* LevelModel::getLevel(int levelNumber) {
    Level* last = nullptr;
    for (Location& location : locations)
        for (Level& level : location.levels)
            if (level.number == levelNumber) last = &level;
    return last;
}

std::vector<Level> LevelModel::getLevels() const {
    std::vector<Level> levels;
    for (const Location& location : locations)
        levels.insert(levels.end(), location.levels.begin(), location.levels.end());
    return levels;
}

int LevelModel::getLevelsCount() const {
    std::size_t count = 0;
    for (const Location& location : locations) count += location.levels.size();
    return int(count);
}

bool LevelModel::isPlayingLevelFirstTime(int levelNumber) const {
    const auto result = getLevelResult(levelNumber);
    return !result || result->playedTimes == 0;
}

std::shared_ptr<LevelResult> LevelModel::getLevelResult(int levelNumber) const {
    const Level* level = getLevel(levelNumber);
    return level ? level->result : nullptr;
}

int LevelModel::getLevelScore(int levelNumber) const {
    const Level* level = getLevel(levelNumber);
    return level ? level->scores() : 0;
}

void LevelModel::setLevelCurrent(int levelNumber, bool isCurrent) {
    if (Level* level = getLevel(levelNumber)) level->isCurrent = isCurrent;
}

void LevelModel::resetLevelsProgress() {
    for (Location& location : locations)
        for (Level& level : location.levels) level = {.number = level.number};
}

void LevelModel::updateLevelsResults(int levelNumber, const protocol::List<UserLevelData>& levelsResults) {
    Level* level = getLevel(levelNumber);
    if (!levelsResults || !level) return;

    const UserLevelData* item = findBy(*levelsResults, &UserLevelData::level_id, levelNumber);
    LevelResult& result = level->ensureResult();
    applyStatistics(result, item && item->statistics ? *item->statistics : protocol::UserLevelStatisticData());
    logOther(framework::format(
        "Level Statistics: PlayedTimes = {0}, NumberOfWins = {1}, NumberOfLose = {2}, NumberOfWinsWith3Stars = {3}",
        {result.playedTimes, result.numberOfWins, result.numberOfLose, result.numberOfWinsWith3Stars}));
}

void applyStatistics(LevelResult& result, const protocol::UserLevelStatisticData& statistics) {
    result.playedTimes = statistics.total_count;
    result.numberOfWins = statistics.win_count;
    result.numberOfLose = statistics.lose_count;
    result.numberOfWinsWith3Stars = statistics.three_stars_count;
}

std::vector<UserLevelData> LevelModel::createLevelsProgress(int lastLevelNumber, bool isReset) const {
    const std::vector<Level> levels = getLevels();
    const int count = std::clamp(isReset ? 1 : lastLevelNumber, 0, int(levels.size()));
    std::vector<UserLevelData> progress;
    for (int index = 0; index < count; ++index) {
        UserLevelData& item = progress.emplace_back(isReset ? UserLevelData() : asWon(levels[index]));
        item.id = index;
        item.level_id = levels[index].number;
    }
    return progress;
}

// With the player's own result, or else with what three stars ask for.
UserLevelData LevelModel::asWon(const Level& level) const {
    UserLevelData item{.completion_state = _app.constantsData.levelCompletionStatGoalReached};
    if (level.isCompleted()) {
        item.stars = level.amountStars();
        item.score = level.scores();
    } else if (const auto target = engine::LoaderLevelDataFromResource(_app.assets).LoadTarget(level.number);
               target && target->stars.size() > 2) {
        item.score = target->stars[2].numberPoints;
        item.stars = item.score > 0 ? 3 : 0;
    }
    return item;
}

}  // namespace app
