#include <vector>

#include "tests/game/ingame/PlayedLevel.h"

namespace {

struct DropDown : PlayedLevel {
    void open() { play("tap Hud/SettingsPanel/Settings \n wait for Opened \n wait 20"); }
};

TEST_F(DropDown, FoldsInOnItsButtonOnTheBackKeyAndOnATapElsewhere) {
    enter(6);
    for (const char* step : {"tap Hud/SettingsPanel/Settings", "key Escape", "tap 50% 98%"}) {
        open();
        play(step);
        play("wait 30 \n expect no Opened \n expect no QuitLevelPopup");
    }
    open();
    using platform::Touch;
    for (const Touch::Phase phase : {Touch::Phase::Began, Touch::Phase::Ended})  // within one frame
        world().get<platform::Input>().take(Touch{.phase = phase, .position = world().screen / 2});
    play("wait 30 \n expect no Opened");
    open();
    play("tap Opened/Close \n wait for QuitLevelPopup");
}

TEST_F(DropDown, StaysOpenWhileMusicAndSoundAreSwitched) {
    enter(6);
    std::vector<bool> mutings;
    const auto listening = app().musicMuteChangedSignal.connect([&](bool isMuted) { mutings.push_back(isMuted); });
    open();
    play(R"(
        expect no Opened/Music/Off
        tap Opened/Music
        expect Opened/Music/Off
        expect no Opened/Sound/Off
        tap Opened/Sound
        tap Opened/Music
        key Escape
    )");
    open();
    play("expect no Opened/Music/Off \n expect Opened/Sound/Off");
    EXPECT_THAT(mutings, testing::ElementsAre(true, false));
    EXPECT_FALSE(app().soundController.getMusicMute());
    EXPECT_TRUE(app().soundController.getSfxMute());
}

}  // namespace
