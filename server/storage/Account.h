#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "app/protocol/UserData.h"

// What the server keeps of a player. Times are Unix seconds. A row that has served stays and says so: that is how a
// request that comes twice is told from one with a foreign id.
namespace server {

namespace protocol = app::protocol;

// A level that has begun and has no record yet.
struct Play {
    std::int32_t level = 0;
    std::vector<std::int32_t> boosters;  // spent on it
};

struct TutorialReward {
    std::int32_t id = 0;
    std::int32_t tutorial = 0;
    std::int32_t coins = 0;
    bool isPaid = false;
};

struct SocialReward {
    protocol::UserSocialRewardData data;
    bool isPaid = false;
};

struct HeldOffer {
    std::int32_t id = 0;
    std::int32_t offer = 0;  // of the content
    std::int32_t level = 0;  // whose loss brought it
    std::int64_t began = 0;
    bool isBought = false;
    bool isClosed = false;
};

struct DailyBonus {
    std::int32_t id = 0;
    std::int64_t time = 0;  // of its claim, or of its making while it waits
    std::int32_t impressions = 0;
};

struct Calendar {
    std::vector<DailyBonus> claimed;  // of all rounds, in order
    std::optional<DailyBonus> waiting;
    std::int64_t dayOfLastClaim = 0;  // local days since 1970, with the offset
    std::int32_t offsetDays = 0;      // a cheat
};

// What this player has done for a friend. The friend has a friendship of his own.
struct Friendship {
    std::int32_t id = 0;
    std::int32_t friendId = 0;
    std::int64_t giftTime = 0;
    std::int32_t gifts = 0;
    std::int64_t inviteTime = 0;
    std::int32_t invites = 0;
};

struct Gift {
    std::int32_t id = 0;
    std::int32_t senderId = 0;
    std::int64_t time = 0;
};

struct Account {
    std::string device;             // the hwid that registered it
    bool isStandIn = false;         // a friend of the practice network
    std::vector<std::string> keys;  // hashes of the auth keys that are valid, the oldest first
    std::string leftBy;             // the social id of who has logged out, until anybody plays on or connects here

    protocol::UserProfileData profile;
    std::vector<protocol::UserPowerUpData> powerUps;  // all, in the order of their ids
    std::vector<protocol::UserBoosterData> boosters;  // the same
    std::vector<protocol::UserLevelData> levels;      // those played, ascending
    std::optional<Play> play;
    std::vector<protocol::UserTutorialData> tutorials;
    std::vector<TutorialReward> tutorialRewards;
    std::vector<HeldOffer> offers;
    Calendar calendar;

    std::vector<Friendship> friendships;
    std::vector<Gift> inbox;
    std::vector<std::int32_t> acceptedGifts;
    std::vector<SocialReward> socialRewards;

    std::vector<std::string> purchases;  // the numbers of the last ones for coins, the oldest first
};

const platform::Type& typeOf(const Account*);

}  // namespace server
