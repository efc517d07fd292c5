/*
 * Takes a tag through the life of a rewarded ad: loading, ready, shown on a sheet. Showing uses
 * the tag up, so the next showing needs a load of its own. The events are raised in later frames,
 * not inside the caller's own call.
 */
#include "app/standins/PracticeVideo.h"

#include "app/standins/Sheet.h"

namespace app {
namespace {

AdEvent videoEvent(const std::string& tag) { return {std::string(AdEvent::rewardedVideo), tag}; }

}  // namespace

void PracticeVideo::loadRewardedVideo(std::string_view tag) {
    // A tag that is still loading isn't started twice, so two quick requests get one adAvailable.
    if (_fault == VideoFault::NeverReady || !_loading.emplace(tag).second) return;
    auto onLoaded = [this, tag = std::string(tag)] {
        _loading.erase(tag);
        _ready.insert(tag);
        adAvailable.raise(videoEvent(tag));
    };
    later(onLoaded, loadSeconds);
}

void PracticeVideo::showRewardedVideo(std::string_view placement) {
    std::string tag(placement);
    // The order matters: while a clip is up, the tag isn't erased, and stays ready for later.
    if (_shown || _ready.erase(tag) == 0) return;
    tell(adWillDisplay, tag);
    tell(adDidDisplay, tag);

    // Closing is told alike for both answers; the reward depends on watched alone.
    Sheet& sheet = Sheet::open(world(), "VideoSheet", [this, tag](bool) { tell(adClosed, tag); });
    _shown = sheet.object().find<VideoSheet>();
    _shown->clicked.connect(*this, [this, tag] { tell(adClicked, tag); });
    _shown->watched.connect(*this, [this, tag] {
        VideoReward reward{
            .rewardAmount = 1, .rewardName = "practice", .tag = tag, .rewardValid = _fault != VideoFault::Invalid};
        later([this, reward] { rewardVideoValidated.raise(reward); });
    });
}

void PracticeVideo::setPaused(bool isPaused) {
    if (_shown) _shown->isPaused = isPaused;
}

void PracticeVideo::tell(platform::Event<const AdEvent&>& event, const std::string& tag) {
    later([&event, tag] { event.raise(videoEvent(tag)); });
}

}  // namespace app
