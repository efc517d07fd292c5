/*
 * Copies the player between memory and his database row, and keeps the settings row. Saving and
 * loading walk the same list of columns in opposite directions, and the values that need a
 * conversion are handled beside it. The constants data must be there before a player is saved or
 * loaded, since the rating choice is translated with it.
 */
#include "app/models/StorageService.h"

#include <algorithm>

#include "app/models/AppModelScope.h"
#include "app/models/Bounded.h"
#include "app/models/DomainTypeConverter.h"
#include "platform/data/Json.h"
#include "platform/scene/Log.h"

namespace app {

namespace {

// Each column beside the field that it holds as it is: one list for saving and for loading.
template <class Copy>
void forEachColumn(SqlPlayer& row, Player& player, Copy copy) {
    // A new plain column needs a line here, or it is neither saved nor loaded. `RateUsChoice` and
    // `PowerUps` are missing because their callers convert them.
    copy(row.UserId, player.userId);
    copy(row.LocalId, player.localId);
    copy(row.SocialId, player.socialId);
    copy(row.Name, player.name);
    copy(row.CountryCode, player.countryCode);
    copy(row.Coins, player.coins);
    copy(row.Lives, player.lifes);
    copy(row.SocialLevel, player.socialLevel);
    copy(row.SocialPoints, player.socialPoints);
    copy(row.LastUnlockedLevel, player.lastUnlockedLevel);
    copy(row.TimeToFullLifes, player.timeToFullLifes);
    copy(row.TimeToFullLifesServer, player.timeToFullLifesServer);
    copy(row.HasHookLife, player.hasHookLife);
    copy(row.IsFreeCoinsShowed, player.isFreeCoinsShowed);
    copy(row.RateUsTimestamp, player.rateUsTimestamp);
    copy(row.InAppsCount, player.inAppsCount);
    copy(row.Age, player.age);
    copy(row.GdprStatus, player.gdprStatus);
    copy(row.LastLevel, player.lastLevel);
    copy(row.IsHardTutorialCompleted, player.isHardTutorialCompleted);
    copy(row.DailyBonusOffsetTime, player.dailyBonusOffsetTime);
    copy(row.AnnouncedWin, player.announcedWin);
}

// Runs after loading, so that the rest of the game can count on these ranges. Stored lives of -3
// become 0, and a last unlocked level of 0 becomes 1.
void bringIntoRange(Player& player) {
    player.lifes = std::clamp(player.lifes, 0, Player::defaultLifesCount);
    player.lastUnlockedLevel = std::max(player.lastUnlockedLevel, 1);
    player.timeToFullLifes = boundedMilliseconds(player.timeToFullLifes);
    player.timeToFullLifesServer = boundedMilliseconds(player.timeToFullLifesServer);
}

}  // namespace

void StorageService::savePlayer() {
    Player& player = _app.player();
    // The new id goes into the player and not just into the row, so the next save keeps it.
    if (player.localId.empty()) player.localId = getLocalId();

    SqlPlayer row;
    forEachColumn(row, player, [](auto& column, const auto& field) { column = field; });
    row.RateUsChoice = DomainTypeConverter::getRateUsChoiceCode(_app.constantsData, player.rateUsChoice);
    row.PowerUps = platform::toJson(_app.powerUpModel.powerUps);
    _app.sqlGameService.updatePlayer(row);
}

bool StorageService::loadPlayer() {
    std::optional<SqlPlayer> row = _app.sqlGameService.getPlayer();
    if (!row) return false;

    Player& player = _app.player();
    forEachColumn(*row, player, [](const auto& column, auto& field) { field = column; });
    player.rateUsChoice = DomainTypeConverter::getRateUsChoiceType(_app.constantsData, row->RateUsChoice);
    bringIntoRange(player);
    // An empty column leaves the power-ups in memory as they are.
    if (!row->PowerUps.empty()) loadPowerUps(row->PowerUps);
    return true;
}

void StorageService::loadPowerUps(const std::string& json) {
    try {
        auto stored = platform::fromJson<PowerUpModel::PowerUps>(json, {.source = "SqlPlayer.PowerUps"});
        // An empty table does not replace the present one. The reset below runs in both cases, but
        // not when the text can't be read: then the power-ups stay untouched and `loadPlayer`
        // still returns true.
        if (!stored.empty()) _app.powerUpModel.powerUps = std::move(stored);
        _app.powerUpModel.resetFreePowerUps();
    } catch (const platform::DataError& error) {
        platform::log(platform::LogLevel::Error, error.what());  // the next login brings them back
    }
}

std::string StorageService::getLocalId() {
    std::string uuid = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";  // version 4
    for (char& digit : uuid) {
        // The fixed 4 and the dashes stay. A hex digit written here is never a `y`, so the next
        // line can't replace it again.
        if (digit == 'x') digit = "0123456789abcdef"[_app.random.below(16)];
        // The standard's variant allows just these four digits in this place.
        if (digit == 'y') digit = "89ab"[_app.random.below(4)];
    }
    return uuid;
}

SqlSettings StorageService::getSettings() {
    if (const auto stored = _app.sqlGameService.getSettings()) return *stored;
    // Stores the same default row that is returned, so a later call finds it.
    _app.sqlGameService.updateSettings({});
    return {};
}

template <class Value>
void StorageService::saveSetting(Value SqlSettings::* column, Value value) {
    // The whole row is read and written back, so that the other settings keep their values.
    SqlSettings settings = getSettings();
    settings.*column = value;
    _app.sqlGameService.updateSettings(settings);
}

void StorageService::saveSfxSettings(bool isEnabled) { saveSetting(&SqlSettings::IsSfxEnabled, isEnabled); }
void StorageService::saveMusicSettings(bool isEnabled) { saveSetting(&SqlSettings::IsMusicEnabled, isEnabled); }
void StorageService::saveCameraSizeSettings(float size) { saveSetting(&SqlSettings::CameraSize, size); }

}  // namespace app
