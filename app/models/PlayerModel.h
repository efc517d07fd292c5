#pragma once

#include "app/models/Records.h"

namespace app {

struct AppModelScope;

// The one player. The operations on lives neither signal nor save: screens and commands change lives through
// `ClientController`. Those on coins signal, and leave the saving to their caller.
class PlayerModel {
public:
    explicit PlayerModel(AppModelScope& app) : _app(app) {}

    Player currentPlayer;

    void updatePhoto(const platform::Picture* photo);

    bool hasFullLifes() const { return currentPlayer.lifes >= Player::defaultLifesCount; }
    int getLifesToRefill() const { return Player::defaultLifesCount - currentPlayer.lifes; }
    bool addLife() { return !hasFullLifes() && addLifes(1); }
    bool addLifes(int lifes);  // false when there are five already
    bool removeLife();

    bool hasCoinsFor(int value) const { return currentPlayer.coins >= value; }
    void addCoins(int value);
    void setCoins(int value);
    bool spendCoins(int value);

    // These two save.
    void setRateUs(RateUsChoice rateUsChoice);
    void setPreviousRateusShowingDate();

private:
    AppModelScope& _app;
};

}  // namespace app
