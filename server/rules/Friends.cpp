#include "server/rules/Friends.h"

#include <algorithm>
#include <utility>

#include "server/rules/Belongings.h"
#include "server/rules/Results.h"

namespace server {
namespace {

// Accounts are never deleted, so an id that was one's stays one's.
Account& accountOf(const Visit& visit, std::int32_t userId) { return *visit.ledger.find(userId); }

// Those who are still in the social network: the client knows a friend by his social id alone.
std::vector<const Account*> friendsOf(const Visit& visit) {
    std::vector<const Account*> friends;
    for (const Friendship& friendship : visit.account.friendships)
        if (const Account& one = accountOf(visit, friendship.friendId); !one.profile.facebook_id.empty())
            friends.push_back(&one);
    return friends;
}

UserFriendshipData describe(const Visit& visit, const Friendship& friendship) {
    return {.id = friendship.id,
            .user_facebook_id = visit.profile().facebook_id,
            .friend_facebook_id = accountOf(visit, friendship.friendId).profile.facebook_id,
            .is_playing_game = 1,
            .gift_timestamp = friendship.giftTime,
            .gift_count = friendship.gifts,
            .invite_timestamp = friendship.inviteTime,
            .invite_count = friendship.invites};
}

UserProgressData progressOf(const Account& account, std::int32_t level) {
    const UserLevelData* played = findBy(account.levels, &UserLevelData::level_id, level);
    const UserLevelData result = played ? *played : UserLevelData{};
    return {.id = result.id,
            .user_id = account.profile.id,
            .facebook_id = account.profile.facebook_id,
            .level_id = level,
            .stars = result.stars,
            .score = result.score,
            .moves = result.moves,
            .comletion_state = result.completion_state};
}

// A full inbox takes no more.
void deliverGift(const Visit& visit, const Account& sender, Account& receiver) {
    if (std::ssize(receiver.inbox) < visit.constants().socialGiftLimit)
        receiver.inbox.push_back({.id = visit.ledger.newId(), .senderId = sender.profile.id, .time = visit.now});
}

Friendship& namedFriendship(const Visit& visit) {
    Friendship* friendship = findById(visit.account.friendships, visit.form.number("user_friend_id"));
    require(friendship, ResponseStatus::RewardNotFound, "there is no such friendship");
    return *friendship;
}

UserSocialRewardData newReward(const Visit& visit, const SocialRewardData& reward) {
    const auto powerUp = reward.powerup.empty() ? SocialRewardPowerUpData{} : reward.powerup.front();
    return {.id = visit.ledger.newId(),
            .user_id = visit.profile().id,
            .social_reward_id = reward.id,
            .timestamp = visit.now,
            .gold = reward.reward_gold,
            .life = reward.reward_life,
            .powerup_id = powerUp.powerup_id,
            .powerup_count = powerUp.powerup_count};
}

// Returns the rewards of the steps that are reached with it.
std::vector<UserSocialRewardData> earnExperience(const Visit& visit, std::int32_t experience) {
    UserProfileData& profile = visit.profile();
    const std::int32_t before = profile.social_exp;
    add(profile.social_exp, experience);

    std::vector<UserSocialRewardData> earned;
    for (const SocialExpData& step : visit.content.staticData.social_exp) {
        if (step.exp <= before || step.exp > profile.social_exp) continue;
        profile.social_level = step.level;
        profile.social_sublevel = step.sublevel;
        for (const SocialRewardData& reward : visit.content.staticData.social_rewards)
            if (reward.social_exp_id == step.id) earned.push_back(newReward(visit, reward));
    }
    for (const UserSocialRewardData& reward : earned) visit.account.socialRewards.push_back({reward});
    return earned;
}

SocialCommonResponse replyWith(const Visit& visit, std::vector<UserSocialRewardData> rewards,
                               const Friendship* friendship = nullptr) {
    SocialCommonResponse reply{.social_gifts = inboxOf(visit), .social_rewards = std::move(rewards)};
    if (friendship) reply.user_friend_model = describe(visit, *friendship);
    return reply;
}

}  // namespace

void settleStandIns(const Request& request) {
    for (const StandInFriend& one : request.content.friends) {
        Account* known = request.ledger.findBySocialId(one.id);
        const Visit visit{request, known ? *known : request.ledger.create()};
        if (!known) beginAfresh(visit);
        visit.account.isStandIn = true;
        visit.profile().facebook_id = one.id;
        visit.profile().name = one.name;

        const auto won = std::min(std::int32_t(one.scores.size()), request.content.lastLevel);
        std::erase_if(visit.account.levels, [&](const UserLevelData& result) {
            return result.level_id > won || result.score != one.scores[result.level_id - 1];
        });
        for (std::int32_t level = 1; level <= won; ++level)
            keepWin(visit, {.level_id = level, .stars = 1, .score = one.scores[level - 1]});
    }
}

std::vector<UserFriendshipData> friendshipsOf(const Visit& visit) {
    std::vector<UserFriendshipData> friendships;
    for (const Friendship& friendship : visit.account.friendships) friendships.push_back(describe(visit, friendship));
    std::erase_if(friendships, [](const UserFriendshipData& one) { return one.friend_facebook_id.empty(); });
    return friendships;
}

std::vector<UserSocialGiftData> inboxOf(const Visit& visit) {
    std::vector<UserSocialGiftData> gifts;
    for (const Gift& gift : visit.account.inbox) {
        const UserProfileData& sender = accountOf(visit, gift.senderId).profile;
        gifts.push_back({.id = gift.id,
                         .sender_facebook_id = sender.facebook_id,
                         .receiver_facebook_id = visit.profile().facebook_id,
                         .timestamp = gift.time,
                         .sender_user_model =
                             UserProfileData{.id = sender.id, .name = sender.name, .facebook_id = sender.facebook_id}});
    }
    return gifts;
}

std::vector<UserSocialRewardData> waitingSocialRewards(const Account& account) {
    std::vector<UserSocialRewardData> waiting;
    for (const SocialReward& reward : account.socialRewards)
        if (!reward.isPaid) waiting.push_back(reward.data);
    return waiting;
}

void forgetFriends(const Visit& visit) {
    const std::int32_t id = visit.profile().id;
    visit.account.friendships.clear();
    visit.account.inbox.clear();
    for (Account* other : visit.ledger.all()) {
        std::erase_if(other->friendships, [&](const Friendship& friendship) { return friendship.friendId == id; });
        std::erase_if(other->inbox, [&](const Gift& gift) { return gift.senderId == id; });
    }
}

FriendsRegisterResponse registerFriends(const Visit& visit) {
    std::vector<Friendship>& friendships = visit.account.friendships;
    for (std::string_view socialId : split(visit.form.text("friends", std::string::npos), '|')) {
        const Account* other = visit.ledger.findBySocialId(std::string(socialId));
        if (!other || other == &visit.account || findBy(friendships, &Friendship::friendId, other->profile.id))
            continue;
        friendships.push_back({.id = visit.ledger.newId(), .friendId = other->profile.id});
        if (other->isStandIn) deliverGift(visit, *other, visit.account);
    }
    return {.user_friends = friendshipsOf(visit)};
}

SocialDataResponse socialData(const Visit& visit) {
    return {.friends_progress = friendsProgress(visit).friends_progress, .social_gifts = inboxOf(visit)};
}

SocialRatingResponse friendsProgress(const Visit& visit) {
    std::vector<UserProgressData> progress;
    for (const Account* one : friendsOf(visit))
        progress.push_back(progressOf(*one, unlockedLevel(*one, visit.content)));
    return {.friends_progress = progress};
}

SocialRatingResponse friendsOnLevel(const Visit& visit) {
    const std::int32_t level = visit.form.number("level_id");
    checkLevelExists(visit.content, level);
    std::vector<UserProgressData> winners;
    for (const Account* one : friendsOf(visit))
        if (isWon(*one, level)) winners.push_back(progressOf(*one, level));
    return {.level_progress = winners};
}

SocialGiftsResponse listGifts(const Visit& visit) { return {.social_gifts = inboxOf(visit)}; }

SocialCommonResponse sendGift(const Visit& visit) {
    Friendship& friendship = namedFriendship(visit);
    if (friendship.gifts > 0 && visit.now - friendship.giftTime < visit.constants().socialGiftCooldown)
        return replyWith(visit, {}, &friendship);

    friendship.giftTime = visit.now;
    add(friendship.gifts, 1);
    if (Account& other = accountOf(visit, friendship.friendId); other.isStandIn)
        deliverGift(visit, other, visit.account);  // he returns every gift
    else
        deliverGift(visit, visit.account, other);
    return replyWith(visit, earnExperience(visit, visit.constants().socialGiftExp), &friendship);
}

SocialCommonResponse acceptGift(const Visit& visit) {
    Account& account = visit.account;
    const std::int32_t id = visit.form.number("social_gift_id");
    if (std::erase_if(account.inbox, [&](const Gift& gift) { return gift.id == id; }) > 0) {
        account.acceptedGifts.push_back(id);
        addLives(visit, visit.constants().socialGiftLife);
    }
    require(std::ranges::count(account.acceptedGifts, id) > 0, ResponseStatus::CantFindSocialGift,
            "there is no such gift");
    return replyWith(visit, {});
}

SocialCommonResponse invite(const Visit& visit) {
    const ConstantsData& constants = visit.constants();
    Friendship& friendship = namedFriendship(visit);
    if (friendship.invites > 0 && visit.now - friendship.inviteTime < constants.socialInviteCooldown)
        return replyWith(visit, {}, &friendship);

    require(friendship.invites < constants.socialInviteLimit, ResponseStatus::CantSendMoreInvites, "no invite is left");
    friendship.inviteTime = visit.now;
    ++friendship.invites;
    return replyWith(visit, earnExperience(visit, constants.socialInviteExp), &friendship);
}

SocialCommonResponse claimSocialReward(const Visit& visit) {
    const auto idOf = [](const SocialReward& reward) { return reward.data.id; };
    SocialReward* reward = findBy(visit.account.socialRewards, idOf, visit.form.number("social_reward_id"));
    require(reward, ResponseStatus::RewardNotFound, "there is no such reward");
    const UserSocialRewardData& data = reward->data;
    if (!std::exchange(reward->isPaid, true)) {
        giveCoins(visit, data.gold);
        addLives(visit, data.life);
        if (data.powerup_id != 0) add(powerUpOf(visit, data.powerup_id).count, data.powerup_count);
    }
    return replyWith(visit, {data});
}

}  // namespace server
