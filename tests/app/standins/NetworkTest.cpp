#include <algorithm>
#include <gmock/gmock.h>
#include <optional>

#include "Outside.h"
#include "app/services/SocialService.h"
#include "platform/render/Pictures.h"

namespace {

using namespace app;
using testing::ElementsAre;
using testing::HasSubstr;

struct Visit : Start {
    SocialService social{app, outside.social};
    std::optional<LoginResponse> response;
    int failures = 0;

    explicit Visit(const std::filesystem::path& folder) : Start(folder) { social.initialize(); }

    void login(const std::string& script) {
        social.login([this](const LoginResponse& given) { response = given; }, [this] { ++failures; });
        play("wait 3 \n" + script);
    }
};

using Network = OutsideTest;

TEST_F(Network, AsksOnceAndThenRemembersUntilTheLogout) {
    {
        Visit first(folder);
        first.login("tap Continue");
        ASSERT_TRUE(first.response);
        EXPECT_EQ(first.response->socialUser.name, "Hazel Squirrel");
        EXPECT_EQ(first.response->friends.size(), 8u);
        EXPECT_EQ(std::ranges::count(first.response->friends, true, &SocialUser::isDefaultPicture), 1);
    }
    {
        Visit second(folder);
        EXPECT_FALSE(second.social.isLogged());
        second.login("expect no LoginSheet");
        EXPECT_TRUE(second.response && second.social.isLogged());
        second.social.logout();
    }
    Visit(folder).login("expect LoginSheet");
}

TEST_F(Network, ALoginFailsOnceWhateverGoesWrong) {
    struct Case {
        const char *fault, *script;
        bool isLogged;
    };
    for (Case one : {Case{"Works", "tap Cancel", false},
                     {"Works", "key Escape", false},
                     {"NoStart", "expect no LoginSheet", false},
                     {"Refuses", "tap Continue", false},
                     {"NoFriends", "tap Continue", true}}) {
        SCOPED_TRACE(one.fault);
        write("faults.json", R"({"network": ")" + std::string(one.fault) + "\"}");
        write("social.json", R"({"isLoggedIn": true, cut off)");
        Visit visit(folder);
        visit.login(one.script);
        EXPECT_FALSE(visit.response);
        EXPECT_EQ(visit.failures, 1);
        EXPECT_EQ(visit.social.isLogged(), one.isLogged);
    }
}

TEST_F(Network, EveryoneWithoutASilhouetteHasAPhoto) {
    for (bool hasPictures : {true, false}) {
        write("faults.json", hasPictures ? "{}" : R"({"network": "NoPictures"})");
        write("social.json", R"({"isLoggedIn": true})");
        Visit visit(folder);
        visit.login("");
        std::vector<SocialUser> users = visit.response.value().friends;
        users.insert(users.end(), {visit.response->socialUser, {"../../store"}});
        int photos = 0, failures = 0;
        for (const SocialUser& user : users)
            visit.social.downloadPhoto(
                user.id, [&](const platform::Picture* photo) { photos += photo->size().x > 100; },
                [&](const std::string&) { ++failures; });
        visit.play("");
        EXPECT_EQ(photos, hasPictures ? 8 : 0);
        EXPECT_EQ(photos + failures, 10);
    }
}

TEST_F(Network, NotesGiftsAtOnceAndInvitationsAndSharesThatAreSent) {
    Visit visit(folder);
    visit.login("tap Continue");
    bool hasSucceeded = false;
    visit.social.sendGift("A life", "For you", "storybook.fox",
                          [&](const std::shared_ptr<Friend>&) { hasSucceeded = true; });
    EXPECT_TRUE(hasSucceeded);

    std::vector<std::string> results;
    for (std::string button : {"Cancel", "Send"}) {
        visit.social.testInviteFriends([&](const std::string& result) { results.push_back(result); });
        visit.play("expect Detail \"Come play this great game!\" \n tap " + button);
    }
    visit.social.testFeedShare();
    visit.play("tap Send");
    EXPECT_THAT(results, ElementsAre(HasSubstr("cancelled"), HasSubstr(R"("id")")));
    EXPECT_THAT(lines("requests.jsonl"),
                ElementsAre(HasSubstr(R"("kind":"gift","title":"A life","message":"For you","to":["storybook.fox"])"),
                            HasSubstr("app_non_users"), HasSubstr(R"("kind":"share")")));
}

}  // namespace
