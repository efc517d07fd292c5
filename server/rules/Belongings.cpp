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
