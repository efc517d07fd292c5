#include "ui/shell/GDPRPopupMediator.h"

#include "platform/scene/Log.h"

namespace ui {

namespace {

constexpr int spinnerCellSize = 80;
constexpr int defaultDigitIndex = 9;

}  // namespace

GDPRPopupMediator::GDPRPopupMediator(const UIContext& context, GDPRPopup& view) : PopupViewMediator(context, view) {
    onClick(view.okButtonClicked, {}, [this] { accept(); });
    onClick(view.privacyPolicyButtonClicked, app::AppSounds::CloseClick, [this] {
        app.clientController.openPage("privacy policy", app.environment().clientConfiguration.privacyPolicyURL);
    });
    // A request that meets maintenance never answers, and its notice doesn't come up over a blocker.
    app.serverOnMaintenanceSignal.connect(*this, [this](bool isOnMaintenance) {
        if (isOnMaintenance) _commandInProgress = false;
    });
}

void GDPRPopupMediator::onShowing() {
    _commandInProgress = false;
    view.initSpinners({0, 1, 2, 3, 4, 5, 6, 7, 8, 9}, spinnerCellSize);
}

void GDPRPopupMediator::onShowed() {
    uiController.setShopReachable(false);
    view.jumpToNumbers(defaultDigitIndex, defaultDigitIndex);
}

void GDPRPopupMediator::accept() {
    using namespace app::AppTexts;
    if (_commandInProgress) return;
    app.soundController.playClickSfx();
    if (view.age() == 0)
        return uiController.showMessage(InformationPopup_GdprPopup_Title, InformationPopup_GdprPopup_Description,
                                        InformationPopup_GdprPopup_Button);
    _commandInProgress = true;
    commandInvoker.acceptGdpr(view.age(), app.constantsData.gdprAccept, tied([this] { onGdprAccepted(); }),
                              tied([this](app::AppErrorStatus status) { onGdprAcceptFail(status); }));
}

void GDPRPopupMediator::onGdprAccepted() {
    log("GDPRPopupMediator.OnGdprAccepted");
    _commandInProgress = false;
    close();
    app.gdprAcceptedSignal.dispatch();
}

void GDPRPopupMediator::onGdprAcceptFail(app::AppErrorStatus status) {
    log("GDPRPopupMediator.OnGdprAcceptFail");
    _commandInProgress = false;
    uiController.showErrorPopup(status);
}

WithdrawGdprConfirmMediator::WithdrawGdprConfirmMediator(const UIContext& context, WithdrawGdprConfirmPopup& view)
    : PopupViewMediator(context, view) {
    closeOnClick(view.cancelButtonClicked);
    onClick(view.okButtonClicked, app::AppSounds::CommonClick, [this] { withdraw(); });
}

void WithdrawGdprConfirmMediator::withdraw() {
    uiController.showLoadingPopup();
    commandInvoker.withdrawGdpr(afterLoading([this] { onWithdrawGdprSuccess(); }), errorAfterLoading());
}

void WithdrawGdprConfirmMediator::onWithdrawGdprSuccess() {
    platform::log(platform::LogLevel::Log, "WithdrawGdprConfirmMediator.OnWithdrawGdprSuccess");
    close();
    uiController.showGDPRPopup();
}

}  // namespace ui
