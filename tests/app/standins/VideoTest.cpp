#include <gmock/gmock.h>

#include "Outside.h"
#include "app/services/AdService.h"

namespace {

using namespace app;

struct Cinema : Start {
    AdService ads{app, outside.video};
    std::string told;

    explicit Cinema(const std::filesystem::path& folder) : Start(folder) {
        ads.initialize({});
        for (auto [event, word] : {std::pair(&ads.adRequested, "requested "),
                                   {&ads.adWillDisplay, "will "},
                                   {&ads.adDidDisplay, "did "},
                                   {&ads.adClicked, "clicked "},
                                   {&ads.adClosed, "closed "}})
            event->connect(host, [this, word = word] { told += word; });
        ads.rewardVideoValidated.connect(host, [this](bool isValid) { told += isValid ? "valid " : "invalid "; });
        ads.adAvailable.connect(host, [this](const std::string&, const std::string& tag) { told += tag + " "; });
    }
};

using Video = OutsideTest;

TEST_F(Video, OnlyWhoWatchesToTheEndIsValidated) {
    struct Case {
        const char *faults, *script, *told;
    };
    for (Case one : {Case{"{}", "wait 305 \n expect Countdown \"\" \n tap Close", "will did valid requested closed "},
                     {"{}", "tap Clip \n wait for Countdown \"1\" \n tap Close", "will did clicked requested closed "},
                     {"{}", "key Escape", "will did requested closed "},
                     {R"({"video": "Invalid"})", "wait 305 \n key Escape", "will did invalid requested closed "}}) {
        SCOPED_TRACE(one.script);
        write("faults.json", one.faults);
        Cinema cinema(folder);
        cinema.ads.loadRewardedVideo();
        cinema.play("wait 20");
        EXPECT_FALSE(cinema.ads.isRewardedVideoReady());
        cinema.play("");
        EXPECT_EQ(std::exchange(cinema.told, {}), "requested default ");

        cinema.ads.showRewardedVideo();
        EXPECT_EQ(cinema.told, "");
        cinema.play(one.script);
        EXPECT_EQ(cinema.told, one.told);
        EXPECT_FALSE(cinema.ads.isRewardedVideoReady());
        cinema.play("expect no VideoSheet \n wait 30");
        EXPECT_TRUE(cinema.ads.isRewardedVideoReady());
    }
}

TEST_F(Video, OneThatIsNotReadyAndAdsOfOtherTypesRaiseNothing) {
    write("faults.json", R"({"video": "NeverReady"})");
    Cinema cinema(folder);
    cinema.ads.loadRewardedVideo();
    cinema.play("wait 60");
    cinema.ads.showRewardedVideo();
    VideoSdk& sdk = cinema.outside.video;
    for (auto* event : {&sdk.adAvailable, &sdk.adWillDisplay, &sdk.adDidDisplay, &sdk.adClicked, &sdk.adClosed})
        event->raise({"BANNER", "top"});
    cinema.play("expect no VideoSheet");
    EXPECT_EQ(cinema.told, "requested ");
}

TEST_F(Video, AfterTheReleaseNobodyHearsOfIt) {
    Cinema cinema(folder);
    cinema.ads.loadRewardedVideo();
    cinema.ads.release();
    cinema.play("wait 60");
    EXPECT_EQ(cinema.told, "requested ");
}

TEST_F(Video, TheTimeUntilTheNextIsNeverNegative) {
    Cinema cinema(folder);
    cinema.app.serverModel.setServerTime(1000);
    cinema.app.adsModel.updateLivesAdsData(0, 1090);
    cinema.app.adsModel.updateMovesAdsData(0, 999);
    EXPECT_EQ(cinema.ads.timeForNextLifeAds(), 90);
    EXPECT_EQ(cinema.ads.timeForNextMovesAds(), 0);
}

}  // namespace
