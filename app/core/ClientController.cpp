/*
 * Starts the local game and keeps the lives and their countdown in step with the clock. Changes to
 * the lives go through the time-and-life controller, are saved and are signalled to listeners,
 * while a routine on the host repeats the countdown about once a second until the lives are full.
 * When the application resumes, the server is pinged, and its time corrects the countdown and
 * restarts the routine if lives are missing. That needs `initialize` to have connected the pause
 * signal; `release` ends both the connection and the routine.
 */
#include "app/core/ClientController.h"

#include <chrono>
#include <exception>
#include <utility>

#include "app/core/AppContextInject.h"
#include "app/models/Lookup.h"
#include "engine/core/CoreConfigurator.h"
#include "framework/text/Format.h"
#include "platform/data/Json.h"
#include "platform/device/Device.h"
#include "platform/scene/Lifetime.h"

namespace app {

using namespace std::chrono_literals;

void ClientController::initialize() {
    _pauses = _app.applicationPausedSignal.connect([this](bool isPause) { onApplicationPaused(isPause); });
}

void ClientController::release() {
    stopTimerOfLife();
    _pauses.end();
}

bool ClientController::initializeLocalData() {
    _app.tipsModel.setup();
    _app.environmentModel.setup();
    _app.rateUsModel.setup();

    _app.connectionModel.isConnected = true;
    _app.connectionService.startCheckInternetConnection();

    // The stored static data and the player are taken only after the database has opened; on a
    // failure the method returns before touching either.
    try {
        _app.sqlGameService.initializeConnection();
    } catch (const std::exception& error) {
        platform::log(platform::LogLevel::Error, std::string("The saved game can't be opened: ") + error.what());
        _app.world.quit(1);
        return false;
    }
    // Missing or unreadable static data doesn't stop the start: the model is left as it was, and
    // the player is still loaded.
    if (auto stored = loadLocalStaticConfig()) {
        _app.staticModel.init(std::move(*stored));
        _app.staticController.applyData();
    }
    _app.playerController.loadLocalPlayer();
    return true;
}

std::optional<protocol::StaticData> ClientController::loadLocalStaticConfig() const {
    const std::optional<std::string> text = platform::readFile(_app.folder / pathStaticData);
    if (!text) return std::nullopt;
    try {
        auto data = platform::fromJson<protocol::StaticData>(*text);
        if (platform::same(data, {})) return std::nullopt;  // some other document
        return data;
    } catch (const platform::DataError&) {
        return std::nullopt;  // it is downloaded again
    }
}

bool ClientController::saveLocalStaticConfig(std::string_view config) const {
    return platform::writeFile(_app.folder / pathStaticData, config);
}

std::optional<engine::Target> ClientController::getTarget(int numberLevel) const {
    return engine::LoaderLevelDataFromResource(_app.assets).LoadTarget(numberLevel);
}

std::optional<engine::LevelConfig> ClientController::getLevel(int numberLevel, int numberSeed) const {
    return engine::LoaderLevelDataFromResource(_app.assets).LoadLevel(numberLevel, numberSeed);
}

void ClientController::openPage(std::string_view what, const std::string& url) const {
    if (url.empty())
        platform::log(platform::LogLevel::Warning, "Nothing opens: this build has no " + std::string(what));
    else
        _app.world.get<platform::Device>().open(url);
}

const std::string& ClientController::getRedirectToAppStoreUrl() const {
    return _app.environment().clientConfiguration.storePageURL;
}

bool ClientController::isTakeLife() const { return _app.player().hasHookLife; }

// The exchange yields the flag as it was, so the result tells whether this call changed it: from
// false, `takeLife(true)` gives true, and a second `takeLife(true)` gives false.
bool ClientController::takeLife(bool value) { return std::exchange(_app.player().hasHookLife, value) != value; }

bool ClientController::hasLifes(std::int64_t timeFromServer) {
    updateTimerAndLife(timeFromServer);
    return _app.player().lifes > 0;
}

void ClientController::addLifes(int numberLifes, std::int64_t timeFromServer) {
    // When the controller reports no change, nothing is saved or signalled. Otherwise the player
    // is saved before the listeners hear of it.
    if (!_app.timeLifeController.addLifes(numberLifes)) return;
    _app.storageService.savePlayer();
    updateTimerOfLifes.dispatch(updateTimerProgress(timeFromServer));
    if (_app.playerModel.hasFullLifes()) stopTimerOfLife();
    _app.playerLifesChangedSignal.dispatch(_app.player().lifes);
}

void ClientController::refillLifes(std::int64_t timeFromServer) {
    addLifes(_app.playerModel.getLifesToRefill(), timeFromServer);
}

void ClientController::removeLifes(int numberLifes, std::int64_t timeFromServer) {
    if (!_app.timeLifeController.removeLifes(numberLifes, timeFromServer)) return;
    _app.storageService.savePlayer();
    _app.playerLifesChangedSignal.dispatch(_app.player().lifes);
    startTimerOfLife(timeFromServer);
}

TimeSpan ClientController::updateTimerAndLife(std::int64_t timeFromServer) {
    // Kept from before the recount, so that listeners are told only of a number that really
    // changed. The save below happens either way.
    const int before = _app.player().lifes;
    const TimeSpan toNextLife = _app.timeLifeController.updateTimeProgressAndLifes(timeFromServer);
    if (_app.player().lifes != before) _app.playerLifesChangedSignal.dispatch(_app.player().lifes);
    _app.storageService.savePlayer();
    return toNextLife;
}

TimeSpan ClientController::updateTimerProgress(std::int64_t timeFromServer) {
    return _app.timeLifeController.updateTimeProgress(timeFromServer);
}

void ClientController::startTimerOfLife(std::int64_t timeFromServer) {
    const TimeSpan timer = updateTimerProgress(timeFromServer);
    updateTimerOfLifes.dispatch(timer);
    // The old routine is stopped before its handle is replaced, so that two countdowns never run
    // side by side.
    stopTimerOfLife();
    _timer = _app.host.start(timerOfLife(timer));
}

void ClientController::stopTimerOfLife() {
    if (_timer) _timer->stop();
    _timer = nullptr;
}

// Counting the lives saves the player, so it is done only when one is due or the seconds haven't simply gone on.
platform::Routine ClientController::timerOfLife(TimeSpan timer) {
    for (;;) {
        updateTimerOfLifes.dispatch(timer);
        // True within the first second above a whole number of hours, zero included: 0.4 s and 1 h
        // 0.4 s pass, 59 min 59 s doesn't. A life may be due then, so the lives are recounted, and
        // the routine ends if they are full.
        if (timer % 1h < 1s) {
            updateTimerAndLife();
            updateTimerOfLifes.dispatch(timer);
            if (_app.playerModel.hasFullLifes()) co_return;
        }
        // A steady countdown loses one second a step: 35 before and 34 now differ by 1, so nothing
        // has jumped. Passing a minute goes from 0 to 59, a difference of -59, so that step also
        // recounts and saves.
        const int seconds = int(timer % 1min / 1s);
        const bool hasJumped = std::exchange(_lastSeconds, seconds) - seconds != 1;
        // The clock may also have jumped by whole minutes, which the seconds don't show.
        const auto count = _app.timeLifeController.getAmountLifesByTime(_app.timeLifeController.getTimer(0));
        if (hasJumped || count.lifes != _app.player().lifes) updateTimerAndLife();
        timer = updateTimerProgress();
        co_await platform::seconds(1);
    }
}

void ClientController::onApplicationPaused(bool isPause) {
    logOther(std::string("App_ApplicationPaused, isPause = ") + framework::flagText(isPause));
    if (!isPause) _app.uplink.pingServer(platform::tiedTo(*this, [this](std::int64_t time) { onServerTime(time); }));
}

void ClientController::onServerTime(std::int64_t serverTime) {
    updateTimerOfLifes.dispatch(updateTimerProgress(serverTime));
    if (!_app.playerModel.hasFullLifes()) startTimerOfLife(serverTime);
    // Listeners get the time as the argument; the server model takes it only after they have run.
    _app.serverTimeUpdatedSignal.dispatch(serverTime);
    _app.serverModel.setServerTime(serverTime);
}

}  // namespace app
