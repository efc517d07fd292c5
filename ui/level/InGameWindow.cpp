#include "ui/level/InGameWindow.h"

#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(InGameWindow, (framework::UIWindowView),
                      (cameraWindow, canvas, gameFieldRectTransform, backgroundHeaderImage, backgroundFooterImage,
                       settingsPanel, powerupPanel, progressPanel, goalPanel, goalCanvas, characterController,
                       emoTextComponent, tutorialMasker))
const platform::Type& typeOf(const InGameWindow*) { return platform::record<InGameWindow>("InGameWindow"); }

void InGameWindow::showMasker(bool active) {
    constexpr float fadeSeconds = 0.2f;  // also from one step's lit cells to the next one's
    if (active || tutorialMasker->object().isActive()) world().get<platform::Graphics>().dissolve(fadeSeconds);
    tutorialMasker->object().setActive(active);
    canvas->takesTouches = !active;
}

void InGameWindow::setHUDButtonsEnabled(bool flag) {
    settingsPanel->setCloseButtonInteractale(flag);
    powerupPanel->setPanelClickable(flag);
}

void InGameWindow::setBackgroundSprite(const platform::Picture* headerSprite, const platform::Picture* footerSprite) {
    backgroundHeaderImage->picture = headerSprite;
    backgroundFooterImage->picture = footerSprite;
}

}  // namespace ui
