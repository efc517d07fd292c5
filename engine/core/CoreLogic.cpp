#include "engine/core/CoreLogic.h"

#include "engine/core/Services.h"
#include "engine/powers/ServiceFieldAnalyzer.h"
#include "engine/powers/ServiceFireworksSteps.h"
#include "engine/powers/ServicePlaceBoosters.h"
#include "engine/refill/ServiceGeneratePrimaryField.h"

namespace engine {

CoreLogic::CoreLogic(platform::Rng rng) {
    _play.rng = rng;
    setRules(std::make_shared<const RuleSet>());
}

CoreLogic::~CoreLogic() = default;

void CoreLogic::setRules(std::shared_ptr<const RuleSet> rules) {
    _play.rules = std::move(rules);
    _services = std::make_unique<Services>(_play);
    if (isLoaded()) _services->sloughingField = {*_play.layout, _play.level->pointSoughing};
}

void CoreLogic::setSeed(std::uint64_t seed) {
    _play.rng.reseed(seed);
    _services->searchSteps.resetPatterns();
}

void CoreLogic::loadLevelConfig(std::shared_ptr<const LevelConfig> levelConfig) {
    _isFirstRun = true;
    _tutorialConfigs.clear();
    _play.level = std::move(levelConfig);
    _play.layout = std::make_shared<const BoardLayout>(_play.level->createLayout());
    _play.rotation = {.on = _play.level->colorChange, .indent = 0};
    _play.state.target = _play.level->levelTarget.clone();
    _play.state.board = Board(_play.layout->rows(), _play.layout->cols());
    _services->deletionMatches.clear();
    _services->sloughingField = {*_play.layout, _play.level->pointSoughing};
    _services->intellij.initAnalysis();
}

PackageInit CoreLogic::restartGameLevel(bool fillingField) {
    if (!isLoaded()) return {};
    // The first play shows the colours as they are, every later one shifts them anew.
    if (!_isFirstRun) _play.rotation.indent = 1 + _play.rng.below(defMaxColors);
    _isFirstRun = false;
    _isTutorialMode = false;
    _indexTutorial = -1;
    _activePowerUp = TypePower::NO_POWER;
    _play.state.detonations = 0;

    PlayState& state = _play.state;
    state.levelState = LevelState::STILL_PLAYING;
    _services->deletionMatches.clear();
    _services->deletionMatches.beginNewRemoveIteration();
    _play.departed = {.isUsingCache = _play.departed.isUsingCache};
    state.target.resetProgress();
    state.target.showColors(_play.rotation);
    state.board = Board(_play.layout->rows(), _play.layout->cols());

    PackageInit package;
    for (int cell : _play.level->applySubstrate(state.board, state.nextId))
        package.presetSubstrates.push_back(GSubstrate::of(state.board[cell].floor, state.board.cellOf(cell)));
    for (int cell : _play.level->applyPresetElemenets(state.board, state.nextId))
        package.presetElements.push_back(
            GElement::of(state.board[cell].element, state.board.cellOf(cell), _play.rotation));
    state.typeFillingField = TypeFillingField::PRIMARY;
    if (fillingField) package.trafficInstructions = fillPrimary();
    _services->intellij.initAnalysis();
    return package;
}

// One pass. The level's state changes only when there was nothing left to do.
std::vector<PhasePackage> CoreLogic::action() {
    if (!isLoaded()) return {};
    ServiceDeletionMatches& deletionMatches = _services->deletionMatches;
    Target& target = _play.state.target;
    std::vector<PhasePackage> packages = deletionMatches.activation();
    if (packages.empty()) {
        resetElementsMarksInField();  // an input's match that is gone would hide others
        deletionMatches.shapeContainers = _services->searchMatch.findAllMatches(_play.state.board);
        if (!deletionMatches.shapeContainers.empty()) packages = deletionMatches.activation();
    }
    target.checkStars();
    target.checkTarget();
    if (packages.empty()) packages = ServiceFieldAnalyzer::analyze(_play);
    if (packages.empty()) {
        updateCurrentStateLevel();
        deletionMatches.clear();
    }
    resetElementsMarksInField();
    return packages;
}

std::vector<TrafficInstruction> CoreLogic::fillPrimary() {
    _play.state.typeFillingField = TypeFillingField::DEFAULT;
    std::vector<TrafficInstruction> paths = _services->sloughingField.sloughingField(_play);
    _play.level->applyUnPresetElements(_play.state.board, _play.state.nextId);
    updateTrafficInstruction(paths);
    resetElementsMarksInField();
    ServiceFieldAnalyzer::firstAnalyze(_play.state);
    return paths;
}

std::vector<TrafficInstruction> CoreLogic::fillGameField() {
    if (!isLoaded()) return {};
    if (_play.state.typeFillingField == TypeFillingField::PRIMARY) return fillPrimary();
    std::vector<TrafficInstruction> paths = _services->sloughingField.sloughingField(_play);
    _services->intellij.colorizeField();
    updateTrafficInstruction(paths);
    resetElementsMarksInField();
    return paths;
}

// The ways were noted before the new elements had their colours.
void CoreLogic::updateTrafficInstruction(std::vector<TrafficInstruction>& paths) const {
    for (TrafficInstruction& path : paths) {
        const Element& element = _play.state.board[path.instruction.back().position].element;
        path.element = GElement::of(element, path.element.position, _play.rotation);
    }
}

std::vector<StepMatch> CoreLogic::findStepMatches() {
    if (!isLoaded()) return {};
    resetElementsMarksInField();
    std::vector<StepMatch> steps = _services->searchSteps.findAllStepMatch(_play.state.board, true, TypePriority::ALL);
    resetElementsMarksInField();
    return steps;
}

std::vector<GElement> CoreLogic::shufflingField() {
    if (!isLoaded()) return {};
    std::vector<GElement> elements;
    for (int cell : _services->shufflingField.shufflingFieldByTarget(2))
        elements.push_back(*getGElement(_play.state.board.cellOf(cell)));
    // A pair of boosters is a move too.
    if (_services->searchSteps.findAllStepMatch(_play.state.board, false, TypePriority::ALL).empty())
        _play.state.levelState = LevelState::NO_MORE_MOVES;
    return elements;
}

std::vector<PhasePackage> CoreLogic::detonateBoosters() {
    // A refill follows from the board: what made a booster once may do so for ever. Four in a row are rare already.
    constexpr int mostDetonations = 20;
    std::vector<PhasePackage> packages;
    if (_play.state.detonations == mostDetonations) return packages;
    _play.state.colouring.fillsInCascade = 0;
    for (Box& box : _play.state.board)
        if (box.element.power != TypePower::NO_POWER && box.element.has(canMatch)) box.element.mark(markActive);
    _services->deletionMatches.passiveActivationBoosters(packages);
    resetElementsMarksInField();
    if (!packages.empty()) ++_play.state.detonations;
    return packages;
}

std::optional<Package> CoreLogic::actionFireworkStep() {
    if (!isLoaded()) return {};
    _play.state.colouring.fillsInCascade = 0;
    _services->deletionMatches.beginNewRemoveIteration();
    auto package = ServiceFireworksSteps::actionFireworkStep(_play, _services->deletionMatches);
    resetElementsMarksInField();
    return package;
}

std::optional<Package> CoreLogic::placeBoosters(const platform::OrderedMap<TypePower, std::int32_t>& boostersToPlace) {
    if (!isLoaded()) return {};
    return ServicePlaceBoosters::PlaceBoosters(_play, boostersToPlace);
}

void CoreLogic::addExtraValue(int extraValue) {
    _play.state.target.incLimitation(extraValue);
    _play.state.target.checkTarget();
    updateCurrentStateLevel();
}

LevelState CoreLogic::updateLevelState() const {
    const bool isMoveLeft = target().limitation.currentValue > 0;
    if (target().complete) return isMoveLeft ? LevelState::FIREWORK : LevelState::COMPLETE;
    return isMoveLeft ? LevelState::STILL_PLAYING : LevelState::FAIL;
}

TypePower CoreLogic::getTypeComboBoosterByElemets(const Element& a, const Element& b) const {
    return _play.rules->connector.findComboBooster(a.power, b.power);
}

// What an input has taken off already is shown with the packages of the next pass, and needed until then.
void CoreLogic::removeNotUsesElements() {
    if (_services->deletionMatches.isPrepared()) return;
    _play.departed.elements.clear();
    _play.departed.floors.clear();
}

void CoreLogic::restore(const PlayState& state) {
    _play.state = state;
    _services->deletionMatches.clear();
}

void CoreLogic::takeOver(const CoreLogic& other) {
    _play = other._play;
    _services = std::make_unique<Services>(_play);
    _services->searchSteps = other._services->searchSteps;
    _services->sloughingField = other._services->sloughingField;
}

ServiceSearchStepMatch& CoreLogic::searchSteps() { return _services->searchSteps; }

ServiceDeletionMatches& CoreLogic::deletionMatches() { return _services->deletionMatches; }

ServiceGeneratePrimaryField CoreLogic::createFieldGenerator() {
    return {_play.rules, _services->searchMatch, _services->searchSteps, _play.rng};
}

}  // namespace engine
