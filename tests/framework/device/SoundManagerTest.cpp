#include <gtest/gtest.h>

#include "framework/device/SoundManager.h"
#include "platform/data/Resources.h"
#include "platform/data/Rng.h"
#include "platform/scene/World.h"
#include "tests/support/TemporaryFolder.h"

using namespace framework;
using namespace platform;

namespace {

constexpr float frame = 1 / 8.f;

struct SoundManagerTest : testing::Test {
    SoundManagerTest() {
        for (const char* name : {"map", "game", "win"}) {
            writeFile(folder / (std::string(name) + ".wav"), silence());
            manager.defaultSounds.push_back(audio.sound(name));
        }
        manager.initialize();
    }

    // A WAV file of a second.
    static std::string silence() {
        constexpr std::uint32_t rate = 1000;
        std::string file = "RIFF....WAVEfmt ";
        auto put = [&](std::uint32_t number, std::size_t bytes) {
            file.append(reinterpret_cast<const char*>(&number), bytes);
        };
        put(16, 4), put(1, 2), put(1, 2), put(rate, 4), put(rate, 4), put(1, 2), put(8, 2);
        file += "data";
        put(rate, 4);
        return file.append(rate, '\x80');
    }
    Handle<SoundPlayer> player(const char* name, float volume) {
        Object& object = world.root().addChild(name);
        object.add<AudioSource>().volume = volume;
        return object.add<SoundPlayer>();
    }
    void wait(float seconds) {
        for (float time = 0; time < seconds; time += frame) world.step(frame);
    }

    TemporaryFolder folder;
    World world;
    Audio& audio = world.root().add<Audio>(folder, Audio::Output::Nowhere);
    SoundManager& manager = world.root().add<SoundManager>();
    AudioSource& music = (manager.musicPlayer = player("Music", 0.5f))->object().get<AudioSource>()[0];
    AudioSource& sfx = (manager.sfxPlayer = player("Sfx", 0.8f))->object().get<AudioSource>()[0];
    AudioSource& voice = (manager.characterPlayer = player("Character", 0.4f))->object().get<AudioSource>()[0];
    std::string playing() { return music.isPlaying() ? music.sound->name() : ""; }
};

TEST_F(SoundManagerTest, MusicFadesOverToTheNext) {
    manager.playMusic("map", true, true);
    EXPECT_EQ(music.volume, 0);
    wait(1);
    EXPECT_EQ(music.volume, 0.5f);
    manager.playMusic("game", true, true);
    wait(0.25f);
    EXPECT_FLOAT_EQ(music.volume, 0.25f);
    EXPECT_EQ(playing(), "map");
    wait(0.25f);
    EXPECT_EQ(music.volume, 0);
    EXPECT_EQ(playing(), "game");
    wait(1);
    EXPECT_EQ(music.volume, 0.5f);
    manager.playMusic("unknown", true, true);
    manager.playMusic("game", true, true);
    EXPECT_EQ(music.volume, 0.5f);
    EXPECT_TRUE(manager.isMusicPlaying("game"));
    EXPECT_FALSE(manager.isMusicPlaying("map"));
}

TEST_F(SoundManagerTest, WhatIsAskedForLastHolds) {
    auto change = [&] {
        manager.playMusic("map", false, true);
        wait(2);
        manager.playMusic("game", true, true);
        wait(0.25f);
    };
    change();
    manager.stopMusic();
    wait(2);
    EXPECT_EQ(playing(), "");

    change();
    manager.playMusic("map", true, true);
    wait(2);
    EXPECT_EQ(playing(), "map");
    EXPECT_EQ(music.volume, 0.5f);

    change();
    manager.playMusic("win", true, true);
    wait(2);
    EXPECT_EQ(playing(), "win");

    // An advertisement plays: the music fades on, unheard.
    change();
    manager.setMusicVolume(0);
    for (int i = 0; i < 16; ++i) {
        wait(frame);
        EXPECT_EQ(music.volume, 0);
    }
    manager.setMusicVolume(1);
    EXPECT_EQ(music.volume, 0.5f);
    EXPECT_EQ(playing(), "game");
}

TEST_F(SoundManagerTest, AMutedPlayerDropsNewMusic) {
    manager.playMusic("map", true, true);
    manager.setMusicMute(true);
    manager.playMusic("game", true, true);
    manager.setMusicMute(false);
    wait(2);
    EXPECT_EQ(playing(), "map");
}

TEST_F(SoundManagerTest, EffectsAndTheCharacterAreSwitchedTogether) {
    manager.playSfx("win", false);
    manager.playSfx("nothing", false);
    manager.playCharacterAnimationSfx("game", true, true);
    EXPECT_TRUE(sfx.isPlaying() && sfx.sound->name() == "win" && !sfx.loop);
    EXPECT_TRUE(voice.isPlaying() && voice.sound->name() == "game" && voice.loop);
    manager.stopCharacterAnimationSfx();
    EXPECT_TRUE(sfx.isPlaying() && !voice.isPlaying());
    wait(2);

    manager.setSfxVolume(1.7f);
    EXPECT_EQ(sfx.volume, 0.8f);
    EXPECT_EQ(voice.volume, 0.4f);
    manager.setSfxVolume(-1);
    EXPECT_EQ(sfx.volume + voice.volume, 0);
    manager.setSfxMute(true);
    EXPECT_TRUE(sfx.mute && voice.mute && !music.mute);
    EXPECT_THROW(manager.addSound("map", nullptr), std::invalid_argument);
}

// Any requests at any times: once they have ended, what was asked for last is heard, at the volume that was set.
TEST_F(SoundManagerTest, EndsInWhatWasAskedForLast) {
    Rng random(3);
    std::string wanted, loaded;
    float volume = 1;
    for (int step = 0; step < 10'000 && !HasFailure(); ++step) {
        std::string name = std::array{"map", "game", "win"}[std::size_t(random.below(3))];
        switch (random.below(6)) {
            case 0:
                manager.playMusic(name, false, true);
                if (!music.mute) wanted = loaded = name;
                break;
            case 1: {
                // Also while it is muted, music that was about to make way stays.
                bool isThere = music.sound && music.sound->name() == name;
                manager.playMusic(name, true, true);
                if (name != loaded && (isThere || !music.mute)) wanted = loaded = name;
                break;
            }
            case 2:
                manager.stopMusic();
                wanted = "";
                loaded = music.sound ? music.sound->name() : "";
                break;
            case 3: manager.setMusicMute(random.below(2)); break;
            case 4: manager.setMusicVolume(volume = float(random.below(3)) / 2); break;
            case 5: wait(frame * float(random.below(8))); break;
        }
        if (random.below(20) > 0) continue;
        wait(2);
        EXPECT_EQ(playing(), wanted) << "in step " << step;
        EXPECT_FLOAT_EQ(music.volume, volume / 2) << "in step " << step;
    }
}

}  // namespace
