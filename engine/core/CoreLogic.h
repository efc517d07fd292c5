#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/CoreView.h"
#include "engine/core/SGTutorial.h"
#include "engine/search/ServiceSearchMatch.h"
#include "engine/search/ServiceSearchStepMatch.h"
#include "platform/data/OrderedMap.h"

namespace engine {

class ServiceDeletionMatches;
class ServiceGeneratePrimaryField;

// What an armed power-up would take.
struct PowerUpAffect {
    TypePower power = TypePower::NO_POWER;
    std::vector<PVector2> positions;
};

// The engine of one level. It holds the play and performs each of its phases on request, one call at a time and on
// the caller's thread. Two cores share nothing but constant rules. With one seed, the same calls give the same game.
class CoreLogic : public CoreView {
public:
    explicit CoreLogic(platform::Rng rng = platform::Rng::unseeded());
    ~CoreLogic();
    CoreLogic(const CoreLogic&) = delete;
    CoreLogic& operator=(const CoreLogic&) = delete;

    void setRules(std::shared_ptr<const RuleSet> rules);
    void setSeed(std::uint64_t seed);  // from here on the core does what a new one with this seed would do
    // Whether elements are found by id after they have left. Bots do without.
    void setUsingCache(bool isUsingCache) { _play.departed.isUsingCache = isUsingCache; }

    // Installs a level. A start must follow before any phase.
    void loadLevelConfig(std::shared_ptr<const LevelConfig> levelConfig);

    // The phases. An empty result says that there was nothing to do.
    PackageInit restartGameLevel(bool fillingField);  // without `fillingField` the next fill is the first
    std::vector<PhasePackage> action();               // one pass of matches, boosters and rules of the field
    std::vector<TrafficInstruction> fillGameField();
    std::vector<StepMatch> findStepMatches();
    std::vector<GElement> shufflingField();
    // Sets off what is left at the end. It gives up on boosters that bring each other back again and again.
    std::vector<PhasePackage> detonateBoosters();
    std::optional<Package> actionFireworkStep();
    std::optional<Package> placeBoosters(const platform::OrderedMap<TypePower, std::int32_t>& boostersToPlace);

    // The player's input: a swap, or the cells of the armed power-up.
    TypeInput typeInput() const;
    bool isInputable(PVector2 position) const;
    TypeInputResult valid(std::span<const PVector2> positions) const;
    TypeInputResult input(std::span<const PVector2> positions);

    TypePower activePowerUp() const { return _activePowerUp; }  // NO_POWER when none is armed
    TypeActivePowerUp activatePowerUp(TypePower powerUp);
    TypeActivePowerUp deactivePowerUp();
    std::optional<PowerUpAffect> powerUpSelected(std::span<const PVector2> positions) const;

    // The free swap: any two elements, without a match and without a move.
    bool isDebugSwap() const { return _isDebugSwap; }
    void setDebugSwap(bool isDebugSwap) { _isDebugSwap = isDebugSwap; }

    void addExtraValue(int extraValue);
    LevelState updateLevelState() const;  // as target and moves have it now
    void updateCurrentStateLevel() { _play.state.levelState = updateLevelState(); }
    TypePower getTypeComboBoosterByElemets(const Element& a, const Element& b) const;

    // The tutorial. While it applies, its current step decides what the player may do.
    void loadTutorialConfig(std::vector<SGTutorialConfig> configs);
    bool isHaveTutorialConfig() const { return !_tutorialConfigs.empty(); }
    bool isCanUseTutorialMode() const { return _isCanUseTutorialMode; }
    void setCanUseTutorialMode(bool state) { _isCanUseTutorialMode = state; }
    bool isTutorialMode() const { return _isCanUseTutorialMode && _isTutorialMode; }
    void setTutorialMode(bool state) { _isTutorialMode = state; }
    void activateTutoralMode();  // to the first step, with the mode as it is
    std::optional<SGTutorial> changeTutorialConfigByStep(int step);
    std::optional<SGTutorial> nextTutorialConfig();  // past the last step the tutorial ends
    std::optional<SGTutorial> prevTutorialConfig();
    std::optional<SGTutorial> getCurrentTutorialConfig() const;
    std::optional<SGTutorial> getTutorialConfigByStep(int step) const;  // a preview, like the next two
    std::optional<SGTutorial> getNextTutorialConfig() const { return getTutorialConfigByStep(_indexTutorial + 1); }
    std::optional<SGTutorial> getPrevTutorialConfig() const { return getTutorialConfigByStep(_indexTutorial - 1); }
    std::vector<SGTutorial> getAllTutorialConfigs() const;

    // Forgets what the last phases took off the board; until then it is found by id.
    void removeNotUsesElements();

    // A snapshot of the play, taken between two moves, and the way back to it.
    const PlayState& state() const { return _play.state; }
    void restore(const PlayState& state);
    // Goes on with another core's play from where that stands between two phases, and plays the same game.
    void takeOver(const CoreLogic& other);

    // For bots and tools, which look deeper.
    Play& play() { return _play; }
    ServiceSearchStepMatch& searchSteps();
    ServiceDeletionMatches& deletionMatches();
    ServiceGeneratePrimaryField createFieldGenerator();

private:
    struct Services;

    std::vector<TrafficInstruction> fillPrimary();
    void updateTrafficInstruction(std::vector<TrafficInstruction>& paths) const;
    void resetElementsMarksInField() { _play.state.board.resetElementMarks(); }

    TypeInputResult validSwap(std::span<const PVector2> positions) const;
    TypeInputResult inputSwap(std::span<const PVector2> positions);
    std::optional<PowerUpAffect> affectOf(std::span<const PVector2> positions) const;
    TypeInputResult validPowerUp(std::span<const PVector2> positions) const;
    TypeInputResult inputPowerUp(std::span<const PVector2> positions);
    bool isInputableByTutorial(PVector2 position) const;

    const SGTutorialConfig* getTutorialConfig(int step) const;
    void actionChangeTutorialConfig(int step);
    SGTutorial convertTutorialConfig(const SGTutorialConfig& config, int step) const;

    std::unique_ptr<Services> _services;
    bool _isFirstRun = true;
    bool _isDebugSwap = false;
    TypePower _activePowerUp = TypePower::NO_POWER;

    std::vector<SGTutorialConfig> _tutorialConfigs;
    int _indexTutorial = -1;
    bool _isCanUseTutorialMode = false;
    bool _isTutorialMode = false;
};

}  // namespace engine
