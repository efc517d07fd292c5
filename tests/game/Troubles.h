#pragma once

#include <string>

#include "platform/program/Sight.h"
#include "tests/game/PlayedGame.h"

enum class Trouble { Refused, Maintenance, LostRequest, LostAnswer };

// A game in which a request goes wrong in one of the four ways, while the player presses the back key.
class TroubledGame : public PlayedGame {
protected:
    // The outcome of the next such request waits for `letThrough`.
    void holdBack(const std::string& request, platform::HttpMishap mishap = {}) {
        _isHeld = true;
        mishap.isLate = [this] { return _isHeld; };
        befall(request, std::move(mishap));
    }
    void holdBack(const std::string& request, Trouble trouble) {
        using enum Trouble;
        platform::HttpMishap mishap{.losesRequest = trouble == LostRequest, .losesAnswer = trouble == LostAnswer};
        if (trouble == Refused) mishap.answer = R"({"id":100,"status":"error"})";
        if (trouble == Maintenance) mishap.answer = R"({"id":105,"status":"error"})";
        holdBack(request, std::move(mishap));
    }
    void letThrough() {
        _isHeld = false;
        play("wait 40");
    }

    bool isSeen(const std::string& path) { return !platform::findActive(world(), path).empty(); }
    // What the player does about whatever tells him of the trouble.
    void dismissMessages() {
        if (isSeen("NoInternetConnectionPopup")) play("tap TryAgain \n wait for no NoInternetConnectionPopup");
        if (isSeen("InformationPopup")) play("key Escape \n wait for no InformationPopup");
        play("wait 30 \n expect no LoadingPopup");
    }

    // Logs in anew, which puts the server's numbers into the models.
    void expectTheServerToHave(int coins, int lives) {
        context().commandInvoker.loginAsGuest();
        play("wait 5");
        EXPECT_EQ(app().player().coins, coins);
        EXPECT_EQ(app().player().lifes, lives);
    }

private:
    bool _isHeld = false;
};

inline const auto allTroubles =
    testing::Values(Trouble::Refused, Trouble::Maintenance, Trouble::LostRequest, Trouble::LostAnswer);
