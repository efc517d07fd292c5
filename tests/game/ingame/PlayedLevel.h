#pragma once

#include "level/setup/GameController.h"
#include "platform/net/Network.h"
#include "platform/program/Sight.h"
#include "tests/game/PlayedGame.h"
#include "ui/level/InGameWindow.h"
#include "ui/parts/Thousands.h"

// The game inside a level, reached without the map.
class PlayedLevel : public PlayedGame {
protected:
    static constexpr int maintenance = 105;  // the server's error

    // As a player who has come this far. Like the next two, it ends at his first turn.
    void enter(int level) {
        beginAsPlayer(level);
        load(level);
    }
    void load(int level) {
        open(level);
        play("play 0");
    }
    void restart() {
        ui().hideCurrentPopups();
        context().commandInvoker.startLevelCommand(app().inGameModel.levelNumber, {});
        play("wait 20");
        game().start(0);
        window().onRestartClicked();
        play("play 0");
    }

    // From the start window's buttons, up to the level's window.
    void open(int level) {
        app().tutorialModel.isNeedTutorial = true;  // as those buttons leave it
        app().inGameModel.levelNumber = level;
        context().commandInvoker.startLevelCommand(level, {});
        app().stateManager.activate(app::StateType::LoadingInGame);
        play("wait for InGameWindow");
    }

    void leaveMoves(int moves) {
        game().context().core.loop().addExtraValue(moves - game().target().limitation.currentValue);
    }
    void givePowerUps(int amount) {
        std::vector<app::PowerUp> powerUps;
        for (app::PowerUpType type : app::powerUpTypes)
            powerUps.push_back({.Status = app::PowerUpStatus::Available, .Type = type, .Amount = amount});
        context().commandInvoker.cheatSetPowerups(powerUps);
        play("wait 5");
    }

    level::GameProxy& game() { return context().gameController.gameProxy(); }
    level::EventSignalScope& events() { return game().events(); }
    ui::InGameWindow& window() { return ui::as<ui::InGameWindow>(ui().views.inGameWindow); }
    int lives() { return app().player().lifes; }
};
