#include "tests/game/PlayedGame.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

#include "platform/net/Network.h"
#include "platform/program/Sight.h"
#include "platform/ui/Localization.h"
#include "ui/setup/AppPreloader.h"

void PlayedGame::begin(std::vector<std::string> moreOptions) {
    end();
    // Of an option that is given twice the last holds.
    std::vector<std::string> all{"--data", folder, "--seed", "1", "--date", "2026-05-01T10:00"};
    all.insert(all.end(), options.begin(), options.end());
    all.insert(all.end(), moreOptions.begin(), moreOptions.end());
    const bool isFirstStart = std::filesystem::is_empty(folder);
    program = platform::Program::headless(std::move(all), game::Game::settings());
    if (isFirstStart) world().get<platform::Localization>().setLanguage("English");
    line.carry(world().get<platform::Network>().http);
    game::Game::open(*program);
    // A failure should not drown in the log.
    for (app::BuildEnvironment& environment : world().root().find<ui::AppPreloader>()->buildEnvironments)
        environment.testingConfiguration.isLogEnabled = false;
    play("wait for MenuWindow");
}

void PlayedGame::beginAsPlayer(int unlockedLevel, int coins, int lives, std::vector<std::string> moreOptions) {
    options.insert(options.end(), {"--environment", "Development"});
    begin(std::move(moreOptions));
    play("wait for PlayGuest");

    std::vector<app::protocol::UserLevelData> levels;
    for (int level = 1; level < unlockedLevel; ++level)
        levels.push_back({.level_id = level, .stars = 1 + level % 3, .score = 1000});
    app::CommandInvoker& commands = context().commandInvoker;
    commands.loginAsGuest();
    play("wait 5");
    commands.cheatSetLevelsProgress(levels);
    commands.cheatSetCoins(coins);
    commands.cheatSetLifes(lives);
    play("wait 5");
    commands.loginAsGuest();  // brings all of it into the models
    play("wait 5");
}

void PlayedGame::enterQuietLobby() {
    const platform::Connection quiet = keepLobbyQuiet();
    play("tap PlayGuest \n wait for LobbyWindow \n wait 2");
}

platform::Connection PlayedGame::keepLobbyQuiet() {
    return ui().views.lobbyWindow->showing.connect([this] {
        app().rewardModel.isRewardRequired = false;
        app().offerModel.offerToShow = nullptr;
        app().dailyBonusModel.reset();
    });
}

void PlayedGame::end() { program.reset(); }

void PlayedGame::play(std::string script) {
    const std::string fault = program->play(std::move(script));
    if (fault.empty()) return;
    std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
    std::ranges::replace(test, '/', '_');  // before the case of a table
    const auto picture = std::filesystem::temp_directory_path() / (test + ".png");
    const std::string shotFault = program->play("shot \"" + picture.string() + '"');
    throw std::runtime_error(fault + (shotFault.empty() ? "\nA picture of it: " + picture.string() : "") +
                             "\nOn the screen:\n" + platform::listScreen(world()));
}

void PlayedGame::refuse(std::string request, int errorCode) {
    befall(std::move(request), {.answer = R"({"id":)" + std::to_string(errorCode) + R"(,"status":"error"})"});
}

int PlayedGame::countRequests(std::string_view request) const {
    return int(std::ranges::count_if(line.requests(), [&](const Line::Request& one) { return one.holds(request); }));
}

std::vector<std::string> PlayedGame::analyticsEvents() const {
    constexpr std::string_view key = R"("event":")";
    std::vector<std::string> events;
    std::ifstream file(folder / "outside/analytics.jsonl");
    for (std::string row; std::getline(file, row);) {
        if (row.find(key) == row.npos) continue;
        row.erase(0, row.find(key) + key.size());
        events.push_back(row.substr(0, row.find('"')));
    }
    return events;
}
