#include "ui/base/SettingsPanel.h"

#include "platform/input/Input.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Interface.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(SettingsPanel, (framework::UIViewBase),
                      (openedPanelBackground, musicButtonOffLineImage, soundButtonOffLineImage, closeButton,
                       settingsButtonClicked, musicButtonClicked, soundButtonClicked, closeButtonClicked))
const platform::Type& typeOf(const SettingsPanel*) { return platform::record<SettingsPanel>("SettingsPanel"); }

void SettingsPanel::update() {
    if (!isPanelVisible()) return;
    const auto& touches = world().get<platform::Input>().touches();
    if (touches.size() != 1 || touches[0].phase != platform::Touch::Phase::Began) return;
    // The settings button counts as inside, or one tap on it would fold the drop-down in and out again.
    const platform::Element* touched = world().get<platform::Interface>().elementAt(touches[0].position);
    if (!touched || !touched->object().isBelow(object())) settingsButtonClicked.raise();
}

}  // namespace ui
