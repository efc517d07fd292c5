#pragma once

#include "platform/audio/Audio.h"
#include "platform/scene/Event.h"

namespace platform {

// An ear for whoever checks a run: as a component of the root it hears of every sound that any source begins, also
// without a loudspeaker.
class AudioMonitor : public Component {
public:
    Event<const Sound&> began;
};

}  // namespace platform
