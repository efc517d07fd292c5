#include "ui/shell/SystemPopupMediators.h"

#include <string>

namespace ui {

using app::AppSounds::CloseClick;
using app::AppSounds::CommonClick;

ForceToUpdatePopupMediator::ForceToUpdatePopupMediator(const UIContext& context, ForceToUpdatePopup& view)
    : PopupViewMediator(context, view) {
    onClick(view.updateButtonClicked, CommonClick, [this] { app.clientController.redirectToAppStore(); });
}

InformationPopupMediator::InformationPopupMediator(const UIContext& context, InformationPopup& view)
    : PopupViewMediator(context, view) {
    onClick(view.okayButtonClicked, CloseClick, [this, &view] {
        // A copy: the action may set the popup up anew.
        if (auto action = view.okayAction())
            action();
        else
            close();
    });
}

void LoadingPopupMediator::subscribe() {
    whileShown(app.loadingStatusChangedSignal, [this] {
        const app::LoadingStatusType status = app.loadingStatusModel.currentLoadingStatus();
        log("LoadingPopup.SetLoadingStatus - " + std::string(platform::nameOf(status)));
        view.setDescription(app.localizationService.getLoadingStatusText(status));
    });
}

void LoadingPopupMediator::onShowing() { view.setDescription(text(app::AppTexts::LoadingPopup_Desc_Default)); }

NoInternetConnectionPopupMediator::NoInternetConnectionPopupMediator(const UIContext& context,
                                                                     NoInternetConnectionPopup& view)
    : PopupViewMediator(context, view) {
    onClick(view.closeButtonClicked, CloseClick, [] {});
    onClick(view.tryAgainButtonClicked, CommonClick, [this] { tryAgain(); });
}

void NoInternetConnectionPopupMediator::tryAgain() {
    view.setTryAgainButtonInteractable(false);
    app.connectionService.checkConnection([this] { goOn(); });
    view.setTryAgainButtonInteractable(true);
}

void NoInternetConnectionPopupMediator::goOn() {
    close();
    app.connectionStateChangedSignal.dispatch(true);
    app.noConnectionFixedSignal.dispatch(true);
}

QuitGamePopupMediator::QuitGamePopupMediator(const UIContext& context, QuitGamePopup& view)
    : PopupViewMediator(context, view) {
    closeOnClick(view.playOnButtonClicked);
    onClick(view.quitGameButtonClicked, CommonClick, [this] { world().quit(); });
}

}  // namespace ui
