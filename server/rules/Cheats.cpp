#include "server/rules/Cheats.h"

#include <array>

#include "server/rules/Accounts.h"
#include "server/rules/Belongings.h"
#include "server/rules/Results.h"
#include "server/rules/Tutorials.h"

namespace server {
namespace {

// Base64 of "1:3,4:0": rows of numbers from 0 on.
template <std::size_t columns>
std::vector<std::array<std::int32_t, columns>> tableOf(const Form& form, std::string_view field) {
    const std::string text = form.base64(field);
    std::vector<std::array<std::int32_t, columns>> table;
    for (std::string_view line : split(text, ',')) {
        const std::vector<std::string_view> cells = split(line, ':');
        requireSense(cells.size() == columns, "a row has too few or too many numbers");
        auto& row = table.emplace_back();
        for (std::size_t i = 0; i < columns; ++i) {
            row[i] = numberOf(cells[i], field);
            requireSense(row[i] >= 0, "a number is below 0");
        }
    }
    return table;
}

void followResults(const Visit& visit) {
    Account& account = visit.account;
    account.tutorials.clear();
    std::erase_if(account.tutorialRewards, [](const TutorialReward& reward) { return !reward.isPaid; });
    account.profile.hard_tutor_complete = 0;
    account.profile.vads_powerup_id = 0;
    for (UserPowerUpData& powerUp : account.powerUps) setAvailable(powerUp, false);
    for (const TutorialData& tutorial : visit.content.tutorials)
        if (isWon(account, tutorial.id)) completeTutorial(visit, tutorial);
    for (const BoosterData& booster : visit.content.staticData.boosters)
        setAvailable(boosterOf(visit, booster.id), unlockedLevel(account, visit.content) >= booster.open_level);
}

}  // namespace

ProfileResponse cheatCoins(const Visit& visit) {
    giveCoins(visit, visit.form.number("gold", 0) - visit.profile().gold);
    return {};
}

ProfileResponse cheatLives(const Visit& visit) {
    setLives(visit, visit.form.number("lives", 0, visit.constants().maxLivesCount));
    return {};
}

ProfileResponse cheatSocial(const Visit& visit) {
    visit.profile().social_exp = visit.form.number("social_exp", 0);
    visit.profile().social_level = visit.form.number("social_level", 0);
    visit.profile().social_sublevel = visit.form.number("social_sublevel", 0);
    return {};
}

PowerUpDataResponse cheatPowerUps(const Visit& visit) {
    for (const auto& [id, count] : tableOf<2>(visit.form, "powerups")) powerUpOf(visit, id).count = count;
    return {.status = PurchaseStatus::Success};
}

LevelsProgressResponse cheatLevels(const Visit& visit) {
    // The client sends an empty list when it means all levels and has no map loaded.
    if (const auto results = tableOf<5>(visit.form, "levels"); !results.empty()) {
        visit.account.levels.clear();
        visit.profile().last_level = 0;
        for (const auto& [level, stars, score, moves, state] : results) {
            checkLevelExists(visit.content, level);
            requireSense(stars <= mostStars, "there are too many stars");
            keepWin(visit, {.level_id = level, .stars = stars, .score = score, .moves = moves});
        }
        for (UserLevelData& result : visit.account.levels)
            result.statistics = {.total_count = 1, .win_count = 1, .three_stars_count = result.stars == mostStars};
        followResults(visit);
    }
    return {.user_levels = visit.account.levels, .user_tutorial = visit.account.tutorials};
}

ResetProgressResponse cheatReset(const Visit& visit) {
    beginAfresh(visit);
    return {.gamestate = enterGame(visit)};
}

}  // namespace server
