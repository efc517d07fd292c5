#include "platform/program/Program.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>

#include "platform/animation/Animator.h"
#include "platform/animation/ClipPlayer.h"
#include "platform/animation/Skeleton.h"
#include "platform/audio/Audio.h"
#include "platform/data/Number.h"
#include "platform/data/Resources.h"
#include "platform/device/Device.h"
#include "platform/input/Gestures.h"
#include "platform/input/TouchBox.h"
#include "platform/net/Network.h"
#include "platform/program/InputScript.h"
#include "platform/render/Graphics.h"
#include "platform/render/MeshRenderer.h"
#include "platform/render/ParticleSystem.h"
#include "platform/render/SpriteRenderer.h"
#include "platform/render/TextMesh.h"
#include "platform/ui/FrameCounter.h"
#include "platform/ui/Image.h"
#include "platform/ui/Interface.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Localization.h"
#include "platform/ui/ScrollList.h"
#include "platform/ui/Slider.h"
#include "platform/ui/TextField.h"
#include "platform/ui/Toggle.h"

namespace platform {
namespace {

constexpr double step = 1.0 / 60;

}  // namespace

void knowPlatform(Scenes& scenes) {
    scenes.know<Element, Canvas, CanvasScaler, HorizontalLayout, VerticalLayout, GridLayout, Image, Label>();
    scenes.know<Button, Toggle, ToggleGroup, Slider, TextField, ScrollView, ScrollList, FrameCounter>();
    scenes.know<Camera, SpriteRenderer, MeshRenderer, TextMesh, ParticleSystem, TouchBox>();
    scenes.know<ClipPlayer, Animator, Skeleton, AudioSource, Gestures>();
}

int Program::start(ProgramSettings settings, int argc, char** argv, const std::function<void(Program&)>& begin) {
    int result = 1;
    guarded(settings.name, [&] {
        Program program(settings, argc, argv);
        begin(program);
        result = program.run();
    });
    return result;
}

std::unique_ptr<Program> Program::headless(std::vector<std::string> options) {
    options.insert(options.begin(), {"headless", "--headless"});
    std::vector<char*> argv;
    for (std::string& option : options) argv.push_back(option.data());
    return std::make_unique<Program>(ProgramSettings{.name = "headless"}, int(argv.size()), argv.data());
}

Program::Program(ProgramSettings settings, int argc, char** argv) : _settings(std::move(settings)) {
    readOptions(argc, argv);
    if (_data.empty() && _isHeadless) {
        std::string name = (std::filesystem::temp_directory_path() / (_settings.name + "-XXXXXX")).string();
        if (!mkdtemp(name.data())) refuse("there is no room for a temporary folder");
        _data = name;
        _isDataOurs = true;
    }
    if (_data.empty()) _data = persistentFolder(_settings.name);
    SDL_Init(SDL_INIT_EVENTS);

    _world = std::make_unique<World>();
    _world->isRepeatable = _isHeadless;
    if (_seed) _world->random.reseed(*_seed);
    if (_isHeadless || _date) _world->setNow(_date.value_or(std::chrono::system_clock::now()));
    Object& root = _world->root();
    knowPlatform(root.add<Scenes>(Resources(_assets)));
    auto& device = root.add<Device>(_data);
    if (_isHeadless)  // nobody is there to read a page
        device.open = [](const std::string& address) { return log(LogLevel::Log, "opens " + address), true; };
    root.add<Input>();
    root.add<Graphics>(_assets, ScreenSettings{_settings.title, _settings.width, _settings.height, !_isHeadless,
                                               _isDataOurs ? "" : _data / "pictures.cache"});
    root.add<Audio>(_assets / "sounds", _isHeadless ? Audio::Output::Nowhere : Audio::Output::Speaker);
    root.add<Interface>();
    root.add<Network>();
    root.add<Localization>(readFile(_assets / "texts.csv").value_or(""));
}

Program::~Program() {
    _world.reset();
    SDL_Quit();
    if (_isDataOurs) std::filesystem::remove_all(_data);
}

void Program::refuse(const std::string& reason) const {
    std::fprintf(stderr, "%s: %s (--help tells the options)\n", _settings.name.c_str(), reason.c_str());
    std::exit(2);
}

void Program::readOptions(int argc, char** argv) {
    auto number = [&](std::string_view text) {
        const auto value = parseNumber<std::int64_t>(text);
        if (!value || *value < 0) refuse(std::string(text) + " is no number");
        return *value;
    };
    for (int i = 1; i < argc; ++i) {
        std::string option = argv[i];
        auto value = [&]() -> std::string {
            if (++i == argc) refuse(option + " needs a value");
            return argv[i];
        };
        if (option == "--help") {
            std::printf(
                "%s%s\n"
                "  --size WxH              the screen in pixels\n"
                "  --headless              no window; every frame is a sixtieth of a second\n"
                "  --frames N              ends after N frames\n"
                "  --input FILE            plays a script of touches and keys\n"
                "  --shot FRAME:FILE.png   a picture of what that frame shows; any number of them\n"
                "  --seed N                chance repeats itself\n"
                "  --date 2026-05-01T08:30 what day it is when the program begins, by UTC\n"
                "  --data FOLDER           where to store\n"
                "  --assets FOLDER         scenes, pictures and sounds\n",
                _settings.name.c_str(), _settings.usage.c_str());
            std::exit(0);
        } else if (option == "--headless") {
            _isHeadless = true;
        } else if (option == "--frames") {
            _frames = number(value());
        } else if (option == "--input") {
            _script = value();
        } else if (option == "--seed") {
            _seed = std::uint64_t(number(value()));
        } else if (option == "--date") {
            std::string date = value();
            std::tm parts{};
            const char* end = strptime(date.c_str(), "%Y-%m-%dT%H:%M", &parts);
            if (!end || *end) refuse(date + " is no date like 2026-05-01T08:30");
            _date = std::chrono::system_clock::from_time_t(timegm(&parts));
        } else if (option == "--data") {
            _data = value();
        } else if (option == "--assets") {
            _assets = value();
        } else if (option == "--size") {
            std::string size = value();
            std::size_t middle = size.find('x');
            if (middle == size.npos) refuse("--size takes a width and a height: 720x1280");
            _settings.width = int(number(std::string_view(size).substr(0, middle)));
            _settings.height = int(number(std::string_view(size).substr(middle + 1)));
            if (_settings.width < 1 || _settings.height < 1) refuse("such a screen shows nothing");
        } else if (option == "--shot") {
            std::string shot = value();
            std::size_t middle = shot.find(':');
            if (middle == shot.npos) refuse("--shot takes a frame and a file: 60:picture.png");
            _shots.emplace(number(std::string_view(shot).substr(0, middle)), shot.substr(middle + 1));
        } else if (std::ranges::find(_settings.options, option) != _settings.options.end()) {
            _arguments.insert(_arguments.end(), {option, value()});
        } else if (option.starts_with("--")) {
            refuse("there is no option " + option);
        } else {
            _arguments.push_back(option);
        }
    }
    if (_isHeadless && !_frames && _shots.empty() && _script.empty())
        refuse("without a window there has to be an end: --frames, --input or --shot");
    if (_assets.empty()) _assets = assetsFolder();
}

int Program::run() {
    if (!_script.empty()) _input = _world->root().add<InputScript>(_script);
    while (!_world->isQuitting() && !isOver()) {
        if (!_isHeadless) takeEvents();
        if (_isPaused) {
            SDL_WaitEventTimeout(nullptr, 100);
            continue;
        }
        _world->step(_isHeadless ? float(step) : nextDelta());
        for (auto [shot, end] = _shots.equal_range(_world->frame()); shot != end; ++shot)
            _world->get<Graphics>().save(shot->second);
    }
    return _input && _input->hasFailed();
}

// A headless run ends when there is nothing more to do or to see.
bool Program::isOver() const {
    if (_frames) return _world->frame() >= _frames;
    bool isPlayed = !_input || _input->isOver();
    bool isSeen = _shots.empty() || _shots.rbegin()->first <= _world->frame();
    return _isHeadless && isPlayed && isSeen;
}

void Program::takeEvents() {
    Input& input = _world->get<Input>();
    auto pause = [&](bool isPaused) {
        if (isPaused != _isPaused) _world->paused.raise(_isPaused = isPaused);
    };
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
            case SDL_QUIT: _world->quit(); break;
            case SDL_APP_WILLENTERBACKGROUND: pause(true); break;
            case SDL_APP_DIDENTERFOREGROUND: pause(false); break;
            case SDL_RENDER_DEVICE_RESET: _world->get<Graphics>().releaseUnused(); break;  // the card has forgotten all
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) pause(true);
                if (event.window.event == SDL_WINDOWEVENT_RESTORED) pause(false);
                break;
            default: input.take(event);
        }
    }
}

// Waits for the next sixtieth of a second. A game that is late catches up bit by bit: it keeps time with the clock,
// and its frames are so nearly equal that everything moves smoothly.
float Program::nextDelta() {
    constexpr double longest = 0.1;
    double now = double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency());
    // After a halt the game goes on where it was, and a display that is nearly on time sets the pace.
    if (now - _due > longest || std::abs(now - _due) < step / 100) _due = now;
    double late = now - _due;
    if (late < 0) SDL_Delay(std::uint32_t(-late * 1000));
    double delta = step + std::max(late, 0.0) / 2;
    _due += delta;
    return float(delta);
}

}  // namespace platform
