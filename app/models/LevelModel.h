#pragma once

#include <memory>
#include <vector>

#include "app/models/Records.h"
#include "app/protocol/UserData.h"

namespace app {

struct AppModelScope;

// The locations with their levels, and the player's result on each. Pointers into it are good until static data is
// applied again. Where a number comes twice, the later level holds.
class LevelModel {
public:
    explicit LevelModel(AppModelScope& app) : _app(app) {}

    std::vector<Location> locations;

    const Location* getLocation(int levelNumber) const;
    int getLocationNumber(int levelNumber) const;  // 0 for an unknown level
    Level* getLevel(int levelNumber);
    const Level* getLevel(int levelNumber) const { return const_cast<LevelModel*>(this)->getLevel(levelNumber); }
    std::vector<Level> getLevels() const;
    int getLevelsCount() const;

    bool isPlayingLevelFirstTime(int levelNumber) const;
    bool isLevelComplete(int levelNumber) const { return getLevelScore(levelNumber) > 0; }
    std::shared_ptr<LevelResult> getLevelResult(int levelNumber) const;
    int getLevelScore(int levelNumber) const;

    void setLevelCurrent(int levelNumber, bool isCurrent);
    void resetLevelsProgress();
    // Takes one level's counts of plays from the server's list; score and stars stay.
    void updateLevelsResults(int levelNumber, const protocol::List<protocol::UserLevelData>& levelsResults);

    // For the cheats: so many levels as won, or only the first as never played.
    std::vector<protocol::UserLevelData> createLevelsProgress(int lastLevelNumber, bool isReset) const;

private:
    protocol::UserLevelData asWon(const Level& level) const;

    AppModelScope& _app;
};

void applyStatistics(LevelResult& result, const protocol::UserLevelStatisticData& statistics);

}  // namespace app
