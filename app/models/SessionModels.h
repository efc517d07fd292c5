#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/models/AppSettings.h"
#include "app/models/AppSignalScope.h"
#include "app/models/Records.h"
#include "engine/model/Target.h"
#include "platform/scene/World.h"

// The small models of one run of the game. None of them is stored.
namespace app {

struct AppModel {
    const AppSettings settings;

    std::string getClientFullVersion() const { return settings.getClientFullVersion(); }
};

// `ConnectionService` writes it.
struct ConnectionModel {
    bool isConnected = false;
    bool lastConnected = false;  // at the check before
    ConnectionModeType connectionMode = ConnectionModeType::Online;
};

// The server's clock: its last word, and the time that has passed on the device since.
class ServerModel {
public:
    explicit ServerModel(const platform::World& world) : _world(world) {}

    void setServerTime(std::int64_t time);  // Unix seconds; 0 and less say nothing
    // Before the first word it counts from the year 1, so that nothing seems to lie ahead.
    std::int64_t getServerTime() const;

private:
    const platform::World& _world;
    std::int64_t _serverTime = 0;
    std::int64_t _lastServerTimeUpdate = 0;  // local milliseconds
};

// Milliseconds since the year 1 on the clock on the player's wall: what lives and friends' cooldowns are counted in.
std::int64_t localMilliseconds(framework::DateTime moment);
inline constexpr std::chrono::local_days yearOne(std::chrono::year(1) / 1 / 1);

// The line of the loading popup.
class LoadingStatusModel {
public:
    explicit LoadingStatusModel(AppSignalScope& signals) : _signals(signals) {}

    LoadingStatusType currentLoadingStatus() const { return _currentLoadingStatus; }
    void changeLoadingStatus(LoadingStatusType loadingStatus);

private:
    AppSignalScope& _signals;
    LoadingStatusType _currentLoadingStatus = LoadingStatusType::None;
};

// What stands behind the levels of each location.
class EnvironmentModel {
public:
    explicit EnvironmentModel(platform::Rng& random) : _random(random) {}

    std::vector<InGameEnvironment> inGameEnvironments;

    void setup();
    const InGameEnvironment* getInGameEnvironmentByNumber(int number) const;  // by the location's
    const InGameEnvironment* getInGameEnvironmentRandom() const;

private:
    platform::Rng& _random;
};

// The tips of the start window, by the keys of their texts.
class TipsModel {
public:
    struct Tip {
        std::string key;
    };

    explicit TipsModel(platform::Rng& random) : _random(random) {}

    std::vector<Tip> tips;

    void setup();
    const Tip* getRandomTip(bool notLast);  // absent before `setup`

private:
    platform::Rng& _random;
    std::string _lastTip;
};

// When the player is asked to rate the game.
class RateUsModel {
public:
    explicit RateUsModel(const platform::World& world) : _world(world) {}

    bool isRateUsRequired = false;
    std::vector<int> rateUsLevels;  // after these levels, and after all beyond the last of them

    void setup() { rateUsLevels = {9, 12, 17}; }
    bool hasRateUsLevel(int levelNumber) const;
    int lastRateUsLevelNumber() const;

    // The timestamp is that of the last asking, in Unix milliseconds.
    bool checkRateUsShowingDate(std::int64_t rateUsTimestamp) const;
    bool checkRateUs(int levelNumber, const LevelResult* levelResult, RateUsChoice rateUsChoice,
                     std::int64_t rateUsTimestamp) const;

private:
    const platform::World& _world;
};

// The level that is loaded or played. It is never cleared: each level overwrites what it uses.
struct InGameModel {
    int levelNumber = 0;
    std::optional<engine::Target> levelTarget;  // as it was loaded
    // The target as it stands now. The level's window sets this and drops it: a copy would be stale after one move.
    std::function<engine::Target()> currentTarget;
    std::shared_ptr<LevelResult> levelResult;
    int remainingMoves = 0;
    int playerScore = 0;
    bool wasTutorial = false;
    float loadLevelStartedTime = 0;  // seconds since the start
    float loadLevelFinishedTime = 0;
    std::vector<std::vector<engine::TypePower>> selectedBoosters;  // for each, the powers that it may be placed as

    float levelLoadingTime() const { return loadLevelFinishedTime - loadLevelStartedTime; }
    bool hasSelectedBoosters() const { return !selectedBoosters.empty(); }
};

}  // namespace app
