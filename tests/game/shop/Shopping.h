#pragma once

#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "level/setup/GameController.h"
#include "tests/game/Troubles.h"

// A player who has met every power-up and booster, at the places where something is sold.
class Shopping : public TroubledGame {
protected:
    void enterLobby(int coins = 150, int lives = 5) {
        beginAsPlayer(21, coins, lives);
        enterQuietLobby();
    }
    void startLevel(int levelNumber) {
        app().inGameModel.levelNumber = levelNumber;
        app().inGameModel.levelTarget = app().clientController.getTarget(levelNumber);
        ui().showLevelTargetPopup();
        play("tap Buttons/Play \n wait for InGameWindow \n play 0 \n wait for no GoalReinforcementStrip");
    }
    void enterLevel(int coins = 150) {
        enterLobby(coins);
        startLevel(6);
    }
    void runOutOfMoves(int coins = 150) {
        enterLevel(coins);
        play("play badly \n wait for OutOfMovesPopup");
    }

    // Each opens the popup that sells it, as a player would where that is quick.
    void askForCoins(int coins = 150) {
        enterLobby(coins);
        play("tap AddCoins \n wait for ShopPopup");
    }
    void askForMoneyOffer() {
        beginAsPlayer(21);
        context().commandInvoker.completeLevel(20, 5000, 3, 0);  // a win brings the welcome offer
        play("wait 5");
        enterQuietLobby();
        for (const auto& offer : app().offerModel.allOffers())
            offer->displayType = offer->product ? app::OfferDisplayType::Shop : app::OfferDisplayType::None;
        play("tap AddCoins \n wait for ShopPopup");
    }
    void askForLives(int coins = 150) {
        enterLobby(coins, 0);
        play("tap AddLifes \n wait for GetLivesPopup");
    }
    void askForPowerUp(int coins = 150) {
        enterLevel(coins);
        powerUp = app().adsModel.availablePowerUp();
        app().powerUpModel.setPowerUpAmount(powerUp, 0);
        app().playerPowerupChangedSignal.dispatch(powerUp, 0);
        play("tap Powerups/" + std::string(platform::nameOf(powerUp)) + "\n wait for PowerupPurchasePopup");
    }
    void askForBooster(int coins = 150) {
        enterLobby(coins);
        app().boosterModel.boosterToPurchase = app::BoosterType::Bomb;
        ui().showBoosterPurchasePopup();
    }

    // What the stand-ins for the store and the videos are to get wrong.
    void orderFaults(std::string_view json) {
        begin();
        end();
        std::filesystem::create_directories(folder / "outside");
        std::ofstream(folder / "outside/faults.json") << json;
    }

    // The request that these steps send meets its trouble only after the back key has been pressed.
    void playWith(Trouble trouble, const std::string& request, const std::string& steps) {
        holdBack(request, trouble);
        play(steps + "\n wait for LoadingPopup \n wait 5 \n key Escape \n wait 20");
        letThrough();
        play("expect no LoadingPopup");
    }
    // The game notices by itself after some seconds that the network is there.
    void goOn() {
        dismissMessages();
        app().connectionService.checkConnection();
    }

    // A new login replaces what the game believes by what the server has.
    void expectTheServerAgrees() {
        const auto belongings = [this] {
            std::vector<int> stock;
            for (app::PowerUpType type : app::powerUpTypes) stock.push_back(app().powerUpModel.getPowerUpAmount(type));
            return std::tuple{coins(), app().player().lifes, stock, boosters(app::BoosterType::Bomb)};
        };
        const auto believed = belongings();
        context().commandInvoker.loginAsGuest();
        play("wait 5");
        EXPECT_EQ(believed, belongings());
    }
    void expectNoPopup() {
        play("wait 40");
        EXPECT_FALSE(app().uiManager.hasPopupsOnScreen()) << platform::listScreen(world());
    }

    int coins() { return app().player().coins; }
    int boosters(app::BoosterType type) { return app().boosterModel.getUserBoosterByType(type)->count; }
    int movesLeft() { return context().gameController.gameProxy().target().limitation.currentValue; }

    app::PowerUpType powerUp{};  // the one that a video gives
};
