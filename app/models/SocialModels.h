#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "app/models/AppSignalScope.h"
#include "app/protocol/ConstantsData.h"
#include "platform/data/OrderedMap.h"

// The player's friends, their gifts and their scores. Nothing of it is stored: each login brings it anew.
namespace app {

class FriendsModel {
public:
    FriendsModel(AppSignalScope& signals, const protocol::ConstantsData& constants)
        : _signals(signals), _constants(constants) {}

    // By social id. The anonymous friend, who stands for all strangers, has the empty one.
    platform::OrderedMap<std::string, std::shared_ptr<Friend>> friends;

    void addFriend(std::shared_ptr<Friend> newFriend);  // one who is there already stays
    void addFriends(const Friends& newFriends);
    void resetFriends() { friends.clear(); }
    static std::shared_ptr<Friend> createFriend(std::string socialId, std::string name, const platform::Picture* avatar,
                                                const platform::Picture* photo);

    std::shared_ptr<Friend> getFriendBySocialId(const std::string& socialId) const;  // never the anonymous one
    bool hasFriend(const std::string& socialId) const { return getFriendBySocialId(socialId) != nullptr; }
    std::vector<std::string> getFriendsSocialIdsWithoutFriendship() const;
    // Both by name.
    Friends getAllFriends() const;
    Friends getFriendsByGame(bool hasGame) const;

    void updateFriendPhoto(const std::string& socialId, const platform::Picture* photo);

    // When a gift and an invitation are possible again, in local milliseconds. The first works it out from the
    // server's clock; the second clears what has passed.
    void updateTimeForFriends(std::int64_t currentTimer, std::int64_t timeFromServer);
    void updateTimeForFriends(std::int64_t currentTimer);

private:
    AppSignalScope& _signals;
    const protocol::ConstantsData& _constants;
};

class GiftsModel {
public:
    std::vector<Gift> incomingGifts;  // by the names of their senders
    std::optional<Gift> currentGift;  // that is being accepted

    int incomingGiftsCount() const { return int(incomingGifts.size()); }
    std::optional<Gift> getGiftById(int id) const;
    std::vector<Gift> getGiftsByFriendId(std::string_view socialId) const;
    std::vector<Gift> getGiftsByFriend(const Friend& sender) const { return getGiftsByFriendId(sender.socialId); }
    void removeGiftById(int id);
    void removeGift(const Gift& gift) { removeGiftById(gift.id); }
};

// A cache of the friends' scores on the last three levels that were asked for.
class LeaderboardModel {
public:
    using Leaderboard = std::vector<LevelScore>;
    static constexpr std::size_t maxSizeCacheLeaderboard = 2;  // besides the newest
    static constexpr std::size_t maxSizeTopLeaderboard = 10;

    void addLeaderboard(int levelId, Leaderboard scores);
    const Leaderboard* getLeaderboard(int levelId) const;
    std::optional<Leaderboard> getTop10Leaderboard(int levelId) const;  // absent also for an empty one
    // Those whom the new score has passed, by name, each with his score. Absent for a level that isn't cached.
    std::optional<Friends> getBeatedFriends(int levelId, int newScore, int lastScore) const;

private:
    std::vector<std::pair<int, Leaderboard>> _leaderboards;  // the oldest first
};

}  // namespace app
