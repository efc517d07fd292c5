#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <future>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/data/Record.h"
#include "platform/scene/Component.h"

struct Mix_Chunk;

namespace platform {

class MasterBus;

// A sound in memory. Those who may play it keep it together.
class Sound {
public:
    const std::string& name() const { return _name; }
    float seconds() const;

private:
    friend class Audio;
    struct Samples {
        std::shared_ptr<Mix_Chunk> chunk;  // absent for a spoilt file
        float seconds = 0;
    };

    std::string _name;
    std::shared_future<Samples> _samples;  // read in the background
};
const Type& typeOf(const std::shared_ptr<const Sound>*);  // in documents, by its name

// The loudspeaker: a component of the root. Where there is none the game runs on, silently and in the
// same time, since sources go by the frame's clock.
class Audio : public Component {
public:
    // Sounds lie in the folder as .ogg or .wav files.
    enum class Output { Speaker, Nowhere };
    explicit Audio(std::filesystem::path folder, Output output = Output::Speaker);
    ~Audio() override;

    // Read in the background and kept. Absent, with a warning, where there is no such file.
    std::shared_ptr<const Sound> sound(const std::string& name);

protected:
    void created() override;

private:
    friend class AudioSource;
    class Reader;

    // A sound that is being heard. It may have ended, and its channel may be another's by now.
    struct Voice {
        int channel = -1;
        std::uint32_t id = 0;
    };

    Voice play(const Sound& sound, bool loops, float volume);
    bool isHeard(Voice voice) const;
    void setVolume(Voice voice, float volume);
    void stop(Voice voice);

    static constexpr int channels = 32;

    std::filesystem::path _folder;
    bool _isOpen = false;
    std::unique_ptr<MasterBus> _bus;
    std::unique_ptr<Reader> _reader;
    std::unordered_map<std::string, std::shared_ptr<const Sound>> _sounds;
    std::array<std::uint32_t, channels> _voices{};
    std::uint32_t _lastVoice = 0;
};

// Plays one sound after the other, and others over it. The fields may be set at any time; a new sound or
// loop counts from the next `play` on.
class AudioSource : public Component {
public:
    std::shared_ptr<const Sound> sound;
    bool loop = false;
    bool mute = false;         // plays on unheard
    float volume = 1;          // from 0 to 1
    bool playsAtOnce = false;  // when its object becomes active

    void play();                        // from the beginning
    void playOnce(const Sound& sound);  // over whatever is playing
    void stop();                        // all of them
    bool isPlaying() const;             // what `play` began

protected:
    void enabled() override;
    void lateUpdate() override;
    void disabled() override { stop(); }

private:
    float loudness() const { return mute ? 0 : volume; }

    Audio::Voice _voice;                // of `play`
    std::vector<Audio::Voice> _others;  // of `playOnce`
    float _loudness = 0;                // as they are heard
    double _endsAt = 0;
};
const Type& typeOf(const AudioSource*);

}  // namespace platform
