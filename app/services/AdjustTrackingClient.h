#pragma once

#include <string>

#include "app/services/AttributionSdk.h"

namespace app {

// Starts install attribution, and logs what it reports. The game tracks no events of its own there.
class AdjustTrackingClient : public platform::Tracked {
public:
    explicit AdjustTrackingClient(AttributionSdk& sdk) : _sdk(sdk) {}

    void initialize(const AdjustPlatformConfiguration& configuration);

    std::string getClickTrackerUrl() const;
    std::string getImpressionTrackerUrl() const;

private:
    void listen();

    AttributionSdk& _sdk;
};

}  // namespace app
