#pragma once

#include <cstdint>

#include "framework/view/UIViewBase.h"
#include "platform/ui/Control.h"

namespace ui {

enum class SettingsPanelType : std::int32_t { None, LobbySettings, InGameSettings };

// The settings button of a window. In a level it folds out a drop-down with music, sound and the way out; a finger
// that comes down anywhere else counts as the button's click, and so folds it in again.
class SettingsPanel : public framework::UIViewBase {
public:
    platform::Handle<platform::Object> openedPanelBackground;  // with the three buttons below it
    platform::Handle<platform::Object> musicButtonOffLineImage, soundButtonOffLineImage;
    platform::Handle<platform::Button> closeButton;
    platform::Event<> settingsButtonClicked, musicButtonClicked, soundButtonClicked, closeButtonClicked;

    void setup(SettingsPanelType type) { _settingsPanelType = type; }
    SettingsPanelType getSettingsPanelType() const { return _settingsPanelType; }

    bool isPanelVisible() const { return openedPanelBackground->isActive(); }
    void showSettingsPanel() { openedPanelBackground->setActive(true); }
    void hideSettingsPanel() { openedPanelBackground->setActive(false); }

    // Here "enabled" means that it is heard.
    void setMusicEnabled(bool enabled) { musicButtonOffLineImage->setActive(!enabled); }
    void setSoundEnabled(bool enabled) { soundButtonOffLineImage->setActive(!enabled); }
    void setCloseButtonInteractale(bool isInteractable) { closeButton->isInteractable = isInteractable; }

protected:
    void enabled() override;
    void disabled() override;

private:
    platform::Connection _touched;
    SettingsPanelType _settingsPanelType = SettingsPanelType::None;
};
const platform::Type& typeOf(const SettingsPanel*);

}  // namespace ui
