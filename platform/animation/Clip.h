#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/animation/Curve.h"
#include "platform/scene/Object.h"

namespace platform {

struct ComponentClass;

// A field of an object that a clip changes. Numbers, vectors and colours are interpolated between key frames,
// everything else jumps.
struct ClipTrack {
    std::string object;                         // the way to it from whoever plays the clip; empty for itself
    const ComponentClass* component = nullptr;  // absent for the object's own place
    const Type* type = nullptr;                 // of the field
    std::uint32_t offset = 0;                   // in the component, or among the object's own numbers
    std::uint32_t numbers = 0;                  // how many of them are one value; 0 for what jumps

    Keys keys;
    std::vector<float> values;                  // all keys' numbers
    std::vector<std::shared_ptr<Value>> jumps;  // or one value a key
};

// A key frame animation of an object and those below it, written by people:
//
//     {
//         "length": 0.5,                // seconds; the last key's time where nothing is said
//         "loops": true,
//         "ease": "InOutSine",          // of all keys that name none
//         "tracks": {
//             "scale": [[0, 0], [0.3, 1.1, "OutQuad"], [0.5, 1]],
//             "Stars/Left/rotation": [[0, -30], [0.5, 0]],
//             "Title/Label.opacity": [[0.2, 0], [0.4, 1]],
//             "Frame/Image.colour.a": [[0.2, 0], [0.4, 1]],
//             "Eyes/SpriteRenderer.picture": [[0, "eyes_open"], [0.4, "eyes_closed"]]
//         },
//         "events": [[0.3, "PlayStar1"]]
//     }
//
// Of its own an object has "position", "rotation", "scale" and "active".
struct Clip {
    struct Event {
        float time;
        std::string name;
    };

    std::string name;
    float length = 0;
    bool loops = false;
    std::vector<ClipTrack> tracks;
    std::vector<Event> events;  // in the order of their times
};
const Type& typeOf(const Clip*);

// A field for a clip: the name of a document in the folder "clips", or the clip itself. Copies share it.
using ClipPointer = std::shared_ptr<const Clip>;
const Type& typeOf(const ClipPointer*);

// One playback of a clip on an object and those below it. ClipPlayer, Animator and Skeleton are built on it.
class ClipRun {
public:
    ClipRun() = default;  // nothing, and over
    ClipRun(ClipPointer clip, Object& object, bool loops);

    bool isOver() const;
    void seek(float time);  // shows that moment; its events don't come
    void stop();            // leaves everything as it is

    // Moves on and shows where it is. Then it tells what has happened on the way: the clip's events, and
    // each time that its end was reached. A callback may stop this run or put another in its place.
    void advance(float seconds, const std::function<void(const std::string& event)>& happened,
                 const std::function<void()>& completed);

    // Everything that the clip changes becomes again what it was at the beginning.
    void undo();

private:
    struct Run;
    std::shared_ptr<Run> _run;
};

}  // namespace platform
