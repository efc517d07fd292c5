#pragma once

#include <memory>
#include <vector>

#include "level/setup/GameController.h"
#include "tools/leveltool/desk/CellPictures.h"
#include "tools/leveltool/desk/Form.h"

namespace tools {

// A play of the edited level in the level module, with its goals and buttons. The engine works on a thread of its own,
// so all that is shown comes from the module's models and events.
class TestPlay : public platform::Tracked {
public:
    TestPlay(level::GameController& game, Form& window, const CellPictures& pictures);

    void load(std::shared_ptr<engine::CoreConfigurator> configurator);  // ends the play before
    Outcome restartTest();
    Outcome endTest();
    Outcome activatePowerUp(engine::TypePower power);
    Outcome approveInput();
    Outcome cancelInput();

    bool isShown() const { return _isShown; }
    void update();  // every frame

private:
    void listen();
    void bindGoals(const CellPictures& pictures);
    void bindButtons();
    void started(const engine::Target& target);
    void tell(Outcome outcome);
    void fitField();
    std::vector<engine::TrSetting> goals() const;  // those that have a view, as they stand now

    level::GameProxy& play() const { return _game.gameProxy(); }
    const level::ModelScope& models() const { return play().context().models; }
    bool isBoardStill() const { return models().gameState.turnLoop == level::TurnLoopType::AwaitingPlayer; }

    level::GameController& _game;
    Form& _form;
    const platform::Element& _stage;  // where the field is to be seen
    platform::Object& _mask;          // darkens it around the cells of a tutorial's step
    engine::Target _target;           // as the play began, with its colours of this time
    engine::LevelState _state = engine::LevelState::NO_STATE;
    bool _isShown = false;
    bool _isInitialized = false;
    bool _isStale = false;  // the panel
};

}  // namespace tools
