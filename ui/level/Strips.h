#pragma once

#include <string>
#include <utility>

#include "framework/view/UIPopupView.h"
#include "platform/ui/Label.h"
#include "ui/level/GoalPanel.h"

namespace ui {

// A band across the field that comes and goes by itself, or sooner at a tap.
class Strip : public framework::UIPopupView {
public:
    platform::Handle<platform::Label> titleText, messageText;
    platform::Event<> faderButtonClicked;

    void setup(std::string title, std::string message) {
        setTitleText(std::move(title));
        setMessageText(std::move(message));
    }
    void setTitleText(std::string title) { titleText->text = std::move(title); }
    void setMessageText(std::string message) { messageText->text = std::move(message); }
};

// Reminds of the goal when a play begins.
class GoalReinforcementStrip : public Strip {
public:
    platform::Handle<GoalPanel> goalPanel;
};
const platform::Type& typeOf(const GoalReinforcementStrip*);

// Tells why a play has ended.
class InGameMessageStrip : public Strip {};
const platform::Type& typeOf(const InGameMessageStrip*);

// The cheer between the goal and the fireworks, which wait for its open clip. The window's mediator shows it.
class PreVictoryPopup : public framework::UIPopupView {
public:
    float getPreVicoryAnimationLength() const { return getOpenClipLength(); }
};
const platform::Type& typeOf(const PreVictoryPopup*);

}  // namespace ui
