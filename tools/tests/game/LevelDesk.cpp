#include "tools/tests/game/LevelDesk.h"

#include <algorithm>

#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "tools/tests/game/Placed.h"
#include "tools/tests/game/PowerUpButton.h"

namespace tools {

using engine::Target;
using platform::Vec2;

BOOST_DESCRIBE_STRUCT(LevelDesk, (),
                      (mediator, scenery, highScenery, wideScenery, level, panel, curtain, victory, result, resultText,
                       wonText, lostText, resultScores, next, resultStars, openNext, restart))
const platform::Type& typeOf(const LevelDesk*) { return platform::record<LevelDesk>("LevelDesk"); }

void knowGameTest(platform::Scenes& scenes) {
    scenes.know<GameTestView, GameTestController, GameTestMediator, Placed, PowerUpButton, LevelPanel, LevelDesk>();
}

void LevelDesk::started() {
    level::EventSignalScope& events = game().gameEventScope();
    auto on = [this](auto& signal, auto answer) { _connections.push_back(signal.connect(std::move(answer))); };
    on(events.gameInitializedSignal, [this] {
        showField();
        mediator->startGameClick();
    });
    on(events.gameStartedSignal, [this](const Target& target, bool isContinue) {
        result->setActive(false);
        _victoryEnd = _resultStart = 0;
        if (isContinue) return;
        _isWon = false;
        victory->setActive(false);
        panel->showGoals(target);
    });
    on(events.gameTargetCompletedSignal, [this](const Target&, engine::LevelState) {
        if (std::exchange(_isWon, true)) return;
        _victoryEnd = world().time() + 1;
        victory->setActive(true);
    });
    // What works on the whole board needs no cell: it goes on as if the player had touched one.
    on(events.powerUpActivationSuccessSignal, [this](engine::TypePower, bool isActivated, bool needsCell) {
        if (!isActivated || needsCell) return;
        level::GameProxy& play = game().gameProxy();
        const auto& tiles = play.context().models.field.tiles;
        const auto tile = std::ranges::find_if(tiles, [](const engine::GTile& tile) { return !tile.isEmpty(); });
        play.input.touchUp(play.position(tile->position()));
    });
    on(events.gameFinishedSignal, [this](const Target&) { _resultStart = world().time() + 0.6; });
    open(mediator->controller->levelNumber);
}

void LevelDesk::open(int levelNumber) {
    _levelNumber = mediator->controller->levelNumber = levelNumber;
    level->text = "Уровень " + std::to_string(levelNumber);
    result->setActive(false);
    mediator->initializeGameClick();
}

void LevelDesk::openNext() {
    curtain->setActive(false);
    curtain->setActive(true);
    open(mediator->controller->hasLevel(_levelNumber + 1) ? _levelNumber + 1 : 1);
}

void LevelDesk::restart() { mediator->restartGameClick(); }

void LevelDesk::update() {
    showField();
    auto isDue = [now = world().time()](double& time) {
        if (time == 0 || now < time) return false;
        time = 0;
        return true;
    };
    if (isDue(_resultStart)) showResult(_isWon);
    if (!isDue(_victoryEnd)) return;
    victory->setActive(false);
    game().gameProxy().checkGameTargetState();
}

// All of it, on any screen.
void LevelDesk::showField() {
    const Vec2 field = game().gameProxy().fieldSize();
    if (_screen != world().screen || _field != field) _unsettled = 2;  // the interface needs a frame for its places
    _screen = world().screen;
    _field = field;
    if (_unsettled == 0) return;
    --_unsettled;
    const bool wide = isWide(world());
    auto& scaler = *object().get<platform::CanvasScaler>();
    scaler.reference = wide ? Vec2{1920, 1080} : Vec2{1080, 1920};
    scaler.match = wide ? 1 : 0;
    scenery->picture = wide ? wideScenery : highScenery;
    const Vec2 room = scenery->object().parent()->get<platform::Element>()->size(), size = scenery->picture->size();
    scenery->sizeDelta = size * std::max(room.x / size.x, room.y / size.y);
    mediator->controller->fit(*(wide ? mediator->view->rectPanel1 : mediator->view->rectPanel2));
}

void LevelDesk::showResult(bool isWon) {
    result->setActive(true);
    resultText->text = isWon ? wonText : lostText;
    resultScores->text = "Очки: " + std::to_string(panel->scoresShown());
    next->setActive(isWon);
    for (std::size_t i = 0; i < resultStars.size(); ++i)
        resultStars[i]->setActive(isWon && int(i) < panel->reachedStars());
}

}  // namespace tools
