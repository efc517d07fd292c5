#include "tools/soak/game/Session.h"

#include <algorithm>
#include <array>
#include <limits>
#include <vector>

#include "app/commands/CommandInvoker.h"
#include "platform/data/Resources.h"
#include "platform/ui/Localization.h"
#include "tools/soak/game/CarelessPlayer.h"
#include "ui/base/UIContext.h"

namespace tools {
namespace {

// Frames.
constexpr int longestSpell = 90 * 60;
constexpr int timeToSettle = 2 * 60;
constexpr int afterSpoiling = 30 * 60;

class Session {
public:
    Session(WatchedGame& game, std::uint32_t seed, const SessionPlan& plan)
        : _game(game),
          _plan(plan),
          _random(seed),
          _player(game, _random.next()),
          _line(game, _random.next(), plan.spoiling) {}

    [[noreturn]] void play() {
        auto& texts = _game.world().get<platform::Localization>();
        texts.setLanguage(std::array{"English", "Russian", "Spanish"}[std::size_t(_random.below(3))]);
        _game.checksTexts = !_plan.mayEndInError;
        if (_plan.beginsCalmly) {
            checkWayOn();
            _game.wait(timeToSettle);
            _game.note(Entry::Kind::Settled);
        }
        const std::int64_t end = frame() + _plan.frames;
        if (_plan.isKilled) _game.lastFrame = end;
        while (frame() < end && !isSpoiltEnough()) {
            playSpell(std::min(end, frame() + _random.below(longestSpell)));
            if (_plan.hasMishaps) checkWayOn();
        }
        _player.isRestless = _line.lastSpoiltFrame().has_value();
        while (_player.isRestless && !isSpoiltEnough()) playSpell(frame() + afterSpoiling);
        checkWayOn();
        _game.end(false);
    }

private:
    // One mood of the player's, and one state of the line.
    void playSpell(std::int64_t end) {
        _player.changeMood();
        if (_plan.hasMishaps) _line.mishapChance = std::array{0.0, 0.1, 0.25, 0.6}[std::size_t(_random.below(4))];
        _player.losesNetwork = _line.mishapChance > 0;
        while (frame() < end && !isSpoiltEnough()) _player.act();
    }

    void checkWayOn() {
        _line.calmDown();
        _game.hasShownError = false;
        if (!_player.findWayOn() && !(_plan.mayEndInError && _game.hasShownError)) _game.fail("there is no way on");
    }

    bool isSpoiltEnough() const {
        return _line.lastSpoiltFrame() && frame() > *_line.lastSpoiltFrame() + afterSpoiling;
    }
    std::int64_t frame() const { return _game.world().frame(); }

    WatchedGame& _game;
    const SessionPlan& _plan;
    platform::Rng _random;
    CarelessPlayer _player;
    BadLine _line;
};

}  // namespace

void playSession(WatchedGame& game, std::uint32_t seed, const SessionPlan& plan) { Session(game, seed, plan).play(); }

void playScript(WatchedGame& game) {
    const std::string script = platform::readFile(game.options().text("--input").value()).value();
    const BadLine line(game, 0, {});
    if (const std::string fault = game.play(script, std::numeric_limits<int>::max()); !fault.empty()) game.fail(fault);
    game.end(false);
}

void giveHeadStart(WatchedGame& game, const HeadStart& start) {
    if (const std::string fault = game.play("wait for PlayGuest"); !fault.empty()) game.fail(fault);
    std::vector<app::protocol::UserLevelData> levels;
    for (const Win& win : start.wins())
        levels.push_back({.level_id = win.level, .stars = win.stars, .score = win.score});
    app::CommandInvoker& commands = game.context()->commandInvoker;
    commands.loginAsGuest([&] {
        commands.cheatSetLevelsProgress(levels);
        commands.cheatSetCoins(start.coins);
    });
    game.wait(10);
    game.end(false);
}

}  // namespace tools
