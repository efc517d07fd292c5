#pragma once

#include <string_view>

#include "game/cheats/CheatsPanel.h"
#include "ui/base/MediatorBase.h"

namespace game {

// Carries the cheats out and keeps the read-outs true. A cheat that fails, or has nothing to change, shows nothing.
class CheatsPanelMediator : public ui::ViewMediator<CheatsPanel> {
public:
    CheatsPanelMediator(const ui::UIContext& context, CheatsPanel& view);

private:
    void subscribe() override;
    void onShowing() override;
    void showLifes(int lifesCount);
    void updateConnectionParamsInCheatPanel();

    void carryOut(Cheat cheat);
    void copyLocalId();
    void setDailyBonusOffset(std::string_view textOffset);

    bool _comesBack = false;  // after the level
};

}  // namespace game
