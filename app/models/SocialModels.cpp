/*
 * Keeps friends by social id, the gifts they sent and a small cache of leaderboards. Friends are
 * shared objects, so a new photo, time or score written to one is seen by whoever holds the same
 * pointer. Gifts are handed out as copies, whereas getLeaderboard gives a pointer into the cache
 * that holds only until the next addLeaderboard.
 */
#include "app/models/SocialModels.h"

#include <algorithm>

#include "app/models/Bounded.h"
#include "app/models/Lookup.h"

namespace app {

void FriendsModel::addFriend(std::shared_ptr<Friend> newFriend) {
    if (!newFriend || friends.contains(newFriend->socialId)) return;
    // The key is copied first, because the pointer is moved away in the call below and the order
    // in which arguments are evaluated isn't fixed.
    const std::string id = newFriend->socialId;
    friends.add(id, std::move(newFriend));
}

void FriendsModel::addFriends(const Friends& newFriends) {
    for (const auto& newFriend : newFriends) addFriend(newFriend);
}

std::shared_ptr<Friend> FriendsModel::createFriend(std::string socialId, std::string name,
                                                   const platform::Picture* avatar, const platform::Picture* photo) {
    return std::make_shared<Friend>(
        Friend{{.socialId = std::move(socialId), .name = std::move(name), .avatar = avatar, .photo = photo}});
}

std::shared_ptr<Friend> FriendsModel::getFriendBySocialId(const std::string& socialId) const {
    // The empty id is the anonymous friend's key, so it is refused before the map is asked.
    return socialId.empty() ? nullptr : friends.valueOr(socialId, nullptr);
}

std::vector<std::string> FriendsModel::getFriendsSocialIdsWithoutFriendship() const {
    std::vector<std::string> ids;
    for (const auto& [id, user] : friends)
        if (!id.empty() && user->friendshipId < 1) ids.push_back(id);
    return ids;
}

Friends FriendsModel::getAllFriends() const {
    Friends all;
    for (const auto& [id, user] : friends) all.push_back(user);
    sortByName(all);
    return all;
}

Friends FriendsModel::getFriendsByGame(bool hasGame) const {
    Friends found = getAllFriends();
    // The anonymous friend is dropped for either value of hasGame, so the two lists together can
    // be shorter than getAllFriends.
    std::erase_if(found, [&](const auto& user) { return user->isAnonymous || user->hasGame != hasGame; });
    return found;
}

void FriendsModel::updateFriendPhoto(const std::string& socialId, const platform::Picture* photo) {
    const auto user = getFriendBySocialId(socialId);
    if (!user) return;
    // The photo is set before the signal, which hands the friend himself to the listeners. An
    // unknown id gives no signal.
    user->photo = photo;
    _signals.userPhotoChangedSignal.dispatch(*user);
}

void FriendsModel::updateTimeForFriends(std::int64_t currentTimer, std::int64_t timeFromServer) {
    auto possibleAt = [&](std::int64_t sent, std::int64_t cooldown) {
        // Sent and present time are both the server's, so a wrong device clock doesn't matter;
        // only the rest is laid on the local timer. Sent at 1,000,000 ms with a cooldown of
        // 600,000, at 1,200,000 there remain 400,000, and the result is currentTimer + 400,000.
        // From 1,600,000 on it is 0: possible now.
        const std::int64_t remaining =
            boundedMilliseconds(sent) + boundedMilliseconds(cooldown) - boundedMilliseconds(timeFromServer);
        return remaining > 0 ? currentTimer + remaining : 0;
    };
    for (auto& [id, user] : friends) {
        user->giftTimestampClient = possibleAt(user->giftTimestamp, _constants.socialGiftTimeStamp);
        user->intiteTimestampClient = possibleAt(user->inviteTimestamp, _constants.socialInviteTimeStamp);
    }
}

void FriendsModel::updateTimeForFriends(std::int64_t currentTimer) {
    for (auto& [id, user] : friends)
        for (std::int64_t* moment : {&user->giftTimestampClient, &user->intiteTimestampClient})
            if (*moment <= currentTimer) *moment = 0;
}

std::optional<Gift> GiftsModel::getGiftById(int id) const {
    const Gift* gift = findBy(incomingGifts, &Gift::id, id);
    return gift ? std::optional(*gift) : std::nullopt;
}

std::vector<Gift> GiftsModel::getGiftsByFriendId(std::string_view socialId) const {
    std::vector<Gift> gifts = incomingGifts;
    // Each gift must have a sender, as he is read without a check.
    std::erase_if(gifts, [&](const Gift& gift) { return gift.sender->socialId != socialId; });
    return gifts;
}

void GiftsModel::removeGiftById(int id) {
    if (auto gift = std::ranges::find(incomingGifts, id, &Gift::id); gift != incomingGifts.end())
        incomingGifts.erase(gift);
}

void LeaderboardModel::addLeaderboard(int levelId, Leaderboard scores) {
    // Room is made before the newcomer is added: with levels 1, 2 and 3 cached, adding 4 drops 1
    // and leaves 2, 3 and 4. A level that is added again loses its old scores and becomes the
    // newest.
    if (_leaderboards.size() > maxSizeCacheLeaderboard) _leaderboards.erase(_leaderboards.begin());
    std::erase_if(_leaderboards, [&](const auto& cached) { return cached.first == levelId; });
    _leaderboards.emplace_back(levelId, std::move(scores));
}

const LeaderboardModel::Leaderboard* LeaderboardModel::getLeaderboard(int levelId) const {
    const auto* cached = findBy(_leaderboards, &std::pair<int, Leaderboard>::first, levelId);
    return cached ? &cached->second : nullptr;
}

std::optional<LeaderboardModel::Leaderboard> LeaderboardModel::getTop10Leaderboard(int levelId) const {
    const Leaderboard* all = getLeaderboard(levelId);
    if (!all || all->empty()) return std::nullopt;
    Leaderboard top = *all;
    // The lines are taken in the order they were given, without sorting. The smaller size is used
    // because resize would pad a short board with blank lines.
    top.resize(std::min(top.size(), maxSizeTopLeaderboard));
    return top;
}

std::optional<Friends> LeaderboardModel::getBeatedFriends(int levelId, int newScore, int lastScore) const {
    const Leaderboard* lines = getLeaderboard(levelId);
    if (!lines) return std::nullopt;
    Friends beaten;
    for (const LevelScore& line : *lines) {
        // The old score counts and the new one doesn't: from 500 to 800, friends with 500 and 799
        // are passed, those with 499 and 800 are not. Lines without a user are left out.
        if (!line.user || line.score >= newScore || line.score < lastScore) continue;
        // This overwrites the score in the shared friend, so it holds the score of the level asked
        // for last.
        line.user->score = line.score;
        beaten.push_back(line.user);
    }
    sortByName(beaten);
    return beaten;
}

}  // namespace app
