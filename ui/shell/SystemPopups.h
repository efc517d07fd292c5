#pragma once

#include <string>

#include "framework/view/UIPopupView.h"
#include "platform/ui/Control.h"
#include "platform/ui/Label.h"

// The small popups that the whole game shares.
namespace ui {

class ForceToUpdatePopup : public framework::UIPopupView {
public:
    platform::Event<> updateButtonClicked;
};

// Covers the screen while the server is asked. It is seen only when that takes more than a moment.
class LoadingPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Label> descriptionText;

    void setDescription(std::string description) { descriptionText->text = std::move(description); }
};

class NoInternetConnectionPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Button> tryAgainButton;
    platform::Event<> closeButtonClicked, faderButtonClicked, tryAgainButtonClicked;

    void setTryAgainButtonInteractable(bool isInteractable) { tryAgainButton->isInteractable = isInteractable; }
};

class QuitGamePopup : public framework::UIPopupView {
public:
    platform::Event<> playOnButtonClicked, faderButtonClicked, quitGameButtonClicked;
};

const platform::Type& typeOf(const ForceToUpdatePopup*);
const platform::Type& typeOf(const LoadingPopup*);
const platform::Type& typeOf(const NoInternetConnectionPopup*);
const platform::Type& typeOf(const QuitGamePopup*);

}  // namespace ui
