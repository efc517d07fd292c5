#pragma once

#include <string_view>
#include <vector>

#include "app/services/VideoSdk.h"

namespace app {

// Listens to the ad network, keeps what concerns rewarded videos, and raises that as plain events.
class TapdaqAdsClient : public platform::Tracked {
public:
    explicit TapdaqAdsClient(VideoSdk& sdk) : _sdk(sdk) {}

    void initialize(bool isDebugMode);
    void subscribe();
    void unsubscribe() { _connections.clear(); }
    void release() { unsubscribe(); }

    bool isRewardedVideoReady(std::string_view tag) const { return _sdk.isRewardedVideoReady(tag); }
    void loadRewardedVideo(std::string_view tag);
    void showRewardedVideo(std::string_view tag);

    void applyUserConsent() { setUserConsent(true); }
    void setUserConsent(bool isGiven);
    void pause(bool isPaused) { _sdk.setPaused(isPaused); }

    platform::Event<> adRequested;
    platform::Event<const AdEvent&> adAvailable;
    platform::Event<> adClicked, adWillDisplay, adDidDisplay, adClosed;
    platform::Event<bool> rewardVideoValidated;

private:
    void onRewardVideoValidated(const VideoReward& reward);

    VideoSdk& _sdk;
    std::vector<platform::Connection> _connections;
};

}  // namespace app
