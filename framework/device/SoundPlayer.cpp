/*
 * Plays clips on one audio source and blends between them with a fade factor that `update` moves
 * towards its target. A clip that has to wait is held in `_next` while the current one fades out;
 * `update` then begins it from silence. The source's volume is the product of the fade, the
 * player's volume and the volume found at creation.
 */
#include "framework/device/SoundPlayer.h"

#include <algorithm>

#include "platform/scene/World.h"

namespace framework {

BOOST_DESCRIBE_STRUCT(SoundPlayer, (), ())
const platform::Type& typeOf(const SoundPlayer*) { return platform::record<SoundPlayer>("SoundPlayer"); }

void SoundPlayer::created() {
    _source = object().get<platform::AudioSource>();
    if (!_source) _source = object().add<platform::AudioSource>();
    // Read before the first `applyVolume`, which overwrites the source's volume.
    _defaultVolume = _source->volume;
}

void SoundPlayer::play(const SoundClip& clip, bool isOneShot, bool isLoop) {
    if (!clip) return;
    if (isOneShot && isLoop) {
        begin(clip, true, 1);
    } else if (isOneShot) {
        _source->playOnce(*clip);
    } else if (_source->mute) {
        return;
    } else if (_source->isPlaying()) {
        // Replaces a clip that was waiting already, and the fade-out starts its full time again.
        _next = Next{clip, isLoop};
        fadeTo(0, fadeOutDuration);
    } else {
        begin(clip, isLoop, 0);
    }
}

void SoundPlayer::begin(const SoundClip& clip, bool isLoop, float fade) {
    _source->sound = clip;
    _source->loop = isLoop;
    _next.reset();
    _fade = fade;
    // From 0 the clip takes a second to fade in; from 1 no time is left and the volume holds at
    // once.
    fadeTo(1, fade < 1 ? fadeInDuration : 0);
    _source->play();
}

void SoundPlayer::stop() {
    _source->stop();
    _next.reset();
    _fade = 1;
    fadeTo(1, 0);
}

bool SoundPlayer::keep(const SoundClip& clip) {
    if (sourceClip() == clip) return true;
    if (_source->sound != clip) return false;
    _next.reset();
    fadeTo(1, fadeInDuration);
    return true;
}

void SoundPlayer::setPlayerVolume(float volume) {
    _volume = std::clamp(volume, 0.0f, 1.0f);
    applyVolume();
}

void SoundPlayer::fadeTo(float volume, float seconds) {
    _fadeTarget = volume;
    _fadeLeft = seconds;
    applyVolume();
}

void SoundPlayer::update() {
    if (_fadeLeft <= 0) return;
    // A share of the time left keeps the fade linear: with 0.5 s left and frames of 0.1 s, the
    // steps are 1/5 and then 1/4, so 1 falls to 0.8 and 0.6.
    float step = std::min(world().delta() / _fadeLeft, 1.0f);
    _fadeLeft -= world().delta();
    _fade = step < 1 ? _fade + (_fadeTarget - _fade) * step : _fadeTarget;
    applyVolume();
    if (_fadeLeft > 0 || !_next) return;
    // A copy, because `begin` takes the clip by reference and resets `_next`.
    Next next = *_next;
    begin(next.clip, next.isLoop, 0);
}

}  // namespace framework
