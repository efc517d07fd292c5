#pragma once

#include <cstdint>

#include "app/models/AppTypes.h"
#include "app/protocol/ConstantsData.h"

namespace app {

// Whether the server allows each kind of rewarded video, and from when. Times are the server's Unix seconds.
class AdsModel {
public:
    explicit AdsModel(const protocol::ConstantsData& constants) : _constants(constants) {}

    bool isLifesAdsAvailable() const { return _lives.status == _constants.vadsStatusAvailable; }
    bool isMovesAdsAvailable() const { return _moves.status == _constants.vadsStatusAvailable; }
    bool isPowerUpAdsAvailable() const { return _powerUp.status == _constants.vadsStatusAvailable; }
    std::int64_t lifeAdsAvailableTime() const { return _lives.availableTimestamp; }
    std::int64_t movesAdsAvailableTime() const { return _moves.availableTimestamp; }
    std::int64_t powerUpAdsAvailableTime() const { return _powerUp.availableTimestamp; }
    PowerUpType availablePowerUp() const { return _powerUpType; }

    // From the time of the last video, to which the cooldown is added.
    void initLivesAdsData(int status, std::int64_t lastTimestamp);
    void initMovesAdsData(int status, std::int64_t lastTimestamp);
    void initPowerUpAdsData(int status, PowerUpType powerUpType, std::int64_t lastTimestamp);

    // A status below 0 keeps the old one, except for the power-up: nothing is known of that until it is asked for.
    void updateLivesAdsData(int status, std::int64_t availableTimestamp);
    void updateMovesAdsData(int status, std::int64_t availableTimestamp);
    void updatePowerUpAdsData(int status, PowerUpType powerUpType, std::int64_t availableTimestamp);

private:
    struct Video {
        int status = 0;
        std::int64_t availableTimestamp = 0;
    };
    static Video noted(const char* operation, int status, std::int64_t availableTimestamp);

    const protocol::ConstantsData& _constants;
    Video _lives, _moves, _powerUp;
    PowerUpType _powerUpType = PowerUpType::None;
};

}  // namespace app
