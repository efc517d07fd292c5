#pragma once

#include "platform/ui/Element.h"
#include "ui/base/UIContext.h"
#include "ui/level/TutorialPopup.h"

namespace ui {

// The tutorial outside the field: an arrow at the button to press, with `isUITutorialEnabled` kept in step.
// `GameScreens` owns it and hands it to the mediators that lead the player on.
class TutorialUIController {
public:
    explicit TutorialUIController(const UIContext& context) : _context(context) {}

    void start();                  // takes the dialog and the mask of a level's tutorial away
    void end();                    // a level's tutorial that was interrupted goes on with its next step
    void clear() { hideArrow(); }  // when the window hides

    void showArrow(float delay, ArrowPositioningType positioningType, platform::Element& target, float spacing = 25);
    void hideArrow();  // also one that still waits
    bool isArrowVisible() const { return popup().isArrowVisible(); }

private:
    TutorialPopup& popup() const;

    const UIContext& _context;
};

}  // namespace ui
