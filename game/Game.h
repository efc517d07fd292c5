#pragma once

#include <optional>
#include <string>

#include "app/models/AppSettings.h"
#include "app/services/OutsideServices.h"
#include "game/DataFolder.h"
#include "platform/program/Program.h"
#include "server/host/GameServer.h"
#include "ui/setup/GameScreens.h"

namespace game {

// Puts together what stands apart: the application, its screens, the stand-ins and the game's own server. A component
// of the root, so that all of it outlives the scenes. `main`, the tests, the soak and the bench start the game by it.
class Game : public platform::Component {
public:
    static platform::ProgramSettings settings();  // with the game's own options

    // Opens the preloader. Throws what names the option or the file that can't be used.
    static Game& open(platform::Program& program);

    explicit Game(platform::Program& program);

    const ui::UIContext* context() const { return _screens.context(); }  // absent until the application has started

protected:
    void update() override { _clock.set(world().now()); }

private:
    void startOwnServer(platform::Program& program);

    DataFolder _folder;
    app::BuildEnvironment _environment;
    server::SharedClock _clock;
    std::optional<server::GameServer> _server;  // absent with --server
    app::OutsideServices _outside;
    ui::GameScreens _screens;
};

}  // namespace game
