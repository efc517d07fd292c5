#include "platform/animation/Skeleton.h"

#include "platform/scene/Fields.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(Skeleton, (), (animations))
const Type& typeOf(const Skeleton*) { return record<Skeleton>("Skeleton"); }

void Skeleton::set(int track, const std::string& animation, bool loops) {
    const ClipPointer* clip = animations.find(animation);
    if (!clip || !*clip) return log(LogLevel::Warning, object().path() + " has no animation " + animation);
    clear(track);
    _tracks[std::size_t(track)] = {{track, animation, loops}, ClipRun(*clip, object(), loops)};
}

void Skeleton::clear(int track) {
    if (std::size_t(track) >= _tracks.size()) _tracks.resize(std::size_t(track) + 1);
    _tracks[std::size_t(track)].run.undo();
    _tracks[std::size_t(track)].run = ClipRun();
}

void Skeleton::update() {
    for (std::size_t i = 0; i < _tracks.size(); ++i) {
        Track& track = _tracks[i];
        auto playing = [&track] { return track.playing; };  // a callback may replace it
        track.run.advance(
            world().delta(), [&](const std::string& event) { happened.raise(playing(), event); },
            [&] { completed.raise(playing()); });
    }
}

}  // namespace platform
