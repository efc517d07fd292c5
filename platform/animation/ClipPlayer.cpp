#include "platform/animation/ClipPlayer.h"

#include "platform/scene/Fields.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(ClipPlayer, (), (clips, playsAtOnce, happened, play, stop, rewind))
const Type& typeOf(const ClipPlayer*) { return record<ClipPlayer>("ClipPlayer"); }

const ClipPointer& ClipPlayer::find(const std::string& name) const {
    static const ClipPointer none;
    if (name.empty()) return clips.empty() ? none : clips.begin()->second;
    const ClipPointer* clip = clips.find(name);
    return clip ? *clip : none;
}

void ClipPlayer::play(const std::string& name) {
    const ClipPointer& clip = find(name);
    if (!clip) return log(LogLevel::Warning, object().path() + " has no clip " + name);
    if (isRunning()) _run = ClipRun(clip, object(), clip->loops);
}

void ClipPlayer::stop() { _run.stop(); }

void ClipPlayer::rewind() { _run.seek(0); }

float ClipPlayer::length(const std::string& name) const {
    const ClipPointer& clip = find(name);
    return clip ? clip->length : 0;
}

void ClipPlayer::enabled() {
    if (playsAtOnce) play();
}

void ClipPlayer::update() {
    _run.advance(world().delta(), [this](const std::string& event) { happened.raise(event); }, [] {});
}

}  // namespace platform
