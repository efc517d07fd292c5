#include "tools/seedgen/search/SeedGen.h"

#include "engine/refill/ServiceGeneratePrimaryField.h"
#include "platform/data/Json.h"
#include "tools/seedgen/search/LTMemento.h"

namespace tools {

using namespace engine;

namespace {

constexpr int mostFills = 100;  // of one move: more would never end
constexpr std::string_view separator = "|---------------------------------------|\n";

}  // namespace

SeedGen::SeedGen(const platform::Resources& resources, std::shared_ptr<const RuleSet> rules)
    : _configurator(resources, platform::Rng()), _core(_configurator.core()), _loop(_configurator.loop()) {
    _configurator.setRules(std::move(rules));
    _core.setUsingCache(false);
}

void SeedGen::setConfig(const SGConfigItem& config) {
    _config = config;
    _strategyOfBot = BotConfiguration(config.strategyOfBot);
    for (std::atomic<int>& count : _progress.branches) count = 0;
}

void SeedGen::setFolder(JobFolder* folder, bool createChainStates) {
    _folder = folder;
    _createChainStates = folder && createChainStates;
}

void SeedGen::loadLevelConfig(LevelConfig level, int numberSeed, std::uint64_t chance) {
    if (level.levelTarget.limitation.type == TypeLimit::TIME)
        throw platform::DataError("levelTarget.limitation.type: a play that is limited by time has no last move");
    if (_createChainStates) _folder->removeStatesPacks(numberSeed);
    _core.restore({});  // nothing of an earlier run shows in this one
    _core.setSeed(chance);
    _rng.reseed(~chance);
    if (level.seedConfig.primaryField.empty()) _core.createFieldGenerator().generateSIDPrimaryField(level);
    _configurator.loadLevelConfig(std::move(level), false);
    _core.setSeed(chance);  // the play is that of the stored seed, however its field was made
    _core.restartGameLevel(true);

    // A seed without a balance would get another field wherever it is loaded.
    _seedConfig = _core.levelConfig().seedConfig;
    if (const ColouringState& colouring = _core.state().colouring; _seedConfig.balancing.empty())
        _seedConfig.balancing = {{.numberMatches = colouring.numberMatches,
                                  .colourBalance = {colouring.validBalance.begin(), colouring.validBalance.end()}}};
    _numberSeed = numberSeed;
    _numberLog = 1;
    _isOver = false;
    _statistics.clear();
    if (_path.empty()) _path.emplace_back();
    _depth = 1;
    current().addingExtraStep = false;
    current().texts = {};
    updateMemento(current(), false);
}

bool SeedGen::stemGenerator() {
    if (_isOver) return false;
    try {
        GMemento& memento = current();
        _core.restore(memento.state);
        if (getStateMemento(memento) && memento.hasStep())
            actionNext(memento);
        else
            _isOver = !actionBack();
        if (!_isOver) return true;
        _progress.share = 0;
        flushTrace();
        return false;
    } catch (...) {
        flushTrace();
        throw;
    }
}

// Whether the play goes on from here.
bool SeedGen::getStateMemento(GMemento& memento) {
    switch (_core.levelState()) {
        case LevelState::COMPLETE:
        case LevelState::FIREWORK:
            grabAndSaveStatistic(memento.addingExtraStep ? TypeSid::B : TypeSid::A);
            return false;
        case LevelState::FAIL:
            if (!memento.addingExtraStep && _config.hasExtraStep) {
                memento.addingExtraStep = true;
                _core.addExtraValue(_core.target().limitation.extraValue);
                memento.state = _core.state();
            }
            if (_core.levelState() != LevelState::FAIL) return true;
            grabAndSaveStatistic(TypeSid::C);
            return false;
        default: return true;
    }
}

// To the nearest position before this one that has a move left.
bool SeedGen::actionBack() {
    while (_depth > 1) {
        --_depth;
        if (current().hasStep()) return true;
    }
    return false;
}

void SeedGen::actionNext(GMemento& memento) {
    const SGStepMatch& step = memento.steps[memento.idxStep++];
    const TypeInputResult result = _loop.input(std::array{step.posA, step.posB});
    if (isTracing())
        traceToFile("[ INPUT = " + std::string(platform::nameOf(result)) + " (" + step.posA.text() + " : " +
                    step.posB.text() + ") ]");
    if (result != TypeInputResult::CORRECT) return;

    std::vector<std::string> chain;
    if (!actionChainReation(chain)) return;
    if (_path.size() == _depth) _path.emplace_back();
    GMemento& child = _path[_depth++];
    child.parentStep = step;
    child.addingExtraStep = memento.addingExtraStep;
    child.texts = {.chain = std::move(chain), .packHead = {}, .packTail = {}, .board = {}};
    updateMemento(child, _core.target().limitation.howMuchTake() >= _config.limitation);
}

// False when the run was given up: the board would not come to rest, or has no more moves.
bool SeedGen::actionChainReation(std::vector<std::string>& chain) {
    auto note = [&](TypeLTMemento type) {
        if (_createChainStates) chain.push_back(platform::toJson(LTMemento::ofChain(type, _core)));
    };
    auto activate = [&] {
        const bool isActive = !_loop.activateMatches().empty();
        note(TypeLTMemento::ACTIVE_MATCH);
        traceField("\n[ REMOVE MATCHES ]\n");
        return isActive;
    };
    auto giveUp = [&] {
        grabAndSaveStatistic(TypeSid::N);
        _isOver = true;
        return false;
    };

    traceToFile("[ BEGIN CHAIN REACTION ]");
    for (;;) {
        bool isActive = activate();
        for (int fills = 0; isActive; ++fills) {
            if (fills == mostFills) {
                traceToFile("[ BREACK CHAIN REACTION ]");
                return giveUp();
            }
            _core.fillGameField();
            note(TypeLTMemento::FILLING);
            traceField("\n[ FILLING FIELD ]\n");
            isActive = activate();
        }
        if (!_core.findStepMatches().empty()) break;
        _core.shufflingField();
        if (_core.levelState() == LevelState::NO_MORE_MOVES) return giveUp();
        note(TypeLTMemento::SHUFFLING);
    }
    traceToFile("[ END CHAIN REACTION ]");
    return true;
}

// Makes a memento of the board as it stands. With `limit` only the bot's move is left.
void SeedGen::updateMemento(GMemento& memento, bool limit) {
    _core.updateCurrentStateLevel();
    const Board& board = _core.field();
    std::vector<StepMatch> steps =
        Candidates::ofNode(_core.searchSteps().findAllStepMatchOnField(board, TypePriority::ALL), board);
    if (limit && !steps.empty()) {
        const std::vector<StepMatchInfo> infos = StepMatchInfo::createStepMatchData(steps, _core.play());
        steps = {_strategyOfBot.findOneBestStep(infos, _core.layout(), _rng).stepMatch};
    }
    memento.steps.clear();
    for (const StepMatch& step : steps)
        if (auto move = SGStepMatch::of(step, board)) memento.steps.push_back(*move);
    memento.idxStep = 0;
    memento.progress = float(_core.target().calculateProgress());
    memento.state = _core.state();
    ++_progress.nodes;
}

// ---------------------------------------------------------------------------------------------------
// What is kept of a branch that has ended.

void SeedGen::grabAndSaveStatistic(TypeSid type) {
    GStatistic& statistic = _statistics.emplace_back(GStatistic{.type = type, .dynamic = {}});
    for (std::size_t i = 0; i < _depth; ++i) statistic.dynamic.push_back(_path[i].progress);
    if (_createChainStates) _folder->write(_folder->statesPack(_numberSeed, _numberLog), grabStatesPack());
    if (isTracing()) {
        traceToFile(grabLogBranch());
        flushTrace();
    }
    ++_numberLog;
    ++_progress.branches[std::size_t(type)];
    _progress.share = shareDone();
}

// How much of the tree lies behind, if all branches were equally large.
float SeedGen::shareDone() const {
    float done = 0, part = 1;
    for (std::size_t i = 0; i < _depth && !_path[i].steps.empty(); ++i) {
        part /= float(_path[i].steps.size());
        done += part * float(_path[i].idxStep - (i + 1 < _depth));
    }
    return done;
}

std::string SeedGen::grabStatesPack() {
    std::string pack = R"({"list":[)";
    for (std::size_t i = 0; _depth > 1 && i < _depth; ++i) {
        GMemento& memento = _path[i];
        GMemento::Texts& texts = memento.texts;
        if (texts.packHead.empty()) {
            LTMemento snapshot = LTMemento::ofNode(memento.state, _core.rotation(), memento.steps);
            if (i == 0) {
                snapshot.sizeField = _core.levelConfig().sizeField;
                snapshot.tileConfig = _core.levelConfig().maskMoveField;
            }
            // Cut at the end of the highlights, where each branch adds the move that it makes from here.
            const std::string text = platform::toJson(snapshot), select = platform::toJson(*snapshot.select);
            const std::size_t end = text.find(select) + select.size() - 1;
            texts.packHead = text.substr(0, end);
            texts.packTail = text.substr(end);
        }
        for (const std::string& snapshot : texts.chain) pack += snapshot + ",";
        pack += texts.packHead;
        if (i + 1 < _depth)
            pack += "," + platform::toJson(LTSelect::of({&_path[i + 1].parentStep, 1}, TypeSelect::SELECT_2));
        pack += texts.packTail;
        if (i + 1 < _depth) pack += ",";
    }
    return pack + "]}";
}

std::string SeedGen::grabLogBranch() {
    std::string log = "[ Branch [ " + std::to_string(_numberLog) + " ] ] \n ";
    auto board = [](GMemento& memento) -> const std::string& {
        if (memento.texts.board.empty())
            memento.texts.board = memento.getTargetStr() + "\n" + memento.getFieldStr() + "\n";
        return memento.texts.board;
    };
    for (std::size_t i = 0; i + 1 < _depth; ++i) {
        GMemento& from = _path[i];
        GMemento& to = _path[i + 1];
        log += "Step [ " + std::to_string(from.state.target.limitation.howMuchTake()) + " ] : \n" +
               from.getStepsInfog() + "\nAction Step -> " + to.parentStep.getInfo() + "\n";
        log += board(from);
        log += "Result \n\n";
        log += board(to);
        log.append(separator).append("\n");
    }
    return log.append(" \n ").append(separator);
}

void SeedGen::traceToFile(std::string_view log) {
    if (isTracing()) _trace.append(log).append("\n");
}

void SeedGen::traceField(std::string_view phase) {
    if (isTracing()) traceToFile(fieldText(_core.field()).append(phase));
}

void SeedGen::flushTrace() {
    if (isTracing()) _folder->traceToFile(_numberSeed, _numberLog, _trace);
    _trace.clear();
}

}  // namespace tools
