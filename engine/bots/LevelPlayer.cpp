#include "engine/bots/LevelPlayer.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "platform/data/Json.h"

namespace engine {

namespace {

// How good a board is for the player: first what the goals have, then what brings them nearer: collectables far down,
// boosters to use, and little left of what is in the way. Of two equal moves the one with more points wins.
double worth(const PlayState& state) {
    double obstacles = 0, depth = 0, boosters = 0;
    for (int index = 0; index < state.board.size(); ++index) {
        const Element& element = state.board[index].element;
        if (element.layers.empty()) continue;
        boosters += element.power == TypePower::BOOSTER_SUPER ? 3 : element.power != TypePower::NO_POWER;
        if (element.has(canGrab))
            depth += 1 + state.board.cellOf(index).i;
        else if (!element.has(canFall))
            obstacles += element.property().numberLayer + 1;
        else if (element.type() == TypeElement::STOPPER)
            obstacles += element.property().numberLayer;
    }
    double hope = std::min(state.target.limitation.howMuchLeft() / 12.0, 1.0);  // a booster kept too long is lost
    return state.target.calculateProgress() + 0.08 * depth / state.board.rows() - 0.008 * obstacles +
           0.003 * boosters * hope + 1e-6 * state.target.score();
}

// The refill follows from the board, so a bot that saw every move would play one and the same game from a seed. Like a
// player it overlooks some: one in four.
std::vector<StepMatch> noticed(const std::vector<StepMatch>& moves, platform::Rng& rng) {
    std::vector<StepMatch> seen;
    for (const StepMatch& move : moves)
        if (rng.below(4) > 0) seen.push_back(move);
    return seen.empty() ? moves : seen;
}

}  // namespace

LevelPlayer::LevelPlayer(const platform::Resources& resources)
    : _resources(resources),
      _configurator(resources, platform::Rng(1)),
      _core(_configurator.core()),
      _loop(_configurator.loop()) {
    _configurator.loadPointerToConfig();
    _core.setUsingCache(false);
}

PlayedLevel LevelPlayer::play(int numberLevel, std::uint64_t seed, Bot bot) {
    std::optional<LevelConfig> level = LoaderLevelDataFromResource(_resources).LoadLevel(numberLevel, 1);
    if (!level) throw platform::DataError("there is no level " + std::to_string(numberLevel));
    return play(std::move(*level), seed, bot);
}

PlayedLevel LevelPlayer::play(LevelConfig level, std::uint64_t seed, Bot bot) {
    platform::Rng rng(seed);
    _core.setSeed(seed);
    _configurator.loadLevelConfig(std::move(level), true);
    _loop.restartGameLevel(false);
    _loop.fillGameField();
    settle(_loop);

    PlayedLevel played;
    const auto make = [&](const std::array<PVector2, 2>& cells) {
        _loop.input(cells);
        settle(_loop);
        ++played.moves;
    };
    for (const SGTutorial& step : _core.getAllTutorialConfigs())
        if (step.type == TypeTutorial::MATCH_SET)
            make({step.inputElements.front()->position.value(), step.inputElements.back()->position.value()});

    Person person(_core, _loop, bot);
    while (_loop.isLevelComplete() == LevelState::STILL_PLAYING) {
        const std::vector<StepMatch> moves = _loop.findStepMatches();
        if (moves.empty()) {
            ++played.shuffles;
            _loop.shufflingField();
            played.isStuck = _loop.isLevelComplete() == LevelState::NO_MORE_MOVES;
            if (!played.isStuck) settle(_loop);
        } else if (bot == Bot::Random) {
            make(moves[std::size_t(rng.below(int(moves.size())))].cells());
        } else if (bot == Bot::Careful) {
            make(best(noticed(moves, rng), 1).cells);
        } else {
            make(person.choose(rng));
        }
    }
    LevelState end = _loop.isLevelComplete();
    played.isWon = end == LevelState::COMPLETE || end == LevelState::FIREWORK;
    played.movesLeft = _loop.target().limitation.howMuchLeft();
    if (played.isWon) playFireworks(_loop);
    played.score = _loop.target().score();
    played.stars = _loop.target().getStarsCount();
    return played;
}

std::array<PVector2, 2> LevelPlayer::advise(const CoreLogic& played, bool isCareful) {
    _configurator.loadLevelConfig(played.levelConfig(), false);
    _loop.restartGameLevel(false);
    _core.restore(played.state());
    const std::vector<StepMatch> moves = _loop.findStepMatches();
    if (moves.empty()) throw std::runtime_error("the board has no move");
    if (isCareful) return best(moves, 1).cells;
    return std::ranges::min(moves, {}, [this](const StepMatch& move) { return best({move}, 0).value; }).cells();
}

// The best of the moves and what the board is worth after it and the moves that can follow.
LevelPlayer::Choice LevelPlayer::best(const std::vector<StepMatch>& moves, int ahead) {
    Choice best;
    PlayState before = _core.state();
    for (const StepMatch& move : moves) {
        if (_loop.input(move.cells()) == TypeInputResult::CORRECT) {
            // What follows by chance is left out: a player doesn't see it coming either.
            _loop.activateMatches();
            _loop.fillGameField();
        }
        double value = worth(_core.state());
        if (ahead > 0) value = std::max(value, this->best(_loop.findStepMatches(), ahead - 1).value);
        if (value > best.value) best = {move.cells(), value};
        _core.restore(before);
    }
    return best;
}

}  // namespace engine
