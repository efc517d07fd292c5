#include "game/cheats/CheatsPanel.h"

#include <chrono>
#include <optional>
#include <stdexcept>

#include "framework/text/Format.h"
#include "platform/scene/Fields.h"

namespace game {

using framework::format;

BOOST_DESCRIBE_ENUM(Cheat, OpenCheatPanel, CloseCheatPanel, ToggleSystemInfoPanel, AddLife, RemoveLife, ResetAllLife,
                    Add1Coins, Add10Coins, Add100Coins, Remove10Coins, Remove100Coins, ResetAllCoins, Add10SP, Add100SP,
                    Remove10SP, ResetAllSP, UnlockNextLevel, UnlockNext5Levels, UnlockNextLocation, UnlockAllLevels,
                    UnlockLevelsBeforeLocker, ResetCurrentLevel, ResetAllLevels, ResetProgress, ResetLocalDB,
                    ResetPlayerPrefs, PassHardTutorial, ThrowStackOverflowException, ThrowIndexOutOfRangeException,
                    ThrowNullReferenceException, ThrowNonFatalException, ThrowCrashException, ThrowWarningException,
                    LogouSocial, InviteAllSocial, ShareLinkSocial, FeedShareSocial, AppRequestSocial,
                    ChangeInternetMode, ChangeAutoconnect, TestLocalNotification, CancelTestNotification, GetHardwareID,
                    BlockPurchases, SetDailyBonusOffset)
const platform::Type& typeOf(const Cheat*) { return platform::enumeration<Cheat>("Cheat"); }

BOOST_DESCRIBE_STRUCT(CheatsPanel, (framework::UIPanelView),
                      (versionText, timerOfLifes, lifesText, coinsText, socialPointText, txtInternetMode,
                       txtInternentAutoconnect, cheatPanelTransform, emptyCheatPanelTransform, socialPanelTransform,
                       inputHardwareID, dailyBonusOffset, frameCounter))
const platform::Type& typeOf(const CheatsPanel*) { return platform::record<CheatsPanel>("CheatsPanel"); }

void CheatsPanel::initialize() {
    UIPanelView::initialize();
    for (auto* button : object().findAll<platform::Button>(platform::Among::All)) {
        const std::optional<Cheat> cheat = platform::choice<Cheat>(button->object().name());
        if (!cheat) throw std::logic_error(button->object().path() + " is named after no cheat");
        button->clicked.connect(*this, [this, cheat] { cheatClicked.raise(*cheat); });
    }
}

void CheatsPanel::setVisibleCheats(bool isOpen) {
    cheatPanelTransform->setActive(isOpen);
    emptyCheatPanelTransform->setActive(!isOpen);
}

void CheatsPanel::setVisibleCheatPanel(bool isCollapsed) {
    cheatPanelTransform->setActive(false);
    emptyCheatPanelTransform->setActive(isCollapsed);
}

void CheatsPanel::toggleFrameCounter() {
    using enum platform::CounterMode;
    frameCounter->mode = frameCounter->mode == Background ? Normal : Background;
}

void CheatsPanel::setNextLifeRestoringTime(framework::TimeSpan timer) {
    timerOfLifes->text = format("{0:mm : ss}", {std::chrono::floor<std::chrono::seconds>(timer)});
}

void CheatsPanel::setInternetMode(bool isHasInternet, app::ConnectionModeType modeType) {
    txtInternetMode->text = format("Connected: {0}", {framework::flagText(isHasInternet)});
    txtInternentAutoconnect->text = modeType == app::ConnectionModeType::Online ? "Online" : "Offline";
}

}  // namespace game
