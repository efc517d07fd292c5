#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "app/models/Records.h"
#include "app/protocol/UserData.h"
#include "platform/data/OrderedMap.h"

namespace app {

// The boosters that are placed before a level: their prices, and the player's as the server last told them.
// Pointers into it are good until the next reply.
class BoosterModel {
public:
    using UserBoosters = platform::OrderedMap<BoosterType, UserBooster>;
    using ServerList = protocol::List<protocol::UserBoosterData>;

    BoosterType boosterToPurchase = BoosterType::None;  // whose popup is open

    void setBoostersConfiguration(std::span<const protocol::BoosterData> boostersData);
    const Booster* getBoosterConfigurationById(int boosterId) const;
    const Booster* getBoosterConfigurationByType(BoosterType boosterType) const;

    // Without any booster in the first list the unlocked ones stay as they are.
    void setUserBoosters(const ServerList& boostersData, const ServerList& unlockedBoostersData = {});
    const UserBoosters& getUserBoosters() const { return _userBoosters; }
    const UserBooster* getUserBoosterByType(BoosterType boosterType) const { return _userBoosters.find(boosterType); }
    const UserBooster* getUserBoosterToPurchase() const { return getUserBoosterByType(boosterToPurchase); }

    // Those in the level that is played. The server counts them as the player's until the level has a record.
    void setPlayedBoosters(std::vector<int> userBoosterIds) { _playedBoosters = std::move(userBoosterIds); }
    void spendPlayedBoosters();  // ahead of the record, which may be long on its way

    // Those that the last level has unlocked, until the player has been shown them.
    void setUnlockedBoosters(const ServerList& boostersData);
    const UserBoosters& getUnlockedBoosters() const { return _unlockedBoosters; }
    void clearUnlockedBoosters();

    std::optional<UserBooster> createUserBooster(const protocol::UserBoosterData& boosterData) const;
    static std::shared_ptr<Purchase> createPurchaseForBooster(std::string tag, int amount);

private:
    UserBoosters byType(const std::vector<protocol::UserBoosterData>& boostersData) const;

    std::vector<Booster> _boostersConfiguration;
    UserBoosters _userBoosters;
    std::vector<int> _playedBoosters;
    UserBoosters _unlockedBoosters;
};

}  // namespace app
