#include "game/Game.h"

#include <algorithm>
#include <cctype>
#include <functional>

#include "app/core/AppKeys.h"
#include "app/standins/StandIns.h"
#include "platform/device/Device.h"
#include "tools/levels/steps/LevelSteps.h"
#include "ui/setup/AppPreloader.h"

namespace game {

namespace {

std::string environmentName(const platform::Options& options) {
    return options.text("--environment").value_or("Production");
}

// A user id means something to one server only, so each has a data folder of its own.
std::string folderOfServer(const platform::Options& options) {
    std::string url = options.text("--server").value_or("");
    std::ranges::replace_if(
        url, [](unsigned char letter) { return !std::isalnum(letter) && letter != '-'; }, '_');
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
    ui::knowGame(program.scenes());
    Game& game = program.world().root().add<Game>(program);
    tools::addLevelSteps(program.script(), [&game] { return game.context(); });

    auto& preloader = *program.scenes().create(app::AppScenes::Preloader).get<ui::AppPreloader>();
    preloader.buildEnvironments = {game._environment};
    preloader.buildEnvironmentType = game._environment.type;
    preloader.surroundings = {.screens = &game._screens, .outside = &game._outside};
    return game;
}

Game::Game(platform::Program& program)
    : _environment(
          app::AppSettings::load(program.scenes().assets(), environmentName(program.options())).buildEnvironment),
      _clock(program.world().now()),
      _outside(app::makeStandIns(program.world())) {
    std::optional<std::string> url = program.options().text("--server");
    if (!url) {
        _server.emplace(server::GameServer::Options{.dataFolder = program.world().get<platform::Device>().folder(),
                                                    .environment = environmentName(program.options()),
                                                    .clock = std::ref(_clock),
                                                    .asksConsent = !program.options().has("--no-consent")});
        _environment.serverConfiguration.securityKey = _server->securityKey();
        url = _server->url();
    }
    _environment.serverConfiguration.requestURL = *url + "/api";
    _environment.serverConfiguration.newApiRequestURL = *url + "/api/";
}

}  // namespace game
