#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "app/models/AppSignalScope.h"
#include "app/protocol/Responses.h"
#include "platform/scene/World.h"

namespace app {

// The daily bonuses as the player sees them. The server keeps one long schedule; this is its current week.
class DailyBonusModel {
public:
    static constexpr int daysInWeek = 7;

    DailyBonusModel(AppSignalScope& signals, const platform::World& world) : _signals(signals), _world(world) {}

    framework::DateTime lastModelUpdate{};  // when a reply was applied last; long ago before the first

    const std::optional<UserDailyBonus>& dailyBonus() const { return _currentDailyBonus; }  // to be claimed now
    bool hasDailyBonus() const { return _currentDailyBonus.has_value(); }
    bool hasDailyBonusToShow() const { return hasDailyBonus() && _currentDailyBonus->impressionsCount == 0; }

    const std::optional<DailyBonusSchedule>& currentSchedule() const { return _currentSchedule; }
    bool hasSchedule() const { return _currentSchedule.has_value(); }
    std::span<const DailyBonus> scheduledDailyBonuses() const;
    int currentDay() const { return _currentDay; }  // of the week, from 1; 0 without one
    const std::vector<UserDailyBonus>& receivedDailyBonuses() const { return _receivedDailyBonuses; }

    TimeSpan getNextDailyBonusTime() const;  // may be negative
    void updateTimer();                      // signals that time

    // Cuts a reply down to its week and takes it. Without a schedule the first changes nothing, the second resets.
    void apply(const protocol::DailyBonusesResponse& response);
    void apply(const protocol::ClaimDailyBonusResponse& response);
    void reset();

    static int getWeekNumber(int currentScheduleBonusNumber);  // from 1
    static int cutCurrentDay(int currentDay);                  // 8 is 1, 14 is 7

private:
    template <class Response>
    void applyWeek(const Response& response);

    AppSignalScope& _signals;
    const platform::World& _world;
    std::int64_t _nextDateDailyBonus = 0;  // Unix seconds
    int _currentDay = 0;
    std::optional<DailyBonusSchedule> _currentSchedule;
    std::optional<UserDailyBonus> _currentDailyBonus;
    std::vector<UserDailyBonus> _receivedDailyBonuses;
};

}  // namespace app
