#include "tools/soak/game/WatchedGame.h"

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <unistd.h>
#include <utility>

#include "framework/text/Format.h"
#include "game/Game.h"
#include "level/setup/GameController.h"
#include "platform/data/Json.h"
#include "platform/input/Input.h"
#include "platform/net/Network.h"
#include "platform/program/InputScript.h"
#include "platform/ui/Label.h"
#include "platform/ui/Localization.h"
#include "ui/base/MediatorBase.h"

namespace tools {
namespace {

constexpr int framesBetweenLooks = 20;
constexpr unsigned secondsUntilFrozen = 300;  // of the machine's clock, for ten seconds of the game

Belongings belongingsOf(const app::AppContextInject& app) {
    Belongings all{app.player().coins, app.player().lifes, app.player().lastUnlockedLevel};
    for (app::PowerUpType type : app::powerUpTypes) all.powerUps.push_back(app.powerUpModel.getPowerUpAmount(type));
    for (const auto& [type, booster] : app.boosterModel.getUserBoosters()) all.boosters.push_back(booster.count);
    for (const app::Level& level : app.levelModel.getLevels())
        if (level.isCompleted()) all.stars.push_back(level.amountStars());
    return all;
}

bool isUnfinished(const std::string& text, const platform::Localization& texts) {
    const bool looksLikeKey = text.find('_') != text.npos && text.find(' ') == text.npos;
    return looksLikeKey || !texts.text(text).empty() || text.find(app::LocalizationService::noText) != text.npos ||
           text.find('{') != text.npos;
}

}  // namespace

WatchedGame::WatchedGame(std::vector<std::string> options, int journalFile) : _journalFile(journalFile) {
    platform::resetExceptionCount();
    _logListener = platform::listenToLog(
        [this](const platform::LogLine& line) { _logLines += 1 + int(std::ranges::count(line.text, '\n')); });
    _program = platform::Program::headless(std::move(options), game::Game::settings());
    _upright = world().screen;
    world().input.connect(world().root(), [this] {
        if (_isTurned) world().screen = {_upright.y, _upright.x};
    });
    game::Game::open(*_program);
}

WatchedGame::~WatchedGame() = default;

const ui::UIContext* WatchedGame::context() const { return world().get<game::Game>().context(); }

std::string WatchedGame::play(const std::string& step, int frames) {
    note(Entry::Kind::Step, step);
    platform::InputScript& script = _program->script();
    script.play("step", step);
    while (!script.isOver() && frames-- > 0) stepFrame();
    if (script.isOver()) return script.fault();
    script.stop();
    world().get<platform::Input>().cancel();
    return "it takes too long";
}

void WatchedGame::wait(int frames) {
    while (frames-- > 0) stepFrame();
}

void WatchedGame::awaitReplies() {
    platform::Http& http = world().get<platform::Network>().http;
    while (http.isBusy()) http.update(std::chrono::milliseconds(100));
}

void WatchedGame::note(Entry::Kind kind, std::string subject, std::string detail) const {
    const std::int64_t time = std::chrono::system_clock::to_time_t(world().now());
    const std::string line =
        platform::toJson(Entry{kind, world().frame(), time, _logLines, std::move(subject), std::move(detail)}) + '\n';
    if (write(_journalFile, line.data(), line.size()) != ssize_t(line.size())) std::_Exit(1);  // nobody watches
}

void WatchedGame::fail(const std::string& fault) const {
    std::string screen = platform::listScreen(world());
    if (context() && context()->uiController.views.inGameWindow->isVisible()) {
        const level::ModelScope& models = context()->gameController.gameProxy().context().models;
        screen += framework::format("board   state {0}, control {1}, turn loop {2}, power-up {3}\n",
                                    {int(models.gameState.state), int(models.gameState.control),
                                     int(models.gameState.turnLoop), platform::nameOf(models.powerUp.activePowerUp)});
    }
    note(Entry::Kind::Fault, fault, screen);
    std::_Exit(1);
}

// Between two frames, and with nothing under way: so one seed is one run even here.
void WatchedGame::end(bool isKilled) {
    awaitReplies();
    note(Entry::Kind::Ended, isKilled ? "killed" : "closed");
    if (isKilled) std::raise(SIGKILL);
    world().get<platform::Network>().http.setOffline(true);
    _program.reset();
    std::_Exit(platform::exceptionCount().unexpected > 0);
}

void WatchedGame::stepFrame() {
    if (world().frame() % 600 == 0) alarm(secondsUntilFrozen);
    world().step(1.0f / 60);

    if (const auto count = platform::exceptionCount(); count.unexpected > 0) fail("exception: " + count.first);
    if (world().exitStatus() != 0) fail("the game ends with a failure");
    if (const ui::UIContext* started = context()) {
        if (!std::exchange(_isListening, true)) listen(*started);
        watchPopups(*started);
    }
    if (checksTexts && world().frame() % framesBetweenLooks == 0) checkTexts();
    if (world().isQuitting() || world().frame() == lastFrame) end(!world().isQuitting());
}

void WatchedGame::listen(const ui::UIContext& context) {
    app::AppContextInject& app = context.app;
    const auto onConnected = [this, &app] {
        if (std::exchange(hasNewLogin, false)) note(Entry::Kind::LoggedIn, {}, platform::toJson(belongingsOf(app)));
    };
    app.connectAsGuestCompletedSignal.connect(world().root(), onConnected);
    app.connectAsSocialCompletedSignal.connect(world().root(), onConnected);

    level::EventSignalScope& events = context.gameController.gameEventScope();
    const auto winWith = [&app](const engine::Target& target) {
        return Win{app.inGameModel.levelNumber, target.score(), target.getStarsCount()};
    };
    events.gameStartedSignal.connect(world().root(), [this](auto&&...) {
        _win.reset();
        _isWinShown = false;
    });
    events.gameTargetCompletedSignal.connect(world().root(), [this, &context, winWith](auto&&...) {
        if (_win) return;  // it comes again after the fireworks
        _win = winWith(context.gameController.gameProxy().targetAfterFireworks());
        note(Entry::Kind::Won, {}, platform::toJson(*_win));
    });
    events.gameFinishedSignal.connect(world().root(), [this, winWith](const engine::Target& target) {
        const bool isCelebrated = _win && _isWinShown;  // a retry finishes a play that was quit in its last cascade
        if (isCelebrated && *_win != winWith(target))
            fail("the fireworks end with " + platform::toJson(winWith(target)) + " and not " + platform::toJson(*_win));
    });
    events.coreProcessFailedSignal.connect(
        world().root(), [this](const std::string& error) { fail("the engine has failed: " + error); });
}

void WatchedGame::watchPopups(const ui::UIContext& context) {
    const ui::Views& views = context.uiController.views;
    if (!views.inGameWindow->isVisible()) _win.reset();
    if (_win && views.preVictoryPopup->isVisible() && !std::exchange(_isWinShown, true))
        note(Entry::Kind::WinShown, {}, platform::toJson(*_win));
    hasShownError |= views.informationPopup->isVisible() || views.noInternetConnectionPopup->isVisible() ||
                     views.forceToUpdatePopup->isVisible();
}

void WatchedGame::checkTexts() const {
    const auto& texts = world().get<platform::Localization>();
    for (const platform::Label* label : world().root().findAll<platform::Label>()) {
        const std::string& key = label->key;
        if (!key.empty() && texts.text(key).empty()) fail(label->object().path() + " has the unknown key " + key);
        if (!isUnfinished(label->text, texts)) continue;
        const bool isSeen = platform::listScreen(world()).find(label->object().path() + " \"") != std::string::npos;
        if (isSeen) fail(label->object().path() + " shows " + platform::toJson(label->text));
    }
}

}  // namespace tools
