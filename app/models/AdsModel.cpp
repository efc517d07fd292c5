/*
 * Keeps one availability record for each kind of rewarded video. The init methods turn the time of
 * the last video into the time of the next by adding that kind's cooldown, then hand over to the
 * matching update method. Each update method stores what noted returns, so storing and logging go
 * together.
 */
#include "app/models/AdsModel.h"

#include <chrono>

#include "app/models/Bounded.h"
#include "app/models/Lookup.h"
#include "framework/text/Format.h"

namespace app {

void AdsModel::initLivesAdsData(int status, std::int64_t lastTimestamp) {
    // The cooldown is read from the shared constants at this moment; a later change of them
    // doesn't move a time already stored.
    updateLivesAdsData(status, boundedSeconds(lastTimestamp) + _constants.vadsLifeCooldown);
}

void AdsModel::initMovesAdsData(int status, std::int64_t lastTimestamp) {
    updateMovesAdsData(status, boundedSeconds(lastTimestamp) + _constants.vadsMovesCooldown);
}

void AdsModel::initPowerUpAdsData(int status, PowerUpType powerUpType, std::int64_t lastTimestamp) {
    updatePowerUpAdsData(status, powerUpType, boundedSeconds(lastTimestamp) + _constants.vadsPowerUpCooldown);
}

void AdsModel::updateLivesAdsData(int status, std::int64_t availableTimestamp) {
    // Only the status falls back: with status -1 the old one stays, but the time is still
    // replaced.
    _lives = noted("UpdateLivesAdsData", status < 0 ? _lives.status : status, availableTimestamp);
}

void AdsModel::updateMovesAdsData(int status, std::int64_t availableTimestamp) {
    _moves = noted("UpdateMovesAdsData", status < 0 ? _moves.status : status, availableTimestamp);
}

void AdsModel::updatePowerUpAdsData(int status, PowerUpType powerUpType, std::int64_t availableTimestamp) {
    _powerUp = noted("UpdatePowerUpAdsData", status, availableTimestamp);
    _powerUpType = powerUpType;
}

AdsModel::Video AdsModel::noted(const char* operation, int status, std::int64_t availableTimestamp) {
    const framework::DateTime moment = momentOf(availableTimestamp);
    // floor rounds down to the start of the day, before 1970 as well, where a plain cast would
    // round towards zero.
    const std::chrono::year_month_day date(std::chrono::floor<std::chrono::days>(moment));
    logOther(framework::format("{0} - {1}-{2:00}-{3:00} {4}",
                               {operation, int(date.year()), unsigned(date.month()), unsigned(date.day()),
                                framework::DateTimeUtils::formatDateTimeToHHmmss(moment)}));
    return {status, boundedSeconds(availableTimestamp)};
}

}  // namespace app
