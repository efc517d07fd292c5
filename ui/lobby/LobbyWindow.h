#pragma once

#include "framework/text/DateTimeUtils.h"
#include "framework/view/UIScreenView.h"
#include "platform/ui/Label.h"
#include "ui/base/SettingsPanel.h"
#include "ui/character/TilmoMapCharacterController.h"

namespace ui {

// The calendar at the lobby's side, with the time until the next bonus.
class DailyBonusPanelIcon : public platform::Component {
public:
    platform::Handle<platform::Object> timer;  // the plate with its text
    platform::Handle<platform::Label> timerText;

    void setTimerText(framework::TimeSpan time);  // one that has run out is not shown
};
const platform::Type& typeOf(const DailyBonusPanelIcon*);

// What lies over the map: Tilmo, the buttons at his side, and the icons in the sky. Nothing else of it takes touches.
class LobbyWindow : public framework::UIWindowView {
public:
    platform::Handle<platform::Element> column;  // holds all the rest, and is as wide as the map is seen
    platform::Handle<TilmoMapCharacterController> mapCharacterController;
    platform::Handle<platform::Object> mailCounter, socialPanel, iconsPanel;
    platform::Handle<platform::Label> mailCounterText;
    platform::Handle<SettingsPanel> settingsPanel;
    platform::Handle<framework::UIPanelView> offersPanel;
    platform::Handle<DailyBonusPanelIcon> dailyBonusPanelIcon;
    platform::Event<> messageButtonClicked, socialPointsButtonClicked, youTubeButtonClicked, dailyBonusButtonClicked;

    void setup(bool showPanels, int messagesCount);
    void setMessagesCount(int count);

    void setSettingsPanelVisible(bool isVisible) { settingsPanel->setVisible(isVisible); }
    void setSocialPanelVisible(bool isVisible) { socialPanel->setActive(isVisible); }
    void setIconsPanelVisible(bool isVisible) { iconsPanel->setActive(isVisible); }
    void setOffersPanelVisible(bool isVisible) { isVisible ? offersPanel->show() : offersPanel->hide(); }

    void showDailyBonusIcon(bool isShown) { dailyBonusPanelIcon->object().setActive(isShown); }
    void setDailyBonusTimerText(framework::TimeSpan time) { dailyBonusPanelIcon->setTimerText(time); }

protected:
    void onShowing() override { fitColumn(); }
    void update() override { fitColumn(); }

private:
    void fitColumn();
};
const platform::Type& typeOf(const LobbyWindow*);

}  // namespace ui
