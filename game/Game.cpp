#include "game/Game.h"

#include <algorithm>
#include <cctype>
#include <functional>

#include "app/core/AppKeys.h"
#include "app/standins/StandIns.h"
#include "game/cheats/Cheats.h"
#include "game/steps/LevelSteps.h"
#include "game/steps/TravelSteps.h"
#include "platform/device/Device.h"
#include "ui/setup/AppPreloader.h"

namespace game {

namespace {

std::string environmentName(const platform::Options& options) {
    return options.text("--environment").value_or("Production");
}

// Without the slashes at its end.
std::optional<std::string> serverUrl(const platform::Options& options) {
    std::optional<std::string> url = options.text("--server");
    if (!url) return std::nullopt;
    url->erase(url->find_last_not_of('/') + 1);
    const bool isHttp = url->starts_with("http://") || url->starts_with("https://");
    if (!isHttp || url->find_first_of(" \t\r\n?#") != url->npos)
        throw platform::UsageError("--server " + *url + " is nothing like http://127.0.0.1:8731");
    return url;
}

// A user id means something to one server only, so each has a data folder of its own.
std::string folderOfServer(const platform::Options& options) {
    std::string url = serverUrl(options).value_or("");
    std::ranges::replace_if(url, [](unsigned char letter) { return !std::isalnum(letter) && letter != '-'; }, '_');
    return url.empty() ? "" : "servers/" + url;
}

}  // namespace

platform::ProgramSettings Game::settings() {
    return {.name = "gemwend",
            .title = "Gemwend",
            .options = {{"--environment", "NAME", "Production, or Development with its log and cheats"},
                        {"--server", "URL", "a gemwend_server, in place of the one within the game"},
                        {"--no-consent", "", "the server within the game doesn't ask for consent"}},
            .dataSubfolder = folderOfServer};
}

Game& Game::open(platform::Program& program) {
    ui::registerGameComponents(program.scenes());
    registerCheatComponents(program.scenes());
    Game& game = program.world().root().add<Game>(program);
    game._screens.addOwnViews = addCheats;
    const auto context = [&game] { return game.context(); };
    addLevelSteps(program.script(), context);
    addTravelSteps(program.script(), context);

    auto& preloader = *program.scenes().create(app::AppScenes::Preloader).get<ui::AppPreloader>();
    preloader.buildEnvironments = {game._environment};
    preloader.buildEnvironmentType = game._environment.type;
    preloader.surroundings = {.screens = &game._screens, .outside = &game._outside};
    return game;
}

Game::Game(platform::Program& program)
    : _folder(program.world().get<platform::Device>().folder()),
      _environment(
          app::AppSettings::load(program.scenes().assets(), environmentName(program.options())).buildEnvironment),
      _clock(program.world().now()),
      _outside(app::makeStandIns(program.world())) {
    // No frame runs during a pause, and the game asks its server for the time before the next one does.
    program.world().paused.connect(*this, [this](bool) { update(); });

    const std::optional<std::string> givenUrl = serverUrl(program.options());
    if (!givenUrl) startOwnServer(program);
    const std::string url = givenUrl ? *givenUrl : _server->url();
    _environment.serverConfiguration.requestURL = url + "/api";
    _environment.serverConfiguration.newApiRequestURL = url + "/api/";
}

void Game::startOwnServer(platform::Program& program) {
    _server.emplace(server::GameServer::Options{.dataFolder = _folder.path(),
                                                .environment = environmentName(program.options()),
                                                .clock = std::ref(_clock),
                                                .asksConsent = !program.options().has("--no-consent"),
                                                .assets = program.scenes().assets().folder(),
                                                .log = std::bind_front(platform::log, platform::LogLevel::Error)});
    _environment.serverConfiguration.securityKey = _server->securityKey();

    // With the server's state gone, every login of the stored player would be refused for ever.
    if (const auto userId = _folder.storedUserId(); userId && !_server->hasAccount(*userId))
        platform::log(platform::LogLevel::Warning,
                      "server.sqlite doesn't know the stored player any more. A new one begins; his files are in " +
                          _folder.setPlayerAside().string());
}

}  // namespace game
