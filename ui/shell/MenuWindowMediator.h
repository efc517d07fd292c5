#pragma once

#include <string>

#include "ui/base/MediatorBase.h"
#include "ui/shell/MenuWindow.h"

namespace ui {

// Takes the player from the start of the game to his first level, or to the lobby:
//
//     local data -> the start-up chain (-> consent) -> the loading bar -> guest or social login -> the next state
class MenuWindowMediator : public ViewMediator<MenuWindow> {
public:
    MenuWindowMediator(const UIContext& context, MenuWindow& view);
    void onBackButton() override;

private:
    void subscribe() override;
    void onShowing() override;
    void onShowed() override;

    void loadApp();
    platform::Routine loadAppAfterMessage();
    void initialStart();
    platform::Routine playLoadingAnimation();
    void showProgress(float progress);
    void showConnectionMenu();

    void connectAsGuest();
    void connectAsFacebook();
    void onConnected(const std::string& handler);
    void onConnectFailed(const std::string& handler, app::AppErrorStatus status);

    void onMaintenance(bool isOnMaintenance);
    void onNoConnectionFixed(bool isConnected);
    bool isLoading() const { return view.getMenuWindowType() == MenuWindowType::LoadingMenu && !_isAskingForConsent; }

    bool _isAllowedQuitGame = false;
    bool _isAskingForConsent = false;
};

}  // namespace ui
