#include "tests/game/PlayedGame.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

#include "framework/core/DebugUtils.h"
#include "platform/net/Network.h"
#include "platform/program/Sight.h"
#include "platform/ui/Localization.h"

void PlayedGame::begin(std::vector<std::string> moreOptions) {
    end();
    // Of an option that is given twice the last holds.
    std::vector<std::string> all{"--data", folder, "--seed", "1", "--date", "2026-05-01T10:00"};
    all.insert(all.end(), options.begin(), options.end());
    all.insert(all.end(), moreOptions.begin(), moreOptions.end());
    const bool isFirstStart = std::filesystem::is_empty(folder);
    program = platform::Program::headless(std::move(all), game::Game::settings());
    if (isFirstStart) world().get<platform::Localization>().setLanguage("English");
    world().get<platform::Network>().http.mishapOf = [this](const auto& request) { return mishapOf(request); };
    game::Game::open(*program);
    play("wait for MenuWindow");
}

void PlayedGame::beginAsPlayer(int unlockedLevel, int coins, int lives, std::vector<std::string> moreOptions) {
    options.insert(options.end(), {"--environment", "Development"});
    begin(std::move(moreOptions));
    framework::DebugUtils::logEnabled = false;  // a failure should not drown in it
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
    if (!fault.empty()) throw std::runtime_error(fault + "\nOn the screen:\n" + platform::listScreen(world()));
}

void PlayedGame::befall(std::string request, platform::HttpMishap mishap) {
    _mishaps.emplace_back(std::move(request), std::move(mishap));
}

void PlayedGame::refuse(std::string request, int errorCode) {
    befall(std::move(request), {.answer = R"({"id":)" + std::to_string(errorCode) + R"(,"status":"error"})"});
}

int PlayedGame::countRequests(std::string_view request) const {
    return int(std::ranges::count_if(requests, [&](const std::string& one) { return one.find(request) != one.npos; }));
}

std::vector<std::string> PlayedGame::analyticsEvents() const {
    constexpr std::string_view key = R"("event":")";
    std::vector<std::string> events;
    std::ifstream file(folder / "outside/analytics.jsonl");
    for (std::string line; std::getline(file, line);) {
        if (line.find(key) == line.npos) continue;
        line.erase(0, line.find(key) + key.size());
        events.push_back(line.substr(0, line.find('"')));
    }
    return events;
}

platform::HttpMishap PlayedGame::mishapOf(const platform::HttpRequest& request) {
    const std::string& text = requests.emplace_back(request.url + ' ' + request.body);
    const auto due = std::ranges::find_if(_mishaps, [&](const auto& one) { return text.find(one.first) != text.npos; });
    if (due == _mishaps.end()) return {};
    platform::HttpMishap mishap = std::move(due->second);
    _mishaps.erase(due);
    return mishap;
}
