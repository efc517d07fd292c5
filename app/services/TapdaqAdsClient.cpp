#include "app/services/TapdaqAdsClient.h"

#include <string>

#include "app/services/ServiceLog.h"

namespace app {
namespace {

constexpr ServiceLog debugLog{framework::DebugGroup::Other};

}  // namespace

void TapdaqAdsClient::initialize(bool isDebugMode) {
    debugLog("Tapdaq, isDebugMode {0}", flagText(isDebugMode));
    subscribe();
    _sdk.launch();
}

void TapdaqAdsClient::subscribe() {
    unsubscribe();
    auto onVideo = [this](platform::Event<const AdEvent&>& callback, const char* name, auto handle) {
        _connections.push_back(callback.connect([name, handle](const AdEvent& event) {
            if (!event.isRewardedVideoEvent()) return;
            debugLog("TDCallbacks_{0}, tag = {1}", name, event.tag);
            handle(event);
        }));
    };
    onVideo(_sdk.adAvailable, "AdAvailable", [this](const AdEvent& event) { adAvailable.raise(event); });
    onVideo(_sdk.adClicked, "AdClicked", [this](const AdEvent&) { adClicked.raise(); });
    onVideo(_sdk.adDidDisplay, "AdDidDisplay", [this](const AdEvent&) { adDidDisplay.raise(); });
    onVideo(_sdk.adClosed, "AdClosed", [this](const AdEvent& event) {
        loadRewardedVideo(event.tag);
        adClosed.raise();
    });
    _connections.push_back(_sdk.adWillDisplay.connect([this](const AdEvent& event) {
        debugLog("TDCallbacks_OnAdWillDisplay, tag = {0}", event.tag);  // for ads of every type
        if (event.isRewardedVideoEvent()) adWillDisplay.raise();
    }));
    _connections.push_back(
        _sdk.rewardVideoValidated.connect([this](const VideoReward& reward) { onRewardVideoValidated(reward); }));
}

void TapdaqAdsClient::loadRewardedVideo(std::string_view tag) {
    debugLog("LoadRewardedVideo - {0}", tag);
    adRequested.raise();
    _sdk.loadRewardedVideo(tag);
}

void TapdaqAdsClient::showRewardedVideo(std::string_view tag) {
    debugLog("ShowRewardedVideo - {0}", tag);
    _sdk.showRewardedVideo(tag);
}

void TapdaqAdsClient::setUserConsent(bool isGiven) {
    _sdk.setConsent({.isSubjectToDataProtection = isGiven, .isConsentGiven = isGiven, .isAgeRestricted = false});
}

void TapdaqAdsClient::onRewardVideoValidated(const VideoReward& reward) {
    debugLog("TDCallbacks_RewardVideoValidated <!--");
    debugLog("RewardAmount - {0}", reward.rewardAmount);
    debugLog("RewardName - {0}", reward.rewardName);
    debugLog("Tag = {0}", reward.tag);
    debugLog("IsRewardValid {0}", flagText(reward.rewardValid));
    debugLog("CustomJson: {0}", reward.customJson);
    debugLog("-->");
    rewardVideoValidated.raise(reward.rewardValid);
}

}  // namespace app
