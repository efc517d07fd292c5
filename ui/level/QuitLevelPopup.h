/*
 * Declares the view that asks before a level is left; it holds the kind of question and reports
 * three clicks, but decides nothing itself.
 */
#pragma once

#include <cstdint>

#include "framework/view/UIPopupView.h"
#include "platform/ui/Label.h"

namespace ui {

enum class QuitLevelPopupType : std::int32_t { None, LoseLife, DontLoseLife };

// Asks whether to leave a level, and tells what that costs.
class QuitLevelPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Label> lostLifesCount;
    platform::Handle<platform::Object> loseLifeMessagePanel, dontLoseLifeMessagePanel;
    platform::Event<> playOnButtonClicked, faderButtonClicked, quitLevelButtonClicked;

    void setup(QuitLevelPopupType type);
    QuitLevelPopupType quitLevelPopupType() const { return _quitLevelPopupType; }
    void setLostLifesCount(int count);

private:
    // Stays as set after the question is answered; QuitLevelPopupMediator picks the way out by it.
    QuitLevelPopupType _quitLevelPopupType = QuitLevelPopupType::None;
};
const platform::Type& typeOf(const QuitLevelPopup*);

}  // namespace ui
