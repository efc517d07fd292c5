/*
 * Works out lives from the time that is left until all are back, and moves that moment when lives
 * are gained or lost. The player holds two such moments, a local one and the server's; `getTimer`
 * brings the local one into line whenever a server time is given. `getAmountLifesByTime` turns
 * time into lives and `timeBetween` turns lives into time, both over the same slots, so
 * `updateTimeline` must have filled these first.
 */
#include "app/core/TimeLifeController.h"

#include <algorithm>
#include <chrono>
#include <numeric>

#include "app/core/LocalNotificationsService.h"
#include "app/models/AppModelScope.h"
#include "app/models/Bounded.h"

namespace app {

namespace {

constexpr int allLifes = Player::defaultLifesCount;

// Clamps in 64 bits before narrowing, so an extreme count can't wrap round.
int withinRange(std::int64_t lifes) { return int(std::clamp<std::int64_t>(lifes, 0, allLifes)); }

}  // namespace

void TimeLifeController::updateTimeline() {
    const protocol::ConstantsData& constants = _app.constantsData;
    // The order is the index: slot 0 takes the player from no lives to one.
    _timeForLifes = {getLongTime(constants.live1RegenerationTimer), getLongTime(constants.live2RegenerationTimer),
                     getLongTime(constants.live3RegenerationTimer), getLongTime(constants.live4RegenerationTimer),
                     getLongTime(constants.live5RegenerationTimer)};
}

std::int64_t TimeLifeController::getCurrentTime() const {
    return localMilliseconds(framework::DateTimeUtils::getCurrentDateTime(_app.world));
}

std::int64_t TimeLifeController::getLongTime(std::int64_t seconds) { return boundedSeconds(seconds) * 1000; }

std::int64_t TimeLifeController::unixTimeStampConvert(std::int64_t unixTimeStamp) {
    return localMilliseconds(momentOf(unixTimeStamp));
}

framework::LocalDateTime TimeLifeController::unixTimeStampToDateTime(std::int64_t unixTimeStamp) {
    return framework::DateTimeUtils::toLocal(momentOf(unixTimeStamp));
}

framework::LocalDateTime TimeLifeController::getTimeTarget() const {
    return yearOne + TimeSpan(_app.player().timeToFullLifes);
}

std::int64_t TimeLifeController::getTimer(std::int64_t timeFromServer) {
    Player& player = _app.player();
    if (timeFromServer == 0) return player.timeToFullLifes - getCurrentTime();

    // Both terms come from the server's clock, so a wrong local clock doesn't change the
    // difference. It is then laid onto local time. A moment already past becomes "now" locally,
    // though the negative value is still returned.
    const std::int64_t left = player.timeToFullLifesServer - unixTimeStampConvert(timeFromServer);
    player.timeToFullLifes = getCurrentTime() + std::max<std::int64_t>(left, 0);
    _app.storageService.savePlayer();
    return left;
}

// Walks back from the last slot, since the last life is the furthest off. With five slots of 30
// minutes and 70 minutes left, slots 4 and 3 take 60, and 10 fit in slot 2: two lives, and 10
// minutes to the third.
TimeLifeController::Count TimeLifeController::getAmountLifesByTime(std::int64_t timer) const {
    if (timer <= 0) return {allLifes, {}};
    for (int lifes = allLifes - 1; lifes >= 0; --lifes) {
        // A slot that is left whole is this life's: so it stands at the very moment of a loss.
        if (timer <= _timeForLifes[lifes]) return {lifes, TimeSpan(timer)};
        timer -= _timeForLifes[lifes];
    }
    return {0, TimeSpan(timer)};
}

TimeSpan TimeLifeController::updateTimeProgress(std::int64_t timeFromServer) {
    return getAmountLifesByTime(getTimer(timeFromServer)).toNextLife;
}

TimeSpan TimeLifeController::updateTimeProgressAndLifes(std::int64_t timeFromServer) {
    const Count count = getAmountLifesByTime(getTimer(timeFromServer));
    _app.player().lifes = count.lifes;
    return count.toNextLife;
}

bool TimeLifeController::addLifes(int numberLifes) {
    if (!_app.playerModel.addLifes(numberLifes)) return false;
    Player& player = _app.player();
    // Counted from now with the new number of lives, so progress towards the next life is given
    // up. With all lives back the sum is 0 and both moments are now.
    player.timeToFullLifes = player.timeToFullLifesServer = getPointEndServerTimer(player.lifes, getCurrentTime());
    checkAndCancleLifesRestoredNotifications();
    return true;
}

bool TimeLifeController::removeLifes(int numberLifes, std::int64_t timeFromServer) {
    Player& player = _app.player();
    if (player.lifes <= 0) return false;
    const int before = player.lifes;
    player.lifes = withinRange(std::int64_t(before) - numberLifes);

    // Only lives really lost lengthen the wait: asking for 3 when 2 are left adds slots 0 and 1.
    const std::int64_t longer = timeBetween(player.lifes, before);
    // With full lives the moment may lie long in the past; starting from it would make the new
    // wait too short or already over.
    player.timeToFullLifes = std::max(player.timeToFullLifes, getCurrentTime()) + longer;
    if (timeFromServer != 0)
        player.timeToFullLifesServer =
            std::max(player.timeToFullLifesServer, unixTimeStampConvert(timeFromServer)) + longer;
    setLifeRestoreNotifications();
    return true;
}

bool TimeLifeController::addLife(std::int64_t timeFromServer) {
    if (!_app.playerModel.addLife()) return false;
    // Taken before either moment is moved, as `getTimer` rewrites the local one when it has a
    // server time. With 30-minute slots, 70 minutes left and 10 to the next life, 60 remain:
    // exactly two slots, so one life more.
    const std::int64_t saved = updateTimeProgress(timeFromServer).count();
    auto bringForward = [&](std::int64_t& moment) { moment = std::max<std::int64_t>(moment - saved, 0); };
    bringForward(_app.player().timeToFullLifes);
    if (timeFromServer != 0) bringForward(_app.player().timeToFullLifesServer);
    checkAndCancleLifesRestoredNotifications();
    return true;
}

bool TimeLifeController::removeLife(std::int64_t timeFromServer) { return removeLifes(1, timeFromServer); }

void TimeLifeController::updateLifesByTimeServer(std::int64_t timeFromServer, std::int64_t timeLastRestoredLives,
                                                 int numberLifes) {
    Player& player = _app.player();
    player.lifes = withinRange(numberLifes);
    // Must precede the update below, which reads this moment and then replaces the count. Two
    // lives since T, with five 30-minute slots, end at T + 90; at T + 35 there are 55 minutes
    // left, hence three lives.
    player.timeToFullLifesServer = getPointEndServerTimer(player.lifes, unixTimeStampConvert(timeLastRestoredLives));
    updateTimeProgressAndLifes(timeFromServer);
    checkAndCancleLifesRestoredNotifications();
}

std::int64_t TimeLifeController::getPointEndServerTimer(int numberLifes, std::int64_t timeLastRestoreLives) const {
    return timeLastRestoreLives + timeBetween(numberLifes, allLifes);
}

void TimeLifeController::setLifeRestoreNotifications() {
    // Passing 0 reads the local moment without moving or saving it.
    const std::int64_t toAllLifes = getTimer(0);
    _notifications.setLifesRestoredNotifications(getAmountLifesByTime(toAllLifes).toNextLife, TimeSpan(toAllLifes));
}

void TimeLifeController::checkAndCancleLifesRestoredNotifications() {
    const int missing = _app.playerModel.getLifesToRefill();
    if (missing <= 1) _notifications.cancelLifeRestoredNotification();  // the next life is the last
    if (missing <= 0) _notifications.cancelAllLifesRestoredNotification();
}

std::int64_t TimeLifeController::timeBetween(int fromLifes, int toLifes) const {
    // `from` is capped by `to`, so a reversed range sums to 0 instead of running past the end.
    // From 2 to 4 lives it adds slots 2 and 3.
    const int to = withinRange(toLifes), from = std::min(withinRange(fromLifes), to);
    return std::accumulate(_timeForLifes.begin() + from, _timeForLifes.begin() + to, std::int64_t(0));
}

}  // namespace app
