#include "tools/soak/game/CarelessPlayer.h"

#include <algorithm>
#include <array>
#include <functional>
#include <initializer_list>
#include <string_view>
#include <utility>

#include "level/setup/GameController.h"
#include "platform/input/TouchBox.h"
#include "platform/net/Network.h"
#include "platform/program/Sight.h"
#include "platform/ui/Interface.h"
#include "platform/ui/ScrollView.h"
#include "tools/soak/game/WatchedGame.h"
#include "ui/base/MediatorBase.h"

namespace tools {
namespace {

using platform::Object;
using std::to_string;

constexpr int aMinute = 3600;  // frames
const std::string backKey = "key Escape";

bool isNamed(const Object& control, std::initializer_list<std::string_view> beginnings) {
    return std::ranges::any_of(beginnings, [&](auto name) { return control.name().starts_with(name); });
}

bool leadsOn(const Object* control) {
    return isNamed(*control, {"Play", "Next", "Ok", "Continue", "Retry", "Claim", "Watch", "Pay", "Send"});
}

bool isOfTopBar(const Object* control) { return control->findAbove<ui::ResourcesPanel>(); }

// Who looks for a way on neither quits, nor pays, nor goes shopping.
bool isNoWayOn(const Object* control) { return isNamed(*control, {"QuitGame", "Pay", "Watch"}) || isOfTopBar(control); }

std::string placeOf(const Object& control) {
    const platform::Vec2 point = platform::screenPoint(control).value();
    return to_string(int(point.x)) + ' ' + to_string(int(point.y));
}

}  // namespace

void CarelessPlayer::changeMood() {
    _purpose = std::array{20, 60, 85, 95}[std::size_t(_random.below(4))];
    _playsBadly = chance(30);
    _givesUp = isRestless || chance(25);
}

void CarelessPlayer::act() {
    if (!_isOnline && chance(10)) setOnline(true);
    const int lot = _random.below(100);
    if (isAtBoard() && chance(_purpose))
        playMoves();
    else if (lot < 55 || chance(_purpose))
        useAnyControl();
    else if (lot < 70)
        _game.play(backKey);
    else if (lot < 90)
        fumble();
    else if (lot < 97)
        leaveForAWhile();
    else if (losesNetwork)
        setOnline(false);
}

// He doesn't always wait for the board to come to rest.
void CarelessPlayer::playMoves() {
    if (holdsPowerUp()) return usePowerUp();
    if (chance(6)) return takePowerUp();
    _game.play(_playsBadly ? "play badly 1" : "play 1", chance(_purpose) ? aMinute : 16 + _random.below(60));
    if (_givesUp && isAtBoard()) _game.play(backKey + "\ntap QuitLevel\ntap Buttons/Retry", 200);  // lives run out so
}

void CarelessPlayer::takePowerUp() {
    Controls controls = reachableControls();
    std::erase_if(controls, [](const Object* control) { return control->parent()->name() != "Powerups"; });
    if (!controls.empty()) use(*anyOf(controls));
}

// One wants a cell, one two neighbours, one a line: sooner or later he gives each what it wants.
void CarelessPlayer::usePowerUp() {
    const auto& tiles = levelModels().field.tiles;
    const engine::PVector2 at = anyOf(tiles).position();
    const std::string cell = to_string(at.i) + ',' + to_string(at.j);
    const std::string neighbour = to_string(at.i) + ',' + to_string(at.j + (at.j > 0 ? -1 : 1));
    _game.play(chance(50) ? "touch " + cell + "\ntouch " + neighbour : "swap " + cell + ' ' + neighbour, 20);
}

void CarelessPlayer::useAnyControl() {
    Controls controls = reachableControls();
    if (chance(85)) std::erase_if(controls, isOfTopBar);  // it is always there, and he would do nothing but shop
    const bool isPurposeful = chance(_purpose);
    const std::string nextLevel =
        _game.context() ? "Level" + to_string(_game.context()->app.player().lastUnlockedLevel) : "";
    const auto getsHimOn = [&](const Object* control) { return leadsOn(control) || control->name() == nextLevel; };
    if (isPurposeful && std::ranges::any_of(controls, getsHimOn) && chance(60))
        std::erase_if(controls, std::not_fn(getsHimOn));
    const bool waitsForBoard = isPurposeful && _game.context() && !_game.context()->app.uiManager.hasPopupsOnScreen() &&
                               _game.context()->uiController.views.inGameWindow->isVisible();
    if (!controls.empty() && !waitsForBoard) {
        const Object& control = *anyOf(controls);
        const std::string place = placeOf(control);
        const bool isList = control.get<platform::ScrollView>();  // which is dragged
        use(control);
        if (!isList && chance(25)) doubleClick(place);
    }
    const bool watchesVideo = !platform::findActive(_game.world(), "VideoSheet").empty() && chance(70);
    _game.wait(watchesVideo ? 320 : _random.below(isRestless || chance(50) ? 12 : 60));
}

// 100 to 500 ms after the first, and on whatever has opened there by then.
void CarelessPlayer::doubleClick(const std::string& place) {
    _game.wait(2 + _random.below(23));
    _game.play("tap " + place);
}

void CarelessPlayer::use(const Object& control) {
    const std::string place = placeOf(control);
    _game.note(Entry::Kind::Step, "# " + control.path());
    if (control.get<platform::ScrollView>())
        _game.play("drag " + place + " to " + anyPlace() + " in 8");
    else
        _game.play("hold " + place + " 1");
}

void CarelessPlayer::fumble() {
    const std::string here = anyPlace(), there = anyPlace();
    const Controls controls = reachableControls();
    const auto anyControl = [&] { return placeOf(*anyOf(controls)); };
    // Wherever a finger comes down, it presses.
    const auto noting = _game.world().get<platform::Input>().touched.connect([this](const platform::Touch& touch) {
        const auto* element = _game.world().get<platform::Interface>().elementAt(touch.position);
        const auto* control = element ? element->object().findAbove<platform::Control>() : nullptr;
        if (control && touch.phase == platform::Touch::Phase::Began)
            _game.note(Entry::Kind::Step, "# " + control->object().path());
    });
    switch (_random.below(controls.empty() ? 4 : 7)) {
        case 0: _game.play("tap " + here); break;
        case 1: _game.play("drag " + here + " to " + there + " in " + to_string(1 + _random.below(20))); break;
        case 2: _game.play("pinch " + here + " from 100 to 400"); break;
        case 3:
            _game.note(Entry::Kind::Step, "# turns the screen");
            _game.turnScreen();
            _game.wait(1);
            break;
        case 4: _game.play("down 1 " + anyControl() + "\n" + backKey + "\nup 1"); break;
        case 5: _game.play("hold " + anyControl() + " 150"); break;
        default: {
            const std::string first = anyControl(), second = anyControl();
            _game.play("down 1 " + first + "\ndown 2 " + second + "\nup 1\nup 2");
        }
    }
}

void CarelessPlayer::leaveForAWhile() {
    const int seconds = _random.below(std::array{60, 3600, 3 * 86400}[std::size_t(_random.below(3))]);
    _game.awaitReplies();
    _game.play("pause\nskip " + to_string(seconds) + "\nresume");
}

// What is under way as the network goes has arrived, so that the books know of it.
void CarelessPlayer::setOnline(bool isOnline) {
    if (std::exchange(_isOnline, isOnline) == isOnline) return;
    _game.awaitReplies();
    _game.note(isOnline ? Entry::Kind::Step : Entry::Kind::Mishap, isOnline ? "online" : "the network",
               isOnline ? "" : "goes");
    _game.world().get<platform::Network>().http.setOffline(!isOnline);
}

bool CarelessPlayer::findWayOn() {
    setOnline(true);
    _game.note(Entry::Kind::Step, "# looks for a way on");
    std::map<std::string, int> tries;
    // In no steady beat: a popup that the lobby opens again and again would show him its shield each time.
    const auto lookAgain = [&] { _game.wait(20 + _random.below(40)); };
    for (const auto end = _game.world().frame() + aMinute; _game.world().frame() < end; lookAgain()) {
        if (isAtLobby()) return true;
        if (isAtBoard() && holdsPowerUp()) {
            usePowerUp();
            continue;
        }
        if (isAtBoard() && _game.play("play 1", aMinute / 2).empty()) return true;
        tryLeastTried(tries);
    }
    return false;
}

// The back key counts as another with each thing on top. Among equals it comes first, then what leads on.
void CarelessPlayer::tryLeastTried(std::map<std::string, int>& tries) {
    const ui::UIContext* context = _game.context();
    if (!context) return;
    const framework::UIViewBase* top = context->uiController.getCurrentPopup();
    const ui::Views& views = context->uiController.views;
    if (!top && !hasSheet() && !views.menuWindow->isVisible() && !views.lobbyWindow->isVisible() && !isAtBoard()) {
        _game.play("tap 50% 45%");  // the game is on its way, or the field still waits for a finger that never lifted
        return;
    }

    Controls controls = reachableControls();
    std::erase_if(controls, isNoWayOn);
    std::ranges::stable_partition(controls, leadsOn);
    const auto triesOf = [&](const Object* control) -> int& { return tries[control->path()]; };
    const auto least = std::ranges::min_element(controls, {}, triesOf);
    int& backKeyTries = tries[hasSheet() ? "Sheet" : top ? top->object().path() : ""];
    if (least == controls.end() || (backKeyTries <= triesOf(*least) && (top || hasSheet()))) {
        ++backKeyTries;
        _game.play(backKey);
    } else {
        ++triesOf(*least);
        use(**least);
    }
}

CarelessPlayer::Controls CarelessPlayer::reachableControls() const {
    Controls controls;
    const auto add = [&](const Object& one) {
        if (isRestless && isNamed(one, {"QuitGame"})) return;
        const platform::Reach reach = one.get<platform::ScrollView>() ? platform::Reach::Touch : platform::Reach::Tap;
        if (platform::obstacle(one, reach).empty()) controls.push_back(&one);
    };
    for (const auto* control : _game.world().root().findAll<platform::Control>()) add(control->object());
    for (const auto* box : _game.world().root().findAll<platform::TouchBox>()) add(box->object());
    return controls;
}

// A lobby in which nothing answers is none.
bool CarelessPlayer::isAtLobby() const {
    const ui::UIContext* context = _game.context();
    if (!context || context->app.uiManager.hasPopupsOnScreen()) return false;
    return context->uiController.views.lobbyWindow->isVisible() && !hasSheet() && !reachableControls().empty();
}

bool CarelessPlayer::isAtBoard() const {
    const ui::UIContext* context = _game.context();
    if (!context || !context->uiController.views.inGameWindow->isVisible()) return false;
    const level::ModelScope& models = levelModels();
    const framework::UIPopupView* top = context->uiController.getCurrentPopup();
    const bool isLed = top == context->uiController.views.tutorialPopup.get() &&
                       models.tutorial.tutorialStep.type != engine::TypeTutorial::HINT;
    const bool isCovered = context->uiController.views.informationPopup->isVisible() || hasSheet();
    return models.gameState.isPlayersMove() && (!top || isLed) && !isCovered;
}

// A tutorial's is played as it says.
bool CarelessPlayer::holdsPowerUp() const {
    return levelModels().powerUp.hasActivePowerUp() && !levelModels().isTutorialMode();
}

const level::ModelScope& CarelessPlayer::levelModels() const {
    return _game.context()->gameController.gameProxy().context().models;
}

bool CarelessPlayer::hasSheet() const { return !platform::findActive(_game.world(), "Sheet").empty(); }

std::string CarelessPlayer::anyPlace() {
    const int x = _random.below(100), y = _random.below(100);
    return to_string(x) + "% " + to_string(y) + '%';
}

}  // namespace tools
