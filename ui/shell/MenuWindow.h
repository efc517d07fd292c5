#pragma once

#include <cstdint>
#include <string>

#include "framework/view/UIScreenView.h"
#include "platform/ui/Label.h"
#include "platform/ui/Slider.h"

namespace ui {

enum class MenuWindowType : std::int32_t { None, ConnectionMenu, LoadingMenu };

// The start window: the title picture with a bar while the game loads, and then the two ways in.
class MenuWindow : public framework::UIWindowView {
public:
    platform::Handle<platform::Object> buttonsPanel, loadingPanel;
    platform::Handle<platform::Label> loadingHintText, loadingPercentText, hintPanelText;
    platform::Handle<platform::Slider> progressBarSlider;
    platform::Event<> connectButtonClicked, playGuestButtonClicked;

    void setWindowType(MenuWindowType type);
    MenuWindowType getMenuWindowType() const { return _menuWindowType; }

    void setLoadingHintText(std::string text) { loadingHintText->text = std::move(text); }
    void setHintPanelText(std::string text) { hintPanelText->text = std::move(text); }
    void setProgressBarValue(float value) { progressBarSlider->setValue(value); }
    void setLoadingPercentValue(float value) { loadingPercentText->text = std::to_string(int(value * 100)) + '%'; }

private:
    MenuWindowType _menuWindowType = MenuWindowType::None;
};
const platform::Type& typeOf(const MenuWindow*);

}  // namespace ui
