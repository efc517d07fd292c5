#pragma once

#include "framework/view/UIViewBase.h"

namespace framework {

// A view that tells when it comes and goes; its mediator hangs its work on that. `showing` comes before the
// object is switched on and `showed` after; a screen that is there already only tells `showing` again.
// Hiding tells both events every time.
class UIScreenView : public UIViewBase {
public:
    platform::Event<> showing;
    platform::Event<> showed;
    platform::Event<> hiding;
    platform::Event<> hided;

    bool hideOnInitialize = false;  // the scene shows it to its makers, not to the player

    void show() override;
    void hide() override;

    // Makes its content and runs the `initialize` of all that is switched on in it, without showing it. The first
    // `show` begins with this; who fills a view before showing it calls it himself.
    void makeWhole();

protected:
    void initialize() override;

    // The view's own part, each just before the event of its name. An override need not call its base.
    virtual void onShowing() {}
    virtual void onShowed() {}
    virtual void onHiding() {}
    virtual void onHided() {}

private:
    void handlingShow();
    void handlingHiding();

    bool _isWhole = false;
    bool _isWanted = false;
    bool _isShowed = false;
};
BOOST_DESCRIBE_STRUCT(UIScreenView, (UIViewBase), (hideOnInitialize, showing, showed, hiding, hided))

// Fills the screen; one is there at a time.
class UIWindowView : public UIScreenView {};
BOOST_DESCRIBE_STRUCT(UIWindowView, (UIScreenView), ())
const platform::Type& typeOf(const UIWindowView*);

// A part of the screen that comes and goes by itself. It begins as the scene leaves it.
class UIPanelView : public UIScreenView {
protected:
    void initialize() override;
};
BOOST_DESCRIBE_STRUCT(UIPanelView, (UIScreenView), ())
const platform::Type& typeOf(const UIPanelView*);

}  // namespace framework
