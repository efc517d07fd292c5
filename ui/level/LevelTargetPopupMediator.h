#pragma once

#include <functional>
#include <vector>

#include "platform/data/OrderedMap.h"
#include "ui/base/MediatorBase.h"
#include "ui/level/LevelTargetPopup.h"
#include "ui/level/TutorialUIController.h"

namespace ui {

// Over the map the popup starts a level; over a level it tells how that went, and leads on or starts it anew. During
// the first levels it can't be closed, and an arrow points at its button.
class LevelTargetPopupMediator : public PopupViewMediator<LevelTargetPopup> {
public:
    static constexpr float boosterAnimationTime = 3;  // seconds in which the popup takes no input

    LevelTargetPopupMediator(const UIContext& context, LevelTargetPopup& view, TutorialUIController& tutorial);
    void onBackButton() override;

private:
    void subscribe() override;
    void onShowing() override;
    void onShowed() override;
    void onHiding() override;
    void onHided() override { view.resetAllFriends(); }

    void setupPreLevelPanel(const engine::Target& target);
    void setupAfterLevelPanel(const engine::Target& target);
    void setupCloseButton();
    bool isLedOn() const;
    bool isOutOfLives() const;
    void setupLeaderboardPanel();
    void setupBoosters();
    platform::Routine showOpenedBoosterAnimation();

    void play();
    void retry();
    void next();
    void closeClicked();
    void connect();
    void selectBooster(BoosterType boosterType);
    void showBuyBoosterPopup(BoosterType boosterType);

    void startLevel(std::function<void()> whenLoadingHasGone);
    void retryLevel();
    void leaveForMap(int focusedNode);
    std::vector<int> getSelectedBoostersIds() const;

    void showArrow(float delay);
    void endHardTutorial();
    void noConnectionHandler();

    LevelTargetPopupType type() const { return view.levelTargetPopupType(); }
    int levelNumber() const { return app.inGameModel.levelNumber; }

    TutorialUIController& _tutorial;
    platform::OrderedMap<BoosterType, bool> _selectedBoosters;
    platform::Connection _loadingHided;
    bool _isHardTutorialLevel = false;
    bool _isAbandoned = false;    // a play that was quit is lost, even if its last cascade reaches the goal
    bool _buttonPressed = false;  // a start is under way
    bool _boosterAnimationActive = false;
    bool _isArrowOwed = false;  // it made way for the no-internet popup
};

}  // namespace ui
