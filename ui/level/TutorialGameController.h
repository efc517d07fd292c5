#pragma once

#include <optional>

#include "app/models/AppTypes.h"
#include "engine/core/SGTutorial.h"
#include "platform/scene/Lifetime.h"
#include "platform/scene/Routine.h"
#include "ui/base/UIContext.h"

namespace ui {

class InGameWindow;
class TutorialPopup;

// Turns the steps of a level's tutorial into what the player sees (Tilmo's words, the mask, the arrow), moves on when
// he has done what a step asks, and records the end. `GameScreens` owns it; it works while the level's window shows.
class TutorialGameController : private UIContext {
public:
    explicit TutorialGameController(const UIContext& context) : UIContext(context) {}

    // Before the window listens to the level: at a power-up's switch-off the lent units have to become permanent
    // first, since the window then shows the permanent amount.
    void setup();
    void clear();

private:
    void onPlayerTurnStarted(int turnNumber);
    void onTutorialStarted();
    void onStepStarted(const engine::SGTutorial& step);
    void onStepEnded(const engine::SGTutorial& step);
    void onTutorialEnded();
    void onPowerUpActivated(engine::TypePower typePower);

    void lendPowerUps(app::PowerUpType type);
    void showDialog(const engine::SGTutorial& step);
    void handleTutorialStepStart(const engine::SGTutorial& step, app::PowerUpType activePowerupType);
    platform::Routine keepPopupOpen();

    void changeTutorialStep();
    void setCharacterVisible(bool isVisible);
    void uncoverField();
    void putAway();
    InGameWindow& window() const;
    TutorialPopup& popup() const;

    std::optional<platform::Lifetime> _level;  // from `setup` to `clear`
    int _levelNumber = 0;
    platform::Handle<platform::Running> _keeping;
};

}  // namespace ui
