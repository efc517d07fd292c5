#pragma once

#include "ui/base/MediatorBase.h"
#include "ui/level/TutorialPopup.h"

namespace ui {

// Only the sounds: what the dialog says and when it closes is up to `TutorialGameController`.
class TutorialPopupMediator : public PopupViewMediator<TutorialPopup> {
public:
    TutorialPopupMediator(const UIContext& context, TutorialPopup& view) : PopupViewMediator(context, view) {
        onClick(view.nextButtonClicked, app::AppSounds::CommonClick, [] {});
    }
    void onBackButton() override {}
};

}  // namespace ui
