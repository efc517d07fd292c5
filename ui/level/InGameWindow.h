#pragma once

#include <cstdint>

#include "framework/view/UIScreenView.h"
#include "platform/render/Camera.h"
#include "ui/base/SettingsPanel.h"
#include "ui/character/TilmoGameCharacterController.h"
#include "ui/level/EmoText.h"
#include "ui/level/GoalPanel.h"
#include "ui/level/PowerupPanel.h"
#include "ui/level/ProgressPanel.h"

namespace ui {

// What the tutorial's mask leaves lit: the whole board, the cells of a step, or nothing. The numbers are the
// references of those shapes' materials.
enum class MaskerType : std::int32_t { GameField = 1, Highlight, Default };

// All that surrounds the field: the place behind it, goals, score, power-ups, Tilmo and the words of praise. The field
// itself has a camera of its own, which draws between the window's two.
class InGameWindow : public framework::UIWindowView {
public:
    platform::Handle<platform::Camera> cameraWindow;  // trails fly in its world
    platform::Handle<platform::Canvas> canvas;
    platform::Handle<platform::Element> gameFieldRectTransform;  // a square that is kept free for the field
    platform::Handle<platform::Image> backgroundHeaderImage, backgroundFooterImage;
    platform::Handle<SettingsPanel> settingsPanel;
    platform::Handle<PowerupPanel> powerupPanel;
    platform::Handle<ProgressPanel> progressPanel;
    platform::Handle<GoalPanel> goalPanel;
    platform::Handle<platform::Canvas> goalCanvas;
    platform::Handle<TilmoGameCharacterController> characterController;
    platform::Handle<EmoTextComponent_t> emoTextComponent;
    platform::Handle<platform::Image> tutorialMasker;

    // What the popups over the window tell it.
    platform::Event<> restartClicked;  // the level has just been started anew
    platform::Event<> playAbandoned;   // the player has quit: however this play ends now, it counts for nothing
    void onRestartClicked() { restartClicked.raise(); }

    void setMaskerType(MaskerType maskerType) { tutorialMasker->ownMaterial().reference = float(maskerType); }
    void showMasker(bool active);  // meanwhile only the power-ups take touches

    void highlightGoal(bool active) { goalCanvas->sorts = active; }  // lifts it above the mask
    void highligthPowerupItem(PowerUpType type) { powerupPanel->highligthPowerupItem(type); }
    void setEnableRaycastForPowerups(bool isEnable) { powerupPanel->setEnableRaycast(isEnable); }
    void setPowerupItemEnableRaycast(PowerUpType type, bool isEnable) {
        powerupPanel->setPowerupItemEnableRaycast(type, isEnable);
    }
    void setHUDButtonsEnabled(bool flag);  // the way out and the power-ups

    void setupSettingsPanel(SettingsPanelType type) { settingsPanel->setup(type); }
    void showSettingsPanel() { settingsPanel->showSettingsPanel(); }
    void hideSettingsPanel() { settingsPanel->hideSettingsPanel(); }

    void setBackgroundSprite(const platform::Picture* headerSprite, const platform::Picture* footerSprite);
    void clearBackgroundSprite() { setBackgroundSprite(nullptr, nullptr); }
};
const platform::Type& typeOf(const InGameWindow*);

}  // namespace ui
