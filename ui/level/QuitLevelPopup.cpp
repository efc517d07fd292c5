/*
 * Shows one of two messages, depending on whether leaving the level costs a life, and keeps that
 * choice for its mediator to read later.
 */
#include "ui/level/QuitLevelPopup.h"

#include <string>

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(QuitLevelPopup, (framework::UIPopupView),
                      (lostLifesCount, loseLifeMessagePanel, dontLoseLifeMessagePanel, playOnButtonClicked,
                       faderButtonClicked, quitLevelButtonClicked))
const platform::Type& typeOf(const QuitLevelPopup*) { return platform::record<QuitLevelPopup>("QuitLevelPopup"); }

void QuitLevelPopup::setup(QuitLevelPopupType type) {
    _quitLevelPopupType = type;
    loseLifeMessagePanel->setActive(type == QuitLevelPopupType::LoseLife);
    dontLoseLifeMessagePanel->setActive(type == QuitLevelPopupType::DontLoseLife);
}

// Zero or less leaves the label empty instead of showing a 0.
void QuitLevelPopup::setLostLifesCount(int count) { lostLifesCount->text = count > 0 ? std::to_string(count) : ""; }

}  // namespace ui
