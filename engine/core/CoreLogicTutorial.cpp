/*
 * Leads the player through a level's tutorial and limits which cells take input meanwhile.
 * loadTutorialConfig hands over the list, and from then on _indexTutorial says which entry is
 * current. Lookups go through getTutorialConfig, which turns an index outside the list into null.
 * That null is how a tutorial ends: input opens up again and the current step comes back empty.
 * Steps leave here as SGTutorial values, built by convertTutorialConfig.
 */
#include <algorithm>

#include "engine/core/CoreLogic.h"
#include "platform/data/Record.h"

namespace engine {

// Boost.Describe knows just the members listed here, so a new field needs an entry too before
// reflection can see it.
BOOST_DESCRIBE_STRUCT(TutorialPoint, (), (x, y, z))
BOOST_DESCRIBE_STRUCT(SGTutorialConfig, (),
                      (type, complete, numberStep, activePowerUp, inputPosition, backlightPosition, path))

const platform::Type& typeOf(const TutorialPoint*) { return platform::record<TutorialPoint>("TutorialPoint"); }
const platform::Type& typeOf(const SGTutorialConfig*) { return platform::record<SGTutorialConfig>("SGTutorialConfig"); }

bool SGTutorialConfig::isInputPosition(PVector2 position) const {
    return std::find(inputPosition.begin(), inputPosition.end(), position) != inputPosition.end();
}

void CoreLogic::loadTutorialConfig(std::vector<SGTutorialConfig> configs) {
    _tutorialConfigs = std::move(configs);
    if (isHaveTutorialConfig()) _isCanUseTutorialMode = true;
}

const SGTutorialConfig* CoreLogic::getTutorialConfig(int step) const {
    // The pointer leads into _tutorialConfigs and holds until the next loadTutorialConfig.
    return step >= 0 && step < int(_tutorialConfigs.size()) ? &_tutorialConfigs[std::size_t(step)] : nullptr;
}

// Without a current step everything is allowed.
bool CoreLogic::isInputableByTutorial(PVector2 position) const {
    const SGTutorialConfig* step = getTutorialConfig(_indexTutorial);
    if (!step) return true;
    // Steps of other types open no cell at all. A POWER_UP_SET step opens its cells while the
    // power-up it names is active, and never if it names NO_POWER.
    const bool isAsked = step->type == TypeTutorial::MATCH_SET ||
                         (step->type == TypeTutorial::POWER_UP_SET && _activePowerUp != TypePower::NO_POWER &&
                          _activePowerUp == step->activePowerUp);
    return isAsked && step->isInputPosition(position);
}

void CoreLogic::activateTutoralMode() {
    if (!isHaveTutorialConfig())
        _isTutorialMode = false;
    else if (_isCanUseTutorialMode)
        _indexTutorial = 0;
}

std::optional<SGTutorial> CoreLogic::changeTutorialConfigByStep(int step) {
    // Moves the index alone: _isTutorialMode stays as it was, while the next and previous calls
    // work it out again.
    _indexTutorial = step;
    return getCurrentTutorialConfig();
}

std::optional<SGTutorial> CoreLogic::nextTutorialConfig() {
    actionChangeTutorialConfig(_indexTutorial + 1);
    return getCurrentTutorialConfig();
}

std::optional<SGTutorial> CoreLogic::prevTutorialConfig() {
    actionChangeTutorialConfig(_indexTutorial - 1);
    return getCurrentTutorialConfig();
}

void CoreLogic::actionChangeTutorialConfig(int step) {
    _indexTutorial = step;
    // With three steps, going on from index 2 gives 3, which has no config, so the mode goes off;
    // going back to 2 turns it on again if _isCanUseTutorialMode is set.
    _isTutorialMode = _isCanUseTutorialMode && getTutorialConfig(step);
}

std::optional<SGTutorial> CoreLogic::getCurrentTutorialConfig() const {
    const SGTutorialConfig* config = getTutorialConfig(_indexTutorial);
    return config ? std::optional(convertTutorialConfig(*config, _indexTutorial)) : std::nullopt;
}

std::optional<SGTutorial> CoreLogic::getTutorialConfigByStep(int step) const {
    const SGTutorialConfig* config = getTutorialConfig(step);
    return config ? std::optional(convertTutorialConfig(*config, 0)) : std::nullopt;
}

std::vector<SGTutorial> CoreLogic::getAllTutorialConfigs() const {
    std::vector<SGTutorial> all;
    for (const SGTutorialConfig& config : _tutorialConfigs)
        all.push_back(convertTutorialConfig(config, int(all.size())));
    return all;
}

SGTutorial CoreLogic::convertTutorialConfig(const SGTutorialConfig& config, int step) const {
    SGTutorial tutorial{
        .type = config.type, .activePowerUp = config.activePowerUp, .numberStep = step, .path = config.path};
    // A cell without an element adds an empty optional, so entry i still belongs to
    // inputPosition[i].
    for (PVector2 cell : config.inputPosition) tutorial.inputElements.push_back(getGElement(cell));
    for (PVector2 cell : config.backlightPosition) tutorial.backlightElements.push_back(getGElement(cell));
    return tutorial;
}

}  // namespace engine
