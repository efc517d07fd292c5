#pragma once

#include "ui/base/MediatorBase.h"
#include "ui/shell/GDPRPopup.h"

namespace ui {

// Sends the consent with the age on the wheels. There is no other way out of the popup.
class GDPRPopupMediator : public PopupViewMediator<GDPRPopup> {
public:
    GDPRPopupMediator(const UIContext& context, GDPRPopup& view);
    void onBackButton() override {}

private:
    void onShowing() override;
    void onShowed() override;
    void onHiding() override { uiController.setShopReachable(true); }

    void accept();
    void onGdprAccepted();
    void onGdprAcceptFail(app::AppErrorStatus status);

    bool _commandInProgress = false;
};

// Takes the consent back, and then asks for it anew.
class WithdrawGdprConfirmMediator : public PopupViewMediator<WithdrawGdprConfirmPopup> {
public:
    WithdrawGdprConfirmMediator(const UIContext& context, WithdrawGdprConfirmPopup& view);

private:
    void withdraw();
    void onWithdrawGdprSuccess();
};

}  // namespace ui
