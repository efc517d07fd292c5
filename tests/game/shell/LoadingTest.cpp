#include <filesystem>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "platform/data/Resources.h"
#include "platform/scene/Log.h"
#include "tests/game/Troubles.h"

namespace {

namespace fs = std::filesystem;

// --- Into the lobby

struct LobbyLoading : TroubledGame, testing::WithParamInterface<std::tuple<const char*, Trouble>> {};

TEST_P(LobbyLoading, EndsInTheLobbyWhateverARequestMeets) {
    const auto [request, trouble] = GetParam();
    const bool isSocial = request == std::string_view("cmd_id=social_data");
    beginAsPlayer(7);
    const platform::Connection quiet = keepLobbyQuiet();
    holdBack(request, trouble);
    play(isSocial ? "tap Buttons/Connect \n tap Sheet/Panel/Continue" : "tap PlayGuest");
    play("wait for LoadingLobbyWindow \n wait 60 \n key Escape \n expect LoadingLobbyWindow");
    letThrough();
    if (trouble == Trouble::Maintenance)
        play("wait 60 \n expect LoadingLobbyWindow \n expect InformationPopup \"Back soon!\" \n key Escape");
    play("wait for LobbyWindow");
    dismissMessages();
    play("tap Level7 \n wait for LevelTargetPopup");
}

INSTANTIATE_TEST_SUITE_P(Of, LobbyLoading,
                         testing::Combine(testing::Values("/offers", "/daily-bonuses", "cmd_id=social_data"),
                                          testing::Values(Trouble::Refused, Trouble::Maintenance,
                                                          Trouble::LostRequest)));

// --- Into a level

struct Damage {
    const char *name, *document;
    const char* content;  // none: it is missing
};

// Plays on assets that are links to the real ones, but for a copy of level 7.
struct DamagedLevel : PlayedGame, testing::WithParamInterface<Damage> {
    void SetUp() override {
        const fs::path real = platform::assetsFolder();
        fs::create_directories(assets / "GameData/lv7");
        fs::copy(real / "GameData/lv7", assets / "GameData/lv7", fs::copy_options::recursive);
        for (const char* part : {".", "GameData"})
            for (const fs::directory_entry& entry : fs::directory_iterator(real / part))
                if (const fs::path link = assets / part / entry.path().filename(); !fs::exists(link))
                    fs::create_symlink(entry, link);
        beginAsPlayer(7, 150, 5, {"--assets", assets});
    }
    void TearDown() override { end(); }  // before its assets go

    void damage(const std::string& document, const char* content) {
        const fs::path file = platform::Resources(assets).find("GameData/lv7/" + document).value();
        fs::remove(file);
        if (content) platform::writeFile(file, content);
    }

    TemporaryFolder assets;
};

TEST_P(DamagedLevel, IsToldAndLeavesThePlayerInTheLobbyWithAllHisLives) {
    const platform::Connection quiet = keepLobbyQuiet();
    context().commandInvoker.buyBoosterCommand(app().boosterModel.getUserBoosterByType(app::BoosterType::Line)->id);
    play("wait 2");
    enterQuietLobby();
    damage(GetParam().document, GetParam().content);
    std::vector<std::string> errors;
    const auto listening = platform::listenToLog([&](const platform::LogLine& line) {
        if (line.level == platform::LogLevel::Error) errors.emplace_back(line.text);
    });

    play("tap Level7");
    // The goal is read for the level's popup, all else behind the loading window.
    if (GetParam().document != std::string_view("target"))
        play("tap Boosters/Line \n tap Buttons/Play \n wait for LoadingInGameWindow");
    play("wait for InformationPopup \"Oops!\" \n tap Okay \n wait for LobbyWindow");
    EXPECT_THAT(errors, testing::ElementsAre(testing::StartsWith("level 7 can't be loaded: ")));
    EXPECT_EQ(app().player().lifes, 5);
    play("tap Level6 \n tap Buttons/Play \n wait for InGameWindow");
    EXPECT_FALSE(app().inGameModel.hasSelectedBoosters()) << "he has them back";
}

INSTANTIATE_TEST_SUITE_P(With, DamagedLevel,
                         testing::Values(Damage{"NoBoard", "config", nullptr}, Damage{"BrokenBoard", "config", "{"},
                                         Damage{"EmptyBoard", "config", "{}"}, Damage{"NoGoal", "target", nullptr},
                                         Damage{"BrokenGoal", "target", "{"}),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
