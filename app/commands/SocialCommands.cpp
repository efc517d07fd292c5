/*
 * Exchanges gifts, rewards, friends' progress and level scores with the server. A method usually
 * packs its arguments into an `online` function and gives it to the runner under a command name;
 * that function sends the request, and a local lambda brings the reply into the shared models
 * before the caller hears of it. Commands with a plain completion leave it to the runner, while
 * those with a result pass an empty action there and hand the result over with `completeWith`.
 * Scores go to the leaderboard model, which can answer a later request for the same level without
 * the network. Accepting a gift is the one command here that also works offline.
 */
#include <algorithm>

#include "app/commands/CommandRunner.h"
#include "app/commands/Replies.h"
#include "app/models/DomainTypeConverter.h"
#include "app/services/SocialService.h"

namespace app {

using namespace protocol;

namespace {

// How a social reward is shown that the static data doesn't describe.
struct Description {
    VirtualResourceType type;
    std::string_view title, description, tag;
};
// Searched by type from the front, so a second row for a type would never be used. A type without
// a row leaves the reward's texts as a new `Reward` has them.
constexpr Description builtInDescriptions[] = {
    {VirtualResourceType::Coins, "tl_fc_title", "tl_fc_desc", "reward_coins"},
    {VirtualResourceType::Lifes, "gpr_subtitle", "gpr_desc", "purchase_lives"},
    {VirtualResourceType::PowerupRemoveOne, "rwp_db_subtitle2", "rwp_db_desc2", "reward_powerup_remove_one"},
    {VirtualResourceType::PowerupRemoveLine, "rwp_db_subtitle3", "rwp_db_desc3", "reward_powerup_remove_line"},
    {VirtualResourceType::PowerupSwapTwo, "rwp_db_subtitle4", "rwp_db_desc4", "reward_powerup_swap_two"},
    {VirtualResourceType::PowerupRemove3Area3x3, "rwp_db_subtitle5", "rwp_db_desc5", "reward_powerup_remove_3area3x3"},
    {VirtualResourceType::PowerupShuffle, "rwp_db_subtitle6", "rwp_db_desc6", "reward_powerup_shuffle"},
};

// A reward becomes a single resource: gold goes before lives, and lives before power-ups. With
// gold 50 and life 2 the result is 50 coins, and the lives are not shown.
VirtualResource resourceOf(const ConstantsData& constants, const UserSocialRewardData& earned) {
    if (earned.gold > 0) return {float(earned.gold), VirtualResourceType::Coins};
    if (earned.life > 0) return {float(earned.life), VirtualResourceType::Lifes};
    // Without a positive count the power-up id is not looked up at all, and the type None matches
    // no built-in description.
    if (earned.powerup_count < 1) return {float(earned.powerup_count), VirtualResourceType::None};
    return {float(earned.powerup_count), DomainTypeConverter::getResourcePowerUpTypeById(constants, earned.powerup_id)};
}

// The first reward that a reply lists; absent without one.
std::shared_ptr<Reward> findSocialReward(const AppContextInject& app, const SocialCommonResponse& reply) {
    // Covers a list that was left out as well as an empty one, so `front` below has an item to
    // return.
    if (itemsOf(reply.social_rewards).empty()) return nullptr;
    const UserSocialRewardData& earned = reply.social_rewards->front();
    const auto reward = std::make_shared<Reward>();
    // Two ids are in play: this one names the reward that was earned, while `social_reward_id`
    // further down finds its description in the static data.
    reward->id = earned.id;
    reward->resource = resourceOf(app.constantsData, earned);

    // Generic because `Reward` and `Description` are different types that share these three field
    // names.
    const auto describe = [&](const auto& source) {
        reward->title = source.title;
        reward->description = source.description;
        reward->tag = source.tag;
    };
    const std::shared_ptr<Reward> known = app.rewardModel.getRewardByID(earned.social_reward_id);
    const auto builtIn = std::ranges::find(builtInDescriptions, reward->resource.type, &Description::type);
    // The static texts count only if they describe the same kind of resource; otherwise a reward
    // of coins could appear under a title written for lives. The built-in texts are the second
    // choice.
    if (known && known->resource.type == reward->resource.type)
        describe(*known);
    else if (builtIn != std::end(builtInDescriptions))
        describe(*builtIn);
    return reward;
}

// Writes through the shared pointer, so whoever holds the same friend sees the new level. Progress
// of people who aren't among the known friends is skipped.
void updateFriendsProgress(AppContextInject& app, const List<UserProgressData>& friendsProgress) {
    app.loadingStatusModel.changeLoadingStatus(LoadingStatusType::GatheringFriendsData);
    for (const UserProgressData& progress : itemsOf(friendsProgress))
        if (const auto known = app.friendModel.getFriendBySocialId(progress.facebook_id))
            known->lastUnlockedLevel = progress.level_id;
}

// Pairs each score with a known friend and drops the others. A list that was left out gives an
// empty result, which the caller can't tell from a level without scores.
CommandInvoker::Scores friendsScores(const AppContextInject& app, const List<UserProgressData>& levelProgress) {
    CommandInvoker::Scores scores;
    for (const UserProgressData& progress : itemsOf(levelProgress))
        if (auto known = app.friendModel.getFriendBySocialId(progress.facebook_id))
            scores.push_back({progress.score, std::move(known)});
    sortByScore(scores);
    return scores;
}

// The ten best friends, and the player if he has won the level.
CommandInvoker::Scores leaderboardWithPlayer(const AppContextInject& app, int levelNumber) {
    // Without a stored leaderboard the list starts empty, so the player can still appear on it
    // alone.
    auto scores = app.leaderboardModel.getTop10Leaderboard(levelNumber).value_or(CommandInvoker::Scores());
    const Player& player = app.player();
    // A score of 0 counts as a level not won and keeps the player off the list. He is wrapped as a
    // `Friend` because the entries hold friends.
    if (const int score = app.levelModel.getLevelScore(levelNumber))
        scores.push_back(
            {score, FriendsModel::createFriend(player.socialId, player.name, player.avatar, player.photo)});
    // The stored scores may be in order already, but the player was appended at the end whatever
    // his score.
    sortByScore(scores);
    return scores;
}

// Builds a new list from the reply and leaves the gifts model alone. The gifts all carry the
// reward set for a gift from a friend, so they differ by id and sender.
std::vector<Gift> waitingGifts(AppContextInject& app, const List<UserSocialGiftData>& socialGifts) {
    std::vector<Gift> gifts;
    for (const UserSocialGiftData& gift : itemsOf(socialGifts))
        gifts.push_back({gift.id, app.playerController.senderOf(gift),
                         app.rewardModel.getRewardByActionType(RewardForActionType::GiftFromFriend)});
    return gifts;
}

}  // namespace

void CommandInvoker::getSocialData(Action onComplete, OnFail onFail) {
    const auto online = [](Command& command) {
        // Holds the command by reference, as the other reply handlers do, so the command has to
        // live until the reply has been handled.
        const auto apply = [&](const SocialDataResponse& reply) {
            command.app.playerController.loadGifts(reply.social_gifts);
            updateFriendsProgress(command.app, reply.friends_progress);
        };
        command.network.getSocialData(command.userId(), command.completeAfter(apply));
    };
    _runner->execute({"GetSocialDataCommand", online}, onComplete, onFail);
}

void CommandInvoker::getSocialGiftList(Action onCompleted, OnFail onFail) {
    const auto online = [](Command& command) {
        // Without a social login nothing is requested and the gifts already loaded stay. This
        // counts as success, unlike in `getFriendsLeaderboard`, which fails in the same case.
        if (!command.social.isLogged()) return command.complete();
        const auto apply = [&](const SocialGiftsResponse& reply) {
            command.app.playerController.loadGifts(reply.social_gifts);
        };
        command.network.getSocialGiftList(command.userId(), command.completeAfter(apply));
    };
    _runner->execute({"GetSocialGiftListCommand", online}, onCompleted, onFail);
}

void CommandInvoker::socialRatingProgress(Action onComplete, OnFail onFail) {
    const auto online = [](Command& command) {
        // Set before the request so that the status already holds during the wait;
        // `updateFriendsProgress` sets it once more when the reply is in.
        command.app.loadingStatusModel.changeLoadingStatus(LoadingStatusType::GatheringFriendsData);
        const auto apply = [&](const SocialRatingResponse& reply) {
            updateFriendsProgress(command.app, reply.friends_progress);
        };
        command.network.socialRatingProgress(command.userId(), command.completeAfter(apply));
    };
    _runner->execute({"SocialRatingProgressCommand", online}, onComplete, onFail);
}

void CommandInvoker::socialRatingLevel(int levelId, OnResult<Scores> onCompleted, OnFail onFail) {
    const auto online = [=](Command& command) {
        const auto onScores = [&](const SocialRatingResponse& reply) {
            const Scores scores = friendsScores(command.app, reply.level_progress);
            // Stored before the result is handed over, because `getFriendsLeaderboard` reads the
            // model again in its callback. A missing list is not stored: an empty board could pass
            // there for a real one and keep it from asking the server.
            if (reply.level_progress) command.app.leaderboardModel.addLeaderboard(levelId, scores);
            command.completeWith(onCompleted, scores);
        };
        command.network.socialRatingLevel(command.userId(), levelId, command.onReply(onScores));
    };
    _runner->execute({"SocialRatingLevelCommand", online}, {}, onFail);
}

void CommandInvoker::getFriendsLeaderboard(int levelNumber, OnResult<Scores> onComplete, OnFail onFail) {
    const auto online = [=](Command& command) {
        if (!command.social.isLogged()) return command.fail(AppErrorStatus::SocialNotAuthenticated);
        // Ignores the scores it is given. Both ways below lead here, and the list is read afresh
        // from the model so that the player can be added.
        const auto handOver = [&](const Scores&) {
            command.completeWith(onComplete, leaderboardWithPlayer(command.app, levelNumber));
        };
        if (const auto stored = command.app.leaderboardModel.getTop10Leaderboard(levelNumber)) return handOver(*stored);
        // Runs as a command of its own, whose failure becomes the failure of this one.
        command.invoker.socialRatingLevel(levelNumber, command.then(handOver), command.failure());
    };
    _runner->execute({"GetFriendsLeaderboardCommand", online}, {}, onFail);
}

void CommandInvoker::socialSendGift(std::string socialId,
                                    OnResult<std::shared_ptr<Friend>, std::shared_ptr<Reward>> onComplete,
                                    OnFail onFail) {
    const auto online = [=](Command& command) {
        logServer("SocialInvite");
        const std::shared_ptr<Friend> receiver = command.app.friendModel.getFriendBySocialId(socialId);
        if (!receiver) return command.fail(AppErrorStatus::ServerCantFindUserWithSuchId);

        // Copies `receiver`, since the local pointer is gone by the time the reply arrives. The
        // friendship is updated only if the reply has one, and the reward handed over may be null.
        const auto onSent = [&, receiver](const SocialCommonResponse& reply) {
            if (reply.user_friend_model)
                applyFriendship(command.app, reply.timestamp, *receiver, *reply.user_friend_model);
            applyProfile(command.app, reply);
            command.completeWith(onComplete, receiver, findSocialReward(command.app, reply));
        };
        // Runs after the social network has sent the gift; only then is the server told. It uses
        // the friend found above, not the one passed in, and names him by friendship id instead of
        // social id.
        const auto onPosted = [&command, receiver, onSent](const std::shared_ptr<Friend>&) {
            command.network.socialGiftSend(command.userId(), receiver->friendshipId, command.onReply(onSent));
        };
        const LocalizationService& texts = command.app.localizationService;
        command.social.sendGift(texts.get(AppTexts::SocialActivity_SendGiftTitle),
                                texts.get(AppTexts::SocialActivity_SendGifMessage), socialId, command.then(onPosted));
    };
    _runner->execute({"SocialSendGiftCommand", online}, {}, onFail);
}

void CommandInvoker::socialAcceptGift(int giftId, OnResult<std::vector<Gift>> onComplete, OnFail onFail) {
    const auto online = [=](Command& command) {
        logServer("SocialAcceptGift");
        // The caller gets the gifts that the server lists after the acceptance.
        const auto onAccepted = [&](const SocialCommonResponse& reply) {
            applyProfile(command.app, reply);
            command.completeWith(onComplete, waitingGifts(command.app, reply.social_gifts));
        };
        command.network.socialGiftAccept(command.userId(), giftId, command.onReply(onAccepted));
    };
    const auto offline = [=](Command& command) {
        logServer("SocialAcceptGift");
        const std::optional<Gift> gift = command.app.giftsModel.getGiftById(giftId);
        if (!gift) return command.fail(AppErrorStatus::ServerCantFindSocialGift);
        // `insert` reports true only for an id that is new to the session's set. Accepting gift 7
        // twice offline adds its resource once, and the second call still completes.
        if (command.runner().session.giftsGivenOffline.insert(giftId).second)
            command.app.playerController.addVirtualResource(gift->resource());
        command.completeWith(onComplete, {});
    };
    _runner->execute(
        {"SocialAcceptGiftCommand", online, offline, OfflineCode{OfflineCode::SocialAcceptGifts, {giftId}}}, {},
        onFail);
}

void CommandInvoker::socialRewardClaim(int socialRewardId, OnResult<Rewards> onComplete, OnFail onFail) {
    const auto online = [=](Command& command) {
        const auto onClaimed = [&](const SocialCommonResponse& reply) {
            applyProfile(command.app, reply);
            command.app.powerUpModel.setPowerUpsLite(reply.user_powerups);
            Rewards waiting;
            // Only rewards known to the static data are handed over. There is no fallback to the
            // built-in descriptions here, as there is in `findSocialReward`.
            for (const UserSocialRewardData& earned : itemsOf(reply.social_rewards))
                if (auto known = command.app.rewardModel.getRewardByID(earned.social_reward_id))
                    waiting.push_back(std::move(known));
            command.completeWith(onComplete, waiting);
        };
        command.network.socialRewardClaim(command.userId(), socialRewardId, command.onReply(onClaimed));
    };
    _runner->execute({"SocialRewardClaimCommand", online}, {}, onFail);
}

}  // namespace app
