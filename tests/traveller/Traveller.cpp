#include "tests/traveller/Traveller.h"

#include <stdexcept>
#include <utility>

#include "platform/program/Sight.h"
#include "ui/base/MediatorBase.h"

namespace {

constexpr int patience = 30 * 60 * 60;  // frames without a new level

}  // namespace

void Traveller::travelTo(int level) {
    goUntil([&] { return context() && context()->app.player().lastUnlockedLevel >= level && sees("LobbyWindow"); });
}

void Traveller::restInLobby() {
    _staysInLobby = true;
    std::int64_t quietSince = _program.world().frame();
    goUntil([&] {
        if (!sees("LobbyWindow") || context()->app.uiManager.hasPopupsOnScreen()) quietSince = _program.world().frame();
        return _program.world().frame() - quietSince > 180;  // the walk to the next level takes its time
    });
    _staysInLobby = false;
}

void Traveller::goUntil(const std::function<bool()>& isThere) {
    int level = 0;
    std::int64_t since = 0;
    while (!isThere()) {
        const int now = context() ? context()->app.player().lastUnlockedLevel : 1;
        if (std::exchange(level, now) != now) {
            since = _program.world().frame();
            _losses = 0;
        }
        if (_program.world().frame() - since > patience)
            throw std::runtime_error("no way on at level " + std::to_string(level) + ":\n" +
                                     listScreen(_program.world()));
        takeNextStep();
        play("wait 6");
    }
}

void Traveller::play(const std::string& script) {
    const std::string fault = _program.play(script);
    if (!fault.empty()) throw std::runtime_error(fault + "\nOn the screen:\n" + listScreen(_program.world()));
}

bool Traveller::sees(std::string_view path) const { return !findActive(_program.world(), path).empty(); }

void Traveller::takeNextStep() {
    if (!context()) return;
    if (const std::string popup = topPopup(); !popup.empty()) return answer(popup);
    if (context()->app.uiManager.hasPopupsOnScreen()) return;
    if (sees("MenuWindow")) tapAny("MenuWindow", {"PlayGuest"});
    if (sees("InGameWindow")) playLevel();
    if (sees("LobbyWindow") && !_staysInLobby)
        tapAny("Map", {"Level" + std::to_string(context()->app.player().lastUnlockedLevel)});
}

void Traveller::answer(const std::string& popup) {
    if (popup == "InformationPopup" || popup == "NoInternetConnectionPopup" || popup == "PurchaseFailedPopup")
        throw std::runtime_error("something has failed:\n" + listScreen(_program.world()));

    if (popup == "TutorialPopup") {
        if (!tapAny(popup, {"Next"})) playLevel();
    } else if (popup == "LevelTargetPopup") {
        if (_staysInLobby)
            tapAny(popup, {"Next", "Close"});
        else
            tapAny(popup, {"Next", "Retry", "Play"});
    } else if (popup == "OutOfMovesPopup") {
        _losses += tapAny(popup, {"Close"});
    } else if (popup == "GetLivesPopup") {
        if (tapAny(popup, {"Close"})) play("pause \n skip 7200 \n resume \n wait 70");
    } else if (popup == "PowerupPurchasePopup") {
        tapAny(popup, {"Purchase"});  // only a tutorial leads him here, and then it is free
    } else {
        tapAny(popup, {"Ok", "Claim", "Okay", "Continue", "Close"});
    }
}

// The bot would lose the same game again, so each new try leaves its way at another move.
void Traveller::playLevel() {
    if (playsBadly) return play("play badly");
    if (_losses > 0) play("play " + std::to_string(_losses - 1) + "\n play badly 1");
    play("play");
}

// Taps the first of these controls that a finger can reach, and waits until that has been noticed.
bool Traveller::tapAny(const std::string& within, std::initializer_list<std::string_view> controls) {
    for (const platform::Object* screen : findActive(_program.world(), within))
        for (std::string_view name : controls)
            for (const platform::Object* control : findActive(_program.world(), name)) {
                if (!control->isBelow(*screen) || !obstacle(*control, platform::Reach::Tap).empty()) continue;
                const platform::Vec2 point = screenPoint(*control).value();
                play("tap " + std::to_string(int(point.x)) + ' ' + std::to_string(int(point.y)) + "\n wait 10");
                return true;
            }
    return false;
}

std::string Traveller::topPopup() const {
    const framework::UIPopupView* popup = context()->uiController.getCurrentPopup();
    return popup ? popup->object().name() : "";
}
