#include "ui/lobby/Components.h"

#include "ui/lobby/LobbyWindow.h"
#include "ui/lobby/SettingsPopups.h"

namespace ui {

void registerLobbyComponents(platform::Scenes& scenes) {
    scenes.registerComponents<LobbyWindow, DailyBonusPanelIcon, GameSettingsPopup, LanguageSelectionPopup,
                              LanguageSelectionButton>();
}

}  // namespace ui
