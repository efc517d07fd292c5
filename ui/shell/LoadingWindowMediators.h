#pragma once

#include <memory>

#include "ui/base/MediatorBase.h"

namespace ui {

// A picture to look at while the lobby or a level is loaded.
using LoadingWindow = framework::UIWindowView;

// Fetches what the lobby shows, lets go of the level or the old map, and loads the map. A request that fails counts as
// answered: the lobby opens with what there is. Who connects to another account in the lobby or after a level comes
// here too: nothing that is open belongs to it.
class LoadingLobbyWindowMediator : public ViewMediator<LoadingWindow> {
public:
    LoadingLobbyWindowMediator(const UIContext& context, LoadingWindow& view);

private:
    void subscribe() override;
    void onShowed() override { start(load()); }
    void onHiding() override { app.sceneController.unloadUnusedAssets(); }

    platform::Routine load();
    platform::Routine loadData();
    platform::Routine unloadPreviousState();
    platform::Routine loadSocialData();
    platform::Routine answers(int count);
    void onRewardChecked(bool isRequired, std::shared_ptr<app::Reward> reward);

    int _answers = 0;              // that have come for the requests under way
    bool _metMaintenance = false;  // then one of them will never come
};

// Lets go of the map, gives the level module an engine with the chosen level, and opens the level's window.
class LoadingInGameWindowMediator : public ViewMediator<LoadingWindow> {
public:
    using ViewMediator::ViewMediator;

private:
    void subscribe() override;
    void onShowed() override { start(load()); }

    platform::Routine load();
    bool setupGame();  // false when the level's documents are missing or faulty
    void onGameInitialized();
};

}  // namespace ui
