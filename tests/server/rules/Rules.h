#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <optional>
#include <string>

#include "platform/data/Base64.h"
#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "server/rules/Backend.h"

// The server without HTTP, on a clock of the test's own, and players who talk to it. An operation that begins with "/"
// is a path, any other a "cmd_id".
namespace server {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr int noError = -1;
constexpr std::int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
enum Ending { Won = 1, Lost, Left };

inline std::string field(const std::string& name, std::int64_t value) {
    return "&" + name + "=" + std::to_string(value);
}

inline std::string base64Field(const std::string& name, const std::string& bytes) {
    std::string text = "&" + name + "=";
    for (char letter : platform::base64Encode(bytes)) text += letter == '+' ? "%2B" : std::string(1, letter);
    return text;
}

inline std::string storeFields(const std::string& order, const std::string& product) {
    const std::string head =
        R"({"orderId":")" + order + R"(","productId":")" + product + R"(","purchaseToken":"tok3n",)";
    return "&shop_id=0&is_test_inapp=0" + base64Field("signed_data", head + R"("purchaseState":0})") +
           base64Field("receipt", head + R"("itemType":null,"purchaseState":"0"})");
}

inline int errorOf(const std::string& reply) {
    return reply.find(R"("status":"error")") == reply.npos ? noError : platform::fromJson<ErrorResponse>(reply).id;
}

template <class Reply>
Reply replyOf(const std::string& text) {
    if (errorOf(text) != noError) throw std::runtime_error(text);
    return platform::fromJson<Reply>(text, {.strict = true});
}

// One field of each row.
template <class Row, class Value>
std::vector<Value> each(const List<Row>& rows, Value Row::* member) {
    std::vector<Value> values;
    for (const Row& row : rows.value()) values.push_back(row.*member);
    return values;
}

struct TestServer {
    TestServer() { restart(); }

    void restart() {
        backend.reset();
        backend.emplace(content, settings, file, now);
    }
    std::string post(const std::string& operation, const std::string& fields) {
        return operation.starts_with('/') ? backend->post("/api" + operation, fields, now)
                                          : backend->post("/api", "cmd_id=" + operation + fields, now);
    }

    Content content = Content::load(platform::assetsFolder(), 60);
    Settings settings{.environment = {"open", "1.0", "1.0.1", true}, .url = "http://here"};
    std::filesystem::path file = ":memory:";
    std::int64_t now = 1'780'000'000;
    std::optional<Backend> backend;
};

// Registered and logged in from his making.
struct Player {
    Player(TestServer& to, const std::string& device) : server(to) { enter(device); }

    void enter(const std::string& device) {
        id = ask<RegisterResponse>("register", "&age=30&gdpr_status=2&hwid=" + device).user_id;
        login();
    }
    UserData login(const std::string& operation = "login", const std::string& fields = "") {
        const auto reply = ask<LoginResponse>(operation, fields);
        key = reply.auth_key;
        id = reply.gamestate->user_model->id;
        return *reply.gamestate;
    }
    UserData link(const std::string& socialId) { return login("login_facebook", "&name=N&facebook_id=" + socialId); }

    // Of two fields with one name the first holds, so `fields` may replace who he is.
    std::string post(const std::string& operation, const std::string& fields = "") {
        return server.post(operation, fields + field("user_id", id) + "&auth_key=" + key + "&security_key=open");
    }
    template <class Reply>
    Reply ask(const std::string& operation, const std::string& fields = "") {
        return replyOf<Reply>(post(operation, fields));
    }
    int error(const std::string& operation, const std::string& fields = "") { return errorOf(post(operation, fields)); }
    void does(const std::string& operation, const std::string& fields = "") {
        EXPECT_EQ(error(operation, fields), noError) << operation << fields;
    }

    UserProfileData profile() { return *ask<SocialGiftsResponse>("social_gift_list").user_model; }
    int coins() { return profile().gold; }
    int lives() { return profile().lives; }
    std::vector<int> powerUps() { return each(login().user_powerup, &UserPowerUpData::count); }

    StartLevelResponse start(int level, const std::string& fields = "") {
        return ask<StartLevelResponse>("/level/start/" + std::to_string(level), fields);
    }
    LevelRecordResponse record(int level, Ending ending, int score = 1000, int stars = 1) {
        return ask<LevelRecordResponse>("/level/record", field("level_id", level) + field("stars", stars) +
                                                             field("score", score) + "&moves=2" +
                                                             field("completion_state", ending));
    }
    LevelRecordResponse play(int level, Ending ending, int score = 1000, int stars = 1) {
        start(level);
        return record(level, ending, score, stars);
    }
    TutorialResponse tutorial(int number, int spent = 0) {
        return ask<TutorialResponse>(
            "/tutorial/record",
            field("tutorial_id", number) + "&completion_state=1&powerup_id=0" + field("powerup_count", spent));
    }
    // Cheats his way there.
    LevelsProgressResponse reach(int level) {
        std::string rows = "1:0:0:0:0";
        for (int won = 1; won < level; ++won) rows += "," + std::to_string(won) + ":3:500:0:1";
        return ask<LevelsProgressResponse>("cheat_level", base64Field("levels", rows));
    }

    TestServer& server;
    int id = 0;
    std::string key;
};

struct Rules : testing::Test {
    TestServer server;
    Player player{server, "phone"};
};

}  // namespace server
