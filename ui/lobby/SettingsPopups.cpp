#include "ui/lobby/SettingsPopups.h"

#include "platform/scene/Fields.h"

namespace ui {

using app::SupportedLanguages;
using framework::UIPopupView;
using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(GameSettingsPopup, (UIPopupView),
                      (soundEnabledImage, soundDisableImage, musicEnabledImage, musicDisabledImage, additionalInfoText,
                       fbLoginButtonText, languageImages, buttonLanguageImage, gdprWithdrawButton, closeButtonClicked,
                       soundButtonClicked, musicButtonClicked, facebookLoginButtonClicked, languageButtonClicked,
                       contactUsButtonClicked, policyButtonClicked, withdrawConsentButtonClicked))
const Type& typeOf(const GameSettingsPopup*) { return record<GameSettingsPopup>("GameSettingsPopup"); }

BOOST_DESCRIBE_STRUCT(LanguageSelectionButton, (),
                      (language, selectedImage, notSelectedImage, background, checkIcon, onSelectLanguageButtonClicked))
const Type& typeOf(const LanguageSelectionButton*) {
    return record<LanguageSelectionButton>("LanguageSelectionButton");
}

BOOST_DESCRIBE_STRUCT(LanguageSelectionPopup, (UIPopupView), (languageButtons, closeButtonClicked))
const Type& typeOf(const LanguageSelectionPopup*) { return record<LanguageSelectionPopup>("LanguageSelectionPopup"); }

void GameSettingsPopup::setSoundButtonEnabled(bool isMuted) {
    soundEnabledImage->setActive(!isMuted);
    soundDisableImage->setActive(isMuted);
}

void GameSettingsPopup::setMusicButtonEnabled(bool isMuted) {
    musicEnabledImage->setActive(!isMuted);
    musicDisabledImage->setActive(isMuted);
}

void GameSettingsPopup::setLanguage(SupportedLanguages language) {
    buttonLanguageImage->picture = languageImages.at(std::size_t(language));
}

void LanguageSelectionButton::setSelected(bool isSelected) {
    _isSelected = isSelected;
    background->picture = isSelected ? selectedImage : notSelectedImage;
    checkIcon->setActive(isSelected);
}

void LanguageSelectionButton::onSelectLanguageButtonClicked() {
    if (!_isSelected) selectLanguageButtonClicked.raise(language);
}

void LanguageSelectionPopup::initialize() {
    UIPopupView::initialize();
    for (const auto& button : languageButtons)
        button->selectLanguageButtonClicked.connect(
            *this, [this](SupportedLanguages language) { selectLanguageButtonClicked.raise(language); });
}

void LanguageSelectionPopup::setCurrentLanguage(SupportedLanguages language) {
    for (const auto& button : languageButtons) button->setSelected(button->language == language);
}

}  // namespace ui
