#include "platform/audio/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <cmath>

#include "platform/scene/Fields.h"

namespace platform {

Sound::Sound(std::string name, Mix_Chunk* samples, float seconds)
    : _name(std::move(name)), _samples(samples, Mix_FreeChunk), _seconds(seconds) {}

const Type& typeOf(const std::shared_ptr<const Sound>*) {
    static constexpr CustomKind kind{[](JsonReader& reader, void* value) {
                                         auto& sound = *static_cast<std::shared_ptr<const Sound>*>(value);
                                         sound = nullptr;
                                         if (reader.readNull()) return;
                                         JsonReader at = reader;
                                         std::string name = reader.readText();
                                         sound = reader.context<Scenes>().world().get<Audio>().sound(name);
                                         if (!sound) at.fail("there is no sound " + name);
                                     },
                                     [](std::string& out, const void* value) {
                                         const auto& sound = *static_cast<const std::shared_ptr<const Sound>*>(value);
                                         writeJsonText(out, sound ? sound->name() : "");
                                     }};
    return custom<std::shared_ptr<const Sound>>("sound", kind);
}

namespace {

bool openMixer(const char* driver) {
    if (driver) SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, driver, SDL_HINT_OVERRIDE);
    bool isOpen = Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 512) == 0;
    if (driver) SDL_ResetHint(SDL_HINT_AUDIODRIVER);
    return isOpen;
}

}  // namespace

Audio::Audio(std::filesystem::path folder, Output output) : _folder(std::move(folder)) {
    // Without a loudspeaker the mixer plays into the void, so that all else stays the same.
    _isOpen = output == Output::Speaker && openMixer(nullptr);
    if (!_isOpen) {
        if (output == Output::Speaker) log(LogLevel::Log, std::string("no sound: ") + SDL_GetError());
        _isOpen = openMixer("dummy");
    }
    if (_isOpen) Mix_AllocateChannels(channels);
}

Audio::~Audio() {
    if (!_isOpen) return;
    Mix_HaltChannel(-1);
    _sounds.clear();
    Mix_CloseAudio();
}

void Audio::created() {
    world().paused.connect(*this, [](bool isPaused) { isPaused ? Mix_Pause(-1) : Mix_Resume(-1); });
}

std::shared_ptr<const Sound> Audio::sound(const std::string& name) {
    auto [entry, isNew] = _sounds.try_emplace(name);
    if (!isNew || !_isOpen) return entry->second;
    std::filesystem::path file = _folder / (name + ".ogg");
    if (!std::filesystem::exists(file)) file.replace_extension(".wav");
    Mix_Chunk* samples = std::filesystem::exists(file) ? Mix_LoadWAV(file.c_str()) : nullptr;
    if (!samples) {
        std::string reason = std::filesystem::exists(file) ? std::string(": ") + SDL_GetError() : "";
        log(LogLevel::Warning, "there is no sound " + name + reason);
        return nullptr;
    }
    int frequency = 0, sides = 0;
    Uint16 format = 0;
    Mix_QuerySpec(&frequency, &format, &sides);
    float bytesPerSecond = float(frequency * sides * SDL_AUDIO_BITSIZE(format) / 8);
    entry->second = std::make_shared<Sound>(name, samples, float(samples->alen) / bytesPerSecond);
    return entry->second;
}

Audio::Voice Audio::play(const Sound& sound, bool loops, float volume) {
    int channel = 0;
    while (channel < channels && Mix_Playing(channel)) ++channel;
    if (!_isOpen || channel == channels) return {};
    _voices[std::size_t(channel)] = ++_lastVoice;
    Voice voice{channel, _lastVoice};
    setVolume(voice, volume);
    Mix_PlayChannel(channel, sound._samples.get(), loops ? -1 : 0);
    return voice;
}

bool Audio::isHeard(Voice voice) const {
    return voice.channel >= 0 && _voices[std::size_t(voice.channel)] == voice.id && Mix_Playing(voice.channel);
}

void Audio::setVolume(Voice voice, float volume) {
    if (voice.channel >= 0 && _voices[std::size_t(voice.channel)] == voice.id)
        Mix_Volume(voice.channel, int(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME)));
}

void Audio::stop(Voice voice) {
    if (isHeard(voice)) Mix_HaltChannel(voice.channel);
}

// ---------------------------------------------------------------------------------------------------

BOOST_DESCRIBE_STRUCT(AudioSource, (), (sound, loop, mute, volume, playsAtOnce, play, stop))
const Type& typeOf(const AudioSource*) {
    return record<AudioSource>("AudioSource");
}

void AudioSource::play() {
    auto& audio = world().get<Audio>();
    audio.stop(_voice);
    _endsAt = 0;
    if (!sound || !isRunning()) return;
    _voice = audio.play(*sound, loop, _loudness = loudness());
    _endsAt = loop ? std::numeric_limits<double>::infinity() : world().time() + sound->seconds();
}

void AudioSource::playOnce(const Sound& sound) {
    if (!isRunning()) return;
    auto& audio = world().get<Audio>();
    std::erase_if(_others, [&](Audio::Voice voice) { return !audio.isHeard(voice); });
    _others.push_back(audio.play(sound, false, loudness()));
}

void AudioSource::stop() {
    auto& audio = world().get<Audio>();
    audio.stop(_voice);
    for (Audio::Voice voice : _others) audio.stop(voice);
    _others.clear();
    _endsAt = 0;
}

bool AudioSource::isPlaying() const {
    return world().time() < _endsAt;
}

void AudioSource::enabled() {
    if (playsAtOnce) play();
}

void AudioSource::lateUpdate() {
    if (_loudness == loudness()) return;
    _loudness = loudness();
    auto& audio = world().get<Audio>();
    audio.setVolume(_voice, _loudness);
    for (Audio::Voice voice : _others) audio.setVolume(voice, _loudness);
}

}  // namespace platform
