#include <gmock/gmock.h>

#include "Outside.h"
#include "app/core/StateManager.h"
#include "app/services/AnalyticsService.h"
#include "app/services/CrashService.h"
#include "app/standins/PracticeReports.h"
#include "platform/data/Json.h"
#include "platform/device/Device.h"
#include "platform/scene/Worker.h"

namespace {

using namespace app;
using platform::LogLevel;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Session : Start {
    AnalyticsService analytics{host, outside.analytics, outside.attribution};
    CrashService crashes{app, host.object().add<StateManager>(), outside.crashes};

    explicit Session(const std::filesystem::path& folder) : Start(folder) { crashes.initialize(); }

    void startAnalytics() {
        const BuildEnvironment& environment = app.environment();
        analytics.initialize(environment.type, environment.clientConfiguration, environment.adjustConfiguration);
    }
};

struct Report {
    std::string name, reason, stack;
    std::optional<std::string> userId;
    std::vector<LogDetails> log;
};
BOOST_DESCRIBE_STRUCT(Report, (), (name, reason, stack, userId, log))
const platform::Type& typeOf(const Report*) { return platform::record<Report>("Report"); }

struct Reports : OutsideTest {
    Report lastReport() {
        return platform::fromJson<Report>(lines("crashes.jsonl").at(lines("crashes.jsonl").size() - 1));
    }
};

TEST_F(Reports, AnalyticsAreLinesOfJson) {
    Session run(folder);
    int sessions = 0;
    run.outside.attribution.sessionSucceeded.connect(run.host, [&](const TrackingResult&) { ++sessions; });
    run.startAnalytics();
    run.play("skip 60");
    run.analytics.sendLevelFailed(7);
    EXPECT_THAT(
        lines("analytics.jsonl"),
        ElementsAre(
            R"({"time":"2026-05-01T08:30:00Z","property":"app_environment","value":"Production"})",
            HasSubstr("app_version_code"),
            R"({"time":"2026-05-01T08:31:00Z","event":"level_failed","parameters":{"level":"7","level_id":7}})"));
    const auto& attribution = *run.app.environment().adjustConfiguration.getPlatformConfiguration();
    EXPECT_EQ(sessions, attribution.isEnabled && !attribution.isOffline);
}

TEST_F(Reports, UnusableAnalyticsGetEventsAndNoProperties) {
    write("faults.json", R"({"analytics": "Unusable"})");
    write("analytics.jsonl.old", "older");
    write("analytics.jsonl", std::string(1'100'000, 'x'));
    Session run(folder);
    run.startAnalytics();
    run.analytics.sendGuestConnect();
    EXPECT_THAT(lines("analytics.jsonl"), ElementsAre(HasSubstr("guest_connect")));
    EXPECT_EQ(read("analytics.jsonl.old").size(), 1'100'000u);
}

TEST_F(Reports, OnlyAnExceptionMakesOneAndItTellsOfThePlayerIfThereIsOne) {
    Session run(folder);
    for (LogLevel level : {LogLevel::Error, LogLevel::Assert, LogLevel::Warning, LogLevel::Log})
        platform::log(level, "no report");
    run.play("");
    EXPECT_THAT(lines("crashes.jsonl"), IsEmpty());

    platform::expectExceptions(2);
    platform::guarded("a button", [&] { run.crashes.throwNullReferenceException(); });
    run.play("");
    Report early = lastReport();
    EXPECT_EQ(early.name, "Received Message Exception");
    EXPECT_THAT(early.reason,
                AllOf(HasSubstr("NullReference"), testing::EndsWith(" (CrashService : App_LogMessageReceived)")));
    ASSERT_EQ(early.log.size(), 1u);
    EXPECT_EQ(early.log[0].UserCountryCode, platform::nameOf(run.world.get<platform::Device>().facts().language));
    EXPECT_FALSE(early.log[0].UserId || early.userId || early.log[0].CurrentState);

    Player& player = run.app.player();
    player.localId = "local";
    player.userId = 9;
    player.countryCode = "ES";
    run.crashes.addToLog("odd", "here", LogLevel::Warning);
    platform::log(LogLevel::Exception, "the last thing that happens");
    run.crashes.release();
    Report late = lastReport();
    EXPECT_EQ(late.userId, "9");
    ASSERT_EQ(late.log.size(), 2u);
    EXPECT_EQ(late.log[0].LogType + " " + late.log[1].LogType + " " + late.log[1].UserCountryCode,
              "Warning Exception ES");
    EXPECT_THAT(late.log[0].LogTime, testing::MatchesRegex("(30-04|01-05)-2026 ..:..:00"));
    EXPECT_FALSE(run.crashes.getLogDetails("", "", LogLevel::Log));
}

TEST_F(Reports, AStackIsCutAtTwoThousandUnitsAndNeverInsideACharacter) {
    Session run(folder);
    const std::string start(1998, 'x'), cat = "\xF0\x9F\x90\x88";
    for (auto [end, kept] : {std::pair<std::string, std::string>("xx", "xx"),
                             {"xxx", "xx"},
                             {"яяя", "яя"},
                             {cat + "x", cat},
                             {"x" + cat, "x"}}) {
        run.crashes.reportException("boom", start + end);
        EXPECT_EQ(lastReport().stack, start + kept) << end;
    }
}

TEST_F(Reports, OtherThreadsMayThrowAndCheckWhileTheGameSends) {
    Session run(folder);
    run.world.isRepeatable = false;
    bool isReady = false;
    run.analytics.initialized.connect(run.host, [&] { isReady = true; });
    platform::expectExceptions(1);
    platform::Worker worker;
    worker.run([] { throw std::runtime_error("on a worker"); });
    run.startAnalytics();
    std::size_t events = 0;
    for (; !isReady || !worker.isIdle(); ++events) {
        run.analytics.sendMapScreenShow();
        run.world.step(1 / 60.f);
    }
    run.play("");
    EXPECT_THAT(lines("analytics.jsonl"),
                AllOf(testing::SizeIs(events + 2), testing::Each(testing::MatchesRegex("\\{\"time[^\n]*\\}"))));
    EXPECT_THAT(lastReport().reason, HasSubstr("on a worker"));
}

TEST_F(Reports, ALostLineStopsNothing) {
    platform::writeFile(folder / "outside", "a file where the folder should be");
    Session run(folder);
    run.startAnalytics();
    run.analytics.sendGuestConnect();
    EXPECT_NO_THROW(run.crashes.throwNonFatalException());
    run.play("");
}

TEST_F(Reports, TheCrashTestLeavesItsReport) {
    platform::World world;  // a bare one: a process that has threads can't be forked safely
    world.root().add<platform::Device>(folder);
    EXPECT_DEATH(world.root().add<PracticeCrashes>(world).crash(), "");
    EXPECT_EQ(lastReport().name, "Crash Test");
}

}  // namespace
