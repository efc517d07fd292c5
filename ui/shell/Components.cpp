#include "ui/shell/Components.h"

#include "ui/base/InformationPopup.h"
#include "ui/base/SettingsPanel.h"
#include "ui/base/Views.h"
#include "ui/shell/GDPRPopup.h"
#include "ui/shell/MenuWindow.h"
#include "ui/shell/SystemPopups.h"

namespace ui {

void registerShellComponents(platform::Scenes& scenes) {
    scenes.registerComponents<Views, InformationPopup, ResourcesPanel, SettingsPanel>();
    scenes.registerComponents<MenuWindow, GDPRPopup, GdprAgeSpinner, WithdrawGdprConfirmPopup>();
    scenes.registerComponents<ForceToUpdatePopup, LoadingPopup, NoInternetConnectionPopup, QuitGamePopup>();
}

}  // namespace ui
