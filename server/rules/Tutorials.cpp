#include "server/rules/Tutorials.h"

#include <algorithm>
#include <utility>

#include "server/rules/Belongings.h"

namespace server {
namespace {

bool isRecorded(const Account& account, const TutorialData& tutorial) {
    return findBy(account.tutorials, &UserTutorialData::tutorial_id, tutorial.id);
}

// The lent units that weren't spent become the player's own, as the client has just made them.
void keepLentUnits(const Visit& visit, const TutorialData& tutorial, UserTutorialData& row, std::int32_t spent) {
    const std::int32_t lent = tutorial.reward_perma_powerup_count;
    row.perma_spent_powerup_id = tutorial.reward_perma_powerup_id;
    row.perma_spent_powerup_count = std::clamp(spent, 0, lent);
    add(powerUpOf(visit, row.perma_spent_powerup_id).count, lent - row.perma_spent_powerup_count);
}

}  // namespace

UserTutorialData& completeTutorial(const Visit& visit, const TutorialData& tutorial) {
    Account& account = visit.account;
    account.tutorials.push_back({.id = visit.ledger.newId(),
                                 .user_id = std::to_string(account.profile.id),
                                 .tutorial_id = tutorial.id,
                                 .completion_state = visit.constants().tutorialCompletionStateCompleted});
    if (tutorial.reward_perma_powerup_id != 0) setAvailable(powerUpOf(visit, tutorial.reward_perma_powerup_id), true);
    account.profile.hard_tutor_complete = std::ranges::all_of(visit.content.tutorials, [&](const TutorialData& one) {
        return one.type != visit.constants().tutorialTypeHard || isRecorded(account, one);
    });
    return account.tutorials.back();
}

bool isHardTutorialComplete(const Account& account) { return account.profile.hard_tutor_complete == 1; }

std::vector<UserTutorialReward> waitingTutorialRewards(const Account& account) {
    std::vector<UserTutorialReward> waiting;
    for (const TutorialReward& reward : account.tutorialRewards)
        if (!reward.isPaid)
            waiting.push_back(
                {.id = reward.id, .user_id = account.profile.id, .tutorial_id = reward.tutorial, .gold = reward.coins});
    return waiting;
}

TutorialResponse recordTutorial(const Visit& visit) {
    const ConstantsData& c = visit.constants();
    const TutorialData* tutorial = findById(visit.content.tutorials, visit.form.number("tutorial_id"));
    requireSense(tutorial, "there is no such tutorial");
    const std::int32_t state = visit.form.oneOf(
        "completion_state",
        {c.tutorialCompletionStateCompleted, c.tutorialCompletionStateSkipped, c.tutorialCompletionStateLeaved});
    const std::int32_t spent = visit.form.number("powerup_count");

    if (!isRecorded(visit.account, *tutorial)) {
        UserTutorialData& row = completeTutorial(visit, *tutorial);
        row.completion_state = state;
        if (tutorial->reward_perma_powerup_id != 0) keepLentUnits(visit, *tutorial, row, spent);
        if (tutorial->reward_gold > 0)
            visit.account.tutorialRewards.push_back(
                {.id = visit.ledger.newId(), .tutorial = tutorial->id, .coins = tutorial->reward_gold});
    }
    // Of this tutorial only, since the client appends what it gets.
    std::vector<UserTutorialReward> rewards = waitingTutorialRewards(visit.account);
    std::erase_if(rewards, [&](const UserTutorialReward& reward) { return reward.tutorial_id != tutorial->id; });
    return {.user_tutorial = visit.account.tutorials, .user_tutorial_rewards = rewards};
}

TutorialResponse payTutorialReward(const Visit& visit) {
    TutorialReward* reward = findById(visit.account.tutorialRewards, visit.form.number("tutorial_reward_id"));
    require(reward, ResponseStatus::RewardNotFound, "there is no such reward");
    if (!std::exchange(reward->isPaid, true)) giveCoins(visit, reward->coins);
    return {.user_tutorial = visit.account.tutorials, .user_tutorial_rewards = waitingTutorialRewards(visit.account)};
}

}  // namespace server
