#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/CoreLogic.h"
#include "engine/search/ServiceSearchMatch.h"
#include "tools/seedgen/history/SGStatistics.h"

namespace tools {

// A play at any moment, also between a swap and what it removes: the state, and the matches that wait.
class MementoField {
public:
    explicit MementoField(engine::CoreLogic& core);
    void applyMementoField(engine::CoreLogic& core) const;

    const engine::PlayState& state() const { return _state; }

private:
    engine::PlayState _state;
    std::vector<engine::MShapeContainer> _cacheMShape;
    platform::FixedList<engine::PVector2, 2> _pointsMatches;
};

// A position of a search that keeps statistics of its steps. The fields are the search's.
class SGMemento {
public:
    // With the moves of a class still to be tried.
    SGMemento(engine::CoreLogic& core, engine::TypePriority priorityStepMatch);
    void applyMemento(engine::CoreLogic& core) const;

    void addStatisticItem(const SGAddInfoSteps& additionInfo, double progress) {
        statisticTree.addStatisticItem(additionInfo, progress);
    }
    // The collectables on the board by id, where the target wants any.
    platform::OrderedMap<std::int32_t, engine::PVector2> findBoots() const;
    bool isHaveAnyGrabTarget() const;

    std::string id;
    std::string parent;
    bool addingExtraStep = false;
    std::optional<SGStepMatch> step;  // that led here
    std::size_t indexStepMatch = 0;
    std::vector<SGStepMatch> searchSteps;
    SGStatisticTree statisticTree;

private:
    MementoField _field;
};

}  // namespace tools
