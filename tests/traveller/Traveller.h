#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>

#include "game/Game.h"

// A sensible player of the whole game, for the journey's test and the bench. He looks at what is on the screen and
// answers it with script steps alone: he plays carefully, takes what is given, declines what costs, and waits for
// lives. What he can't get past he throws as a std::runtime_error, with what he saw.
class Traveller {
public:
    explicit Traveller(platform::Program& program) : _program(program) {}

    void travelTo(int level);  // until it is unlocked and its popup is open, or would be next
    void restInLobby();        // until the lobby has no more popups to show
    void goUntil(const std::function<bool()>& isThere);

    void play(const std::string& script);
    bool sees(std::string_view path) const;

    bool playsBadly = false;

private:
    void takeNextStep();
    void answer(const std::string& popup);
    bool tapAny(const std::string& within, std::initializer_list<std::string_view> controls);
    void playLevel();

    const ui::UIContext* context() const { return _program.world().get<game::Game>().context(); }
    std::string topPopup() const;  // its name; empty without one

    platform::Program& _program;
    bool _staysInLobby = false;
    int _losses = 0;  // of the level that he is at
};
