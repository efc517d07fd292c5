#pragma once

#include <functional>
#include <string>

#include "framework/view/UIPopupView.h"
#include "platform/ui/Control.h"
#include "platform/ui/Label.h"

namespace ui {

// A title, a message and one button: errors and notices. `UIController` fills it and shows it.
class InformationPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Label> titleText, descriptionText, buttonText;
    platform::Handle<platform::Button> okayButton;
    platform::Event<> okayButtonClicked;

    // With an action, the button runs that and leaves the popup open.
    void setup(std::string title, std::string description, std::string button, std::function<void()> okayAction);
    const std::function<void()>& okayAction() const { return _okayAction; }

    void setTitle(std::string title) { titleText->text = std::move(title); }
    void setDescription(std::string description) { descriptionText->text = std::move(description); }
    void setButtonText(std::string text) { buttonText->text = std::move(text); }
    void setOkayButtonInteractable(bool isInteractable) { okayButton->isInteractable = isInteractable; }
    void setOkayButtonActive(bool isActive) { okayButton->object().setActive(isActive); }

private:
    std::function<void()> _okayAction;
};
const platform::Type& typeOf(const InformationPopup*);

}  // namespace ui
