/*
 * Runs the popup for a level that is out of moves: it offers moves for coins or for a video, and
 * then resumes the game or gives it up. Both kinds of moves are meant to arrive through
 * playerExtraMovesAddedSignal, which leads to playOn. _awaitsMoves ties the steps together:
 * onShowing sets it, and playOn or giveUp clears it, whichever comes first.
 */
#include "ui/shop/OutOfMovesPopupMediator.h"

#include <utility>

#include "level/setup/GameController.h"

namespace ui {

OutOfMovesPopupMediator::OutOfMovesPopupMediator(const UIContext& context, OutOfMovesPopup& view)
    : SellerMediator(context, view, SellerKind::ForCoins), _video(context, view, RewardedVideo::forMoves) {
    onClick(view.playOnButtonClicked, app::AppSounds::CommonClick, [this] { buyForCoins(_purchase); });
    onClick(view.closeButtonClicked, {}, [this] { giveUp(); });
    // Connected here and not in subscribe, because moves may arrive while another popup covers
    // this one.
    app.playerExtraMovesAddedSignal.connect(*this, [this](int movesCount) { playOn(movesCount); });
    app.vadsExtraMovesAcceptedSignal.connect(
        *this, [this](bool isAccepted, const auto& reward) { _video.onAccepted(isAccepted, reward); });
}

void OutOfMovesPopupMediator::subscribe() {
    SellerMediator::subscribe();
    whileShown(app.vadsExtraMovesCheckedSignal, [this](bool isAvailable) { _video.onChecked(isAvailable); });
}

void OutOfMovesPopupMediator::onShowing() {
    // A return from the history must not set the flag again: if the moves came meanwhile, it stays
    // false and onShowed closes the popup.
    if (!view.isOpenedFromHistroy) _awaitsMoves = true;
    if (!_awaitsMoves) return;
    uiController.show(uiController.views.resourcesPanel);
    _purchase = app.purchaseModel.getPurchaseByType(app::VirtualResourceType::Moves);
    view.setMessage(text(app::AppTexts::OutOfMoves_Desc));
    // Without a purchase for moves the count reads 0 and the button is disabled.
    view.setAdditionalMovesCount(_purchase ? _purchase->product.resource.count() : 0);
    view.setAdditionalMovesPrice(priceOf(_purchase));
    view.playOnButton->isInteractable = _purchase != nullptr;
    _video.check();
}

// A popup that was covered during its video comes back, although the video's moves are being played by now.
void OutOfMovesPopupMediator::onShowed() {
    if (!_awaitsMoves) close();
}

void OutOfMovesPopupMediator::playOn(int movesCount) {
    // The exchange lets one signal through per wait, so a second one can't continue the game
    // twice. The flag is cleared even when the game is no longer running.
    if (!std::exchange(_awaitsMoves, false) || !app.stateManager.isStateActive(app::StateType::InGame)) return;
    if (isShown()) close();
    gameController.gameProxy().continueGame(movesCount, 0);
}

void OutOfMovesPopupMediator::onBackButton() {
    if (!_video.isPlaying()) giveUp();
}

void OutOfMovesPopupMediator::giveUp() {
    // Cleared first, so that moves arriving later no longer resume a game that was given up.
    _awaitsMoves = false;
    app.soundController.playCloseClickSfx();
    app.purchaseModel.removePreviousInternalPurchase(_purchase);
    close();
    app.sendLevelRecordSignal.dispatch();
}

}  // namespace ui
