#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "platform/scene/Component.h"
#include "platform/scene/Geometry.h"

namespace platform {

// Plays a script of touches and keys, as a player would do it:
//
//     # one step on each line
//     tap Quit/Yes                  an object, by the end of its path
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
//     wait 30                       frames
//     wait for Quit                 until the object is there and active
//     wait until 300                that frame
//
// Steps that name an object wait for it, ten seconds at most.
class InputScript : public Component {
public:
    explicit InputScript(std::filesystem::path file) : _file(std::move(file)) {}

    bool isOver() const { return _isOver; }
    bool hasFailed() const { return _hasFailed; }

protected:
    void created() override;

private:
    struct Line;
    struct Way {
        Vec2 from, to;
    };
    Routine play();
    Routine perform(Line line);
    Routine slide(std::vector<Way> fingers, int frames);  // all at the same time
    Routine place(Line& line, Vec2& at);
    Routine find(std::string path, Handle<Object>& object);

    std::filesystem::path _file;
    bool _isOver = false;
    bool _hasFailed = false;
};

}  // namespace platform
