#include "ui/level/InGameWindow.h"

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(InGameWindow, (framework::UIWindowView),
                      (cameraWindow, canvas, gameFieldRectTransform, backgroundHeaderImage, backgroundFooterImage,
                       settingsPanel, powerupPanel, progressPanel, goalPanel, goalCanvas, characterController,
                       emoTextComponent, tutorialMasker))
const platform::Type& typeOf(const InGameWindow*) { return platform::record<InGameWindow>("InGameWindow"); }

void InGameWindow::showMasker(bool active) {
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
