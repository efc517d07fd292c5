#include <functional>

#include "Commands.h"

// Commands that the game starts only as steps of others, or that it seldom needs.
namespace app {
namespace {

using testing::HasSubstr;

class SingleCommands : public Commands {
protected:
    SingleCommands() { logIn(); }

    const Level& firstLevel() { return *app().levelModel.getLevel(1); }
};

TEST_F(SingleCommands, SendTheirOwnRequestsAndReportOnce) {
    struct Row {
        const char* name;
        std::function<std::string()> start;
        std::vector<std::string> requests;
        std::string online = "complete", offline = "fail 0";
    };
    const std::string document = server.url() + "/static_data.json";
    const protocol::ConstantsData& constants = app().constantsData;
    const Row rows[] = {
        {"the same static data", [&] { return run(&Do::checkStaticVersion, document, 1); }, {}},
        {"older static data",
         [&] { return run(&Do::checkStaticVersion, document, 0); },
         {"GET static_data.json?version=0"}},
        {"no consent needed", [&] { return run(&Do::checkGdpr, 0); }, {}},
        {"a line for the log", [&] { return run(&Do::logDetails, "odd", "here", platform::LogLevel::Log); }, {}},
        {"a guest's login", [&] { return run(&Do::loginAsGuest); }, {"login"}},
        {"a social login without the network's",
         [&] { return run(&Do::loginAsFacebook, "me", "Me", true, Friends()); },
         {},
         "fail 500"},
        {"a logout", [&] { return run(&Do::logoutAsFacebook); }, {"logout_facebook"}},
        {"a guest who disconnects", [&] { return run(&Do::disconnectAsFacebook, nullptr); }, {}, "fail 500"},
        {"an offer without a receipt",
         [&] { return run(&Do::buyOfferWithRealCurrency, Do::VerificationData()); },
         {"offers/charge"},
         "fail -2"},
        {"a left level's record",
         [&] { return run(&Do::sendLevelRecord, constants.levelCompletionStateLevelLeaved, firstLevel(), 4); },
         {"level/record"},
         "complete",
         "complete"},
        {"a win's record",
         [&] { return run(&Do::winLevelRecord, firstLevel(), 4); },
         {"level/record"},
         "complete",
         "complete"},
    };

    for (const Row& row : rows) {
        EXPECT_EQ(row.start(), row.online) << row.name;
        EXPECT_EQ(line.takeOperations(), row.requests) << row.name;
    }
    app().connectionService.setConnectionState(false);
    for (const Row& row : rows) EXPECT_EQ(row.start(), row.offline) << row.name;
    EXPECT_THAT(line.takeOperations(), IsEmpty());
    EXPECT_THAT(buffer(), ElementsAre("iP3P1P0P0", "iP1P1P0P0"));
}

TEST_F(SingleCommands, OnlyAWarningBecomesACrashReport) {
    commands().logDetails("harmless", "here", platform::LogLevel::Log);
    commands().logWarning("no picture", "Popup", "show");
    const std::string reports = platform::readFile(folder / "outside/crashes.jsonl").value_or("");
    EXPECT_THAT(reports, HasSubstr("Log Warning Exception"));
    EXPECT_THAT(reports, HasSubstr("no picture (Popup : show)"));
    EXPECT_THAT(reports, testing::Not(HasSubstr("harmless")));
}

TEST_F(SingleCommands, ASocialRewardThatTheCatalogueLacksHasADescriptionOfItsKind) {
    ASSERT_EQ(connectAsFacebook(), "complete");
    using enum VirtualResourceType;
    const std::tuple<std::string, VirtualResource, std::string> rows[] = {
        {R"("gold":7,"life":1)", {7, Coins}, "tl_fc_title"},
        {R"("life":2,"social_reward_id":1)", {2, Lifes}, "gpr_subtitle"},  // the catalogue's is coins
        {R"("powerup_id":5,"powerup_count":3)", {3, PowerupShuffle}, "rwp_db_subtitle6"},
        {R"("powerup_id":5)", {0, None}, ""},
    };
    for (const auto& [fields, resource, title] : rows) {
        line.answer("social_gift_send", R"({"user_model":{},"social_rewards":[{"id":1001,)" + fields + "}]}");
        Reward reward;
        commands().socialSendGift("storybook.fox", [&](const auto&, const auto& earned) { reward = *earned; });
        settle();
        EXPECT_EQ(std::tie(reward.id, reward.resource, reward.title), std::tuple(1001, resource, title)) << fields;
    }
}

}  // namespace
}  // namespace app
