#include "app/models/PowerUpModel.h"

#include "app/models/AppModelScope.h"
#include "app/models/Bounded.h"
#include "app/models/DomainTypeConverter.h"
#include "app/models/Lookup.h"
#include "framework/text/Format.h"
#include "platform/data/Json.h"

namespace app {

namespace {

// A number without a name would make the stored row unreadable.
PowerUpStatus knownStatus(PowerUpStatus status) {
    return platform::nameOf(status).empty() ? PowerUpStatus::None : status;
}

}  // namespace

PowerUpModel::PowerUpModel(AppModelScope& app) : _app(app) {
    for (PowerUpType type : powerUpTypes) entry(type).Status = PowerUpStatus::Locked;
}

int PowerUpModel::getPowerUpFullAmount(PowerUpType type) const {
    return saturatedSum(getPowerUpAmount(type), getPowerUpFreeAmount(type));
}

bool PowerUpModel::isAllowedPowerUp(PowerUpType type) const {
    const PowerUp* powerUp = powerUps.find(type);
    return !powerUp || powerUp->IsAllowed();
}

bool PowerUpModel::addPowerUp(PowerUpType type, int diffAmount) { return add(type, &PowerUp::Amount, diffAmount); }

bool PowerUpModel::addToPowerUp(PowerUpType type, int diffAmount) {
    if (!addPowerUp(type, diffAmount)) return false;
    _app.playerPowerupChangedSignal.dispatch(type, getPowerUpFullAmount(type));
    return true;
}

bool PowerUpModel::minusPowerUp(PowerUpType type, int diffAmount) { return take(type, &PowerUp::Amount, diffAmount); }

bool PowerUpModel::spendPowerUp(PowerUpType type, int diffAmount) {
    if (!minusPowerUp(type, diffAmount)) return false;
    _app.storageService.savePlayer();
    _app.playerPowerupChangedSignal.dispatch(type, getPowerUpFullAmount(type));
    return true;
}

void PowerUpModel::setPowerUpAmount(PowerUpType type, int amount) { entry(type).Amount = amount; }

void PowerUpModel::setPowerUpStatus(PowerUpType type, PowerUpStatus status) {
    entry(type).Status = knownStatus(status);
    _app.storageService.savePlayer();
    _app.playerPowerupAllowedSignal.dispatch(type, isAllowedPowerUp(type));
}

void PowerUpModel::resetPowerUps() { setUserPowerUps(std::nullopt); }

bool PowerUpModel::addFreePowerUp(PowerUpType type, int diffAmount) {
    return add(type, &PowerUp::FreeAmount, diffAmount);
}

bool PowerUpModel::addToFreePowerUp(PowerUpType type, int diffAmount) {
    if (!addFreePowerUp(type, diffAmount)) return false;
    _app.playerFreePowerupChangedSignal.dispatch(type, getPowerUpAmount(type), getPowerUpFreeAmount(type));
    return true;
}

void PowerUpModel::addTemporaryPowerUp(VirtualResourceType type, int diffAmount) {
    const PowerUpType powerUp = DomainTypeConverter::getPowerUpType(type);
    if (powerUp != PowerUpType::None) addToFreePowerUp(powerUp, diffAmount);
}

bool PowerUpModel::minusFreePowerUp(PowerUpType type, int diffAmount) {
    return take(type, &PowerUp::FreeAmount, diffAmount);
}

bool PowerUpModel::transferFreeToPermanentPowerUp(PowerUpType type) {
    return addPowerUp(type, getPowerUpFreeAmount(type));
}

void PowerUpModel::resetFreePowerUps() {
    for (auto& [type, powerUp] : powerUps) powerUp.FreeAmount = 0;
}

void PowerUpModel::setUserPowerUps(const ServerList& userPowerUpData) {
    _app.sqlGameService.transaction([&] {
        for (const auto& [type, before] : PowerUps(powerUps)) {  // a copy: listeners may add to the table
            setPowerUpStatus(type, PowerUpStatus::Locked);
            setPowerUpAmount(type, 0);
        }
        for (const auto& [type, item] : known(userPowerUpData)) {
            setPowerUpAmount(type, item.count);
            setPowerUpStatus(type, PowerUpStatus(item.status));
        }
        _app.storageService.savePlayer();
    });
    for (const auto& [type, powerUp] : PowerUps(powerUps))
        _app.playerPowerupChangedSignal.dispatch(type, getPowerUpFullAmount(type));
}

void PowerUpModel::setAmounts(const ServerList& userPowerUpData, bool signals) {
    if (!userPowerUpData) return;
    for (auto& [type, powerUp] : powerUps) powerUp.Amount = 0;
    for (const auto& [type, item] : known(userPowerUpData)) {
        setPowerUpAmount(type, item.count);
        if (signals) _app.playerPowerupChangedSignal.dispatch(type, item.count);
    }
}

void PowerUpModel::debugPowerUps() const {
    logOther("DebugPowerUps, _powerUps = " + platform::toJson(powerUps));
    for (const auto& [type, powerUp] : powerUps)
        logOther(framework::format(
            "Type = {0}, Count = {1}, Status = {2}, Free = {3}",
            {platform::nameOf(type), powerUp.Amount, platform::nameOf(powerUp.Status), powerUp.FreeAmount}));
}

PowerUp& PowerUpModel::entry(PowerUpType type) {
    PowerUp& powerUp = powerUps[type];
    powerUp.Type = type;
    return powerUp;
}

bool PowerUpModel::add(PowerUpType type, int PowerUp::* stock, int amount) {
    PowerUp* powerUp = powerUps.find(type);
    if (powerUp) powerUp->*stock = saturatedSum(powerUp->*stock, amount);
    return powerUp != nullptr;
}

bool PowerUpModel::take(PowerUpType type, int PowerUp::* stock, int amount) {
    PowerUp* powerUp = powerUps.find(type);
    if (!powerUp || powerUp->*stock < amount) return false;
    powerUp->*stock = saturated(std::int64_t(powerUp->*stock) - amount);
    return true;
}

PowerUpModel::TypedItems PowerUpModel::known(const ServerList& userPowerUpData) const {
    TypedItems items;
    if (!userPowerUpData) return items;
    for (const protocol::UserPowerUpData& item : *userPowerUpData) {
        const PowerUpType type = DomainTypeConverter::getPowerUpTypeById(_app.constantsData, item.powerup_id);
        if (type == PowerUpType::None)
            logSkipped("an unknown power-up", item.powerup_id);
        else
            items.emplace_back(type, item);
    }
    return items;
}

}  // namespace app
