#pragma once

#include <string>

#include "ui/base/MediatorBase.h"
#include "ui/lobby/SettingsPopups.h"

namespace ui {

// Keeps nothing of its own: each showing reads the settings, the login and the consent anew.
class GameSettingsPopupMediator : public PopupViewMediator<GameSettingsPopup> {
public:
    GameSettingsPopupMediator(const UIContext& context, GameSettingsPopup& view);

private:
    void onShowing() override;
    void showSocialCaption();

    void toggleSound();
    void toggleMusic();
    void toggleSocialLogin();
    void contactUs();
};

// A language takes effect at once, and the popup stays.
class LanguageSelectionPopupMediator : public PopupViewMediator<LanguageSelectionPopup> {
public:
    LanguageSelectionPopupMediator(const UIContext& context, LanguageSelectionPopup& view);

private:
    void subscribe() override;
    void onShowing() override { showLanguage(); }
    void showLanguage() { view.setCurrentLanguage(app.localizationService.currentSupportedLanguage()); }
};

// A mail to the support that says who writes, and with which version. Empty without an address.
std::string supportMailLink(const std::string& address, int userId, const std::string& version,
                            framework::DateTime now);

}  // namespace ui
