#include <gmock/gmock.h>
#include <string>
#include <utility>

#include "app/models/AppSettings.h"
#include "platform/data/Json.h"
#include "tests/support/TemporaryFolder.h"

namespace app {
namespace {

using namespace testing;

TEST(AppSettingsTest, OnlyDevelopmentHasLogAndCheats) {
    const platform::Resources assets(platform::assetsFolder());
    EXPECT_THAT(AppSettings::load(assets).buildEnvironment.testingConfiguration, FieldsAre(false, false));
    EXPECT_THAT(AppSettings::load(assets, "Development").buildEnvironment.testingConfiguration, FieldsAre(true, true));
}

TEST(AppSettingsTest, TheFirstEntryForAndroidHolds) {
    ClientConfiguration client;
    client.platformConfigurations = {{RuntimePlatform::LinuxPlayer, "9.9", 9},
                                     {RuntimePlatform::Android, "1.4", 0},
                                     {RuntimePlatform::Android, "2.0", 1}};
    EXPECT_EQ(client.getFullVersion(), "1.4.0");
}

TEST(AppSettingsTest, SecretsAreNeverShown) {
    BuildEnvironment environment{.serverConfiguration = {"hush"}, .iapConfiguration = {"hush"}};
    environment.adjustConfiguration.platformConfigurations = {{.token = "hush"}};
    EXPECT_THAT(platform::toJson(environment, platform::Shown::Openly), Not(HasSubstr("hush")));
}

TEST(AppSettingsTest, AFaultyEnvironmentIsRefusedWithFileAndField) {
    const std::string android = R"({"platformConfigurations": [{"platform": "Android"}]})";
    const std::pair<std::string, std::string> cases[] = {
        {"", "no such environment"},
        {R"({"type": "Beta"})", "type"},
        {R"({"labl": ""})", "labl"},
        {R"({"adjustConfiguration": )" + android + "}", "clientConfiguration"},
        {R"({"clientConfiguration": )" + android + "}", "adjustConfiguration"},
    };
    for (const auto& [text, field] : cases) {
        TemporaryFolder assets;
        if (!text.empty()) platform::writeFile(assets / "environments/Odd.json", text);
        EXPECT_THAT([&] { AppSettings::load(platform::Resources(assets), "Odd"); },
                    ThrowsMessage<platform::DataError>(AllOf(HasSubstr("Odd.json"), HasSubstr(field))));
    }
}

}  // namespace
}  // namespace app
