#include "game/steps/TravelSteps.h"

#include <chrono>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/steps/LevelSteps.h"
#include "ui/base/MediatorBase.h"

namespace game {

using platform::InputScript;
using platform::Routine;
using platform::ScriptLine;
using platform::Vec2;

namespace {

// In frames.
constexpr int patience = 30 * 60 * 60;  // without a new level
constexpr int glance = 6;               // from one look at the screen to the next
constexpr int calm = 180;               // without a popup: the walk to the next level takes its time

// The player, for one step.
class Traveller {
public:
    Traveller(InputScript& script, const std::function<const ui::UIContext*()>& context)
        : _script(script), _world(script.world()), _context(context) {}

    Routine travel(ScriptLine& line);
    Routine rest(ScriptLine& line);

private:
    Routine goUntil(const std::function<bool()>& isThere);
    Routine takeNextStep();
    Routine playLevel();
    Routine waitForLives();

    std::optional<Vec2> controlToTap(const std::string& popup) const;
    std::optional<Vec2> firstInReach(std::string_view screen, const std::vector<std::string>& controls) const;
    std::runtime_error failure(const std::string& what) const;

    bool sees(std::string_view path) const { return !findActive(_world, path).empty(); }
    bool hasPopups() const { return _context()->app.uiManager.hasPopupsOnScreen(); }
    int level() const { return _context() ? _context()->app.player().lastUnlockedLevel : 1; }

    InputScript& _script;
    platform::World& _world;
    const std::function<const ui::UIContext*()>& _context;
    Manner _manner = Manner::Careful;
    bool _isResting = false;
    int _losses = 0;  // of the level that he is at
};

Routine Traveller::travel(ScriptLine& line) {
    _manner = takeManner(line);
    std::function<bool()> isThere;
    if (line.has("until")) {
        isThere = [this, object = line.take("an object")] { return sees(object); };
    } else {
        line.need("to");
        isThere = [this, goal = int(line.number())] { return level() >= goal && sees("LobbyWindow"); };
    }
    line.end();
    co_await goUntil(isThere);
}

Routine Traveller::rest(ScriptLine& line) {
    line.end();
    _isResting = true;
    std::int64_t quietSince = _world.frame();
    const std::function<bool()> isQuiet = [&] {
        if (!sees("LobbyWindow") || hasPopups()) quietSince = _world.frame();
        return _world.frame() - quietSince > calm;
    };
    co_await goUntil(isQuiet);
}

Routine Traveller::goUntil(const std::function<bool()>& isThere) {
    std::int64_t since = _world.frame();
    for (int reached = level(); !isThere();) {
        if (std::exchange(reached, level()) != level()) {
            since = _world.frame();
            _losses = 0;
        }
        if (_world.frame() - since > patience) throw failure("no way on at level " + std::to_string(reached));
        if (_context()) co_await takeNextStep();
        co_await platform::frame(glance);
    }
}

Routine Traveller::takeNextStep() {
    const framework::UIPopupView* top = _context()->uiController.getCurrentPopup();
    if (!top && hasPopups()) co_return;  // one is coming or going
    const std::string popup = top ? top->object().name() : "";
    if (popup == "InformationPopup" || popup == "NoInternetConnectionPopup" || popup == "PurchaseFailedPopup")
        throw failure("something has failed");

    if (const std::optional<Vec2> control = controlToTap(popup)) {
        co_await _script.tap(*control);
        co_await platform::frame(10);  // until that has been noticed
        _losses += popup == "OutOfMovesPopup";
        if (popup == "GetLivesPopup") co_await waitForLives();
    } else if (top ? popup == "TutorialPopup" : sees("InGameWindow")) {
        co_await playLevel();
    }
}

// The bot would lose the same game again, so each new try leaves its way at another move.
Routine Traveller::playLevel() {
    if (_manner == Manner::Careful && _losses > 0) {
        co_await playMoves(_script, *_context(), Manner::Careful, _losses - 1);
        co_await playMoves(_script, *_context(), Manner::Bad, 1);
    }
    co_await playMoves(_script, *_context(), _manner);
}

Routine Traveller::waitForLives() {
    _world.paused.raise(true);
    _world.setNow(_world.now() + std::chrono::hours(2));
    _world.paused.raise(false);
    co_await platform::frame(70);  // the lives' timer ticks once a second
}

std::optional<Vec2> Traveller::controlToTap(const std::string& popup) const {
    if (popup.empty()) {
        if (sees("MenuWindow")) return firstInReach("MenuWindow", {"PlayGuest"});
        if (_isResting || !sees("LobbyWindow")) return std::nullopt;
        return firstInReach("Map", {"Level" + std::to_string(level())});
    }
    if (popup == "TutorialPopup") return firstInReach(popup, {"Next"});
    if (popup == "LevelTargetPopup" && _isResting) return firstInReach(popup, {"Next", "Close"});
    if (popup == "LevelTargetPopup") return firstInReach(popup, {"Next", "Retry", "Play"});
    if (popup == "OutOfMovesPopup" || popup == "GetLivesPopup") return firstInReach(popup, {"Close"});
    // Only a tutorial leads him here, and then it is free.
    if (popup == "PowerupPurchasePopup") return firstInReach(popup, {"Purchase"});
    return firstInReach(popup, {"Ok", "Claim", "Okay", "Continue", "Close"});
}

std::optional<Vec2> Traveller::firstInReach(std::string_view screen, const std::vector<std::string>& controls) const {
    for (const platform::Object* within : findActive(_world, screen))
        for (const std::string& name : controls)
            for (const platform::Object* control : findActive(_world, name))
                if (control->isBelow(*within) && obstacle(*control, platform::Reach::Tap).empty())
                    return screenPoint(*control);
    return std::nullopt;
}

std::runtime_error Traveller::failure(const std::string& what) const {
    return std::runtime_error(what + ". On the screen:\n" + listScreen(_world));
}

}  // namespace

void addTravelSteps(InputScript& script, std::function<const ui::UIContext*()> context) {
    const auto add = [&](std::string name, Routine (Traveller::*step)(ScriptLine&)) {
        script.addStep(std::move(name), [context, step](InputScript& script, ScriptLine& line) -> Routine {
            Traveller traveller(script, context);
            co_await (traveller.*step)(line);
        });
    };
    add("travel", &Traveller::travel);
    add("rest", &Traveller::rest);
}

}  // namespace game
