#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/scene/Event.h"

namespace app {

struct AdEvent {
    static constexpr std::string_view rewardedVideo = "REWARD_AD";

    std::string adType;
    std::string tag;  // of the placement
    std::string message = {};
    std::string error = {};

    bool isRewardedVideoEvent() const { return adType == rewardedVideo; }
};

struct VideoReward {
    std::int32_t rewardAmount = 0;
    std::string rewardName;
    std::string tag;
    bool rewardValid = false;
    std::string customJson = {};
};

struct AdConsent {
    bool isSubjectToDataProtection = false;
    bool isConsentGiven = false;
    bool isAgeRestricted = false;
};

// An ad network. It raises its events on the main thread, and a video's validation before its close.
class VideoSdk {
public:
    virtual void launch() = 0;
    virtual bool isRewardedVideoReady(std::string_view tag) const = 0;
    virtual void loadRewardedVideo(std::string_view tag) = 0;
    virtual void showRewardedVideo(std::string_view tag) = 0;  // nothing happens when none is ready
    virtual void setConsent(AdConsent consent) = 0;
    virtual void setPaused(bool isPaused) = 0;

    platform::Event<const AdEvent&> adAvailable, adWillDisplay, adDidDisplay, adClicked, adClosed;
    platform::Event<const VideoReward&> rewardVideoValidated;

protected:
    ~VideoSdk() = default;
};

}  // namespace app
