#include "app/services/TapdaqAdsClient.h"

#include <string>

#include "app/services/ServiceLog.h"
#include "framework/text/Format.h"

namespace app {

void TapdaqAdsClient::initialize(bool isDebugMode) {
    otherLog("Tapdaq, isDebugMode {0}", framework::flagText(isDebugMode));
    subscribe();
    _sdk.launch();
}

void TapdaqAdsClient::subscribe() {
    unsubscribe();
    auto onVideo = [this](platform::Event<const AdEvent&>& callback, const char* name, auto handle) {
        _connections.push_back(callback.connect([name, handle](const AdEvent& event) {
            if (!event.isRewardedVideoEvent()) return;
            otherLog("TDCallbacks_{0}, tag = {1}", name, event.tag);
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
        otherLog("TDCallbacks_OnAdWillDisplay, tag = {0}", event.tag);  // for ads of every type
        if (event.isRewardedVideoEvent()) adWillDisplay.raise();
    }));
    _connections.push_back(
        _sdk.rewardVideoValidated.connect([this](const VideoReward& reward) { onRewardVideoValidated(reward); }));
}

void TapdaqAdsClient::loadRewardedVideo(std::string_view tag) {
    otherLog("LoadRewardedVideo - {0}", tag);
    adRequested.raise();
    _sdk.loadRewardedVideo(tag);
}

void TapdaqAdsClient::showRewardedVideo(std::string_view tag) {
    otherLog("ShowRewardedVideo - {0}", tag);
    _sdk.showRewardedVideo(tag);
}

void TapdaqAdsClient::setUserConsent(bool isGiven) {
    _sdk.setConsent({.isSubjectToDataProtection = isGiven, .isConsentGiven = isGiven, .isAgeRestricted = false});
}

void TapdaqAdsClient::onRewardVideoValidated(const VideoReward& reward) {
    otherLog("TDCallbacks_RewardVideoValidated <!--");
    otherLog("RewardAmount - {0}", reward.rewardAmount);
    otherLog("RewardName - {0}", reward.rewardName);
    otherLog("Tag = {0}", reward.tag);
    otherLog("IsRewardValid {0}", framework::flagText(reward.rewardValid));
    otherLog("CustomJson: {0}", reward.customJson);
    otherLog("-->");
    rewardVideoValidated.raise(reward.rewardValid);
}

}  // namespace app
