/*
 * Keeps the configured boosters and two maps of the player's, owned and newly unlocked. The
 * server's entries carry only the id of a configured booster, and its type is looked up in the
 * configuration. setBoostersConfiguration must therefore run before either map is filled, or the
 * entries are skipped as unknown. Both maps are built by byType and replaced as a whole.
 */
#include "app/models/BoosterModel.h"

#include <utility>

#include "app/models/DomainTypeConverter.h"
#include "app/models/Lookup.h"
#include "platform/data/Json.h"

namespace app {

void BoosterModel::setBoostersConfiguration(std::span<const protocol::BoosterData> boostersData) {
    // Refilling the vector ends the life of the old entries, and with them pointers that the two
    // lookups below have given out.
    _boostersConfiguration.clear();
    for (const protocol::BoosterData& data : boostersData)
        _boostersConfiguration.push_back({.id = data.id,
                                          .type = DomainTypeConverter::resourceTypeToBoosterType(data.type),
                                          .openLevel = data.open_level,
                                          .conditionGold = data.condition_gold,
                                          .rewardCount = data.reward_count});
}

const Booster* BoosterModel::getBoosterConfigurationById(int boosterId) const {
    return findBy(_boostersConfiguration, &Booster::id, boosterId);
}

const Booster* BoosterModel::getBoosterConfigurationByType(BoosterType boosterType) const {
    return findBy(_boostersConfiguration, &Booster::type, boosterType);
}

void BoosterModel::setUserBoosters(const ServerList& boostersData, const ServerList& unlockedBoostersData) {
    logOther("BoostersModel.InitBoosters");
    logOther("boostersData - " + platform::toJson(boostersData));
    logOther("unlockedBoostersData - " + platform::toJson(unlockedBoostersData));
    _userBoosters.clear();
    // The owned boosters are already cleared at this point, so an absent or empty list leaves the
    // player with none, while the unlocked ones remain untouched.
    if (!boostersData || boostersData->empty()) return;
    _userBoosters = byType(*boostersData);
    setUnlockedBoosters(unlockedBoostersData);
}

void BoosterModel::spendPlayedBoosters() {
    // The exchange empties the list as it is read, so a second call spends nothing. An id that
    // appears twice costs two: with {7, 7}, a count of 3 for booster 7 becomes 1. An id the player
    // doesn't have changes nothing.
    for (const int id : std::exchange(_playedBoosters, {}))
        for (auto& [type, booster] : _userBoosters)
            if (booster.id == id) --booster.count;
}

void BoosterModel::setUnlockedBoosters(const ServerList& boostersData) {
    // Cleared before the check, so unlike in setUserBoosters an empty list here does remove the
    // earlier unlocked ones.
    clearUnlockedBoosters();
    if (!boostersData || boostersData->empty()) return logOther("BoosterModel.SetUnlockedBoosters. No Boosters");
    _unlockedBoosters = byType(*boostersData);
}

void BoosterModel::clearUnlockedBoosters() {
    logOther("BoostersModel.ClearUnlockedBoosters");
    _unlockedBoosters.clear();
}

std::optional<UserBooster> BoosterModel::createUserBooster(const protocol::UserBoosterData& boosterData) const {
    // Two ids are in play: static_booster_id finds the configured booster, while the id that is
    // stored is that of the player's own entry, which spendPlayedBoosters compares.
    const Booster* booster = getBoosterConfigurationById(boosterData.static_booster_id);
    if (!booster) return std::nullopt;
    return UserBooster{.id = boosterData.id,
                       .type = booster->type,
                       .count = boosterData.count,
                       .isAvailable = boosterData.status == protocol::BoosterStatus::Available};
}

// The amount goes into both the resource and the base amount. The Purchase is built first and then
// moved, since make_shared can't take a braced list with named fields.
std::shared_ptr<Purchase> BoosterModel::createPurchaseForBooster(std::string tag, int amount) {
    return std::make_shared<Purchase>(
        Purchase{.product = {.tag = std::move(tag), .resource = {float(amount)}, .baseAmount = float(amount)}});
}

BoosterModel::UserBoosters BoosterModel::byType(const std::vector<protocol::UserBoosterData>& boostersData) const {
    UserBoosters boosters;
    for (const protocol::UserBoosterData& data : boostersData) {
        // The map holds one booster for each type: of two entries with the same type the later one
        // wins. An unknown entry is logged and left out, and the rest are still taken.
        if (const auto booster = createUserBooster(data))
            boosters[booster->type] = *booster;
        else
            logSkipped("an unknown booster", data.static_booster_id);
    }
    return boosters;
}

}  // namespace app
