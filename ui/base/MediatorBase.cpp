#include "ui/base/MediatorBase.h"

#include "framework/core/DebugUtils.h"

namespace ui {

MediatorBase::MediatorBase(const UIContext& context, framework::UIViewBase& view) : UIContext(context), _view(view) {
    auto* screen = dynamic_cast<framework::UIScreenView*>(&view);
    if (!screen) return;  // a plain view has no visits
    screen->showing.connect(*this, [this] { show(); });
    screen->showed.connect(*this, [this] { onShowed(); });
    screen->hiding.connect(*this, [this] { hide(); });
    screen->hided.connect(*this, [this] {
        if (std::exchange(_isLeaving, false)) onHided();
    });
}

void MediatorBase::show() {
    if (!isShown()) {
        _visit.emplace();
        subscribe();
    }
    playSound(app::AppSounds::PopupOpen);
    onShowing();
}

void MediatorBase::hide() {
    if (!isShown()) return;  // a view that isn't there may be hidden all the same
    _visit.reset();
    _isLeaving = true;
    stopRoutines();
    playSound(app::AppSounds::PopupClose);
    onHiding();
}

void MediatorBase::tellOfMaintenance() {
    whileShown(app.serverOnMaintenanceSignal,
               [this](bool isOnMaintenance) { uiController.tryShowServerOnMaintenancePopup(isOnMaintenance); });
}

app::CommandInvoker::OnFail MediatorBase::errorAfterLoading() const { return afterLoading(showError()); }

app::CommandInvoker::OnFail MediatorBase::showError() const {
    return tied([this](app::AppErrorStatus status) { uiController.showErrorPopup(status); });
}

platform::Routine MediatorBase::noPopupLeft() const {
    co_await platform::until([this] { return !app.uiManager.hasPopupsOnScreen(); });
}

bool MediatorBase::isClosing() const {
    return app.uiManager.isClosing(dynamic_cast<const framework::UIPopupView*>(&_view));
}

void MediatorBase::log(std::string_view line) { framework::DebugUtils::log(line, framework::DebugGroup::Other); }

}  // namespace ui
