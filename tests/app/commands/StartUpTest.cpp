#include "Commands.h"

namespace app {
namespace {

class StartUp : public Commands {
protected:
    SqlDescription versions() { return app().playerController.loadDescription(); }
    void announce(int staticVersion, int localeVersion) {
        const auto field = [](const std::string& name, int version) {
            return '"' + name + "\":" + std::to_string(version);
        };
        line.edit("hi", field("static_version", 1), field("static_version", staticVersion));
        line.edit("hi", field("locale_version", 1), field("locale_version", localeVersion));
    }
};

TEST_F(StartUp, TheFirstFetchesAndRegistersAndTheSecondOnlyGreets) {
    announce(7, 3);
    line.edit("GET static", R"("static_version":1,)", R"("static_version":7,)");
    EXPECT_EQ(run(&Do::loadApp), "complete");
    const auto first = line.takeRequests();
    ASSERT_EQ(first.size(), 4u);
    EXPECT_EQ(first[0].field("static_version"), "0");
    EXPECT_EQ(first[1].operation, "GET static_data.json?version=7");
    EXPECT_EQ(first[2].operation, "GET texts.csv?version=3");
    EXPECT_EQ(first[3].operation, "register");
    EXPECT_EQ(first[3].field("age"), "0");
    EXPECT_EQ(first[3].field("gdpr_status"), std::to_string(app().constantsData.gdprNotNeeded));

    restart();
    announce(7, 3);
    EXPECT_EQ(run(&Do::loadApp), "complete");
    const auto second = line.takeRequests();
    ASSERT_EQ(second.size(), 1u);
    EXPECT_EQ(second[0].field("static_version"), "7");
    EXPECT_EQ(versions().LocaleVersion, 3);
}

TEST_F(StartUp, VersionsAreComparedNumberByNumber) {
    const auto becomeClient = [&](const char* version, int buildNumber) {
        options.configure = [=](BuildEnvironment& build) {
            build.clientConfiguration.platformConfigurations = {{RuntimePlatform::Android, version, buildNumber}};
            build.serverConfiguration.apiVersion = "1.9";
        };
        restart();
    };
    becomeClient("1.2", 10);
    for (const char* newer : {"1.3.0", "1.2.11", "1.2.10.1", "2"})
        EXPECT_EQ(run(&Do::checkClientVersion, newer), "fail 101") << newer;
    becomeClient("1.3", 0);
    for (const char* passing : {"1.2.10", "1.3", "1.3.0.0", "9.beta", "9..1", ""})
        EXPECT_EQ(run(&Do::checkClientVersion, passing), "complete") << passing;

    EXPECT_EQ(run(&Do::checkApiVersion, "2.0"), "fail 109");
    EXPECT_EQ(run(&Do::checkApiVersion, "1.25"), "complete");
    EXPECT_EQ(run(&Do::checkApiVersion, "two"), "complete");

    line.edit("hi", R"("api_version":"1.0")", R"("api_version":"2.0")");
    EXPECT_EQ(run(&Do::loadApp), "fail 109");
    EXPECT_THAT(line.takeOperations(), ElementsAre("hi"));
}

TEST_F(StartUp, OfflineItCompletesOnlyForAPlayerWhoHasBeenOnline) {
    app().connectionService.setConnectionState(false);
    EXPECT_EQ(run(&Do::loadApp), "fail 0");
    goOnline();
    line.cut("register");
    EXPECT_EQ(run(&Do::loadApp), "fail 0");
    EXPECT_EQ(run(&Do::loadApp), "fail 0") << "static data, but nobody is registered";
    goOnline();
    EXPECT_EQ(run(&Do::loadApp), "complete");

    restart();
    line.takeRequests();
    app().connectionService.setConnectionState(false);
    EXPECT_EQ(run(&Do::loadApp), "complete");
    EXPECT_THAT(line.takeOperations(), IsEmpty());
}

TEST_F(StartUp, NeedsStaticDataButNotTheNewest) {
    const std::pair<std::function<void()>, const char*> failures[] = {
        {[&] { line.cut("GET static"); }, "fail 0"},
        {[&] { line.answer("GET static", "<html>"); }, "fail 0"},
        {[&] { line.edit("hi", R"("static_url":"http)", R"("static_url":"","was":")"); }, "fail 0"},
        {[&] { line.answer("GET static", R"({"static_version":2,"locations":[{"id":1}]})"); }, "fail -2"},
    };
    for (const auto& [spoil, report] : failures) {
        goOnline();
        spoil();
        EXPECT_EQ(run(&Do::loadApp), report);
        EXPECT_FALSE(std::filesystem::exists(folder / "static_data.json"));
    }
    logIn();
    for (const auto& [spoil, report] : failures) {
        restart();
        announce(2, 1);
        spoil();
        EXPECT_EQ(run(&Do::loadApp), "complete");
        EXPECT_EQ(versions().StaticVersion, 1);
        EXPECT_GT(app().levelModel.getLevelsCount(), 0);
    }
}

TEST_F(StartUp, OnlyATableReplacesTheStoredTexts) {
    const auto greeting = [&] { return app().localizationService.get("greeting"); };
    line.answer("GET texts", "Key,English\ngreeting,Hello\n");
    logIn();
    EXPECT_EQ(greeting(), "Hello");

    for (const char* page : {"<html>Welcome to the hotel</html>", ""}) {
        restart();
        announce(1, 2);
        line.answer("GET texts", page);
        EXPECT_EQ(run(&Do::loadApp), "complete");
        EXPECT_EQ(versions().LocaleVersion, 1);
    }
    restart();
    logIn();
    EXPECT_EQ(greeting(), "Hello");
}

TEST_F(StartUp, GoesOnWhereNothingCanBeStored) {
    std::filesystem::create_directories(folder / "static_data.json");
    platform::writeFile(folder / "shared", "a file in the folder's place");
    logIn();
    EXPECT_EQ(versions().LocaleVersion, 0);
}

TEST_F(StartUp, ComingBackAsksForTheTimeEvenBeforeAnybodyIsRegistered) {
    std::int64_t told = 0;
    const auto listening = app().serverTimeUpdatedSignal.connect([&](std::int64_t time) { told = time; });
    headless().world().paused.raise(false);
    settle();
    EXPECT_EQ(line.takeRequests().at(0).field("user_id"), "-1");
    EXPECT_EQ(told, headless().unixTime());
}

class Consent : public Commands {
protected:
    Consent() : Commands({.asksConsent = true}) {}
};

TEST_F(Consent, IsAskedOfANewPlayerAndAgainAfterAWithdrawal) {
    listen(app().gdprAcceptRequiredSignal, "ask");
    EXPECT_EQ(run(&Do::loadApp), "");
    EXPECT_THAT(takeHeard(), ElementsAre("ask"));
    line.takeRequests();
    const int accepted = app().constantsData.gdprAccept;
    EXPECT_EQ(run(&Do::acceptGdpr, 30, accepted), "complete");
    const auto sent = line.takeRequests();
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].operation + " " + sent[0].field("age"), "register 30");
    ASSERT_EQ(connectAsFacebook(), "complete");

    restart();
    logIn();
    app().friendModel.addFriend(FriendsModel::createFriend("fox", "Fox", nullptr, nullptr));
    listen(app().disconnectAsSocialCompletedSignal, "disconnected");
    commands().withdrawGdpr(hear("complete"));
    EXPECT_THAT(takeHeard(), ElementsAre("disconnected", "complete"));
    EXPECT_FALSE(player().hasSocialId());
    EXPECT_TRUE(app().friendModel.friends.empty());
    EXPECT_EQ(player().age, 0);

    restart();
    EXPECT_EQ(run(&Do::loadApp), "");
    line.takeRequests();
    EXPECT_EQ(run(&Do::acceptGdpr, 31, accepted), "complete");
    EXPECT_THAT(line.takeOperations(), ElementsAre("gdpr"));
    EXPECT_EQ(run(&Do::loadApp), "complete");
}

}  // namespace
}  // namespace app
