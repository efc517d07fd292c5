/*
 * Puts a stable front before a replaceable ad client: listeners connect to the service's events,
 * and initialize forwards the client's events to them. The client exists from initialize to
 * release; outside that span no video is ready and requests do nothing. The waiting times come
 * from the models and need no client.
 */
#include "app/services/AdService.h"

#include <algorithm>

#include "app/models/AppModelScope.h"

namespace app {

// A second call replaces the client, and its connections are made anew.
void AdService::initialize(const TapdaqConfiguration& configuration) {
    TapdaqAdsClient& client = _tapdaqClient.emplace(_sdk);
    client.initialize(configuration.isDebug);

    auto passOn = [&]<class... Args>(platform::Event<Args...>& from, platform::Event<Args...>& to) {
        // The connection is tied to the client, while `to` is an event of this service, which owns
        // the client and outlives it.
        from.connect(client, [&to](Args... args) { to.raise(args...); });
    };
    passOn(client.adRequested, adRequested);
    passOn(client.adWillDisplay, adWillDisplay);
    passOn(client.adDidDisplay, adDidDisplay);
    passOn(client.adClosed, adClosed);
    passOn(client.adClicked, adClicked);
    passOn(client.rewardVideoValidated, rewardVideoValidated);
    // Cannot go through passOn, because the argument lists differ: one AdEvent becomes two texts.
    client.adAvailable.connect(client, [this](const AdEvent& event) { adAvailable.raise(event.adType, event.tag); });
}

// Listeners of the service stay connected and hear the next client.
void AdService::release() { _tapdaqClient.reset(); }

bool AdService::isRewardedVideoReady(std::string_view tag) const {
    return _tapdaqClient && _tapdaqClient->isRewardedVideoReady(tag);
}

void AdService::loadRewardedVideo(std::string_view tag) {
    if (_tapdaqClient) _tapdaqClient->loadRewardedVideo(tag);
}

void AdService::showRewardedVideo(std::string_view tag) {
    if (_tapdaqClient) _tapdaqClient->showRewardedVideo(tag);
}

std::int64_t AdService::timeForNextLifeAds() const { return timeUntil(_app.adsModel.lifeAdsAvailableTime()); }

std::int64_t AdService::timeForNextMovesAds() const { return timeUntil(_app.adsModel.movesAdsAvailableTime()); }

std::int64_t AdService::timeUntil(std::int64_t serverTime) const {
    // A negative server time counts as 0. With a video available at 1000, a server time of 940
    // gives 60, 1060 gives 0, and -1 gives 1000.
    std::int64_t now = std::max<std::int64_t>(_app.serverModel.getServerTime(), 0);
    return serverTime > now ? serverTime - now : 0;
}

}  // namespace app
