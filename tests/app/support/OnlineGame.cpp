#include "tests/app/support/OnlineGame.h"

#include <stdexcept>

#include "platform/data/Json.h"
#include "platform/net/Network.h"
#include "platform/program/Sight.h"
#include "tests/support/OtherDevice.h"

namespace app {
namespace {

using namespace std::chrono;

constexpr auto firstDay = sys_days(2026y / May / 1) + 8h + 30min;

void require(const std::string& report, const std::string& what) {
    if (report != "complete") throw std::runtime_error(what + " has reported \"" + report + "\"");
}

}  // namespace

CommandInvoker::OnFail Report::onFail() const {
    return [text = _text](AppErrorStatus status) { *text += "fail " + std::to_string(int(status)); };
}

OnlineGame::OnlineGame(Options given)
    : _clock(firstDay),
      options(std::move(given)),
      server({.dataFolder = folder / "server",
              .environment = "Development",
              .clock = std::ref(_clock),
              .asksConsent = options.asksConsent}) {
    restart();
}

void OnlineGame::restart() {
    _run.reset();
    _run.emplace(folder);
    platform::World& world = _run->world();
    line.carry(world.get<platform::Network>().http);
    world.setNow(_clock());
    _frames = world.input.connect([this, &world] { _clock.set(world.now()); });

    BuildEnvironment& environment = _run->settings.buildEnvironment;
    environment.serverConfiguration.securityKey = server.securityKey();
    environment.serverConfiguration.requestURL = server.requestUrl();
    environment.serverConfiguration.newApiRequestURL = server.newApiRequestUrl();
    if (options.configure) options.configure(environment);
    _run->start();
    app().clientController.initializeLocalData();
}

void OnlineGame::settle() {
    for (int sent = -1; sent != line.requestsSoFar();) {
        sent = line.requestsSoFar();
        _run->step();
    }
}

void OnlineGame::skip(seconds time) {
    _run->skip(time);
    _clock.set(_run->world().now());
}

std::string OnlineGame::connectAsFacebook() {
    const Report report;
    commands().connectAsFacebook({}, report.onComplete(), report.onFail());
    for (int frame = 0; frame < 300 && report.text().empty(); ++frame) {
        _run->step();
        if (platform::findActive(_run->world(), "LoginSheet").empty()) continue;
        const std::string fault = _run->program().play("tap Sheet/Panel/Continue \n wait for no LoginSheet");
        if (!fault.empty()) throw std::runtime_error(fault);
    }
    settle();
    return report.text();
}

void OnlineGame::logIn() {
    require(run(&CommandInvoker::loadApp), "the start");
    require(connectAsGuest(), "the login");
    line.takeRequests();
}

void OnlineGame::winUpTo(int lastLevel) {
    for (int level = player().lastUnlockedLevel; level <= lastLevel; ++level) {
        require(run(&CommandInvoker::startLevelCommand, level, std::vector<int>()), "a level's start");
        if (app().tutorialModel.isTutorialLevel(level)) app().playerController.setTutorialCompleted(level);
        require(run(&CommandInvoker::completeLevel, level, 500, 1, 2), "a win");
    }
    app().playerController.isTutorialCompleted(TutorialCategoryType::Hard);
    line.takeRequests();
}

protocol::UserData OnlineGame::serverState() {
    const std::string reply = logInElsewhere(server.requestUrl(), server.securityKey(), player().userId);
    return platform::fromJson<protocol::LoginResponse>(reply).gamestate.value();
}

}  // namespace app
