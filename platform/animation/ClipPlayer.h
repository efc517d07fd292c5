#pragma once

#include <string>

#include "platform/animation/Clip.h"
#include "platform/data/OrderedMap.h"
#include "platform/scene/Component.h"

namespace platform {

// Plays clips by their names, one at a time: how a popup opens and closes, how a star lands.
class ClipPlayer : public Component {
public:
    OrderedMap<std::string, ClipPointer> clips;
    bool playsAtOnce = false;  // plays the first clip whenever the object becomes active

    void play(const std::string& name = "");  // from the beginning; without a name the first one
    void stop();                              // everything stays as it is
    void rewind();                            // shows the beginning of the clip that played last
    bool isPlaying() const { return !_run.isOver(); }
    float length(const std::string& name = "") const;  // in seconds; 0 without such a clip

    // A clip's events, by their names.
    Event<const std::string&> happened;

protected:
    void enabled() override;
    void update() override;
    void disabled() override { stop(); }

private:
    const ClipPointer& find(const std::string& name) const;
    ClipRun _run;
};
const Type& typeOf(const ClipPlayer*);

}  // namespace platform
