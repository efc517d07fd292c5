#pragma once

#include <vector>

#include "framework/view/UIPopupView.h"

namespace framework {

// Decides which window and which popups are there. One window at a time; popups open over it. A popup
// closes those below it and remembers them: they come back one by one as the popups above them close. A
// modal popup opens over the others and leaves them open. While a blocker is on top, no other popup opens.
// Popups close with their window; those that came before any window stay over the first one.
//
// It belongs to the scene, as the views do, and holds none of them. Every operation takes an absent view and
// does nothing with it.
class UIManager : public platform::Component {
public:
    // Forget windows and popups, at the start and at the end of the application.
    void initialize();
    void release() { initialize(); }

    // The scene's view of a type, also while it is hidden.
    template <class View>
    View* find() const {
        return world().root().find<View>(platform::Among::All);
    }

    // What kind of view it is decides what happens. Panels and plain views just show and hide.
    void show(const platform::Handle<UIViewBase>& view);
    void hide(const platform::Handle<UIViewBase>& view);

    void showWindow(UIWindowView* window);
    void hideWindow(UIWindowView* window);              // with all popups, at once
    void showPopup(UIPopupView* popup, bool isCommon);  // a common popup stands beside the others
    void hidePopup(UIPopupView* popup, float delay);    // leaves the list at once and the screen in so many seconds
    void hidePopup(UIPopupView* popup);
    void pushToPopupStack(UIPopupView* popup);  // it opens when no popup is left

    bool hasOpenedPopups() const { return getCurrentPopup() != nullptr; }
    // Also one that is on its way out.
    bool hasPopupsOnScreen() const { return hasOpenedPopups() || !_closing.empty(); }
    bool isClosing(const UIPopupView* popup) const;  // its close clip plays
    bool isBlocked() const;                          // the popup on top lets no other one open
    UIPopupView* getCurrentPopup() const;            // the one on top
    void hideCurrentPopup() { hide(getCurrentPopup()); }
    void hideCurrentPopups();

    UIWindowView* currentWindow() const { return _currentWindow.get(); }
    // The last is on top.
    std::vector<UIPopupView*> currentWindowPopups() const { return present(_currentWindowPopups); }
    std::vector<UIPopupView*> commonPopups() const { return present(_commonPopups); }

protected:
    void update() override;
    void lateUpdate() override;

private:
    using Popups = std::vector<platform::Handle<UIPopupView>>;

    struct Closing {
        platform::Handle<UIPopupView> popup;
        double time;  // when it is gone
    };

    void closePopups();
    void closeOthers(const UIPopupView* popup);
    void close(UIPopupView& popup);
    void openPrevious();

    void leaveLists(const UIPopupView* popup);
    void forgetDestroyed();
    static std::vector<UIPopupView*> present(const Popups& popups);

    platform::Handle<UIWindowView> _currentWindow;
    Popups _currentWindowPopups;  // a popup that is shown twice stands here twice
    Popups _previousPopups;       // the last one comes back first
    Popups _commonPopups;
    std::vector<Closing> _closing;  // each popup once
};
const platform::Type& typeOf(const UIManager*);

}  // namespace framework
