#pragma once

#include <deque>
#include <string>

#include "platform/animation/Clip.h"
#include "platform/data/OrderedMap.h"
#include "platform/scene/Component.h"

namespace platform {

// Skeletal (cut-out) animation: a figure made of objects that hang on each other like bones. Its animations are clips
// that run on tracks; where two tracks move the same bone the higher one counts.
class Skeleton : public Component {
public:
    struct Playing {
        int track;
        std::string animation;
        bool loops;
    };

    OrderedMap<std::string, ClipPointer> animations;

    // Plays an animation at once, in place of the track's last one.
    void set(int track, const std::string& animation, bool loops);
    void clear(int track);

    // An animation has come to its end: once, or after each round of one that loops.
    Event<const Playing&> completed;
    // The events in an animation, by their names.
    Event<const Playing&, const std::string&> happened;

protected:
    void update() override;

private:
    struct Track {
        Playing playing;
        ClipRun run;
    };
    std::deque<Track> _tracks;  // stays in place while a callback adds one
};
const Type& typeOf(const Skeleton*);

}  // namespace platform
