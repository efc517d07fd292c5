#pragma once

#include "framework/view/UIScreenView.h"

namespace framework {

// Opens over a window, and over other popups. The manager shows and hides it by these marks.
//
// How it comes and goes is told by the clips "open" and "close" of a clip player on its object. The open
// clip plays by itself there, as the player's `playsAtOnce` says, and brings back what the close clip took
// away. The manager waits for the close clip.
class UIPopupView : public UIScreenView {
public:
    bool isModalPopup = false;         // leaves the popups below it open
    bool isBlocker = false;            // lets no other popup open while it is on top
    bool isOpenedFromHistroy = false;  // it came back because those above it were closed

    // The popup that this one came from; the manager forgets it when the popup is hidden.
    void setPreviousPopup(UIPopupView* popup) { _previousPopup = popup; }
    UIPopupView* getPreviousPopup() const { return _previousPopup.get(); }

    // In seconds; 0 without such a clip.
    float playOpenAnimation();
    float playCloseAnimation();
    float getOpenClipLength() const;
    float getCloseClipLength() const;
    void stopAnimation();

private:
    // A popup comes and goes through the manager alone, which keeps it in its lists.
    friend class UIManager;
    using UIScreenView::hide;
    using UIScreenView::show;

    platform::Handle<UIPopupView> _previousPopup;
};
BOOST_DESCRIBE_STRUCT(UIPopupView, (UIScreenView), (isModalPopup, isBlocker))
const platform::Type& typeOf(const UIPopupView*);

}  // namespace framework
