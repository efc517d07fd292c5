#include "app/models/DailyBonusModel.h"

#include <algorithm>
#include <chrono>

#include "app/models/Bounded.h"
#include "app/models/DomainTypeConverter.h"
#include "app/models/Lookup.h"

namespace app {

using framework::DateTimeUtils::getCurrentDateTime;

namespace {

// The items from one index up to another, as far as there are any.
template <class Item>
std::span<const Item> slice(const std::vector<Item>& items, std::int64_t from, std::int64_t to) {
    auto at = [&](std::int64_t index) { return items.begin() + std::clamp<std::int64_t>(index, 0, std::ssize(items)); };
    return {at(from), at(std::max(from, to))};
}

DailyBonus dailyBonusOf(int id, const protocol::DailyBonusData& data) {
    DailyBonus bonus{.id = id,
                     .staticId = data.id,
                     .number = data.number,
                     .type = DailyBonusType(data.type),
                     .bundleId = data.bundle.id,
                     .bundleName = data.bundle.name,
                     .bundleContentCount = data.bundle.content_count};
    for (const protocol::BundleContentData& item : data.bundle.bundle_content)
        bonus.bundleContent.push_back({item.id, item.static_bundle_id,
                                       DomainTypeConverter::convertServerToClientResource(item.resource_type),
                                       item.count});
    return bonus;
}

std::optional<UserDailyBonus> userDailyBonusOf(const protocol::UserDailyBonusData& data) {
    if (platform::same(data.daily_bonus, {})) {
        logSkipped("a daily bonus without its day", data.id);
        return std::nullopt;
    }
    return UserDailyBonus{.id = data.id,
                          .userId = data.user_id,
                          .status = UserDailyBonusStatus(data.status),
                          .createdAt = data.created_at,
                          .impressionsCount = data.impressions_count,
                          .dailyBonus = dailyBonusOf(data.id, data.daily_bonus)};
}

DailyBonusSchedule weekOf(const protocol::DailyBonusScheduleData& data, std::int64_t firstDay) {
    DailyBonusSchedule schedule{data.id, data.name, data.status, data.schedule_order};
    for (const auto& day : slice(data.daily_bonuses, firstDay, firstDay + DailyBonusModel::daysInWeek))
        schedule.dailyBonuses.push_back(dailyBonusOf(data.id, day));
    return schedule;
}

}  // namespace

std::span<const DailyBonus> DailyBonusModel::scheduledDailyBonuses() const {
    if (!_currentSchedule) return {};
    return _currentSchedule->dailyBonuses;
}

TimeSpan DailyBonusModel::getNextDailyBonusTime() const {
    using std::chrono::days;
    const framework::DateTime now = getCurrentDateTime(_world);
    TimeSpan left = momentOf(_nextDateDailyBonus) - now;
    if (!_receivedDailyBonuses.empty()) {
        // A bonus that was received in the future shows by how many days the device's clock lags.
        const TimeSpan lag = momentOf(_receivedDailyBonuses.back().createdAt) - now;
        if (lag > TimeSpan::zero()) left -= std::chrono::floor<days>(lag) + days(1);
    }
    return left;
}

void DailyBonusModel::updateTimer() { _signals.dailyBonusTimerTickedSignal.dispatch(getNextDailyBonusTime()); }

void DailyBonusModel::apply(const protocol::DailyBonusesResponse& response) {
    if (response.current_schedule) applyWeek(response);
}

void DailyBonusModel::apply(const protocol::ClaimDailyBonusResponse& response) {
    if (response.current_schedule)
        applyWeek(response);
    else
        reset();
}

template <class Response>
void DailyBonusModel::applyWeek(const Response& response) {
    const int day = response.current_schedule_bonus_number;
    const int week = getWeekNumber(day);
    const std::int64_t firstDay = (std::int64_t(week) - 1) * daysInWeek;

    reset();
    lastModelUpdate = getCurrentDateTime(_world);
    _nextDateDailyBonus = response.next_date_daily_bonus;
    _currentDay = week < 2 ? std::max(day, 0) : cutCurrentDay(day);
    _currentSchedule = weekOf(*response.current_schedule, firstDay);
    if (response.available_daily_bonus) _currentDailyBonus = userDailyBonusOf(*response.available_daily_bonus);
    if (const auto& received = response.received_current_schedule_bonuses)
        for (const auto& data : slice(*received, firstDay, std::ssize(*received)))
            if (auto bonus = userDailyBonusOf(data)) _receivedDailyBonuses.push_back(std::move(*bonus));
}

void DailyBonusModel::reset() {
    _nextDateDailyBonus = 0;
    _currentDay = 0;
    _currentSchedule.reset();
    _currentDailyBonus.reset();
    _receivedDailyBonuses.clear();
}

int DailyBonusModel::getWeekNumber(int currentScheduleBonusNumber) {
    const bool endsAWeek = currentScheduleBonusNumber != 0 && currentScheduleBonusNumber % daysInWeek == 0;
    return currentScheduleBonusNumber / daysInWeek + (endsAWeek ? 0 : 1);
}

int DailyBonusModel::cutCurrentDay(int currentDay) {
    return currentDay % daysInWeek == 0 ? daysInWeek : currentDay % daysInWeek;
}

}  // namespace app
