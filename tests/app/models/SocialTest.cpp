#include <memory>
#include <string>
#include <vector>

#include "Models.h"

namespace app {
namespace {

using namespace testing;
using SocialTest = Models;

std::shared_ptr<Friend> someone(std::string id, std::string name) {
    return FriendsModel::createFriend(std::move(id), std::move(name), nullptr, nullptr);
}

std::vector<std::string> names(const Friends& friends) {
    std::vector<std::string> all;
    for (const auto& user : friends) all.push_back(user->name);
    return all;
}

TEST_F(SocialTest, NamesSortWithoutRegardToCaseAndEqualOnesKeepTheirOrder) {
    app.friendModel.addFriends({someone("1", "Яна"), someone("2", "bo"), someone("3", "анна"), someone("4", "Cleo"),
                                someone("5", "Bo"), someone("2", "a second of that id"), nullptr});
    EXPECT_THAT(names(app.friendModel.getAllFriends()), ElementsAre("bo", "Bo", "Cleo", "анна", "Яна"));
}

TEST_F(SocialTest, TheAnonymousFriendIsNobodyToWriteTo) {
    const auto anonymous = someone("", "A friend"), known = someone("owl", "Owl");
    anonymous->isAnonymous = true;
    known->friendshipId = 4;
    app.friendModel.addFriends({anonymous, someone("fox", "Fox"), known});
    EXPECT_FALSE(app.friendModel.hasFriend(""));
    EXPECT_THAT(names(app.friendModel.getFriendsByGame(false)), ElementsAre("Fox", "Owl"));
    EXPECT_THAT(app.friendModel.getFriendsSocialIdsWithoutFriendship(), ElementsAre("fox"));
}

TEST_F(SocialTest, ACooldownIsCarriedOverToTheLocalClock) {
    const auto fox = someone("fox", "Fox");
    fox->giftTimestamp = 1000;
    app.friendModel.addFriend(fox);
    app.constantsData.socialGiftTimeStamp = 5000;
    app.constantsData.socialInviteTimeStamp = 4000;

    app.friendModel.updateTimeForFriends(10'000, 4000);
    EXPECT_EQ(fox->intiteTimestampClient, 0);
    app.friendModel.updateTimeForFriends(11'999);
    EXPECT_EQ(fox->giftTimestampClient, 12'000);
    app.friendModel.updateTimeForFriends(12'000);
    EXPECT_EQ(fox->giftTimestampClient, 0);
}

TEST_F(SocialTest, ThreeLeaderboardsAreKept) {
    LeaderboardModel& model = app.leaderboardModel;
    LeaderboardModel::Leaderboard lines;
    for (int score = 1500; score > 0; score -= 100) lines.push_back({score, someone("", std::to_string(score))});
    for (int level : {1, 2, 3}) model.addLeaderboard(level, lines);
    model.addLeaderboard(4, {});

    EXPECT_FALSE(model.getLeaderboard(1) || model.getTop10Leaderboard(4) || model.getBeatedFriends(1, 500, 300));
    EXPECT_THAT(model.getTop10Leaderboard(2), Optional(SizeIs(10)));
    const Friends beaten = model.getBeatedFriends(3, 500, 300).value();
    EXPECT_THAT(names(beaten), ElementsAre("300", "400"));
    EXPECT_EQ(beaten.at(1)->score, 400);
    model.addLeaderboard(4, lines);
    EXPECT_THAT(model.getTop10Leaderboard(4), Optional(SizeIs(10))) << "what is loaded anew takes the old one's place";
}

}  // namespace
}  // namespace app
