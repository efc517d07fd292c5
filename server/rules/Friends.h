#pragma once

#include "server/rules/Request.h"

// Friendships, gifts, invites and what they earn.
namespace server {

// Gives the friends of the practice network their accounts, with the scores that the content has for them.
void settleStandIns(const Request& request);

std::vector<UserFriendshipData> friendshipsOf(const Visit& visit);
std::vector<UserSocialGiftData> inboxOf(const Visit& visit);
std::vector<UserSocialRewardData> waitingSocialRewards(const Account& account);
// Deletes the player's friendships and gifts in both directions.
void forgetFriends(const Visit& visit);

FriendsRegisterResponse registerFriends(const Visit& visit);
SocialDataResponse socialData(const Visit& visit);
SocialRatingResponse friendsProgress(const Visit& visit);
SocialRatingResponse friendsOnLevel(const Visit& visit);

SocialGiftsResponse listGifts(const Visit& visit);
SocialCommonResponse sendGift(const Visit& visit);
SocialCommonResponse acceptGift(const Visit& visit);
SocialCommonResponse invite(const Visit& visit);
SocialCommonResponse claimSocialReward(const Visit& visit);

}  // namespace server
