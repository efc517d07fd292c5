#include "ui/level/TutorialUIController.h"

#include "app/core/AppContextInject.h"
#include "level/setup/GameController.h"
#include "ui/base/UIController.h"
#include "ui/level/InGameWindow.h"

namespace ui {

void TutorialUIController::start() {
    _context.app.tutorialModel.isUITutorialEnabled = true;
    popup().setArrowActive(false);
    popup().setDialogActive(false);
    auto& window = as<InGameWindow>(_context.uiController.views.inGameWindow);
    window.characterController->object().setActive(true);
    window.showMasker(false);
}

void TutorialUIController::end() {
    hideArrow();
    if (!_context.app.tutorialModel.isGameTutorialStarted) return;
    _context.uiController.showTutorialPopup();
    as<InGameWindow>(_context.uiController.views.inGameWindow).showMasker(true);
    _context.gameController.gameProxy().changeTutorialStep();
}

void TutorialUIController::showArrow(float delay, ArrowPositioningType positioningType, platform::Element& target,
                                     float spacing) {
    _context.app.tutorialModel.isUITutorialEnabled = true;
    popup().arrowControl->delayedPositioningArrow({.seconds = delay}, positioningType,
                                                  ArrowControl::Beside{target, spacing});
}

void TutorialUIController::hideArrow() {
    _context.app.tutorialModel.isUITutorialEnabled = false;
    popup().setArrowActive(false);
}

TutorialPopup& TutorialUIController::popup() const {
    return as<TutorialPopup>(_context.uiController.views.tutorialPopup);
}

}  // namespace ui
