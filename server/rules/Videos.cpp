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

// False while it runs. The game offers no video then, and comes only because an answer was lost: it gets that answer
// again, and nothing is given twice.
bool startCooldown(const Visit& visit, const Video& video) {
    const std::int32_t status = stateOf(visit, video).status;
    require(status != visit.constants().vadsStatusUnavailable, ResponseStatus::VadsRewardLogicError,
            "the video is not available");
    if (status != visit.constants().vadsStatusAvailable) return false;
    visit.profile().*video.lastReward = visit.now;
    return true;
}

// It counts as collected, or its popup has no button that works.
UserRewardData earned(const Visit& visit, const Video& video, const RewardData& reward) {
    return {.id = visit.ledger.newId(),
            .user_id = visit.profile().id,
            .static_reward_id = reward.id,
            .timestamp = std::int32_t(visit.profile().*video.lastReward),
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
    if (startCooldown(visit, forLife)) addLives(visit, reward.value);
    return {.reward = earned(visit, forLife, reward), .vads_extralive_data = stateOf(visit, forLife)};
}

VadsExtraMovesCheckResponse checkMovesVideo(const Visit& visit) {
    return {.vads_moves_data = stateOf(visit, forMoves)};
}

// The moves themselves are the client's affair.
VadsExtraMovesAcceptResponse acceptMovesVideo(const Visit& visit) {
    startCooldown(visit, forMoves);
    const RewardData& reward = visit.content.videoReward(visit.constants().rewardTypeMoves);
    return {.reward = earned(visit, forMoves, reward), .vads_moves_data = stateOf(visit, forMoves)};
}

// The name of the one that was given stays as long as its answer may be asked for again.
VadsExtraPowerUpActivateResponse activatePowerUpVideo(const Visit& visit) {
    if (stateOf(visit, forPowerUp).status != visit.constants().vadsStatusUnavailableByTime) namePowerUp(visit);
    return {.vads_power_up_data = powerUpVideo(visit)};
}

VadsExtraPowerUpAcceptResponse acceptPowerUpVideo(const Visit& visit) {
    const std::int32_t& named = visit.profile().vads_powerup_id;
    if (named == 0) namePowerUp(visit);
    require(named != 0, ResponseStatus::VadsRewardLogicError, "no power-up is available");
    const RewardData& reward = visit.content.videoReward(visit.content.rewardTypeOfPowerUp(named));
    if (startCooldown(visit, forPowerUp)) add(powerUpOf(visit, named).count, reward.value);
    return {.reward = earned(visit, forPowerUp, reward), .vads_power_up_data = powerUpVideo(visit)};
}

}  // namespace server
