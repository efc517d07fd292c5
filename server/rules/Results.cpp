#include "server/rules/Results.h"

#include <algorithm>

namespace server {

bool isWon(const Account& account, std::int32_t level) {
    const UserLevelData* result = findBy(account.levels, &UserLevelData::level_id, level);
    return result && result->score > 0;
}

std::int32_t unlockedLevel(const Account& account, const Content& content) {
    std::int32_t level = 1;
    while (level < content.lastLevel && isWon(account, level)) ++level;
    return level;
}

void checkLevelExists(const Content& content, std::int32_t level) {
    require(level >= 1 && level <= content.lastLevel, ResponseStatus::CantFindLevelWithId, "there is no such level");
}

UserLevelData& resultOf(const Visit& visit, std::int32_t level) {
    std::vector<UserLevelData>& levels = visit.account.levels;
    const auto place = std::ranges::lower_bound(levels, level, {}, &UserLevelData::level_id);
    if (place != levels.end() && place->level_id == level) return *place;
    return *levels.insert(place, {.id = visit.ledger.newId(),
                                  .user_id = std::to_string(visit.profile().id),
                                  .level_id = level,
                                  .statistics = UserLevelStatisticData{}});
}

void keepWin(const Visit& visit, const UserLevelData& win) {
    if (win.score == 0) return;
    UserLevelData& best = resultOf(visit, win.level_id);
    if (win.score <= best.score) return;
    best.stars = win.stars;
    best.score = win.score;
    best.moves = win.moves;
    best.completion_state = visit.constants().levelCompletionStatGoalReached;
    visit.profile().last_level = std::max(visit.profile().last_level, win.level_id);
}

}  // namespace server
