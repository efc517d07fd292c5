#pragma once

#include "ui/base/MediatorBase.h"

namespace ui {

// Keeps the bar's lives, countdown and coins up to date while it is shown, and opens what its buttons stand for.
class ResourcesPanelMediator : public ViewMediator<ResourcesPanel> {
public:
    ResourcesPanelMediator(const UIContext& context, ResourcesPanel& view);

private:
    void subscribe() override;
    void onShowing() override;

    void showLifes(int lifesCount);
    void showTimer(app::TimeSpan timer);
    void addCoins();
    void addSocialPoints();
};

// In the lobby the settings button opens the settings popup; in a level, its drop-down.
class SettingsPanelMediator : public ViewMediator<SettingsPanel> {
public:
    SettingsPanelMediator(const UIContext& context, SettingsPanel& view);

private:
    void openOrFold();
    void toggleMusic();
    void toggleSound();
};

}  // namespace ui
