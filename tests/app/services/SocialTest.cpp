#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <optional>

#include "app/services/FacebookSocialClient.h"

namespace {

using namespace app;
using testing::ElementsAre;

TEST(SocialResult, WhatIsMissingOrOfAnotherTypeGivesDefaults) {
    const std::pair<const char*, SocialUser> cases[] = {
        {R"({"id":"7","name":"Fox","picture":{"data":{"url":"u","is_silhouette": true }}})", {"7", "Fox", "u", true}},
        {R"({"first_name":"Saffron","last_name":"Fox"})", {"", "Saffron Fox"}},
        {R"({"name":"Red\nFox"})", {"", "Red Fox"}},
        {R"({"id":7,"name":null,"picture":{"data":[]}})", {}},
        {R"({"picture":{"data":{"url":{},"is_silhouette":"true"}}})", {"", " "}},
        {R"({"id":"7","name":"Fo)", {"", " "}},
        {"[]", {"", " "}},
        {"", {"", " "}},
    };
    for (const auto& [json, user] : cases) EXPECT_TRUE(FacebookResult(json).getUser() == user) << json;

    for (const char* json : {"{}", R"({"friends":[]})", R"({"friends":{"data":{"id":"1"}}})"})
        EXPECT_TRUE(FacebookResult(json).getUserFriends().empty()) << json;
    EXPECT_THAT(
        FacebookResult(R"({"friends":{"data": [3, {"id":"1","name":"Owl"}, null, "x", {"id":"2","name":"Mole"}]}})")
            .getUserFriends(),
        ElementsAre(SocialUser{"1", "Owl"}, SocialUser{"2", "Mole"}));
}

// Answers when the test says so.
struct SlowNetwork final : SocialSdk {
    bool isStarted = true;
    std::vector<std::string> queries;
    std::vector<Answer> answers;

    void init(std::function<void()>, std::function<void(bool)>) override {}
    bool isInitialized() const override { return isStarted; }
    void activateApp() override {}
    bool isLoggedIn() const override { return true; }
    void logInWithReadPermissions(const std::vector<std::string>&, Answer) override {}
    void logOut() override {}
    void get(const std::string& query, Answer answer) override {
        queries.push_back(query);
        answers.push_back(std::move(answer));
    }
    void appRequest(const AppRequest&, Answer) override {}
    void share(const Share&, Answer) override {}
    ShareSettings shareSettings() const override { return {}; }

    void answer(std::size_t index, const SocialResult& result) { Answer(answers.at(index))(result); }
};

struct Photos : testing::Test {
    SlowNetwork network;
    std::optional<FacebookSocialClient> client{network};
    const SocialResult picture{.texture = platform::Pixels(1, 1)};
    std::vector<std::string> told;

    void load(const std::string& id) {
        client->loadPicture(
            id, [this, id](const platform::Pixels&) { told.push_back(id + " came"); },
            [this, id](const std::string&) { told.push_back(id + " failed"); }, PictureSizes::large);
    }
};

TEST_F(Photos, FiveAreLoadedAtATimeAndEachEndStartsTheOldestThatWaits) {
    for (const char* id : {"a", "b", "c", "d", "e", "f", "g"}) load(id);
    EXPECT_EQ(network.queries.size(), 5u);
    network.answer(2, {.error = "gone"});
    EXPECT_EQ(network.queries.back(), "/f/picture?type=large");
    network.answer(0, {.rawResult = "<html>"});
    EXPECT_EQ(network.queries.back(), "/g/picture?type=large");
    network.answer(6, picture);
    EXPECT_EQ(network.queries.size(), 7u);
    EXPECT_THAT(told, ElementsAre("c failed", "a failed", "g came"));
}

TEST_F(Photos, AnIdCannotChangeTheQuery) {
    load("../me/feed?x=1 #");
    EXPECT_THAT(network.queries, ElementsAre("/..%2Fme%2Ffeed%3Fx%3D1%20%23/picture?type=large"));
}

TEST_F(Photos, NobodyIsCalledBeforeTheStartAfterACancelOrAfterTheEnd) {
    network.isStarted = false;
    load("early");
    network.isStarted = true;
    for (const char* id : {"a", "b", "c", "d", "e", "waiting"}) load(id);
    client->cancelAllPicturesLoading();
    network.answer(0, picture);
    EXPECT_EQ(network.queries.size(), 5u);

    load("late");
    client->logIn([&](const LoginResponse&) { told.push_back("logged in"); }, [&] { told.push_back("refused"); });
    client.reset();
    network.answer(5, picture);
    network.answer(6, {.error = "gone"});
    EXPECT_THAT(told, ElementsAre());
}

}  // namespace
