#include "ui/lobby/SettingsPopupMediators.h"

#include <chrono>

#include "framework/text/Format.h"
#include "platform/net/Http.h"

namespace ui {

using app::AppSounds::CloseClick;
using app::AppSounds::CommonClick;
using framework::format;

GameSettingsPopupMediator::GameSettingsPopupMediator(const UIContext& context, GameSettingsPopup& view)
    : PopupViewMediator(context, view) {
    closeOnClick(view.closeButtonClicked);
    onClick(view.soundButtonClicked, CloseClick, [this] { toggleSound(); });
    onClick(view.musicButtonClicked, CommonClick, [this] { toggleMusic(); });
    onClick(view.facebookLoginButtonClicked, CloseClick, [this] { toggleSocialLogin(); });
    onClick(view.languageButtonClicked, CommonClick, [this] { uiController.showLanguageSelectionPopup(); });
    onClick(view.contactUsButtonClicked, CloseClick, [this] { contactUs(); });
    onClick(view.policyButtonClicked, CommonClick, [this] {
        app.clientController.openPage("privacy policy", app.environment().clientConfiguration.privacyPolicyURL);
    });
    onClick(view.withdrawConsentButtonClicked, {}, [this] { uiController.showWithdrawGdprConfirmPopup(); });
}

void GameSettingsPopupMediator::onShowing() {
    view.setMusicButtonEnabled(app.settingsModel.isMusicEnabled());
    view.setSoundButtonEnabled(app.settingsModel.isSfxEnabled());
    view.setAdditionalInfoText(
        format("Id: {0}\nVersion: {1}", {app.player().userId, app.appModel.getClientFullVersion()}));
    view.setLanguage(app.localizationService.currentSupportedLanguage());
    showSocialCaption();
    view.showGdprWithdrawButton(app.player().gdprStatus == app.constantsData.gdprAccept);
}

void GameSettingsPopupMediator::showSocialCaption() {
    using namespace app::AppTexts;
    view.setFbButtonText(text(app.player().hasSocialId() ? GameSettings_LogOutText : GameSettings_LoginText));
}

void GameSettingsPopupMediator::toggleSound() {
    const bool isMuted = app.settingsModel.toggleSfxEnabled();
    app.soundController.setSfxMute(isMuted);
    view.setSoundButtonEnabled(isMuted);
    log(std::string("GameSettingsPopupMediator. SoundMuted - ") + framework::flagText(isMuted));
}

void GameSettingsPopupMediator::toggleMusic() {
    const bool isMuted = app.settingsModel.toggleMusicEnabled();
    app.soundController.setMusicMute(isMuted);
    view.setMusicButtonEnabled(isMuted);
    app.musicMuteChangedSignal.dispatch(isMuted);
    log(std::string("GameSettingsPopupMediator. MusicMuted - ") + framework::flagText(isMuted));
}

void GameSettingsPopupMediator::toggleSocialLogin() {
    const auto onStart = tied([this] { uiController.showLoadingPopup(); });
    // Also after a failure, of which the lobby tells: it may have come behind the login.
    const auto onEnd = afterLoading([this](const auto&...) { showSocialCaption(); });
    if (app.player().hasSocialId())
        commandInvoker.socialDisconnect(onStart, onEnd, errorAfterLoading());  // the lobby's message has come too early
    else
        commandInvoker.connectAsFacebook(onStart, onEnd, onEnd);
}

void GameSettingsPopupMediator::contactUs() {
    log("GameSettingsPopup_ContactUsClicked");
    app.clientController.openPage(
        "support address",
        supportMailLink(app.environment().clientConfiguration.supportAddress, app.player().userId,
                        app.appModel.getClientFullVersion(), framework::DateTimeUtils::getCurrentDateTime(world())));
}

LanguageSelectionPopupMediator::LanguageSelectionPopupMediator(const UIContext& context, LanguageSelectionPopup& view)
    : PopupViewMediator(context, view) {
    closeOnClick(view.closeButtonClicked);
    onClick(view.selectLanguageButtonClicked, CloseClick, [this](app::SupportedLanguages language) {
        log("selectedLanguage - " + std::string(platform::nameOf(language)));
        app.localizationService.changeCurrentLanguage(language);
    });
}

void LanguageSelectionPopupMediator::subscribe() {
    whileShown(app.localizationChangedSignal, [this] { showLanguage(); });
}

std::string supportMailLink(const std::string& address, int userId, const std::string& version,
                            framework::DateTime now) {
    if (address.empty()) return {};
    const std::chrono::year_month_day day(std::chrono::floor<std::chrono::days>(now));
    const std::string date =
        format("{0}-{1:00}-{2:00} {3}", {int(day.year()), unsigned(day.month()), unsigned(day.day()),
                                         framework::DateTimeUtils::formatDateTimeToHHmmss(now)});
    const std::string subject = format("Support Ticket. UserId: {0}. Date: {1}", {userId, date});
    const std::string body =
        format("\r\nAdditional Details.\r\nUserId: {0}\r\nClient Version: {1}\r\nDate: {2}", {userId, version, date});
    return format("mailto:{0}?subject={1}&body={2}",
                  {address, platform::percentEncoded(subject), platform::percentEncoded(body)});
}

}  // namespace ui
