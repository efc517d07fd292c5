#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/program/ScriptLine.h"
#include "platform/program/Sight.h"

namespace platform {

// Plays scripts of touches and keys as a player would, and looks at what he would see. A component of the root.
//
//     # one step on each line; a name or a text with blanks stands in double quotes
//     tap Quit/Yes                  an object, by the end of its path
//     tap at Quit/Yes               where it stands, whatever a finger hits there
//     tap 360 640                   a place in pixels from the lower left corner
//     tap 50% 20%                   or in parts of the screen
//     hold Gem 60                   for 60 frames
//     drag 10% 50% to Map/Level3 in 20
//     pinch 50% 50% from 100 to 400 in 20
//     down 1 360 640                finger 1 comes down, moves and leaves
//     move 1 Gem
//     up 1
//     key Escape                    pressed and released; also: press, release
//     type Hello
//
//     wait 30                       frames
//     wait until 300                that frame
//     wait for Quit                 until the object is there and active
//     wait for no Quit              until it is gone
//     wait for Coins "120"          until its label, or the first one below it, shows that text
//     expect Quit                   the same three, but they have to hold now
//     expect no Quit
//     expect Coins "120"
//     expect exception              one more may reach the log, and has to before the script ends
//     list                          prints every control that a finger can reach and every label that is seen
//     shot quit.png                 a picture of this frame
//
//     skip 3600                     the calendar jumps by seconds, also backwards; the frames' clock does not
//     pause                         the player leaves the game; takes no frame, and neither does skip
//     resume
//     offline                       nothing is reachable and every request fails, also to this machine
//     online
//
// A finger waits until the object that it names stands still and can be reached (Sight.h). No step waits longer than
// ten seconds. One that fails ends the script, and says its line and what was there instead.
class InputScript : public Component {
public:
    // A step takes its words from the line, may run for any number of frames, and fails by throwing. It is kept
    // with all that it captured.
    using Step = std::function<Routine(InputScript& script, ScriptLine& line)>;

    InputScript();

    void addStep(std::string name, Step step);  // for the steps of a program's own

    // Begins a script once the one before is over. `source` names it in messages.
    void play(std::string source, std::string text);
    bool isOver() const { return !_playing; }
    // For who stops the frames: a script that still has steps to begin, or an exception to wait for, has failed.
    void stop();
    const std::string& fault() const { return _fault; }  // of the last script: "file:line: why"; empty if none

    // --- What steps are made of. Points are pixels from the lower left corner.
    struct Way {
        Vec2 from, to;
    };
    Routine tap(Vec2 point, int frames = 4);
    Routine slide(Way finger, int frames = 15) { return slide(std::vector{finger}, frames); }
    Routine slide(std::vector<Way> fingers, int frames);  // all at the same time
    // Takes a place from the line. An object is waited for until a finger can reach it.
    Routine place(ScriptLine& line, Vec2& point, Reach reach);
    // Asks `hindrance` in every frame until it gives an empty text, and fails with its last answer after `frames`.
    // The function has to outlive the wait: give it a name in the line before.
    Routine waitWhile(const std::function<std::string()>& hindrance, int frames = patience);

    void expectException();

    static constexpr int patience = 600;  // frames

private:
    struct Line {
        int number;
        std::string text;
    };

    Routine playLines();
    void fail(int line, const std::string& why);
    void checkAwaitedExceptions();

    std::map<std::string, Step, std::less<>> _steps;
    Handle<Running> _playing;
    std::string _source;
    std::vector<Line> _lines;  // that are not blank
    std::size_t _next = 0;
    int _awaitedBefore = 0;  // exceptions that somebody else expects
    int _expectingLine = 0;  // the last that expected one
    std::string _fault;
};

}  // namespace platform
