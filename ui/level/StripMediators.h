#pragma once

#include "ui/base/MediatorBase.h"
#include "ui/level/Strips.h"

namespace ui {

// A strip leaves after a second and a half, or at a tap, whichever comes first. The back key does nothing to it.
class StripMediator : public MediatorBase {
public:
    StripMediator(const UIContext& context, Strip& strip);

protected:
    virtual bool leavesByItself() const { return true; }
    virtual void onLeft() {}

    void onShowed() final;
    void onHiding() final { app.soundController.playClosePopupSfx(); }

private:
    platform::Routine leaveSoon();
    void leave();

    Strip& _strip;
};

class GoalReinforcementStripMediator : public StripMediator {
public:
    using ViewType = GoalReinforcementStrip;
    GoalReinforcementStripMediator(const UIContext& context, ViewType& view)
        : StripMediator(context, view), _view(view) {}

protected:
    void onShowing() override;

private:
    ViewType& _view;
};

// That no move is possible leads on to the level popup.
class InGameMessageStripMediator : public StripMediator {
public:
    using ViewType = InGameMessageStrip;
    InGameMessageStripMediator(const UIContext& context, ViewType& view) : StripMediator(context, view), _view(view) {}

protected:
    void onShowing() override;
    bool leavesByItself() const override { return isNoPossibleMoves(); }
    void onLeft() override;

private:
    bool isNoPossibleMoves() const;

    ViewType& _view;
};

}  // namespace ui
