#include "server/rules/Belongings.h"

#include <algorithm>

namespace server {
namespace {

// A power-up's status has the same numbers as a booster's.
constexpr BoosterStatus statusOf(bool available) {
    return available ? BoosterStatus::Available : BoosterStatus::Locked;
}

void giveItem(const Visit& visit, Item item, std::int32_t count) {
    if (item == Item::Coins) return giveCoins(visit, count);
    if (item == Item::Lives) return addLives(visit, count);
    if (item == Item::LivesRefill) return setLives(visit, visit.constants().maxLivesCount);
    const BoosterData* booster = findBy(visit.content.staticData.boosters, &BoosterData::type, ResourceType(item));
    add(booster ? boosterOf(visit, booster->id).count : powerUpOf(visit, powerUpIdOf(item)).count, count);
}

}  // namespace

void beginAfresh(const Visit& visit) {
    const Account old = visit.account;
    const std::int32_t id = old.profile.id;
    Account& account = visit.account = {
        .device = old.device, .isStandIn = old.isStandIn, .keys = old.keys, .friendships = old.friendships};
    account.profile = {.id = id,
                       .is_active = 1,
                       .name = old.profile.name,
                       .gold = visit.constants().registerGoldCount,
                       .gold_timestamp = visit.now,
                       .facebook_id = old.profile.facebook_id,
                       .last_login_timestamp = old.profile.last_login_timestamp,
                       .register_timestamp = visit.now,
                       .last_action_timestamp = visit.now,
                       .lives = visit.constants().registerLivesCount,
                       .lives_timestamp = visit.now,
                       .social_level = 1,
                       .rate_accept = visit.constants().rateUsNoDecision,
                       .gdpr_timestamp = old.profile.gdpr_timestamp,
                       .gdpr_status = old.profile.gdpr_status,
                       .age = old.profile.age};
    for (const PowerUpData& powerUp : visit.content.staticData.powerups) {
        account.powerUps.push_back({.id = visit.ledger.newId(), .user_id = id, .powerup_id = powerUp.id});
        setAvailable(account.powerUps.back(), false);
    }
    // A booster's row has the id of the booster itself: the client sends either where the other is meant.
    for (const BoosterData& booster : visit.content.staticData.boosters)
        account.boosters.push_back({.id = booster.id,
                                    .user_id = id,
                                    .static_booster_id = booster.id,
                                    .status = BoosterStatus::Locked,
                                    .created_at = visit.now,
                                    .updated_at = visit.now});
}

void add(std::int32_t& count, std::int32_t more) {
    count = std::int32_t(std::min<std::int64_t>(std::int64_t(count) + more, Form::most));
}

void regenerateLives(const Visit& visit) {
    UserProfileData& profile = visit.profile();
    for (; profile.lives < visit.constants().maxLivesCount; ++profile.lives) {
        const std::int64_t arrival = profile.lives_timestamp + visit.content.secondsToLife(profile.lives + 1);
        if (arrival > visit.now) break;
        profile.lives_timestamp = arrival;
    }
}

void setLives(const Visit& visit, std::int64_t lives) {
    UserProfileData& profile = visit.profile();
    const std::int32_t most = visit.constants().maxLivesCount;
    if (profile.lives == most && lives < most) profile.lives_timestamp = visit.now;
    profile.lives = std::int32_t(std::clamp<std::int64_t>(lives, 0, most));
}

void addLives(const Visit& visit, std::int32_t more) { setLives(visit, std::int64_t(visit.profile().lives) + more); }

bool pay(const Visit& visit, std::int32_t coins) {
    if (visit.profile().gold < coins) return false;
    giveCoins(visit, -coins);
    return true;
}

void giveCoins(const Visit& visit, std::int32_t coins) {
    add(visit.profile().gold, coins);
    visit.profile().gold_timestamp = visit.now;
}

void give(const Visit& visit, const Bundle& bundle) {
    for (const auto& [item, count] : bundle) giveItem(visit, item, count);
}

BundleData describe(const Bundle& bundle, std::int32_t id, const std::string& name) {
    BundleData data{.id = id, .name = name};
    for (const auto& [item, count] : bundle)
        data.bundle_content.push_back(
            {.id = ++data.content_count, .static_bundle_id = id, .resource_type = ResourceType(item), .count = count});
    return data;
}

UserPowerUpData& powerUpOf(const Visit& visit, std::int32_t powerUpId) {
    UserPowerUpData* powerUp = findBy(visit.account.powerUps, &UserPowerUpData::powerup_id, powerUpId);
    requireSense(powerUp, "there is no such power-up");
    return *powerUp;
}

UserBoosterData& boosterOf(const Visit& visit, std::int32_t boosterId) {
    UserBoosterData* booster = findById(visit.account.boosters, boosterId);
    requireSense(booster, "there is no such booster");
    return *booster;
}

bool isAvailable(const UserPowerUpData& powerUp) { return powerUp.status == std::int32_t(statusOf(true)); }
bool isAvailable(const UserBoosterData& booster) { return booster.status == statusOf(true); }
void setAvailable(UserPowerUpData& powerUp, bool available) { powerUp.status = std::int32_t(statusOf(available)); }
void setAvailable(UserBoosterData& booster, bool available) { booster.status = statusOf(available); }

}  // namespace server
