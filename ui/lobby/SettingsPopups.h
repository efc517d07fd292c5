#pragma once

#include <string>
#include <vector>

#include "app/core/LocalizationService.h"
#include "framework/view/UIPopupView.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"

namespace ui {

// Sound, music and language; the social login; help, privacy and the consent.
class GameSettingsPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Object> soundEnabledImage, soundDisableImage, musicEnabledImage, musicDisabledImage;
    platform::Handle<platform::Label> additionalInfoText, fbLoginButtonText;
    std::vector<const platform::Picture*> languageImages;  // by `SupportedLanguages`
    platform::Handle<platform::Image> buttonLanguageImage;
    platform::Handle<platform::Object> gdprWithdrawButton;
    platform::Event<> closeButtonClicked, soundButtonClicked, musicButtonClicked, facebookLoginButtonClicked,
        languageButtonClicked, contactUsButtonClicked, policyButtonClicked, withdrawConsentButtonClicked;

    // They take the stored flags, which say "muted".
    void setSoundButtonEnabled(bool isMuted);
    void setMusicButtonEnabled(bool isMuted);

    void setAdditionalInfoText(std::string text) { additionalInfoText->text = std::move(text); }
    void setLanguage(app::SupportedLanguages language);
    void setFbButtonText(std::string text) { fbLoginButtonText->text = std::move(text); }
    void showGdprWithdrawButton(bool isShown) { gdprWithdrawButton->setActive(isShown); }
};
const platform::Type& typeOf(const GameSettingsPopup*);

// One language to choose. The chosen one is silent.
class LanguageSelectionButton : public platform::Component {
public:
    app::SupportedLanguages language = app::SupportedLanguages::English;
    const platform::Picture* selectedImage = nullptr;
    const platform::Picture* notSelectedImage = nullptr;
    platform::Handle<platform::Image> background;
    platform::Handle<platform::Object> checkIcon;
    platform::Event<app::SupportedLanguages> selectLanguageButtonClicked;

    void setSelected(bool isSelected);
    void onSelectLanguageButtonClicked();

private:
    bool _isSelected = false;
};
const platform::Type& typeOf(const LanguageSelectionButton*);

class LanguageSelectionPopup : public framework::UIPopupView {
public:
    std::vector<platform::Handle<LanguageSelectionButton>> languageButtons;
    platform::Event<> closeButtonClicked;
    platform::Event<app::SupportedLanguages> selectLanguageButtonClicked;

    void setCurrentLanguage(app::SupportedLanguages language);

protected:
    void initialize() override;
};
const platform::Type& typeOf(const LanguageSelectionPopup*);

}  // namespace ui
