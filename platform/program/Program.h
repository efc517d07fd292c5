#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/data/Options.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/World.h"

namespace platform {

class InputScript;

struct ProgramSettings {
    std::string name;            // under which the device keeps its data
    std::string title;           // of the window
    std::string arguments = {};  // its own arguments and options, as in a `Usage`
    std::vector<Option> options = {};
    int width = 720, height = 1280;  // the screen without a window; a window has this shape, as large as fits
    // Where within its persistent folder this run stores, if not at the top.
    std::function<std::string(const Options&)> dataSubfolder = {};
};

// A world with all the services of the platform, and its frame loop. Every program with a screen takes these options:
//
//     --size WxH               the screen in pixels
//     --headless               no window; every frame is a sixtieth of a second
//     --frames N               ends after N frames
//     --input FILE             plays a script of touches and keys (InputScript.h)
//     --shot FRAME:FILE.png    a picture of what that frame shows; any number of them
//     --seed N                 seeds the random source
//     --date 2026-05-01T08:30  what day it is when the program begins, by UTC
//     --data FOLDER            where to store; without a window a folder that is gone afterwards
//     --assets FOLDER          otherwise the one beside the program or above it
//
// With the same seed, date and script a headless run is deterministic: the same frame by frame.
class Program {
public:
    // A whole main function: makes the program, lets `begin` open its first scene, and runs it.
    static int start(const ProgramSettings& settings, int argc, char** argv,
                     const std::function<void(Program&)>& begin);

    // Without a window, for tests and tools. Its owner steps the world, plays scripts, or runs it to the options' end.
    static std::unique_ptr<Program> headless(std::vector<std::string> options = {},
                                             ProgramSettings settings = {"headless"});

    Program(ProgramSettings settings, Options options);  // throws a UsageError for a value that makes no sense
    ~Program();

    World& world() { return *_world; }
    Scenes& scenes() { return _world->get<Scenes>(); }
    InputScript& script();  // takes the steps of a program's own
    const Options& options() const { return _options; }
    const std::vector<std::string>& arguments() const { return _options.arguments(); }

    // Runs until somebody quits, and gives the exit status: that of `World::quit`, or 1 when the script failed or,
    // without a window, an unexpected exception has reached the log.
    int run();

    // For tests: runs frames until the script is over. Gives its fault, or an empty text. May be called again.
    //
    //     EXPECT_EQ(program->play("tap Quit/Yes \n wait for no Quit"), "");
    [[nodiscard]] std::string play(std::string text);

private:
    void addServices();
    void stepFrame();
    void takeEvents();
    float nextDelta();
    bool isOver();
    int exitStatus();

    ProgramSettings _settings;
    Options _options;
    bool _isHeadless;
    std::int64_t _frames;  // 0: until somebody quits
    std::multimap<std::int64_t, std::string> _shots;
    std::int64_t _exceptionsBefore;  // unexpected ones, of others in this process

    std::filesystem::path _data;
    bool _isDataOurs = false;  // to be removed
    std::unique_ptr<World> _world;
    bool _isPaused = false;
    double _due = 0;  // when the next frame begins, by the machine's clock
};

// Makes the components of the platform known to scene documents.
void registerPlatformComponents(Scenes& scenes);

}  // namespace platform
