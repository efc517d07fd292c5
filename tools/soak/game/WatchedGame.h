#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/program/Program.h"
#include "tools/soak/game/Journal.h"

namespace app {
struct AppContextInject;
}
namespace ui {
struct UIContext;
}

namespace tools {

// One start of the whole game without a window, in a process of its own, and all that is watched in every frame:
// exceptions, texts, logins and wins. It tells the journal, and ends the process at the first fault.
class WatchedGame {
public:
    WatchedGame(std::vector<std::string> options, int journalFile);
    ~WatchedGame();

    // Plays a line of a script, for so many frames at most. Gives its fault, if any.
    std::string play(const std::string& step, int frames = 3600);
    void wait(int frames);
    void turnScreen() { _isTurned = !_isTurned; }
    void awaitReplies();  // the server has then carried out all that was sent

    void note(Entry::Kind kind, std::string subject = {}, std::string detail = {}) const;
    [[noreturn]] void fail(const std::string& fault) const;
    [[noreturn]] void end(bool isKilled);

    const platform::Options& options() const { return _program->options(); }
    platform::World& world() const { return _program->world(); }
    const ui::UIContext* context() const;  // absent until the application has started

    bool checksTexts = true;      // a spoilt reply may name any text
    bool hasNewLogin = false;     // a game state is on its way to the models
    bool hasShownError = false;   // since this was cleared
    std::int64_t lastFrame = -1;  // after which it is killed

private:
    void stepFrame();
    void listen(const ui::UIContext& context);
    void watchPopups(const ui::UIContext& context);
    void checkTexts() const;

    int _journalFile;
    std::atomic<int> _logLines = 0;
    std::shared_ptr<const void> _logListener;
    std::unique_ptr<platform::Program> _program;
    platform::Vec2 _upright;
    bool _isTurned = false;
    bool _isListening = false;
    std::optional<Win> _win;  // of the play on the board
    bool _isWinShown = false;
};

}  // namespace tools
