#include "ui/shell/Components.h"

#include "ui/base/InformationPopup.h"
#include "ui/base/SettingsPanel.h"
#include "ui/base/Views.h"
#include "ui/shell/GDPRPopup.h"
#include "ui/shell/MenuWindow.h"
#include "ui/shell/SystemPopups.h"

namespace ui {

void knowShell(platform::Scenes& scenes) {
    scenes.know<Views, InformationPopup, ResourcesPanel, SettingsPanel>();
    scenes.know<MenuWindow, GDPRPopup, GdprAgeSpinner, WithdrawGdprConfirmPopup>();
    scenes.know<ForceToUpdatePopup, LoadingPopup, NoInternetConnectionPopup, QuitGamePopup>();
}

}  // namespace ui
