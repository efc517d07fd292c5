#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "app/services/TapdaqAdsClient.h"

namespace app {

struct AppModelScope;
struct TapdaqConfiguration;

// Rewarded videos. It grants nothing: who offers a video listens, and claims the reward at `adClosed` if
// `rewardVideoValidated(true)` came before. A video that fails to load or to show raises nothing.
class AdService {
public:
    static constexpr std::string_view defaultVideoAdTag = "default";

    AdService(AppModelScope& app, VideoSdk& sdk) : _app(app), _sdk(sdk) {}

    void initialize(const TapdaqConfiguration& configuration);
    void release();

    bool isRewardedVideoReady(std::string_view tag = defaultVideoAdTag) const;
    void loadRewardedVideo(std::string_view tag = defaultVideoAdTag);
    void showRewardedVideo(std::string_view tag = defaultVideoAdTag);

    // In seconds, never below 0.
    std::int64_t timeForNextLifeAds() const;
    std::int64_t timeForNextMovesAds() const;
    // Whether a video is on offer is decided from those two, without asking the server.
    bool useLocalAdsTimeCheck() const { return true; }

    platform::Event<> adRequested;  // also before every `adClosed`: the next one is loaded at once
    platform::Event<const std::string&, const std::string&> adAvailable;  // type and tag
    platform::Event<> adWillDisplay, adDidDisplay, adClosed, adClicked;
    platform::Event<bool> rewardVideoValidated;

private:
    std::int64_t timeUntil(std::int64_t serverTime) const;

    AppModelScope& _app;
    VideoSdk& _sdk;
    std::optional<TapdaqAdsClient> _tapdaqClient;
};

}  // namespace app
