#include "ui/base/SettingsPanel.h"

#include "platform/input/Input.h"
#include "platform/scene/Fields.h"
#include "platform/ui/Interface.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(SettingsPanel, (framework::UIViewBase),
                      (openedPanelBackground, musicButtonOffLineImage, soundButtonOffLineImage, closeButton,
                       settingsButtonClicked, musicButtonClicked, soundButtonClicked, closeButtonClicked))
const platform::Type& typeOf(const SettingsPanel*) { return platform::record<SettingsPanel>("SettingsPanel"); }

void SettingsPanel::enabled() {
    auto& input = world().get<platform::Input>();
    _touched = input.touched.connect([this, &input](const platform::Touch& touch) {
        if (!isPanelVisible() || touch.phase != platform::Touch::Phase::Began || input.touches().size() > 1) return;
        // The settings button counts as inside, or one tap on it would fold the drop-down in and out again.
        const platform::Element* touched = world().get<platform::Interface>().elementAt(touch.position);
        if (!touched || !touched->object().isBelow(object())) settingsButtonClicked.raise();
    });
}

void SettingsPanel::disabled() { _touched.end(); }

}  // namespace ui
