#include "server/rules/Videos.h"

#include "server/rules/Belongings.h"
#include "server/rules/Tutorials.h"

namespace server {
namespace {

struct Video {
    std::int64_t UserProfileData::* lastReward;
    std::int32_t ConstantsData::* cooldown;
};

constexpr Video forLife{&UserProfileData::vads_life_timestamp, &ConstantsData::vadsLifeCooldown};
constexpr Video forMoves{&UserProfileData::vads_moves_timestamp, &ConstantsData::vadsMovesCooldown};
constexpr Video forPowerUp{&UserProfileData::vads_powerup_timestamp, &ConstantsData::vadsPowerUpCooldown};

UserVadsExtraData stateOf(const Visit& visit, const Video& video) {
    const ConstantsData& constants = visit.constants();
    const std::int64_t again = visit.profile().*video.lastReward + constants.*video.cooldown;
    if (!isHardTutorialComplete(visit.account)) return {constants.vadsStatusUnavailable, again};
    return {visit.now < again ? constants.vadsStatusUnavailableByTime : constants.vadsStatusAvailable, again};
}

// Starts the cooldown. The reward counts as collected, or its popup has no button that works.
UserRewardData accept(const Visit& visit, const Video& video, const RewardData& reward) {
    require(stateOf(visit, video).status == visit.constants().vadsStatusAvailable, ResponseStatus::VadsRewardLogicError,
            "the video is not available");
    visit.profile().*video.lastReward = visit.now;
    return {.id = visit.ledger.newId(),
            .user_id = visit.profile().id,
            .static_reward_id = reward.id,
            .timestamp = std::int32_t(visit.now),
            .status = visit.constants().rewardCollected};
}

// The available one that the player has fewest of, the lowest id among equals.
void namePowerUp(const Visit& visit) {
    const UserPowerUpData* scarcest = nullptr;
    for (const UserPowerUpData& powerUp : visit.account.powerUps)
        if (isAvailable(powerUp) && (!scarcest || powerUp.count < scarcest->count)) scarcest = &powerUp;
    visit.profile().vads_powerup_id = scarcest ? scarcest->powerup_id : 0;
}

}  // namespace

UserVadsExtraPowerUpData powerUpVideo(const Visit& visit) {
    const auto [status, again] = stateOf(visit, forPowerUp);
    const std::int32_t named = visit.profile().vads_powerup_id;
    return {.status = named != 0 ? status : visit.constants().vadsStatusUnavailable,
            .power_up_id = named,
            .available_timestamp = again};
}

VadsExtraliveCheckResponse checkLifeVideo(const Visit& visit) {
    return {.vads_extralive_data = stateOf(visit, forLife)};
}

VadsExtraliveAcceptResponse acceptLifeVideo(const Visit& visit) {
    const RewardData& reward = visit.content.videoReward(visit.constants().rewardTypeLive);
    addLives(visit, reward.value);
    return {.reward = accept(visit, forLife, reward), .vads_extralive_data = stateOf(visit, forLife)};
}

VadsExtraMovesCheckResponse checkMovesVideo(const Visit& visit) {
    return {.vads_moves_data = stateOf(visit, forMoves)};
}

// The moves themselves are the client's affair.
VadsExtraMovesAcceptResponse acceptMovesVideo(const Visit& visit) {
    const RewardData& reward = visit.content.videoReward(visit.constants().rewardTypeMoves);
    return {.reward = accept(visit, forMoves, reward), .vads_moves_data = stateOf(visit, forMoves)};
}

VadsExtraPowerUpActivateResponse activatePowerUpVideo(const Visit& visit) {
    namePowerUp(visit);
    return {.vads_power_up_data = powerUpVideo(visit)};
}

VadsExtraPowerUpAcceptResponse acceptPowerUpVideo(const Visit& visit) {
    const std::int32_t& named = visit.profile().vads_powerup_id;
    if (named == 0) namePowerUp(visit);
    require(named != 0, ResponseStatus::VadsRewardLogicError, "no power-up is available");
    const RewardData& reward = visit.content.videoReward(visit.content.rewardTypeOfPowerUp(named));
    add(powerUpOf(visit, named).count, reward.value);
    return {.reward = accept(visit, forPowerUp, reward), .vads_power_up_data = powerUpVideo(visit)};
}

}  // namespace server
