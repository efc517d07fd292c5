#include "server/rules/Plays.h"

#include <algorithm>

#include "server/rules/Belongings.h"
#include "server/rules/Offers.h"
#include "server/rules/Results.h"
#include "server/rules/Videos.h"

namespace server {
namespace {

constexpr std::int32_t lossesUntilHelp = 5;  // OfferTrigger::FailLevelFiveTimes

std::int32_t playableLevel(const Visit& visit, std::int32_t level) {
    checkLevelExists(visit.content, level);
    require(level <= unlockedLevel(visit.account, visit.content), ResponseStatus::LevelContentLocked,
            "the level is locked");
    return level;
}

UserLevelData reportedResult(const Visit& visit) {
    const ConstantsData& c = visit.constants();
    const Form& form = visit.form;
    return {.level_id = playableLevel(visit, form.number("level_id")),
            .stars = form.number("stars", 0, mostStars),
            .score = form.number("score", 0),
            .moves = form.number("moves", 0),
            .completion_state =
                form.oneOf("completion_state", {c.levelCompletionStatGoalReached, c.levelCompletionStateNoMoreMoves,
                                                c.levelCompletionStateLevelLeaved})};
}

void closePlay(const Visit& visit, const UserLevelData& reported, bool isWin) {
    visit.account.play.reset();
    UserLevelData& result = resultOf(visit, reported.level_id);
    if (result.score == 0) result.completion_state = reported.completion_state;
    UserLevelStatisticData& statistics = *result.statistics;
    add(statistics.total_count, 1);
    add(isWin ? statistics.win_count : statistics.lose_count, 1);
    if (isWin && reported.stars == mostStars) add(statistics.three_stars_count, 1);
    if (!isWin) addLives(visit, -1);
}

bool isStuck(const Visit& visit, std::int32_t level) {
    const UserLevelData& result = resultOf(visit, level);
    return result.score == 0 && result.statistics->lose_count >= lossesUntilHelp;
}

std::vector<UserBoosterData> unlockBoosters(const Visit& visit) {
    std::vector<UserBoosterData> unlocked;
    for (const BoosterData& data : visit.content.staticData.boosters) {
        UserBoosterData& booster = boosterOf(visit, data.id);
        if (isAvailable(booster) || unlockedLevel(visit.account, visit.content) < data.open_level) continue;
        setAvailable(booster, true);
        add(booster.count, data.reward_count);
        booster.updated_at = visit.now;
        unlocked.push_back(booster);
    }
    return unlocked;
}

}  // namespace

std::vector<UserBoosterData> boostersOf(const Visit& visit) {
    std::vector<UserBoosterData> boosters = visit.account.boosters;
    if (visit.account.play)
        for (std::int32_t id : visit.account.play->boosters) add(findById(boosters, id)->count, 1);
    return boosters;
}

const Play& openPlay(const Visit& visit, std::int32_t level, std::span<const std::int32_t> boosters) {
    visit.account.boosters = boostersOf(visit);
    Play play{.level = level};
    for (std::int32_t id : boosters) {
        UserBoosterData* booster = findById(visit.account.boosters, id);
        if (!booster || !isAvailable(*booster) || booster->count == 0 || std::ranges::count(play.boosters, id))
            continue;
        --booster->count;
        play.boosters.push_back(id);
    }
    return visit.account.play.emplace(play);
}

// It takes no life and asks for none: who quits before the first move sends nothing, and keeps his life.
StartLevelResponse startLevel(const Visit& visit) {
    const Play& play = openPlay(visit, playableLevel(visit, visit.pathId), visit.form.numbers("user_booster[]"));
    visit.account.leftBy.clear();  // from now on it is the game of whoever plays here
    return {.activated_boosters = play.boosters};
}

LevelCheckResponse checkLevel(const Visit& visit) {
    playableLevel(visit, visit.form.number("level_id"));
    return {.status = 1};
}

LevelRecordResponse recordLevel(const Visit& visit) {
    const UserLevelData reported = reportedResult(visit);
    const std::int32_t level = reported.level_id;
    const bool isWin = reported.completion_state == visit.constants().levelCompletionStatGoalReached;
    const bool isLoss = reported.completion_state == visit.constants().levelCompletionStateNoMoreMoves;
    const bool wasOpen = visit.account.play && visit.account.play->level == level;

    if (wasOpen) closePlay(visit, reported, isWin);
    if (isWin) keepWin(visit, reported);  // a loss carries the old best result

    LevelRecordResponse reply{.user_level = visit.account.levels, .unlocked_booster = unlockBoosters(visit)};
    if (isWin) reply.offers = triggerOffer(visit, OfferTrigger::HardTutorialComplete);
    if (isLoss && wasOpen && isStuck(visit, level))
        reply.offers = triggerOffer(visit, OfferTrigger::FailLevelFiveTimes, level);
    return reply;
}

// An error and not a status, which the client doesn't read here.
PowerUpDataResponse consumePowerUp(const Visit& visit) {
    visit.form.number("level_id", 1);
    UserPowerUpData& powerUp = powerUpOf(visit, visit.form.number("powerup_id"));
    require(isAvailable(powerUp) && powerUp.count > 0, ResponseStatus::NotEnoughGold, "none is left");
    --powerUp.count;
    return {.vads_power_up_data = powerUpVideo(visit), .status = PurchaseStatus::Success};
}

}  // namespace server
