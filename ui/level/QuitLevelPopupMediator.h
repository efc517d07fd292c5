#pragma once

#include "ui/base/MediatorBase.h"
#include "ui/level/QuitLevelPopup.h"

namespace ui {

// Before the first move a level is left for free, straight to the map. After it, leaving costs the life that the level
// holds, and leads to the popup of a lost level. Once the player has quit, the popup takes no more input.
class QuitLevelPopupMediator : public PopupViewMediator<QuitLevelPopup> {
public:
    QuitLevelPopupMediator(const UIContext& context, QuitLevelPopup& view);
    void onBackButton() override { playOn(); }

private:
    void onShowing() override;
    void onShowed() override;

    void playOn();
    void quit();
    void leaveForFree();
    platform::Routine recordLeaving();
    platform::Routine leave();

    bool costsLife() const;

    bool _hasQuit = false;
};

}  // namespace ui
