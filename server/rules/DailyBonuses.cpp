#include "server/rules/DailyBonuses.h"

#include <ctime>

#include "server/rules/Belongings.h"
#include "server/rules/Tutorials.h"

namespace server {
namespace {

constexpr std::int64_t secondsInDay = 24 * 60 * 60;
constexpr std::int32_t mostOffsetDays = 31;

// As on the wire.
enum BonusType : std::int32_t { Normal = 1, Special };
enum BonusStatus : std::int32_t { Available = 1, Accepted };

std::int64_t zoneOffset(std::time_t time) {
    std::tm local{};
    return localtime_r(&time, &local) ? local.tm_gmtoff : 0;
}

std::int64_t localDay(std::int64_t time) { return (time + zoneOffset(time)) / secondsInDay; }

std::int64_t nextMidnight(std::int64_t now) {
    const std::int64_t local = (localDay(now) + 1) * secondsInDay;
    const std::int64_t byThisOffset = local - zoneOffset(now);
    const std::int64_t midnight = local - zoneOffset(byThisOffset);  // summer time may begin or end before it
    // Where it begins at midnight there is none, and the day begins with the leap.
    return localDay(midnight) > localDay(now) ? midnight : byThisOffset;
}

bool isDue(const Visit& visit) {
    const Calendar& calendar = visit.account.calendar;
    return calendar.claimed.empty() || today(visit) > calendar.dayOfLastClaim;
}

// `index` counts the bonuses of all rounds from 0.
DailyBonusData scheduled(const Content& content, std::size_t index) {
    index %= content.dailyBonuses.size();
    const auto number = std::int32_t(index) + 1;
    return {.id = number,
            .number = number,
            .type = isSpecialDay(number) ? Special : Normal,
            .bundle = describe(content.dailyBonuses[index], number, "day " + std::to_string(number))};
}

UserDailyBonusData describe(const Visit& visit, const DailyBonus& bonus, std::size_t index, BonusStatus status) {
    return {.id = bonus.id,
            .user_id = visit.profile().id,
            .status = status,
            .created_at = bonus.time,
            .impressions_count = bonus.impressions,
            .daily_bonus = scheduled(visit.content, index)};
}

// The schedule is whole and the received list begins with day 1 of this round: the client cuts both by position.
template <class Reply>
Reply calendarOf(const Visit& visit) {
    Calendar& calendar = visit.account.calendar;
    const std::size_t days = visit.content.dailyBonuses.size();
    Reply reply{.status = 1, .next_date_daily_bonus = nextMidnight(visit.now)};

    std::size_t current = calendar.claimed.size();
    if (isDue(visit)) {
        if (!calendar.waiting) calendar.waiting = {.id = visit.ledger.newId(), .time = visit.now};
        reply.available_daily_bonus = describe(visit, *calendar.waiting, current, Available);
    } else {
        --current;
    }
    reply.current_schedule_bonus_number = std::int32_t(current % days) + 1;

    reply.current_schedule = {.id = 1, .name = "daily bonuses", .status = 1, .schedule_order = 1};
    for (std::size_t i = 0; i < days; ++i) reply.current_schedule->daily_bonuses.push_back(scheduled(visit.content, i));
    auto& received = reply.received_current_schedule_bonuses.emplace();
    for (std::size_t i = current - current % days; i < calendar.claimed.size(); ++i)
        received.push_back(describe(visit, calendar.claimed[i], i, Accepted));
    return reply;
}

DailyBonus& bonusOf(Calendar& calendar, std::int32_t id) {
    DailyBonus* bonus =
        calendar.waiting && calendar.waiting->id == id ? &*calendar.waiting : findById(calendar.claimed, id);
    require(bonus, ResponseStatus::RewardNotFound, "there is no such bonus");
    return *bonus;
}

}  // namespace

std::int64_t today(const Visit& visit) {
    return localDay(visit.now) + (visit.settings.environment.allowsCheats ? visit.account.calendar.offsetDays : 0);
}

DailyBonusesResponse dailyBonuses(const Visit& visit) {
    // It is remembered, because the claim doesn't carry it.
    if (visit.settings.environment.allowsCheats)
        visit.account.calendar.offsetDays = visit.form.number("offset_time", 0, mostOffsetDays);
    return isHardTutorialComplete(visit.account) ? calendarOf<DailyBonusesResponse>(visit) : DailyBonusesResponse{};
}

PingResponse showDailyBonus(const Visit& visit) {
    add(bonusOf(visit.account.calendar, visit.form.number("user_daily_bonus[]")).impressions, 1);
    return {};
}

ClaimDailyBonusResponse claimDailyBonus(const Visit& visit) {
    Calendar& calendar = visit.account.calendar;
    if (!findById(calendar.claimed, visit.pathId)) {
        DailyBonus bonus = bonusOf(calendar, visit.pathId);
        require(isDue(visit), ResponseStatus::RewardNotFound, "the bonus is not due");
        const std::vector<Bundle>& schedule = visit.content.dailyBonuses;
        give(visit, schedule[calendar.claimed.size() % schedule.size()]);
        bonus.time = visit.now;
        calendar.claimed.push_back(bonus);
        calendar.waiting.reset();
        calendar.dayOfLastClaim = today(visit);
    }
    return calendarOf<ClaimDailyBonusResponse>(visit);
}

}  // namespace server
