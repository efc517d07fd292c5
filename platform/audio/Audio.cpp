#include "platform/audio/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <limits>
#include <mutex>
#include <optional>
#include <span>
#include <thread>
#include <utility>

#include "platform/audio/AudioMonitor.h"
#include "platform/audio/MasterBus.h"
#include "platform/data/Resources.h"
#include "platform/scene/Fields.h"

namespace platform {

float Sound::seconds() const { return _samples.get().seconds; }

// Music takes a while to read, so a thread of its own reads one sound after the other.
class Audio::Reader {
public:
    ~Reader() {
        {
            std::lock_guard held(_lock);
            _isEnding = true;
        }
        _changed.notify_one();
        _thread.join();
    }

    std::shared_future<Sound::Samples> read(const std::string& name, std::filesystem::path file) {
        Task task{name, std::packaged_task<Sound::Samples()>([file = std::move(file)] { return decode(file); })};
        std::shared_future<Sound::Samples> samples = task.work.get_future().share();
        std::lock_guard held(_lock);
        _tasks.push_back(std::move(task));
        _changed.notify_one();
        return samples;
    }

    // Somebody waits for this one: it comes next.
    void hurry(const std::string& name) {
        std::lock_guard held(_lock);
        auto task = std::ranges::find(_tasks, name, &Task::name);
        if (task != _tasks.end()) std::rotate(_tasks.begin(), task, task + 1);
    }

private:
    struct Task {
        std::string name;
        std::packaged_task<Sound::Samples()> work;
    };

    static Sound::Samples decode(const std::filesystem::path& file) {
        Sound::Samples samples{{Mix_LoadWAV(file.c_str()), Mix_FreeChunk}};
        if (!samples.chunk) {
            log(LogLevel::Warning, file.string() + " is silent: " + SDL_GetError());
            return samples;
        }
        int frequency = 0, sides = 0;
        Uint16 format = 0;
        Mix_QuerySpec(&frequency, &format, &sides);
        samples.seconds = float(samples.chunk->alen) / float(frequency * sides * SDL_AUDIO_BITSIZE(format) / 8);
        return samples;
    }

    void work() {
        for (std::unique_lock held(_lock);;) {
            _changed.wait(held, [this] { return _isEnding || !_tasks.empty(); });
            if (_isEnding) return;
            Task task = std::move(_tasks.front());
            _tasks.pop_front();
            held.unlock();
            task.work();
            held.lock();
        }
    }

    std::mutex _lock;
    std::condition_variable _changed;
    std::deque<Task> _tasks;
    bool _isEnding = false;
    std::thread _thread{[this] {
        work();
        SDL_TLSCleanup();  // SDL keeps notes on a thread, and lets go of them by itself only for its own
    }};
};

namespace {

using SoundPointer = std::shared_ptr<const Sound>;

void readSound(JsonReader& reader, void* value) {
    auto& sound = *static_cast<SoundPointer*>(value);
    sound = nullptr;
    if (reader.readNull()) return;
    JsonReader at = reader;
    std::string name = reader.readText();
    sound = reader.context<Scenes>().world().get<Audio>().sound(name);
    if (!sound) at.fail("there is no sound " + name);
}

void writeSound(std::string& out, const void* value) {
    const auto& sound = *static_cast<const SoundPointer*>(value);
    writeJsonText(out, sound ? sound->name() : "");
}

// Without decoding it: the first packet tells the sample rate, and the last page how many samples there are.
std::optional<float> lengthOfOgg(const std::filesystem::path& file) {
    const std::string bytes = readFile(file).value_or("");
    const std::size_t header = bytes.find("\x01vorbis"), lastPage = bytes.rfind(std::string_view("OggS\0\x04", 6));
    if (header == bytes.npos || lastPage == bytes.npos || std::max(header, lastPage) + 16 > bytes.size()) return {};
    const auto littleEndian = [&](std::size_t at) {
        std::uint32_t number = 0;
        for (std::size_t i = 4; i-- > 0;) number = number << 8 | std::uint8_t(bytes[at + i]);
        return float(number);
    };
    return littleEndian(lastPage + 6) / littleEndian(header + 12);
}

bool openMixer(const char* driver) {
    if (driver) SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, driver, SDL_HINT_OVERRIDE);
    // The mixer keeps the sounds' own format whatever the device's is: music that is resampled alone clicks at its
    // seam.
    bool isOpen = Mix_OpenAudioDevice(44100, AUDIO_S16SYS, 2, MasterBus::blockSize / 2, nullptr, 0) == 0;
    if (driver) SDL_ResetHint(SDL_HINT_AUDIODRIVER);
    return isOpen;
}

std::span<std::int16_t> samplesOf(void* stream, int bytes) {
    return {static_cast<std::int16_t*>(stream), std::size_t(bytes) / sizeof(std::int16_t)};
}

// Lossy coding leaves a loop's two ends a little apart, which ticks. The step is spread over its last 6 ms.
void closeSeam(std::span<std::int16_t> samples) {
    constexpr std::size_t frames = 256;
    if (samples.size() < 4 * frames) return;
    const std::span tail = samples.last(2 * frames);
    for (std::size_t side = 0; side < 2; ++side) {
        const int first = samples[side], last = tail[tail.size() - 2 + side];
        const int slope = (last - tail[tail.size() - 4 + side] + samples[2 + side] - first) / 2;
        const int step = first - last - slope;
        if (std::abs(step) < 4) continue;  // closed before, and maybe being played
        for (std::size_t frame = 0; frame < frames; ++frame) {
            std::int16_t& sample = tail[2 * frame + side];
            sample = std::int16_t(std::clamp(sample + step * int(frame + 1) / int(frames), INT16_MIN, INT16_MAX));
        }
    }
}

// Voice stealing: where all channels are taken, the shortest sound gives way, and of equals the oldest. So the patter
// of a long cascade neither keeps a fanfare out nor ends the music.
int vacantChannel(std::span<const std::uint32_t> voices) {
    const auto worth = [&](int channel) {
        return std::pair(Mix_Playing(channel) ? Mix_GetChunk(channel)->alen : 0, voices[std::size_t(channel)]);
    };
    int least = 0;
    for (int channel = 1; channel < std::ssize(voices); ++channel)
        if (worth(channel) < worth(least)) least = channel;
    Mix_HaltChannel(least);
    return least;
}

// The mixer's own sum has 16 bits and clips. So each channel is tapped, and the bus's sum takes its place.
void sendToBus(int channel, void* stream, int bytes, void* bus) {
    const float volume = float(Mix_Volume(channel, -1)) / MIX_MAX_VOLUME;
    static_cast<MasterBus*>(bus)->add(std::size_t(channel), samplesOf(stream, bytes), volume);
}

void takeFromBus(int, void* stream, int bytes, void* bus) {
    static_cast<MasterBus*>(bus)->finish(samplesOf(stream, bytes).first<MasterBus::blockSize>());
}

}  // namespace

const Type& typeOf(const SoundPointer*) {
    static constexpr CustomKind kind{readSound, writeSound};
    return custom<SoundPointer>("sound", kind);
}

Audio::Audio(std::filesystem::path folder, Output output)
    : _folder(std::move(folder)), _bus(std::make_unique<MasterBus>(channels)) {
    // Without a loudspeaker the mixer plays into the void, so that all else stays the same.
    _isOpen = output == Output::Speaker && openMixer(nullptr);
    if (!_isOpen) {
        if (output == Output::Speaker) {
            log(LogLevel::Log, std::string("no sound: ") + SDL_GetError());
            SDL_QuitSubSystem(SDL_INIT_AUDIO);  // which would keep to the driver that has no device
        }
        _isOpen = openMixer("dummy");
    }
    if (_isOpen) {
        Mix_AllocateChannels(channels);
        Mix_RegisterEffect(MIX_CHANNEL_POST, takeFromBus, nullptr, _bus.get());
    }
    _reader = std::make_unique<Reader>();
}

Audio::~Audio() {
    _reader.reset();
    if (!_isOpen) return;
    Mix_HaltChannel(-1);  // which ends their taps
    Mix_UnregisterAllEffects(MIX_CHANNEL_POST);
    _sounds.clear();
    Mix_CloseAudio();
}

void Audio::created() {
    world().paused.connect(*this, [](bool isPaused) {
        if (isPaused)
            Mix_Pause(-1);
        else
            Mix_Resume(-1);
    });
}

std::shared_ptr<const Sound> Audio::sound(const std::string& name) {
    auto [entry, isNew] = _sounds.try_emplace(name);
    if (!isNew) return entry->second;
    for (const char* ending : {".ogg", ".wav"}) {
        std::filesystem::path file = _folder / (name + ending);
        if (!std::filesystem::exists(file)) continue;
        auto sound = std::make_shared<Sound>();
        sound->_name = name;
        // Nobody hears a repeatable run, and decoding would be most of its work.
        if (const std::optional<float> length = world().isRepeatable ? lengthOfOgg(file) : std::nullopt) {
            std::promise<Sound::Samples> silence;
            silence.set_value({.seconds = *length});
            sound->_samples = silence.get_future().share();
        } else {
            sound->_samples = _reader->read(name, file);
        }
        return entry->second = sound;
    }
    log(LogLevel::Warning, "there is no sound " + name);
    return nullptr;
}

Audio::Voice Audio::play(const Sound& sound, bool loops, float volume) {
    if (auto* monitor = world().root().get<AudioMonitor>()) monitor->began.raise(sound);
    if (sound._samples.wait_for(std::chrono::seconds(0)) != std::future_status::ready) _reader->hurry(sound._name);
    Mix_Chunk* chunk = sound._samples.get().chunk.get();
    if (!chunk) return {};
    // A sound begins once in a frame: eight stones that break together would add up in phase and drown the rest.
    // The channel's group tag remembers which sound began in which frame.
    const auto tag = int((std::hash<std::string>()(sound._name) + std::size_t(world().frame())) & 0x7fffffff);
    if (Mix_GroupOldest(tag) >= 0) return {};
    const int channel = vacantChannel(_voices);
    Mix_GroupChannel(channel, tag);
    _voices[std::size_t(channel)] = ++_lastVoice;
    Voice voice{channel, _lastVoice};
    setVolume(voice, volume);
    if (loops) closeSeam(samplesOf(chunk->abuf, int(chunk->alen)));
    Mix_RegisterEffect(channel, sendToBus, nullptr, _bus.get());  // until the sound ends
    Mix_PlayChannel(channel, chunk, loops ? -1 : 0);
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
const Type& typeOf(const AudioSource*) { return record<AudioSource>("AudioSource"); }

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

bool AudioSource::isPlaying() const { return world().time() < _endsAt; }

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
