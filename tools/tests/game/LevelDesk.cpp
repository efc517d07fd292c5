#include "tools/tests/game/LevelDesk.h"

#include <algorithm>

#include "platform/scene/Fields.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Layout.h"

namespace tools {

using engine::Target;
using engine::TrSetting;
using engine::TypeTarget;
using engine::TypeTrSetting;
using platform::Label;
using platform::Object;
using platform::Vec2;

BOOST_DESCRIBE_STRUCT(Spot, (), (anchor, position, scale, columns))
BOOST_DESCRIBE_STRUCT(Placed, (), (high, wide))
BOOST_DESCRIBE_STRUCT(PowerUpButton, (), (typePower, mediator, armed, toggle))
BOOST_DESCRIBE_STRUCT(LevelDesk, (),
                      (mediator, scenery, highScenery, wideScenery, level, moves, scores, progress, stars, goals, goal,
                       points, victory, result, resultText, wonText, lostText, resultScores, next, resultStars,
                       openNext, restart))
static const platform::Type& typeOf(const Spot*) { return platform::record<Spot>("Spot"); }
const platform::Type& typeOf(const Placed*) { return platform::record<Placed>("Placed"); }
const platform::Type& typeOf(const PowerUpButton*) { return platform::record<PowerUpButton>("PowerUpButton"); }
const platform::Type& typeOf(const LevelDesk*) { return platform::record<LevelDesk>("LevelDesk"); }

void knowGameTest(platform::Scenes& scenes) {
    scenes.know<GameTestView, GameTestController, GameTestMediator, Placed, PowerUpButton, LevelDesk>();
}

namespace {

constexpr int fewMoves = 5;
constexpr platform::Colour warning{1, 0.82f, 0.25f};

bool isWide(const platform::World& world) { return world.screen.x > world.screen.y; }

// What has changed draws the eye for a moment.
void jump(Object& object) { object.setScale(1.2f); }
void settle(Object& object) {
    if (const float scale = object.scale().x; scale > 1) object.setScale(std::max(1.f, scale - object.world().delta()));
}

// Some entries only say that such pieces are on the field.
bool isGoal(const TrSetting& setting) {
    return setting.type == TypeTrSetting::ELEMENT && setting.component && setting.needToCollected > 0;
}

}  // namespace

void Placed::update() {
    if (_shown == isWide(world())) return;
    _shown = isWide(world());
    const Spot& spot = _shown ? wide : high;
    auto& element = *object().get<platform::Element>();
    element.anchorMin = element.anchorMax = spot.anchor;
    object().setPosition(spot.position);
    object().setScale(spot.scale);
    if (auto* grid = object().get<platform::GridLayout>(); grid && spot.columns) grid->columns = spot.columns;
}

void PowerUpButton::created() { _picture = object().get<platform::Image>()->picture; }

bool PowerUpButton::isArmed() const {
    return mediator->controller->gameController->gameProxy().activatedPowerUp() == typePower;
}

void PowerUpButton::toggle() {
    isArmed() ? mediator->controller->deactivatePowerUp() : mediator->activatePowerUpClick(typePower);
}

void PowerUpButton::update() { object().get<platform::Image>()->picture = isArmed() ? armed : _picture; }

// ---------------------------------------------------------------------------------------------------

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
        showGoals(target);
        showProgress();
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

void LevelDesk::openNext() { open(mediator->controller->hasLevel(_levelNumber + 1) ? _levelNumber + 1 : 1); }

void LevelDesk::restart() { mediator->restartGameClick(); }

void LevelDesk::update() {
    showField();
    showProgress();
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

void LevelDesk::showProgress() {
    const level::ModelScope& models = game().gameProxy().context().models;
    if (models.gameState.state == level::GameStateType::None) return;
    const level::GameProgressModel& now = models.gameProgress;
    settle(moves->object());
    if (std::exchange(_movesShown, now.playerMovesCount) != now.playerMovesCount) {
        moves->text = std::to_string(now.playerMovesCount);
        moves->style.colour = now.playerMovesCount <= fewMoves ? warning : platform::Colour();
        jump(moves->object());
    }
    if (std::exchange(_scoresShown, now.playerScoresCount) != now.playerScoresCount) {
        scores->text = std::to_string(now.playerScoresCount);
        progress->setValue(wayToLastStar());
        for (std::size_t i = 0; i < stars.size(); ++i) stars[i]->setActive(int(i) < reachedStars());
    }

    std::size_t goal = 0;
    auto show = [&](const TrSetting& setting) {
        if (goal < _goals.size()) showLeft(goal++, setting.leftOfCollected());
    };
    switch (game().coreConfigurator().loop().target().type) {
        case TypeTarget::HIGHT_SCORE: return now.targetScoresProgress ? show(*now.targetScoresProgress) : void();
        case TypeTarget::CLEAR_FLOOR: return now.targetFloorsProgress ? show(*now.targetFloorsProgress) : void();
        default:
            for (const TrSetting& setting : now.targetElementsProgress)
                if (isGoal(setting)) show(setting);
    }
}

int LevelDesk::reachedStars() const {
    const auto& borders = game().gameProxy().context().models.gameProgress.playerScoresStars;
    return int(std::ranges::count_if(borders, [&](const auto& star) { return _scoresShown >= star.numberPoints; }));
}

// Most points come at the very end, so by points alone the bar would stand still until then.
float LevelDesk::wayToLastStar() const {
    const auto& borders = game().gameProxy().context().models.gameProgress.playerScoresStars;
    const auto reached = std::size_t(reachedStars());
    if (reached == borders.size()) return 1;
    const int last = reached > 0 ? borders[reached - 1].numberPoints : 0;
    const float part = float(_scoresShown - last) / float(borders[reached].numberPoints - last);
    return (float(reached) + part) / float(borders.size());
}

// ---------------------------------------------------------------------------------------------------

void LevelDesk::showGoals(const Target& target) {
    goals->destroyChildren();
    _goals.clear();
    const level::LevelAssets& assets = *game().assets;
    switch (target.type) {
        case TypeTarget::HIGHT_SCORE: return addGoal(points);
        case TypeTarget::CLEAR_FLOOR: return addGoal(assets.tileBaseSprite(1));
        default: break;
    }
    for (const TrSetting& setting : target.configuration)
        if (isGoal(setting))
            addGoal(assets.elementSprite(setting.component->color, engine::TypePower::NO_POWER,
                                         {.type = setting.component->typeElement, .numberLayer = 1}));
}

void LevelDesk::addGoal(const platform::Picture* picture) {
    Object& made = goal.create(*goals);
    made.get<platform::Image>()->picture = picture;
    _goals.push_back({made.find<Label>(platform::Among::All), made.child("Tick")});
}

void LevelDesk::showLeft(std::size_t goal, int left) {
    Goal& shown = _goals[goal];
    Object& picture = *shown.tick->parent();
    settle(picture);
    left = std::max(left, 0);
    if (std::exchange(shown.left, left) == left) return;
    shown.count->text = left > 0 ? std::to_string(left) : "";
    shown.tick->setActive(left == 0);
    jump(picture);
}

void LevelDesk::showResult(bool isWon) {
    result->setActive(true);
    resultText->text = isWon ? wonText : lostText;
    resultScores->text = "Очки: " + std::to_string(_scoresShown);
    next->setActive(isWon);
    for (std::size_t i = 0; i < resultStars.size(); ++i) resultStars[i]->setActive(isWon && int(i) < reachedStars());
}

}  // namespace tools
