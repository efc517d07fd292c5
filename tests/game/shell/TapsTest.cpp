#include <string>
#include <vector>

#include "platform/audio/AudioMonitor.h"
#include "platform/ui/Control.h"
#include "tests/game/ingame/PlayedLevel.h"

namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

// Every tap is answered at once, with a movement and a sound.
struct Taps : PlayedLevel {
    // The clicks that begin in the frame in which the finger leaves, or in the next.
    std::vector<std::string> clicksOf(const std::string& control) {
        play("wait 30 \n down 1 " + control + "\n wait 3");
        std::vector<std::string> clicks;
        const platform::Connection ear = monitor().began.connect([&](const platform::Sound& sound) {
            if (sound.name().ends_with("_click")) clicks.push_back(sound.name());
        });
        play("up 1 \n wait 1");
        return clicks;
    }

    platform::AudioMonitor& monitor() {
        auto* known = world().root().get<platform::AudioMonitor>();
        return known ? *known : world().root().add<platform::AudioMonitor>();
    }
};

TEST_F(Taps, EveryButtonOfEveryScreenGivesWayAndIsHeard) {
    beginAsPlayer(7);
    std::vector<std::string> quiet;
    const auto buttons = ui().views.object().findAll<platform::Button>(platform::Among::All);
    for (const platform::Button* button : buttons) {
        const std::string& name = button->object().name();
        if (name != "Fader" && (button->pressedScale >= 1 || button->isSilent)) quiet.push_back(name);
    }
    EXPECT_GT(buttons.size(), 100u);
    EXPECT_THAT(quiet, UnorderedElementsAre("Icon", "English", "Russian", "Spanish", "InviteAll", "InviteAll"))
        << "the coin that hides the cheats; a language is heard only when it changes; an invitation by its sheet";
}

TEST_F(Taps, AButtonClicksOnceWhetherOrNotItHasASoundOfItsOwnOrCanDoAnything) {
    beginAsPlayer(7);
    enterQuietLobby();
    EXPECT_THAT(clicksOf("Level8"), ElementsAre("common_click")) << "though it is locked";
    EXPECT_THAT(clicksOf("Social/SocialPoints"), ElementsAre("common_click"));
    play("tap Connect");
    EXPECT_THAT(clicksOf("Sheet/Panel/Cancel"), ElementsAre("common_click"));
}

TEST_F(Taps, SoDoBoostersAndPowerUpsThatAreStillLocked) {
    beginAsPlayer(7);
    enterQuietLobby();
    play("tap Level7 \n wait for LevelTargetPopup");
    EXPECT_THAT(clicksOf("Boosters/Super"), ElementsAre("common_click"));
    EXPECT_THAT(clicksOf("LevelTargetPopup/Panel/Close"), ElementsAre("close_click"));
    load(7);
    EXPECT_THAT(clicksOf("Powerups/Shuffle"), ElementsAre("common_click"));
}

}  // namespace
