#include <functional>
#include <future>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game.h"
#include "app/services/AnalyticsService.h"
#include "framework/core/DebugUtils.h"

namespace {

using namespace app;
using testing::ElementsAre;

// Notes events as "name(text='1', integer=1)".
struct Recorder final : AnalyticsSdk {
    std::function<bool()> check = [] { return true; };
    std::string events, properties;

    bool checkAndFixDependencies() override { return check(); }
    void setUserProperty(std::string_view name, std::string_view value) override {
        properties.append(name).append("=").append(value).append(" ");
    }
    void logEvent(std::string_view name, const EventParameters& parameters) override {
        std::string list;
        for (const auto& [key, value] : parameters) {
            auto* text = std::get_if<std::string>(&value);
            list += (list.empty() ? "" : ", ") + key + "=" +
                    (text ? "'" + *text + "'" : std::to_string(std::get<std::int64_t>(value)));
        }
        events.append(events.empty() ? "" : " ").append(name).append(list.empty() ? "" : "(" + list + ")");
    }
};

struct Tracker final : AttributionSdk {
    AttributionConfig config;

    void launch(const AttributionConfig& given) override { config = given; }
    void setTracking(bool) override {}
    void setOfflineMode(bool) override {}
    TrackerSettings trackerSettings() const override { return {"https://click", "https://view", "abc1234"}; }
};

struct Analytics : testing::Test, Game {
    Recorder sdk;
    Tracker tracker;
    AnalyticsService service{host, sdk, tracker};
    int reports = 0;
    platform::Connection listening = service.initialized.connect([this] { ++reports; });

    void initialize() {
        ClientConfiguration client;
        client.platformConfigurations = {{RuntimePlatform::IPhonePlayer, "9.9", 99},
                                         {RuntimePlatform::Android, "1.4", 27}};
        service.initialize(BuildEnvironmentType::Staging, client, app.environment().adjustConfiguration);
    }
};

TEST_F(Analytics, SendsTheEventsThatTheReportsCountOn) {
    using namespace std::chrono;
    Purchase hammers{.product = {.id = "hammer", .tag = "tools", .resource = {3}}};
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { service.sendLevelStarted(1); },
         "level_started(level='1', level_id=1) lf_level_1_started tf_lvl1_started"},
        {[&] { service.sendLevelStarted(5); }, "level_started(level='5', level_id=5) tf_lvl5_started"},
        {[&] { service.sendLevelStarted(6); }, "level_started(level='6', level_id=6)"},
        {[&] { service.sendLevelCompleted(3); }, "level_completed(level='3', level_id=3) tf_lvl3_completed"},
        {[&] { service.sendLevelCompleted(80); }, "level_completed(level='80', level_id=80)"},
        {[&] { service.sendLevelCompleted(90); }, "level_completed(level='90', level_id=90) pf_lvl90_finished"},
        {[&] { service.sendLevelTutorialStepStarted(2, 3); }, "tf_lvl2_tut_step3_started"},
        {[&] { service.sendLevelTutorialStepCompleted(0, 1); }, ""},
        {[&] { service.sendLevelInitialTurnCompleted(4); }, "tf_lvl4_initial_turn_completed"},
        {[&] { service.sendTutorialBegin(); }, "tutorial_begin tf_lvl1_step1"},
        {[&] { service.sendLoadingState(LoadingStepType::LoadingFinished); }, "load_finished lf_progress_bar_finished"},
        {[&] { service.sendLoadingState(LoadingStepType::FirstTutorialStep); }, ""},
        {[&] { service.sendRateUsChoice(RateUsChoice::Later); }, "rate_us_later"},
        {[&] { service.sendRateUsChoice(RateUsChoice::Reject); }, ""},
        {[&] { service.sendPowerupUsed(PowerUpType::SwapTwo, 16, 40); },
         "powerup_used(item_name='SwapTwo', level_id='16', coins_balance='40')"},
        {[&] { service.sendSpendVirtualCurrency(hammers); },
         "spend_virtual_currency(item_name='hammer', virtual_currency_name='tools', value='3')"},
        {[&] { service.sendEarnVirtualCurrency("coins", 20); }, "earn_virtual_currency(coins=20)"},
        {[&] { service.sendNewPlayer(local_days(2026y / 5 / 1) + 8h + 5s); },
         "new_player(DateTime='2026-05-01 08:00:05')"},
    };
    initialize();
    for (const auto& [send, expected] : cases) {
        send();
        EXPECT_EQ(std::exchange(sdk.events, {}), expected);
    }
}

TEST_F(Analytics, TheStartWaitsForTheCheckAndEventsDoNot) {
    world.isRepeatable = false;
    std::promise<bool> verdict;
    std::future<bool> awaited = verdict.get_future();
    sdk.check = [&] { return awaited.get(); };
    initialize();
    service.sendGuestConnect();
    step(3);
    EXPECT_EQ(reports, 0);
    EXPECT_EQ(sdk.events, "guest_connect");

    verdict.set_value(true);
    while (reports == 0) step();
    step(3);
    EXPECT_EQ(reports, 1);
    EXPECT_EQ(sdk.properties, "app_environment=Staging app_version_code=27 ");
}

TEST_F(Analytics, TheGameStartsAlsoWhenTheCheckThrows) {
    platform::expectExceptions(1);
    sdk.check = []() -> bool { throw std::runtime_error("no such library"); };
    initialize();
    EXPECT_EQ(reports, 0);
    step(2);
    EXPECT_EQ(reports, 1);
    EXPECT_EQ(sdk.properties, "");
}

TEST_F(Analytics, AfterTheReleaseNothingIsToldOrSent) {
    initialize();
    service.release();
    service.sendGuestConnect();
    step(3);
    EXPECT_EQ(reports, 0);
    EXPECT_EQ(sdk.events, "");
}

TEST(Attribution, LogsTheValuesThatAreGivenAndNeverTheToken) {
    Tracker sdk;
    AdjustTrackingClient client(sdk);
    std::vector<std::string> lines;
    auto listening = platform::listenToLog(
        [&](const platform::LogLine& line) { lines.emplace_back(line.text.substr(line.text.find(": ") + 2)); });
    framework::DebugUtils::logEnabled = true;
    client.initialize({.token = "secret"});
    sdk.sessionFailed.raise({.message = "No network", .willRetry = true});
    sdk.deferredDeeplink.raise(std::nullopt);
    framework::DebugUtils::logEnabled = false;

    EXPECT_EQ(sdk.config.appToken, "secret");
    EXPECT_THAT(lines, ElementsAre("Session tracking failed!", "Message: No network", "WillRetry: True",
                                   "Deferred deeplink reported!", "Deeplink URL is null!"));
    EXPECT_EQ(client.getImpressionTrackerUrl(), "https://view/impression/abc1234");
}

}  // namespace
