#include <SDL_mixer.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

#include "platform/audio/Audio.h"
#include "platform/scene/Scenes.h"

namespace {

using namespace platform;

class AudioTest : public testing::Test {
protected:
    World world;
    Audio& audio = world.root().add<Audio>(assetsFolder() / "sounds", Audio::Output::Nowhere);
    Object& object = world.root().addChild("music");
    AudioSource& source = object.add<AudioSource>();

    void loop(const char* name) {
        auto& another = world.root().addChild(name).add<AudioSource>();
        another.sound = audio.sound(name);
        another.loop = true;
        another.play();
    }
    void step(float seconds) {
        for (int frame = 0; frame < int(seconds * 60 + 0.5f); ++frame) world.step(1 / 60.0f);
    }
};

TEST_F(AudioTest, PlaysByTheFramesClock) {
    source.sound = audio.sound("common_click");
    ASSERT_TRUE(source.sound);
    EXPECT_FALSE(source.isPlaying());
    source.play();
    step(source.sound->seconds() - 0.05f);
    EXPECT_TRUE(source.isPlaying());
    step(0.1f);
    EXPECT_FALSE(source.isPlaying());

    source.loop = true;
    source.mute = true;  // goes on, unheard
    source.play();
    step(5);
    EXPECT_TRUE(source.isPlaying());
    source.playOnce(*source.sound);
    source.stop();
    EXPECT_FALSE(source.isPlaying());
    source.play();
    object.setActive(false);
    EXPECT_FALSE(source.isPlaying());
}

TEST_F(AudioTest, TakesMoreSoundsThanItCanPlay) {
    auto sound = audio.sound("level_win");
    for (int i = 0; i < 100; ++i) {
        source.playOnce(*sound);
        step(0.02f);
    }
    source.sound = sound;
    source.play();
    EXPECT_TRUE(source.isPlaying());
    step(0.1f);
}

TEST_F(AudioTest, AShortSoundGivesWayWhenAllChannelsAreTaken) {
    loop("lose_music");
    for (int i = 0; i < 40; ++i) {
        loop("falling_bounce");
        step(0.02f);
    }
    loop("level_win");
    std::set<const Mix_Chunk*> heard;
    for (int channel = 0; channel < Mix_AllocateChannels(-1); ++channel) heard.insert(Mix_GetChunk(channel));
    EXPECT_EQ(heard.size(), 3u);
}

TEST_F(AudioTest, BeginsASoundOnceInAFrame) {
    const auto voicesWith = [&](const char* name) {
        loop(name);
        return Mix_Playing(-1);
    };
    EXPECT_EQ(voicesWith("stone_destruction_1"), 1);
    EXPECT_EQ(voicesWith("stone_destruction_1"), 1);
    EXPECT_EQ(voicesWith("stone_destruction_2"), 2);
    step(0.02f);
    EXPECT_EQ(voicesWith("stone_destruction_1"), 3);
}

TEST_F(AudioTest, HasNoSoundForAWrongName) {
    EXPECT_FALSE(audio.sound("../sounds/nothing"));
    source.sound = audio.sound("nothing");
    source.play();
    EXPECT_FALSE(source.isPlaying());
}

TEST_F(AudioTest, IsSetUpByDocuments) {
    Scenes& scenes = world.root().add<Scenes>(Resources(assetsFolder()));
    scenes.registerComponents<AudioSource>();
    std::string text =
        R"({"AudioSource": {"sound": "common_click", "loop": true, "volume": 0.5, "playsAtOnce": true}})";
    Object& made = scenes.parse("test", text).create(world.root());
    EXPECT_TRUE(made.get<AudioSource>()->isPlaying());
    EXPECT_THROW(scenes.parse("test", R"({"AudioSource": {"sound": "no such sound"}})"), DataError);
}

}  // namespace

TEST(RepeatableAudio, KnowsASoundsLengthWithoutDecodingIt) {
    World heard, repeatable;
    repeatable.isRepeatable = true;
    Audio& decoding = heard.root().add<Audio>(assetsFolder() / "sounds", Audio::Output::Nowhere);
    Audio& silent = repeatable.root().add<Audio>(assetsFolder() / "sounds", Audio::Output::Nowhere);
    for (const char* name : {"lose_music", "close_click"})
        EXPECT_NEAR(silent.sound(name)->seconds(), decoding.sound(name)->seconds(), 0.001) << name;
}
