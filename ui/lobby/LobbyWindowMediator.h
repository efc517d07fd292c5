#pragma once

#include <optional>
#include <string>

#include "ui/base/MediatorBase.h"
#include "ui/level/TutorialUIController.h"
#include "ui/lobby/LobbyWindow.h"
#include "ui/parts/CheckTimer.h"

namespace ui {

// The player's home between two levels. Each visit begins with a chain of the popups that are due; after them the
// avatar walks on. Meanwhile it keeps the map in step with logins and progress, and opens the level that is tapped.
class LobbyWindowMediator : public ViewMediator<LobbyWindow> {
public:
    LobbyWindowMediator(const UIContext& context, LobbyWindow& view, TutorialUIController& tutorial);
    void onBackButton() override;

private:
    void subscribe() override;
    void subscribeToAccount();
    void onShowing() override;
    void onShowed() override;
    void onHiding() override;
    void onHided() override;

    void setupView();
    void setupMap();
    void showProgress(std::string_view logLine);
    void checkDailyBonus();

    void checkShowPopups();
    platform::Routine popupChain();
    bool showDuePopup();
    bool checkShowDailyBonus();
    void tryActivateLevel();

    void onPlayerArrived(int node);
    void tryShowLevelTargetPopup(int levelNumber);
    platform::Routine showLevelTargetPopup(int levelNumber);

    void openMessages();
    void openSocialActivity();
    void onSocialFailed(app::AppErrorStatus error, const std::string& step);
    void onMusicMuteChanged(bool isMuted);

    TutorialUIController& _tutorial;
    platform::Handle<platform::Running> _chain, _opening;
    CheckTimer _dailyBonusTimer;
    bool _playGreetingAnimation = true;  // once in a run

    // Of this visit.
    bool _hasWalked = false;
    std::optional<int> _offeredDailyBonus;  // its id
};

}  // namespace ui
