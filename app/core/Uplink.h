#pragma once

#include <cstdint>
#include <functional>

#include "app/models/Records.h"

namespace app {

// What the core asks of the rooms above it: four commands and one analytics event. A command may end inside the
// call, and change the models on its way.
class Uplink {
public:
    virtual void socialRewardClaim(int id) = 0;
    virtual void tutorialReceiveReward(int id) = 0;
    virtual void tutorialCompletedRecord(const TutorialLevel& tutorial) = 0;
    // The answer is the server's time in Unix seconds. None comes when the ping fails.
    virtual void pingServer(std::function<void(std::int64_t serverTime)> onComplete) = 0;

    virtual void sendTutorialComplete() = 0;

protected:
    ~Uplink() = default;
};

}  // namespace app
