#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/model/Snapshots.h"

namespace engine {

// A point of the way on which a finger is shown.
struct TutorialPoint {
    float x = 0;
    float y = 0;
    float z = 0;
    bool operator==(const TutorialPoint&) const = default;
};

// A step of a level's tutorial, as its document has it: what the player is led to do, and where.
struct SGTutorialConfig {
    TypeTutorial type = TypeTutorial::NO_TYPE;
    bool complete = false;        // stored, read by nobody
    std::int32_t numberStep = 0;  // stored; steps count by their place in the list
    TypePower activePowerUp = TypePower::NO_POWER;
    std::vector<PVector2> inputPosition;      // the only cells that the player may use
    std::vector<PVector2> backlightPosition;  // the cells that are lit up
    std::vector<TutorialPoint> path;

    bool isInputPosition(PVector2 position) const;
    bool isPowerUpTutorial(TypePower powerUp) const {
        return powerUp != TypePower::NO_POWER && powerUp == activePowerUp;
    }
    bool operator==(const SGTutorialConfig&) const = default;
};

// A step as it is handed out, with the elements that stood on its cells at that moment.
struct SGTutorial {
    TypeTutorial type = TypeTutorial::NO_TYPE;
    TypePower activePowerUp = TypePower::NO_POWER;
    std::int32_t numberStep = 0;  // its place among the steps; 0 in a preview
    std::vector<std::optional<GElement>> inputElements;
    std::vector<std::optional<GElement>> backlightElements;
    std::vector<TutorialPoint> path;
};

const platform::Type& typeOf(const TutorialPoint*);
const platform::Type& typeOf(const SGTutorialConfig*);

}  // namespace engine
