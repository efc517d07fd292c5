#pragma once

#include <array>
#include <cstdint>

#include "app/models/AppSignalScope.h"

namespace app {

struct AppModelScope;
class LocalNotificationsService;

// The lives as a timeline: the player keeps one moment, at which all are back, and the clock tells the rest.
// It signals nothing; screens and commands go through `ClientController`.
//
// Moments are local milliseconds: counted from the year 1 on the clock on the player's wall, so they move with it.
// `timeFromServer` is in Unix seconds, and 0 means that the local clock is in charge.
class TimeLifeController {
public:
    struct Count {
        int lifes;
        TimeSpan toNextLife;  // 0 with all lives
    };

    TimeLifeController(AppModelScope& app, LocalNotificationsService& notifications)
        : _app(app), _notifications(notifications) {}

    void updateTimeline();  // from the constants

    std::int64_t getCurrentTime() const;
    static std::int64_t getLongTime(std::int64_t seconds);                 // as milliseconds
    static std::int64_t unixTimeStampConvert(std::int64_t unixTimeStamp);  // as local milliseconds
    static framework::LocalDateTime unixTimeStampToDateTime(std::int64_t unixTimeStamp);
    framework::LocalDateTime getTimeTarget() const;  // when all lives are back

    // Milliseconds until all lives are back; may be negative. A server time moves the local moment to match, and saves.
    std::int64_t getTimer(std::int64_t timeFromServer);
    Count getAmountLifesByTime(std::int64_t timer) const;
    // Both give the time to the next life.
    TimeSpan updateTimeProgress(std::int64_t timeFromServer);
    TimeSpan updateTimeProgressAndLifes(std::int64_t timeFromServer);

    // False when there is no room, or no life. Adding begins the missing lives anew: the one on its way is dropped.
    bool addLifes(int numberLifes);
    bool removeLifes(int numberLifes, std::int64_t timeFromServer);
    // Of one life. Here the added life is the one that was on its way.
    bool addLife(std::int64_t timeFromServer);
    bool removeLife(std::int64_t timeFromServer);

    // The server's count, and since when the next life is on its way.
    void updateLifesByTimeServer(std::int64_t timeFromServer, std::int64_t timeLastRestoredLives, int numberLifes);
    std::int64_t getPointEndServerTimer(int numberLifes, std::int64_t timeLastRestoreLives) const;

    void setLifeRestoreNotifications();
    void checkAndCancleLifesRestoredNotifications();

private:
    std::int64_t timeBetween(int fromLifes, int toLifes) const;

    AppModelScope& _app;
    LocalNotificationsService& _notifications;
    std::array<std::int64_t, Player::defaultLifesCount> _timeForLifes{};  // slot k: from k lives to k + 1
};

}  // namespace app
