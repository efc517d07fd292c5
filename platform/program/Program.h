#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/scene/Scenes.h"
#include "platform/scene/World.h"

namespace platform {

class InputScript;

struct ProgramSettings {
    std::string name;                       // under which the device keeps its data
    std::string title;                      // of the window
    std::string usage;                      // of its own options and arguments, for --help
    std::vector<std::string> options = {};  // its own, each with a value; both are found among the arguments
    int width = 720, height = 1280;
};

// What every program on this platform is started with:
//
//     --size WxH               the screen in pixels
//     --headless               no window; every frame is a sixtieth of a second
//     --frames N               ends after N frames
//     --input FILE             plays a script of touches and keys (InputScript.h)
//     --shot FRAME:FILE.png    a picture of what that frame shows; any number of them
//     --seed N                 chance repeats itself
//     --date 2026-05-01T08:30  what day it is when the program begins, by UTC
//     --data FOLDER            where to store; without a window a folder that is gone afterwards
//     --assets FOLDER          otherwise the one beside the program or above it
//
// With the same seed, date and script a headless run is the same frame by frame.
class Program {
public:
    // A whole main function: makes the program, lets `begin` open its first scene, and runs it.
    static int start(ProgramSettings settings, int argc, char** argv, const std::function<void(Program&)>& begin);

    // Without a window, for tests and tools. With these options its owner steps it, or runs it for a frame.
    static std::unique_ptr<Program> headless(std::vector<std::string> options = {"--frames", "1"});

    // Ends the process when the options ask for help or make no sense.
    Program(ProgramSettings settings, int argc, char** argv);
    ~Program();

    World& world() { return *_world; }
    Scenes& scenes() { return _world->get<Scenes>(); }
    const std::vector<std::string>& arguments() const { return _arguments; }  // what is left of the options

    // Runs until somebody quits. Gives the process's result: 1 when the script could not be played.
    int run();

private:
    void readOptions(int argc, char** argv);
    [[noreturn]] void refuse(const std::string& reason) const;
    void takeEvents();
    float nextDelta();
    bool isOver() const;

    ProgramSettings _settings;
    std::vector<std::string> _arguments;
    std::multimap<std::int64_t, std::string> _shots;
    std::filesystem::path _assets, _data, _script;
    std::int64_t _frames = 0;  // 0: until somebody quits
    bool _isHeadless = false;
    bool _isDataOurs = false;  // to be removed
    bool _isPaused = false;
    std::optional<std::uint64_t> _seed;
    std::optional<std::chrono::system_clock::time_point> _date;

    std::unique_ptr<World> _world;
    Handle<InputScript> _input;
    double _due = 0;  // when the next frame begins, by the machine's clock
};

// Makes the components of the platform known to scene documents.
void knowPlatform(Scenes& scenes);

}  // namespace platform
