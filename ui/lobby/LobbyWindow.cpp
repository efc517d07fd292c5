#include "ui/lobby/LobbyWindow.h"

#include <string>

#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "ui/map/MapColumn.h"

namespace ui {

using framework::TimeSpan;
using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(DailyBonusPanelIcon, (), (timer, timerText))
const Type& typeOf(const DailyBonusPanelIcon*) { return record<DailyBonusPanelIcon>("DailyBonusPanelIcon"); }

BOOST_DESCRIBE_STRUCT(LobbyWindow, (framework::UIWindowView),
                      (column, mapCharacterController, mailCounter, socialPanel, iconsPanel, mailCounterText,
                       settingsPanel, offersPanel, dailyBonusPanelIcon, messageButtonClicked, socialPointsButtonClicked,
                       youTubeButtonClicked, dailyBonusButtonClicked))
const Type& typeOf(const LobbyWindow*) { return record<LobbyWindow>("LobbyWindow"); }

void DailyBonusPanelIcon::setTimerText(TimeSpan time) {
    timer->setActive(time >= TimeSpan::zero());
    if (timer->isActive()) timerText->text = framework::DateTimeUtils::timeSpanToFormatedString(time, ":", true);
}

void LobbyWindow::setup(bool showPanels, int messagesCount) {
    setSettingsPanelVisible(showPanels);
    setSocialPanelVisible(showPanels);
    setIconsPanelVisible(showPanels);
    setOffersPanelVisible(showPanels);
    setMessagesCount(messagesCount);
}

void LobbyWindow::setMessagesCount(int count) {
    mailCounter->setActive(count > 0);
    mailCounterText->text = count > 0 ? std::to_string(count) : "";
}

void LobbyWindow::fitColumn() {
    const platform::Rect seen = mapColumn(world().screen);
    column->anchorMin.x = seen.x;
    column->anchorMax.x = 1 - seen.x;
}

}  // namespace ui
