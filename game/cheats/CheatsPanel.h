#pragma once

#include <string>
#include <utility>

#include "app/models/AppTypes.h"
#include "framework/text/DateTimeUtils.h"
#include "framework/view/UIScreenView.h"
#include "platform/ui/FrameCounter.h"
#include "platform/ui/TextField.h"

namespace game {

// One for each button of the panel, whose object has the same name.
enum class Cheat {
    OpenCheatPanel,
    CloseCheatPanel,
    ToggleSystemInfoPanel,
    AddLife,
    RemoveLife,
    ResetAllLife,
    Add1Coins,
    Add10Coins,
    Add100Coins,
    Remove10Coins,
    Remove100Coins,
    ResetAllCoins,
    Add10SP,
    Add100SP,
    Remove10SP,
    ResetAllSP,
    UnlockNextLevel,
    UnlockNext5Levels,
    UnlockNextLocation,
    UnlockAllLevels,
    UnlockLevelsBeforeLocker,
    ResetCurrentLevel,
    ResetAllLevels,
    ResetProgress,
    ResetLocalDB,
    ResetPlayerPrefs,
    PassHardTutorial,
    ThrowStackOverflowException,
    ThrowIndexOutOfRangeException,
    ThrowNullReferenceException,
    ThrowNonFatalException,
    ThrowCrashException,
    ThrowWarningException,
    LogouSocial,
    InviteAllSocial,
    ShareLinkSocial,
    FeedShareSocial,
    AppRequestSocial,
    ChangeInternetMode,
    ChangeAutoconnect,
    TestLocalNotification,
    CancelTestNotification,
    GetHardwareID,
    BlockPurchases,
    SetDailyBonusOffset,
};
const platform::Type& typeOf(const Cheat*);

// The developers' panel (the document "dev/Cheats"): one small button, or a sheet of read-outs and cheats.
class CheatsPanel : public framework::UIPanelView {
public:
    platform::Handle<platform::Label> versionText, timerOfLifes, lifesText, coinsText, socialPointText;
    platform::Handle<platform::Label> txtInternetMode, txtInternentAutoconnect;
    platform::Handle<platform::Object> cheatPanelTransform, emptyCheatPanelTransform;  // open, and collapsed
    platform::Handle<platform::Object> socialPanelTransform;
    platform::Handle<platform::TextField> inputHardwareID, dailyBonusOffset;
    platform::Handle<platform::FrameCounter> frameCounter;  // beside the panel, so that it stays when that is hidden
    platform::Event<Cheat> cheatClicked;

    void setVisibleCheats(bool isOpen);
    void setVisibleCheatPanel(bool isCollapsed);  // false leaves neither
    void setSocialPanelVisible(bool isVisible) { socialPanelTransform->setActive(isVisible); }
    void toggleFrameCounter();

    void setVersion(std::string version) { versionText->text = std::move(version); }
    void setLifesCount(int value) { lifesText->text = std::to_string(value); }
    void setCoinsCount(int value) { coinsText->text = std::to_string(value); }
    void setSocialPointsCount(int value) { socialPointText->text = std::to_string(value); }
    void setNextLifeRestoringTime(framework::TimeSpan timer);  // without its hours
    void setInternetMode(bool isHasInternet, app::ConnectionModeType modeType);
    void setHardwareID(const std::string& hardwareId) { inputHardwareID->setText(hardwareId); }
    void setDailyBonusOffsetTime(int offset) { dailyBonusOffset->setText(std::to_string(offset)); }

protected:
    void initialize() override;
};
const platform::Type& typeOf(const CheatsPanel*);

}  // namespace game
