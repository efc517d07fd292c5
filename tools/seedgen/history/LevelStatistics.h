#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "tools/seedgen/history/SGMemento.h"

// Records about a single play, for tools that play a level move by move. No caller yet.
namespace tools {

// How far a play should be after a number of moves.
struct PointDynamic {
    std::int32_t numberStep = 0;
    double percentTarget = 0;

    std::string toString() const;
};

// Follows the target move by move and sums up when the play has ended.
class LevelStatistics {
public:
    explicit LevelStatistics(const engine::Target& target);  // as it is before the first move

    void setStatisticsByStep(const engine::Target& target, const std::vector<PointDynamic>& points);
    std::string toString() const;

    const std::vector<double>& dynamicLevel() const { return _dynamicLevel; }

    // The summary.
    bool isWin = false;
    double totalScore = 0;
    int starsCount = 0;
    int stepsCount = 0;
    double totalPercent = 0;
    engine::TypeSid typeSid = engine::TypeSid::N;
    bool isLevelSid = false;  // the play followed the expected curve

private:
    bool checkPoint(const PointDynamic& point) const;
    template <class Use>
    static void forEachTracked(const engine::Target& target, Use use);

    std::vector<double> _dynamicLevel;
    platform::OrderedMap<std::int32_t, std::vector<std::int32_t>> _targetsDynamicList;  // by colour or running number
    std::int32_t _movesLeft = 0;
    std::int32_t _extraMoves = 0;  // that this play was given
};

// A possible move and what may follow it.
struct ForecastStep {
    float realProgress = 0;
    float factualProgress = 0;
    engine::PVector2 posA;
    engine::PVector2 posB;
    engine::Direction dir = engine::Direction::DIR_NON;
    std::unique_ptr<MementoField> memento;
    std::vector<ForecastStep> nextForecastSteps;

    ForecastStep() = default;
    explicit ForecastStep(const engine::StepMatch& stepMatch);
};

}  // namespace tools
