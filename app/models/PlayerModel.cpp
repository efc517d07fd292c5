#include "app/models/PlayerModel.h"

#include <algorithm>

#include "app/models/AppModelScope.h"
#include "app/models/Bounded.h"

namespace app {

void PlayerModel::updatePhoto(const platform::Picture* photo) {
    currentPlayer.photo = photo;
    _app.userPhotoChangedSignal.dispatch(currentPlayer);
}

bool PlayerModel::addLifes(int lifes) {
    if (currentPlayer.lifes == Player::defaultLifesCount) return false;
    currentPlayer.lifes = std::clamp(saturatedSum(currentPlayer.lifes, lifes), 0, Player::defaultLifesCount);
    return true;
}

bool PlayerModel::removeLife() {
    if (currentPlayer.lifes <= 0) return false;
    --currentPlayer.lifes;
    return true;
}

void PlayerModel::addCoins(int value) { setCoins(saturatedSum(currentPlayer.coins, value)); }

void PlayerModel::setCoins(int value) {
    currentPlayer.coins = value;
    _app.playerCoinsChangedSignal.dispatch(value);
}

bool PlayerModel::spendCoins(int value) {
    if (!hasCoinsFor(value)) return false;
    setCoins(saturated(std::int64_t(currentPlayer.coins) - value));
    return true;
}

void PlayerModel::setRateUs(RateUsChoice rateUsChoice) {
    currentPlayer.rateUsChoice = rateUsChoice;
    _app.storageService.savePlayer();
}

void PlayerModel::setPreviousRateusShowingDate() {
    currentPlayer.rateUsTimestamp = framework::DateTimeUtils::getCurrentMilliseconds(_app.world);
    _app.storageService.savePlayer();
}

}  // namespace app
