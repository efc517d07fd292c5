#pragma once

#include <gtest/gtest.h>

#include "../../engine/core/Game.h"
#include "level/flow/GameProxy.h"
#include "tools/soak/level/HeadlessPresentation.h"

namespace level {

// A board on which one swap makes a match.
inline constexpr const char* oneMove =
    ". . . . . .\n"
    ". B B . . .\n"
    ". . . B . .\n"
    ". . . . . .\n";

// A drawn level that is played by touches, and a listener that came after the module's own.
class PlayedLevel : public testing::Test {
protected:
    // Frames of 1/64 of a second, which add up exactly.
    static constexpr float frameTime = 1.0f / 64;

    PlayedLevel() {
        context.taskConfigs = TaskConfigs::allUseThread(false);
        EventSignalScope& events = context.events;
        hear(events.gameInitializedSignal, "initialized");
        hear(events.gameStartedSignal, "started");
        hear(events.gameFinishedSignal, "finished");
        hear(events.gameControlChangedSignal, "control");
        hear(events.gameTargetCompletedSignal, "completed");
        hear(events.gameTargetFailedSignal, "failed");
        hear(events.powerUpActivationSuccessSignal, "activation");
        hear(events.powerUpDeactivationSuccessSignal, "deactivation");
        hear(events.inputSelectionResetSuccessSignal, "selection reset");
        hear(events.inputApprovingAwaitingSignal, "approving awaited");
        hear(events.inputHandlingStartedSignal, "input started");
        hear(events.inputHandlingSuccessSignal, "input handled");
        hear(events.playerMovesCountChangedSignal, "moves");
        hear(events.playerTurnStartedSignal, "turn started");
        hear(events.playerTurnEndedSignal, "turn ended");
    }

    void initialize(std::string_view board, std::string_view rules = "moves 20\ngoal score 100000\nrepaint no\n") {
        auto drawn = std::make_shared<engine::Game>(board, rules);
        payload.coreSettings.coreConfigurator = {drawn, &drawn->configurator};
        payload.fieldSettings.stage = presentation.stage();
        game.initialize(payload);
    }
    // Up to the player's first turn.
    void load(std::string_view board, std::string_view rules = "moves 20\ngoal score 100000\nrepaint no\n") {
        initialize(board, rules);
        game.start(0);
        tickToTurn();
    }

    void tick(int frames = 1) {
        for (; frames > 0; --frames) {
            if (context.core.isPhaseOutstanding()) context.core.loop();  // has it done before the frame
            game.tick(double(++frame) * frameTime, frameTime);
        }
    }
    void tickToTurn() {
        for (int i = 0; i < 5000 && !context.models.gameState.isPlayersMove(); ++i) tick();
        ASSERT_TRUE(context.models.gameState.isPlayersMove()) << "the player's turn never comes";
        heard.clear();
    }
    void tap(engine::PVector2 cell) {
        game.input.touchStart(game.position(cell));
        game.input.touchUp(game.position(cell));
    }
    void swap(engine::PVector2 a, engine::PVector2 b) {
        tap(a);
        tap(b);
    }

    template <class... Args>
    void hear(Signal<Args...>& signal, const char* name) {
        connections.push_back(signal.connect([this, name](Args... args) {
            std::ostringstream text;
            text << name;
            (..., (text << sayValue(args)));
            heard.push_back(text.str());
        }));
    }

    tools::HeadlessPresentation presentation;
    GameProxy game{presentation, platform::Rng(1)};
    GameContext& context = game.context();
    InitializeGameVO payload;
    std::vector<std::string> heard;
    std::vector<platform::Connection> connections;
    int frame = 0;

private:
    // Numbers, enumerations and flags are said, records are not.
    template <class T>
    static std::string sayValue(const T& value) {
        if constexpr (std::is_same_v<T, bool>)
            return value ? " yes" : " no";
        else if constexpr (std::is_enum_v<T> || std::is_arithmetic_v<T>)
            return " " + std::to_string(int(value));
        else
            return "";
    }
};

using Heard = std::vector<std::string>;

}  // namespace level
