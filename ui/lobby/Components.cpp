#include "ui/lobby/Components.h"

#include "ui/lobby/LobbyWindow.h"
#include "ui/lobby/SettingsPopups.h"

namespace ui {

void knowLobby(platform::Scenes& scenes) {
    scenes.know<LobbyWindow, DailyBonusPanelIcon, GameSettingsPopup, LanguageSelectionPopup, LanguageSelectionButton>();
}

}  // namespace ui
