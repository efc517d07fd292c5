#include "tools/desks/level/LevelDesk.h"

#include <utility>

#include "platform/scene/Fields.h"
#include "ui/parts/Placed.h"

namespace tools {

using engine::Target;
using platform::Routine;

BOOST_DESCRIBE_STRUCT(LevelDesk, (), (mediator))
const platform::Type& typeOf(const LevelDesk*) { return platform::record<LevelDesk>("LevelDesk"); }

void registerGameTestComponents(platform::Scenes& scenes) {
    scenes.registerComponents<GameTestView, GameTestController, GameTestMediator, LevelDesk, ui::Placed>();
}

void LevelDesk::started() {
    level::EventSignalScope& events = mediator->controller->gameController->gameEventScope();
    events.gameInitializedSignal.connect(*this, [this] {
        fitField();
        mediator->startGameClick();
    });
    events.gameStartedSignal.connect(*this, [this](const Target&, bool) { _isWon = false; });
    events.gameTargetCompletedSignal.connect(*this, [this](const Target&, engine::LevelState) {
        if (!std::exchange(_isWon, true)) start(acknowledgeVictory());
    });
    mediator->initializeGameClick();
    start(keepFieldInPlace());
}

Routine LevelDesk::keepFieldInPlace() {
    for (;;) {
        const platform::Vec2 screen = world().screen;
        co_await platform::until([&] { return world().screen != screen; });
        co_await platform::frame();  // the panel takes its new place first
        fitField();
    }
}

Routine LevelDesk::acknowledgeVictory() {
    co_await platform::seconds(1);
    mediator->controller->gameController->gameProxy().checkGameTargetState();
}

void LevelDesk::fitField() {
    const GameTestView& view = *mediator->view;
    mediator->controller->fit(ui::isWide(world()) ? *view.rectPanel1 : *view.rectPanel2);
}

}  // namespace tools
