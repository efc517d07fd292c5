#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "app/models/AppSignalScope.h"
#include "app/protocol/StaticData.h"
#include "engine/config/LevelConfig.h"
#include "engine/model/Target.h"
#include "platform/scene/Component.h"

namespace app {

struct AppContextInject;

// The local side of the game as the screens use it: the start, the packaged levels, and the lives with their timer.
// `timeFromServer` is in Unix seconds; without it the local clock is in charge.
class ClientController : public platform::Tracked {
public:
    static constexpr std::string_view pathStaticData = "static_data.json";

    explicit ClientController(AppContextInject& app) : _app(app) {}

    Signal<TimeSpan> updateTimerOfLifes;  // the time to the next life, every second while one is missing

    void initialize();
    void release();

    // Opens the database and takes the stored static data and player. False when the database can't be opened: the
    // log says why, and the program ends with status 1 after this frame.
    bool initializeLocalData();
    std::optional<protocol::StaticData> loadLocalStaticConfig() const;  // absent also when it can't be read
    bool saveLocalStaticConfig(std::string_view config) const;          // false when the disk refuses

    std::optional<engine::Target> getTarget(int numberLevel) const;
    std::optional<engine::LevelConfig> getLevel(int numberLevel, int numberSeed) const;

    // In the player's own program. Without an address the log says that this build has no `what`.
    void openPage(std::string_view what, const std::string& url) const;
    void redirectToAppStore() const { openPage("store page", getRedirectToAppStoreUrl()); }
    const std::string& getRedirectToAppStoreUrl() const;

    // The life that is held for the level being played, and is lost if the game stops meanwhile.
    bool isTakeLife() const;
    bool takeLife(bool value);  // false when it was so already; doesn't save

    // These save, and signal the new number.
    bool hasLifes(std::int64_t timeFromServer = 0);  // after a recount
    void addLife(std::int64_t timeFromServer = 0) { addLifes(1, timeFromServer); }
    void addLifes(int numberLifes, std::int64_t timeFromServer = 0);
    void refillLifes(std::int64_t timeFromServer = 0);
    void removeLife(std::int64_t timeFromServer = 0) { removeLifes(1, timeFromServer); }
    void removeLifes(int numberLifes, std::int64_t timeFromServer = 0);

    // Both give the time to the next life. The first also recounts the lives and saves.
    TimeSpan updateTimerAndLife(std::int64_t timeFromServer = 0);
    TimeSpan updateTimerProgress(std::int64_t timeFromServer = 0);

    void startTimerOfLife(std::int64_t timeFromServer = 0);  // in place of the one that runs
    void stopTimerOfLife();

private:
    platform::Routine timerOfLife(TimeSpan timer);
    void onApplicationPaused(bool isPause);
    void onServerTime(std::int64_t serverTime);

    AppContextInject& _app;
    platform::Handle<platform::Running> _timer;
    platform::Connection _pauses;
    int _lastSeconds = 0;  // that the timer showed at its step before
};

}  // namespace app
