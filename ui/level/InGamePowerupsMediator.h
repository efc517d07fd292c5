#pragma once

#include "level/core/GameTypes.h"
#include "ui/base/MediatorBase.h"
#include "ui/level/InGameWindow.h"
#include "ui/level/TutorialUIController.h"

namespace ui {

// The way of a power-up from the bar to the field: a tap takes it up, a touch on the field asks for its use, somebody
// pays, Tilmo swings it, and only then does the field act.
//
// It is made after `InGameWindowMediator` and so listens after the tutorial, which makes lent units the player's own
// before the bar shows what he has.
class InGamePowerupsMediator : public ViewMediator<InGameWindow> {
public:
    InGamePowerupsMediator(const UIContext& context, InGameWindow& view, TutorialUIController& uiTutorial);

protected:
    void subscribe() override;
    void onShowing() override;
    void onHiding() override { dropUse(); }

private:
    // Settled when a use is approved, whatever becomes of the network afterwards.
    enum class Payer { Nobody, Server, LentUnit, LocalStock };

    void onAdOffer(bool activated, PowerUpType type);
    void onTap(PowerUpType type);
    void offerPurchase(PowerUpType type);

    void onSwitchedOn(PowerUpType type);
    platform::Routine approve(PowerUpType type);
    void swing(PowerUpType type, Payer payer);
    void onSwitchedOff(PowerUpType type);
    Payer dropUse();

    bool isTaught(PowerUpType type) const;  // by the tutorial that is running
    int levelNumber() const { return app.inGameModel.levelNumber; }

    PowerupPanel& _bar;
    TutorialUIController& _uiTutorial;
    platform::Handle<platform::Running> _approval;
    Payer _payer = Payer::Nobody;  // of the use that the field is carrying out
};

}  // namespace ui
