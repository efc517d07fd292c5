#pragma once

#include <functional>
#include <optional>
#include <string_view>
#include <utility>

#include "app/commands/CommandInvoker.h"
#include "app/core/AppContextInject.h"
#include "platform/scene/Lifetime.h"
#include "ui/base/UIContext.h"
#include "ui/base/UIController.h"

namespace ui {

// All that lies behind one view: what it shows, what its buttons do, what it waits for. `UIController` makes the
// mediators at the start and ends them with the application. The constructor connects the view's buttons and touches
// no service: those are not initialised yet.
//
// A visit lasts from the view's first `showing` to its `hiding`. The mediator's routines end with the visit; one that
// is started between two visits runs on, since the mediator has an object of its own that is always active.
class MediatorBase : public platform::Component, protected UIContext {
public:
    MediatorBase(const UIContext& context, framework::UIViewBase& view);

    const framework::UIViewBase& mediated() const { return _view; }

    // The back key. Each press comes to one mediator: the top popup's, or the window's when no popup is seen.
    virtual void onBackButton() {}

protected:
    // The steps of a visit, in their order. `onShowing` comes again when a view that is shown is shown once more.
    virtual void subscribe() {}  // the place for `whileShown`
    virtual void onShowing() {}  // fills the view, which is still switched off
    virtual void onShowed() {}
    virtual void onHiding() {}  // for a popup: after its close clip
    virtual void onHided() {}

    bool isShown() const { return _visit.has_value(); }

    // Listens to a signal or an event until the visit ends.
    template <class Source, class F>
    void whileShown(Source& source, F listener) {
        source.connect(_visit.value(), std::move(listener));
    }

    // A window shows the notice of maintenance until its visit ends. The popups' own listeners are older, and hear
    // first.
    void tellOfMaintenance();

    // What a button does: its sound, if it has one, and then the action. The buttons of a closing popup do nothing.
    template <class... Args, class F>
    void onClick(platform::Event<Args...>& clicked, std::string_view sound, F action) {
        clicked.connect(*this, [this, sound, action = std::move(action)](Args... args) {
            if (isClosing()) return;
            app.soundController.playSfx(sound);
            action(args...);
        });
    }

    // A completion for a command or a service: dropped once the mediator is gone, or once this visit is over.
    template <class F>
    auto tied(F completion) const {
        return platform::tiedTo(*this, std::move(completion));
    }
    template <class F>
    auto tiedToVisit(F completion) const {
        return platform::tiedTo(_visit.value(), std::move(completion));
    }

    // The two ends of a command under the loading popup. Both hide it first: nothing opens over a blocker.
    template <class F>
    auto afterLoading(F completion) const {
        return tied([this, completion = std::move(completion)](const auto&... results) {
            uiController.hideLoadingPopup();
            completion(results...);
        });
    }
    app::CommandInvoker::OnFail errorAfterLoading() const;
    app::CommandInvoker::OnFail showError() const;  // for a command without the loading popup

    // co_await noPopupLeft(): goes on in the first frame in which no popup is open or closing; at once if none is.
    platform::Routine noPopupLeft() const;

    bool isClosing() const;
    std::string text(std::string_view key) const { return app.localizationService.get(key); }
    static void log(std::string_view line);

    void disabled() final { _visit.reset(); }  // the application ends

private:
    virtual void playSound(std::string_view /*key*/) {}

    void show();
    void hide();

    framework::UIViewBase& _view;
    std::optional<platform::Lifetime> _visit;
    bool _isLeaving = false;  // between `hiding` and `hided`
};

// The mediator of a window or a panel, with its view.
template <class View>
class ViewMediator : public MediatorBase {
public:
    using ViewType = View;
    ViewMediator(const UIContext& context, View& view) : MediatorBase(context, view), view(view) {}

protected:
    View& view;
};

// A popup is heard when it comes and goes, and the back key closes it.
template <class View>
class PopupViewMediator : public ViewMediator<View> {
public:
    using ViewMediator<View>::ViewMediator;
    void onBackButton() override { close(); }

protected:
    void close() { this->uiController.hide(this->view); }
    void closeOnClick(platform::Event<>& clicked) {
        this->onClick(clicked, app::AppSounds::CloseClick, [this] { close(); });
    }

    bool hasPopupSounds = true;

private:
    void playSound(std::string_view key) final {
        if (hasPopupSounds) this->app.soundController.playSfx(key);
    }
};

}  // namespace ui
