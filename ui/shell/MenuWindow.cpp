#include "ui/shell/MenuWindow.h"

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(MenuWindow, (framework::UIWindowView),
                      (buttonsPanel, loadingPanel, loadingHintText, loadingPercentText, hintPanelText,
                       progressBarSlider, connectButtonClicked, playGuestButtonClicked))
const platform::Type& typeOf(const MenuWindow*) { return platform::record<MenuWindow>("MenuWindow"); }

void MenuWindow::setWindowType(MenuWindowType type) {
    loadingPanel->setActive(type == MenuWindowType::LoadingMenu);
    buttonsPanel->setActive(type != MenuWindowType::LoadingMenu);
    _menuWindowType = type;
}

}  // namespace ui
