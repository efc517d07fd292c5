#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <cmath>
#include <condition_variable>
#include <cstdint>
#include <cstdlib>
#include <gtest/gtest.h>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <vector>

#include "platform/audio/Audio.h"
#include "platform/audio/MasterBus.h"
#include "platform/data/Resources.h"
#include "platform/scene/World.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using namespace platform;
using Samples = std::vector<std::int16_t>;

constexpr std::size_t second = 2 * 44100;

int peakOf(std::span<const std::int16_t> samples) {
    const auto [lowest, highest] = std::ranges::minmax(samples);
    return std::max(-lowest, +highest);
}

// How sharply the wave bends at most, on either side. A click or a flat top is a sharp bend.
int sharpestBendOf(std::span<const std::int16_t> samples) {
    int sharpest = 0;
    for (std::size_t i = 4; i < samples.size(); ++i)
        sharpest = std::max(sharpest, std::abs(samples[i] - 2 * samples[i - 2] + samples[i - 4]));
    return sharpest;
}

TEST(MasterBus, TurnsALoudToneDownWithoutBendingItAndComesBack) {
    Samples tone(200 * MasterBus::blockSize), output(tone.size());
    for (std::size_t i = 0; i < tone.size(); ++i) tone[i] = std::int16_t(20000 * std::sin(double(i / 2) * 0.03));
    MasterBus bus(4);
    for (std::size_t block = 0; block < 200; ++block) {
        const std::size_t from = block * MasterBus::blockSize;
        const float swell = block < 20 ? 1 : 0;
        for (std::size_t channel = 0; channel < 4; ++channel)
            bus.add(channel, std::span(tone).subspan(from, MasterBus::blockSize), channel == 0 ? 1 : swell);
        bus.finish(std::span(output).subspan(from).first<MasterBus::blockSize>());
    }
    const auto loud = std::span(output).subspan(MasterBus::blockSize, 19 * MasterBus::blockSize);
    EXPECT_LE(peakOf(output), MasterBus::ceiling);
    EXPECT_GT(peakOf(loud), 0.99 * MasterBus::ceiling);
    EXPECT_LT(sharpestBendOf(loud), 3 * sharpestBendOf(tone));
    EXPECT_TRUE(std::equal(output.end() - second, output.end(), tone.end() - second - MasterBus::lookAhead));
}

// Has SDL write into a file what is played. SDL keeps to a driver until it is quit, also in the tests that follow.
class DiskDriver {
public:
    explicit DiskDriver(const std::string& output) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SDL_setenv("SDL_DISKAUDIOFILE", output.c_str(), 1);
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "disk", SDL_HINT_OVERRIDE);
    }
    ~DiskDriver() {
        SDL_ResetHint(SDL_HINT_AUDIODRIVER);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
};

TEST(SilentMachine, PlaysIntoTheVoid) {
    const DiskDriver driver("/nowhere/output");
    World world;
    Audio& audio = world.root().add<Audio>(assetsFolder() / "sounds");
    EXPECT_GT(audio.sound("common_click")->seconds(), 0);
}

// The real mixer, on a device that takes its output as fast as it comes.
class Mix : public testing::Test {
protected:
    Mix() {
        SDL_LogSetOutputFunction([](void*, int, SDL_LogPriority, const char*) {}, nullptr);  // it warns of this driver
        SDL_setenv("SDL_DISKAUDIODELAY", "0", 1);
        _world.root().add<Audio>(assetsFolder() / "sounds");
    }

    std::shared_ptr<const Sound> sound(const std::string& name) { return _world.get<Audio>().sound(name); }

    void loop(const std::string& name) {
        auto& source = _world.root().addChild(name).add<AudioSource>();
        source.sound = sound(name);
        source.loop = true;
        source.play();
        _world.step(1 / 60.0f);
    }

    // What the device gets, from the first block that is not silent.
    void record(std::size_t count) {
        _wanted = count;
        Mix_SetPostMix(
            [](void* self, Uint8* stream, int bytes) {
                static_cast<Mix*>(self)->hear({reinterpret_cast<std::int16_t*>(stream), std::size_t(bytes) / 2});
            },
            this);
    }
    Samples recorded() {
        std::unique_lock held(_lock);
        _complete.wait(held, [this] { return _heard.size() >= _wanted; });
        return _heard;
    }
    void TearDown() override { Mix_SetPostMix(nullptr, nullptr); }

private:
    void hear(std::span<const std::int16_t> block) {
        std::lock_guard held(_lock);
        if (_heard.size() >= _wanted) return _complete.notify_one();
        if (!_heard.empty() || peakOf(block) > 0) _heard.insert(_heard.end(), block.begin(), block.end());
    }

    TemporaryFolder _folder;  // newer versions of SDL refuse /dev/null
    DiskDriver _driver{_folder / "output"};
    World _world;
    std::mutex _lock;
    std::condition_variable _complete;
    std::size_t _wanted = 0;
    Samples _heard;
};

// Worse than any cascade: the loudest sounds on every channel, at full volume, over and over.
TEST_F(Mix, DoesNotClipWithEveryChannelAtItsLoudest) {
    for (int round = 0; round < 8; ++round)
        for (const char* name : {"ss_combo_activation", "bb_combo_activation", "b_booster_activation", "level_win"})
            loop(name);
    ASSERT_EQ(Mix_Playing(-1), Mix_AllocateChannels(-1));
    record(3 * second);
    const int peak = peakOf(recorded());
    EXPECT_LE(peak, MasterBus::ceiling);
    EXPECT_GT(peak, 0.99 * MasterBus::ceiling);
}

class Music : public Mix, public testing::WithParamInterface<std::string> {};

TEST_P(Music, LoopsWithoutAGapOrAClick) {
    const auto length = 2 * std::size_t(std::lround(double(sound(GetParam())->seconds()) * 44100));
    record(length + second);
    loop(GetParam());
    const Samples heard = recorded();
    const std::size_t seam = MasterBus::lookAhead + length, near = 16, around = second / 20;
    const auto part = [&](std::size_t from, std::size_t count) { return std::span(heard).subspan(from, count); };

    EXPECT_TRUE(std::ranges::equal(part(seam, second / 2), part(MasterBus::lookAhead, second / 2)));
    EXPECT_LE(sharpestBendOf(part(seam - near, 2 * near)),
              std::max(sharpestBendOf(part(seam - near - around, around)), sharpestBendOf(part(seam + near, around))));
}

INSTANTIATE_TEST_SUITE_P(Each, Music,
                         testing::Values("lobby_music", "map_music", "game_music", "win_music", "lose_music"));

}  // namespace
