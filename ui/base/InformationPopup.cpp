#include "ui/base/InformationPopup.h"

#include <utility>

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(InformationPopup, (framework::UIPopupView),
                      (titleText, descriptionText, buttonText, okayButton, okayButtonClicked))
const platform::Type& typeOf(const InformationPopup*) { return platform::record<InformationPopup>("InformationPopup"); }

void InformationPopup::setup(std::string title, std::string description, std::string button,
                             std::function<void()> okayAction) {
    setTitle(std::move(title));
    setDescription(std::move(description));
    setButtonText(std::move(button));
    _okayAction = std::move(okayAction);
    setOkayButtonActive(true);
}

}  // namespace ui
