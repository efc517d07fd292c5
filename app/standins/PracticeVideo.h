#pragma once

#include <functional>
#include <set>
#include <string>

#include "app/services/VideoSdk.h"
#include "app/standins/Faults.h"
#include "app/standins/StandIn.h"

namespace app {

class VideoSheet;

// An ad network with one clip of its own, which advertises nothing. Who watches it to its end is validated.
class PracticeVideo final : public StandIn, public VideoSdk {
public:
    static constexpr float loadSeconds = 0.5f;

    explicit PracticeVideo(VideoFault fault) : _fault(fault) {}

    void launch() override {}
    bool isRewardedVideoReady(std::string_view tag) const override { return _ready.contains(tag); }
    void loadRewardedVideo(std::string_view tag) override;
    void showRewardedVideo(std::string_view tag) override;
    void setConsent(AdConsent) override {}  // it learns nothing about the player
    void setPaused(bool isPaused) override;

private:
    void tell(platform::Event<const AdEvent&>& event, const std::string& tag);

    VideoFault _fault;
    std::set<std::string, std::less<>> _loading, _ready;  // tags
    platform::Handle<VideoSheet> _shown;
};

}  // namespace app
