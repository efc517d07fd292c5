#include "tests/app/sample/Sample.h"

#include <string>
#include <utility>

namespace app::sample {

using namespace protocol;

StaticData staticData() {
    StaticData data{.static_version = 7};
    const std::pair<const char*, int> constants[] = {
        {"LEVEL_COMPLETION_STATE_GOAL_REACHED", 1},
        {"TUTORIAL_COMPLETION_STATE_COMPLETED", 1},
        {"TUTORIAL_TYPE_SOFT", 1},
        {"TUTORIAL_TYPE_HARD", 2},
        {"SOCIAL_GIFT_LIFE_REWARD", 1},
        {"FULL_LIFES_RESTORE_COST", 90},
        {"MOVES_RESTORE_COST", 70},
        {"MOVES_RESTORE_COUNT", 5},
        {"RATE_ACCEPTED", 1},
        {"RATE_REJECTED", 2},
        {"RATE_LATER", 3},
        {"VADS_LIFE_COOLDOWN", 600},
        {"VADS_STATUS_AVAILABLE", 2},
        {"REWARD_TYPE_GOLD", 1},
        {"REWARD_TYPE_MOVES", 3},
    };
    for (const auto& [name, value] : constants) data.constants.push_back({0, name, std::to_string(value)});
    for (int life = 1; life <= 5; ++life)
        data.constants.push_back({0, "LIVE_" + std::to_string(life) + "_REGENERATION_TIMER", "1800"});
    for (const char* type : {"RemoveOne", "RemoveLine", "SwapTwo", "Remove3Area3x3", "Shuffle"})
        data.powerups.push_back({int(data.powerups.size()) + 1, type, 100, 3});

    const TutorialData first{101, 2}, second{102, 2, 50};
    const TutorialData paw{.id = 106, .type = 1, .reward_perma_powerup_count = 3, .reward_perma_powerup_id = 3};
    data.locations = {{11, "Valley", {{.id = 1, .tutorial = first}, {.id = 2, .tutorial = second}, {3}, {4}}},
                      {12, "Wood", {{5}, {.id = 6, .tutorial = paw}, {7}, {8}}}};
    data.shop = {{1, "shop_popup_coins_1", 21, 100, 10, 10}};
    data.products = {{.id = 21, .store_package_id = "coins.1"}};
    data.social_rewards = {{.id = 7, .reward_gold = 20}};
    data.rewards = {{.id = 1, .type = 3, .value = 3}};
    data.boosters = {{31, ResourceType::BoosterLine, 4, 60, 3}, {32, ResourceType::BoosterBomb, 6, 80, 3}};
    return data;
}

UserData gameState() {
    return {.user_model = UserProfileData{.gold = 300, .lives = 5, .hard_tutor_complete = 1},
            .user_tutorial = std::vector<UserTutorialData>{{.tutorial_id = 101, .completion_state = 1},
                                                           {.tutorial_id = 102, .completion_state = 1}},
            .user_powerup = std::vector<UserPowerUpData>{{.powerup_id = 1, .count = 2, .status = 2}},
            .user_level = std::vector{scored(1), scored(2)}};
}

UserLevelData scored(int level, int score) { return {.level_id = level, .stars = score > 0 ? 2 : 0, .score = score}; }

}  // namespace app::sample
