#pragma once

#include <utility>
#include <vector>

#include "app/models/Records.h"
#include "app/protocol/UserData.h"
#include "platform/data/OrderedMap.h"

namespace app {

struct AppModelScope;

// The player's five power-ups: owned, lent for a tutorial, unlocked. They are stored in his row. An operation signals
// or saves only where it says so; one that gives false has changed nothing.
class PowerUpModel {
public:
    using PowerUps = platform::OrderedMap<PowerUpType, PowerUp>;
    using ServerList = protocol::List<protocol::UserPowerUpData>;

    explicit PowerUpModel(AppModelScope& app);  // all are locked, and he has none

    PowerUps powerUps;

    int getPowerUpAmount(PowerUpType type) const { return powerUps.valueOr(type, {}).Amount; }
    int getPowerUpFreeAmount(PowerUpType type) const { return powerUps.valueOr(type, {}).FreeAmount; }
    int getPowerUpFullAmount(PowerUpType type) const;
    bool hasPowerUp(PowerUpType type) const { return getPowerUpFullAmount(type) != 0; }
    bool hasNoPowerUp(PowerUpType type) const { return !hasPowerUp(type); }
    PowerUpStatus getPowerUpStatus(PowerUpType type) const { return powerUps.valueOr(type, {}).Status; }
    bool isAllowedPowerUp(PowerUpType type) const;  // what is no power-up is never forbidden

    // The owned ones.
    bool addPowerUp(PowerUpType type, int diffAmount);
    bool addToPowerUp(PowerUpType type, int diffAmount);  // signals
    bool minusPowerUp(PowerUpType type, int diffAmount);
    bool spendPowerUp(PowerUpType type, int diffAmount);  // saves and signals
    void setPowerUpAmount(PowerUpType type, int amount);
    void setPowerUpStatus(PowerUpType type, PowerUpStatus status);  // saves and signals
    void resetPowerUps();                                           // likewise

    // The lent ones.
    bool addFreePowerUp(PowerUpType type, int diffAmount);
    bool addToFreePowerUp(PowerUpType type, int diffAmount);             // signals
    void addTemporaryPowerUp(VirtualResourceType type, int diffAmount);  // signals
    void addTemporaryPowerUp(const VirtualResource& resource) { addTemporaryPowerUp(resource.type, resource.count()); }
    bool minusFreePowerUp(PowerUpType type, int diffAmount);
    // They stay lent as well, and count twice until the reset: the tutorial's record tells the server how many are
    // left.
    bool transferFreeToPermanentPowerUp(PowerUpType type);
    void resetFreePowerUps();

    // The server's whole state: what it doesn't list is locked. Signals, and saves in one transaction.
    void setUserPowerUps(const ServerList& userPowerUpData);
    // Its amounts alone; an absent list changes nothing.
    void setPowerUpsLite(const ServerList& userPowerUpData) { setAmounts(userPowerUpData, false); }
    void setPowerUpsLiteWithSignal(const ServerList& userPowerUpData) { setAmounts(userPowerUpData, true); }

    void debugPowerUps() const;

private:
    using TypedItems = std::vector<std::pair<PowerUpType, protocol::UserPowerUpData>>;

    PowerUp& entry(PowerUpType type);  // made if there is none
    bool add(PowerUpType type, int PowerUp::* stock, int amount);
    bool take(PowerUpType type, int PowerUp::* stock, int amount);
    void setAmounts(const ServerList& userPowerUpData, bool signals);
    TypedItems known(const ServerList& userPowerUpData) const;

    AppModelScope& _app;
};

}  // namespace app
