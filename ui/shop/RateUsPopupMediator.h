#pragma once

#include "ui/base/MediatorBase.h"
#include "ui/shop/RateUsPopup.h"

namespace ui {

// Sends the player's answer. Whatever the server says to it ends the question.
class RateUsPopupMediator : public PopupViewMediator<RateUsPopup> {
public:
    RateUsPopupMediator(const UIContext& context, RateUsPopup& view);
    void onBackButton() override { setRateUs(app::RateUsChoice::Later); }

private:
    void onShowed() override;

    void setRateUs(app::RateUsChoice choice);
    void postpone();
    void endPrompt();
};

}  // namespace ui
