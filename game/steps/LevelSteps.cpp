#include "game/steps/LevelSteps.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "app/models/DomainTypeConverter.h"
#include "engine/bots/LevelPlayer.h"
#include "level/setup/GameController.h"
#include "platform/data/Number.h"
#include "platform/ui/Interface.h"
#include "ui/base/MediatorBase.h"
#include "ui/level/InGameWindow.h"

namespace game {

using engine::PVector2;
using engine::TypePower;
using engine::TypeTutorial;
using platform::InputScript;
using platform::Routine;
using platform::ScriptLine;
using platform::Vec2;

namespace {

constexpr int levelPatience = 120 * 60;  // frames: the fireworks of many moves take their time
constexpr int slideFrames = 8;

PVector2 takeCell(ScriptLine& line) {
    const std::string word = line.take("a cell, as row,column");
    const std::string_view text = word;
    const std::size_t comma = std::min(text.find(','), text.size());
    const auto row = platform::parseNumber<int>(text.substr(0, comma));
    const auto column = platform::parseNumber<int>(text.substr(std::min(comma + 1, text.size())));
    if (!row || !column) throw std::invalid_argument(word + " is not row,column");
    return {*row, *column};
}

// The player's hand and eye, for one step.
class Hand {
public:
    Hand(InputScript& script, const ui::UIContext& context) : _script(script), _context(context) {}

    Routine swap(ScriptLine& line);
    Routine touch(ScriptLine& line);
    Routine play(ScriptLine& line);
    Routine makeMoves(Manner manner, int moves);

private:
    Routine waitForTurn(bool orForEnd);
    std::string whyNotMyTurn() const;
    bool isAnswerWanted() const;

    Routine followTutorial();
    Routine slide(PVector2 from, PVector2 to) { return _script.slide({pointOf(from), pointOf(to)}, slideFrames); }
    Vec2 pointOf(PVector2 cell) const;
    PVector2 anyCell() const;

    level::GameContext& game() const { return _context.gameController.gameProxy().context(); }
    TypeTutorial tutorialStep() const {
        return game().models.isTutorialMode() ? game().models.tutorial.tutorialStep.type : TypeTutorial::NO_TYPE;
    }

    InputScript& _script;
    const ui::UIContext& _context;
    bool _hasSeenPlay = false;  // until then a finished play is the one before a retry
    bool _isOver = false;
};

Routine Hand::swap(ScriptLine& line) {
    const PVector2 from = takeCell(line), to = takeCell(line);
    line.end();
    co_await waitForTurn(false);
    co_await slide(from, to);
}

Routine Hand::touch(ScriptLine& line) {
    const PVector2 cell = takeCell(line);
    line.end();
    co_await waitForTurn(false);
    co_await _script.tap(pointOf(cell));
}

Routine Hand::play(ScriptLine& line) {
    const Manner manner = takeManner(line);
    const int moves = line.isAtEnd() ? allMoves : int(line.number());
    line.end();
    co_await makeMoves(manner, moves);
}

Routine Hand::makeMoves(Manner manner, int moves) {
    engine::LevelPlayer bot(_context.app.assets);
    for (int made = 0;; ++made) {
        co_await waitForTurn(true);
        if (_isOver || made >= moves) co_return;
        const auto progress = [this] {
            const level::ModelScope& models = game().models;
            return std::pair(models.playerActivity.turnNumber, models.tutorial.tutorialStep.numberStep);
        };
        const auto before = progress();
        if (game().models.isTutorialMode()) {
            co_await followTutorial();
        } else {
            const auto [from, to] = bot.advise(game().core.core(), manner == Manner::Careful);
            co_await slide(from, to);
        }
        const std::function<std::string()> isUnmoved = [&]() -> std::string {
            return whyNotMyTurn().empty() && progress() == before ? "the field doesn't take the move" : "";
        };
        co_await _script.waitWhile(isUnmoved);
    }
}

Routine Hand::waitForTurn(bool orForEnd) {
    const std::function<std::string()> hindrance = [this, orForEnd] {
        const level::GameStateType state = game().models.gameState.state;
        _hasSeenPlay |= state == level::GameStateType::Started;
        _isOver = orForEnd && (isAnswerWanted() || (_hasSeenPlay && state != level::GameStateType::Started));
        return _isOver ? "" : whyNotMyTurn();
    };
    co_await _script.waitWhile(hindrance, orForEnd ? levelPatience : 3 * InputScript::patience);
}

std::string Hand::whyNotMyTurn() const {
    const level::ModelScope& models = game().models;
    if (!models.gameState.isPlayersMove()) return "it is not the player's turn";
    if (tutorialStep() == TypeTutorial::HINT) return "the tutorial waits for its button";
    const platform::Element* cover = _script.world().get<platform::Interface>().elementAt(pointOf(anyCell()));
    return cover ? "the field is covered by " + cover->object().path() : "";
}

bool Hand::isAnswerWanted() const {
    const ui::Views& views = _context.uiController.views;
    const framework::UIPopupView* top = _context.uiController.getCurrentPopup();
    if (!top || !views.inGameWindow->isVisible()) return false;
    if (top == views.tutorialPopup.get()) return tutorialStep() == TypeTutorial::HINT;
    const auto passing = {views.goalReinforcementStrip.get(), views.preVictoryPopup.get(), views.loadingPopup.get()};
    return std::ranges::find(passing, top) == passing.end();
}

Routine Hand::followTutorial() {
    const engine::SGTutorial step = game().models.tutorial.tutorialStep;
    if (step.type == TypeTutorial::POWER_UP_BUY || step.type == TypeTutorial::POWER_UP_ENABLE) {
        const auto& window = ui::as<ui::InGameWindow>(_context.uiController.views.inGameWindow);
        const auto* item =
            window.powerupPanel->getPowerupItemRect(app::DomainTypeConverter::getPowerupType(step.activePowerUp));
        if (!item) throw std::runtime_error("the tutorial's step names no power-up");
        co_await _script.tap(platform::screenPoint(item->object()).value());
        co_return;
    }

    std::vector<PVector2> cells;
    for (const auto& element : step.inputElements)
        if (element && element->position) cells.push_back(*element->position);
    if (cells.empty()) cells.push_back(anyCell());
    if (step.type == TypeTutorial::MATCH_SET || step.activePowerUp == TypePower::POWER_UP_LINE) {
        co_await slide(cells.front(), cells.back());
        co_return;
    }
    for (PVector2 cell : cells) co_await _script.tap(pointOf(cell));
}

Vec2 Hand::pointOf(PVector2 cell) const {
    if (!game().models.field.tile(cell)) throw std::invalid_argument("the field has no such cell");
    const level::GameController& field = _context.gameController;
    return field.inputCamera->toScreen(platform::Vec3(field.getCoordWorldPosition(cell)));
}

// Near the middle, where nothing else of the window lies.
PVector2 Hand::anyCell() const {
    const auto& tiles = game().models.field.tiles;
    for (std::size_t i = 0; i < tiles.size(); ++i)
        if (const engine::GTile& tile = tiles[(i + tiles.size() / 2) % tiles.size()]; !tile.isEmpty())
            return tile.position();
    throw std::runtime_error("the field has no cells");
}

}  // namespace

void addLevelSteps(InputScript& script, std::function<const ui::UIContext*()> context) {
    const auto add = [&](std::string name, Routine (Hand::*step)(ScriptLine&)) {
        script.addStep(std::move(name), [context, step](InputScript& script, ScriptLine& line) -> Routine {
            if (!context()) throw std::runtime_error("the game has not started yet");
            Hand hand(script, *context());
            co_await (hand.*step)(line);
        });
    };
    add("swap", &Hand::swap);
    add("touch", &Hand::touch);
    add("play", &Hand::play);
}

Manner takeManner(ScriptLine& line) { return line.has("badly") ? Manner::Bad : Manner::Careful; }

Routine playMoves(InputScript& script, const ui::UIContext& context, Manner manner, int moves) {
    Hand hand(script, context);
    co_await hand.makeMoves(manner, moves);
}

}  // namespace game
