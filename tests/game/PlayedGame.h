#pragma once

#include <gmock/gmock.h>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/Game.h"
#include "platform/net/Http.h"
#include "tests/support/Line.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/base/MediatorBase.h"

// The whole game without a window, in English, against its own server and on a data folder of its own.
class PlayedGame : public testing::Test {
protected:
    // Starts the game, or starts it again on the same folder, and lets it run up to its start window. The server asks
    // for no consent unless the test has cleared `options`.
    void begin(std::vector<std::string> moreOptions = {});
    // A player who has won the levels before that one, with their tutorials. The game stands at the start window's
    // buttons, in the environment Development.
    void beginAsPlayer(int unlockedLevel, int coins = 150, int lives = 5, std::vector<std::string> moreOptions = {});
    // From the start window's buttons into the lobby, which has no popup due: no reward, offer or daily bonus.
    void enterQuietLobby();
    [[nodiscard]] platform::Connection keepLobbyQuiet();  // the same for every visit while it lasts
    void end();

    // Plays a script (platform/program/InputScript.h). One that fails ends the test, with what was on the screen.
    void play(std::string script);
    void shot(const std::string& file) { play("shot \"" + file + '"'); }

    // The next request whose address or form holds this text meets a mishap.
    void befall(std::string request, platform::HttpMishap mishap) {
        line.befall(std::move(request), std::move(mishap));
    }
    void refuse(std::string request, int errorCode);    // 105 is maintenance
    int countRequests(std::string_view request) const;  // so far, over all starts

    std::vector<std::string> analyticsEvents() const;  // their names, in their order

    platform::World& world() { return program->world(); }
    const ui::UIContext& context() { return *world().get<game::Game>().context(); }
    app::AppContextInject& app() { return context().app; }
    ui::UIController& ui() { return context().uiController; }

    std::vector<std::string> options{"--no-consent"};
    TemporaryFolder folder;
    Line line;
    std::unique_ptr<platform::Program> program;
};
