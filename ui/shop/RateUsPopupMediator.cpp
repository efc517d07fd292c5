#include "ui/shop/RateUsPopupMediator.h"

#include "app/services/AnalyticsService.h"

namespace ui {

using app::RateUsChoice;

RateUsPopupMediator::RateUsPopupMediator(const UIContext& context, RateUsPopup& view)
    : PopupViewMediator(context, view) {
    onClick(view.rateUsButtonClicked, app::AppSounds::CommonClick, [this] { setRateUs(RateUsChoice::Accept); });
    onClick(view.neverButtonClicked, app::AppSounds::CommonClick, [this] { setRateUs(RateUsChoice::Reject); });
    onClick(view.closeButtonClicked, app::AppSounds::CloseClick, [this] { setRateUs(RateUsChoice::Later); });
    // Connected before the lobby's listener, whose notice would bring the question back.
    app.serverOnMaintenanceSignal.connect(*this, [this](bool isOnMaintenance) {
        if (isOnMaintenance && isShown()) postpone();
    });
}

void RateUsPopupMediator::onShowed() { analyticsService.sendRateUsPopupShow(); }

void RateUsPopupMediator::setRateUs(RateUsChoice choice) {
    if (!app.connectionModel.isConnected) return uiController.showNoInternetConnectionPopup();
    const auto onCompleted = [this, choice] {
        if (choice == RateUsChoice::Accept) app.clientController.redirectToAppStore();
        endPrompt();
    };
    const auto onFail = [this](app::AppErrorStatus) {
        postpone();
        uiController.showGeneralErrorPopup();
    };
    commandInvoker.setRateUs(choice, tied(onCompleted), tied(onFail));
}

void RateUsPopupMediator::postpone() {
    app.playerModel.setRateUs(RateUsChoice::Later);
    app.playerModel.setPreviousRateusShowingDate();
    endPrompt();
}

void RateUsPopupMediator::endPrompt() {
    app.rateUsModel.isRateUsRequired = false;
    close();
}

}  // namespace ui
