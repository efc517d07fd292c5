#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "app/commands/CommandInvoker.h"
#include "server/host/GameServer.h"
#include "tests/app/support/HeadlessApp.h"
#include "tests/support/Line.h"
#include "tests/support/TemporaryFolder.h"

namespace app {

// What a command has told its caller so far: "complete", "fail 110", nothing, or by a fault several of them.
class Report {
public:
    auto onComplete() const {
        return [text = _text](const auto&...) { *text += "complete"; };
    }
    CommandInvoker::OnFail onFail() const;
    const std::string& text() const { return *_text; }

private:
    std::shared_ptr<std::string> _text = std::make_shared<std::string>();
};

// The game without screens, our own server with cheats allowed, and the line between them.
//
//     OnlineGame game;
//     game.logIn();
//     game.line.cut("level/record", Line::Cut::Reply);
//     EXPECT_EQ(game.run(&CommandInvoker::completeLevel, 1, 870, 3, 4), "complete");
class OnlineGame {
public:
    struct Options {
        bool asksConsent = false;
        std::function<void(BuildEnvironment&)> configure = {};  // the game's, at every start
    };

    OnlineGame() : OnlineGame(Options()) {}
    explicit OnlineGame(Options given);  // it has its local data, and has sent nothing

    // Ends the run at once, whatever is under way, and begins another on the same folder.
    void restart();

    HeadlessApp& headless() { return *_run; }
    AppContext& context() { return _run->context(); }
    AppContextInject& app() { return _run->app(); }
    Player& player() { return app().player(); }
    CommandInvoker& commands() { return context().commandInvoker(); }

    void settle();                         // steps until no request is under way
    void skip(std::chrono::seconds time);  // for game and server
    void goOnline() { app().connectionService.checkConnection(); }

    // Starts a command that takes two actions, and gives its report when all has settled.
    template <class Operation, class... Arguments>
    std::string run(Operation operation, Arguments&&... arguments) {
        const Report report;
        (commands().*operation)(std::forward<Arguments>(arguments)..., report.onComplete(), report.onFail());
        settle();
        return report.text();
    }
    std::string connectAsGuest() { return run(&CommandInvoker::connectAsGuest, nullptr); }
    std::string connectAsFacebook();  // agrees when the social network asks

    // These throw when a command fails, and forget the requests that they have made.
    void logIn();                 // the start, and a guest's login
    void winUpTo(int lastLevel);  // from the unlocked level on, each with its tutorial

    // The game state that a login would get now.
    protocol::UserData serverState();

private:
    server::SharedClock _clock;

public:
    Options options;
    const TemporaryFolder folder;
    server::GameServer server;
    Line line;

private:
    std::optional<HeadlessApp> _run;
    platform::Connection _frames;
};

}  // namespace app
