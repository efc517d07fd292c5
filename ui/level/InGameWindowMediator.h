#pragma once

#include <optional>

#include "ui/base/MediatorBase.h"
#include "ui/level/InGameReactions.h"
#include "ui/level/InGameWindow.h"
#include "ui/level/TutorialGameController.h"
#include "ui/level/TutorialUIController.h"

namespace level {
class GameProxy;
}

namespace ui {

// The application's half of a level: it starts the play, keeps the window in step with it, and takes its end to the
// server and on to the popup that follows. Power-ups have a mediator of their own, `InGamePowerupsMediator`.
class InGameWindowMediator : public ViewMediator<InGameWindow> {
public:
    InGameWindowMediator(const UIContext& context, InGameWindow& view, TutorialGameController& gameTutorial,
                         TutorialUIController& uiTutorial);

    void onBackButton() override;

protected:
    void onShowing() override;
    void onShowed() override;
    void onHiding() override;
    void onHided() override;

private:
    enum class Phase {
        Playing,
        Ending,         // the goal is reached or missed, and the field plays itself out
        ResultPending,  // the field is at rest; the result waits for a network
        Over,           // handled, given up or broken: what the field still tells counts for nothing
    };
    struct Play {
        Phase phase = Phase::Playing;
        engine::LevelState targetState = engine::LevelState::NO_STATE;  // of the last word about the goal
        bool firstNotTutorialTurnStarted = false;
        bool firstNotTutorialTurnCompleted = false;
    };
    struct Reactions {
        Reactions(level::EventSignalScope& events, app::SoundController& sounds, InGameWindow& window);

        InGameCharacterMediator character;
        InGameSoundMediator sound;
        InGameEmoTextMediator emoText;
    };

    void setupPlace();
    void setupPanels();
    void listenToProgress();
    void listenToCourse();
    void listenToApplication();
    platform::Routine run();
    void fitField(platform::Vec2 canvasSize);

    void onGameStarted(bool isContinue);
    void onTurnStarted();
    void onTurnEnded(bool isTutorialMode);
    void placeBoosters();
    void showElementProgress(const engine::GElement& element, const engine::TrSetting& progress);
    void showLeft(GoalElementType type, platform::Vec2 from, int left);

    bool takeTargetState(engine::LevelState state);
    void onTargetCompleted(engine::LevelState state);
    void announceWin();
    platform::Routine celebrate();
    void onGameFinished();
    platform::Routine awaitNetwork();
    void handleResult();
    platform::Routine win(int remainingMoves);
    platform::Routine runOutOfMoves(int remainingMoves);
    platform::Routine getStuck(int remainingMoves);
    platform::Routine giveUp();
    platform::Routine showResult();
    platform::Routine roomForResult();
    platform::Routine leaveBrokenLevel();

    void askToQuit();
    int levelNumber() const { return app.inGameModel.levelNumber; }
    level::GameProxy& game() const;

    TutorialGameController& _gameTutorial;
    TutorialUIController& _uiTutorial;
    Play _play;
    std::optional<Reactions> _reactions;
    platform::Handle<platform::Object> _fireworksVFX;
};

}  // namespace ui
