#pragma once

#include "ui/base/MediatorBase.h"
#include "ui/shell/SystemPopups.h"

namespace ui {

// Stays until the game ends: its one button opens the store's page.
class ForceToUpdatePopupMediator : public PopupViewMediator<ForceToUpdatePopup> {
public:
    ForceToUpdatePopupMediator(const UIContext& context, ForceToUpdatePopup& view);
    void onBackButton() override {}
};

class InformationPopupMediator : public PopupViewMediator<InformationPopup> {
public:
    InformationPopupMediator(const UIContext& context, InformationPopup& view);
};

// Tells what the command is doing. Only who showed it can close it.
class LoadingPopupMediator : public PopupViewMediator<LoadingPopup> {
public:
    using PopupViewMediator::PopupViewMediator;
    void onBackButton() override {}

private:
    void subscribe() override;
    void onShowing() override;
};

// Only a try that finds the network closes it, and that tells whoever waits to go on.
class NoInternetConnectionPopupMediator : public PopupViewMediator<NoInternetConnectionPopup> {
public:
    NoInternetConnectionPopupMediator(const UIContext& context, NoInternetConnectionPopup& view);
    void onBackButton() override {}

private:
    void tryAgain();
    void goOn();
};

class QuitGamePopupMediator : public PopupViewMediator<QuitGamePopup> {
public:
    QuitGamePopupMediator(const UIContext& context, QuitGamePopup& view);
};

}  // namespace ui
