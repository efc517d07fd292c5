#pragma once

#include <memory>
#include <optional>

#include "platform/audio/Audio.h"

namespace framework {

using SoundClip = std::shared_ptr<const platform::Sound>;

// One voice of the game, on the object of its source. A clip fades out for the next one; of several requests the last
// wins.
class SoundPlayer : public platform::Component {
public:
    static constexpr float fadeOutDuration = 0.5f;  // seconds
    static constexpr float fadeInDuration = 1.0f;

    // A one-shot sounds over whatever plays, a looped one takes its place at once. Any other clip fades in
    // after the one before it has faded out; while the player is muted that request is dropped.
    void play(const SoundClip& clip, bool isOneShot, bool isLoop);
    void playClip(const SoundClip& clip, bool isLoop) { begin(clip, isLoop, 1); }  // at once
    void stop();

    // Whether the clip is there already, also when it was stopped. One that was about to make way stays.
    bool keep(const SoundClip& clip);
    // The clip that was played last, or comes next.
    const SoundClip& sourceClip() const { return _next ? _next->clip : _source->sound; }

    void setPlayerMute(bool isMute) { _source->mute = isMute; }
    bool getPlayerMute() const { return _source->mute; }
    void setPlayerVolume(float volume);  // from 0 to 1, which is the source's volume in the scene

protected:
    void created() override;
    void update() override;

private:
    struct Next {
        SoundClip clip;
        bool isLoop;
    };

    void begin(const SoundClip& clip, bool isLoop, float fade);
    void fadeTo(float volume, float seconds);
    void applyVolume() { _source->volume = _fade * _volume * _defaultVolume; }

    platform::Handle<platform::AudioSource> _source;
    float _defaultVolume = 1;
    float _volume = 1;

    float _fade = 1;
    float _fadeTarget = 1;
    float _fadeLeft = 0;        // seconds
    std::optional<Next> _next;  // plays when the fade has ended
};
const platform::Type& typeOf(const SoundPlayer*);

}  // namespace framework
