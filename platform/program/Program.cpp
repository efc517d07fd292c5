#include "platform/program/Program.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <utility>

#include "platform/animation/Animator.h"
#include "platform/animation/ClipPlayer.h"
#include "platform/animation/Skeleton.h"
#include "platform/audio/Audio.h"
#include "platform/data/PrivateFolder.h"
#include "platform/data/Resources.h"
#include "platform/device/Device.h"
#include "platform/input/Gestures.h"
#include "platform/input/TouchBox.h"
#include "platform/net/Network.h"
#include "platform/program/InputScript.h"
#include "platform/render/Graphics.h"
#include "platform/render/MeshRenderer.h"
#include "platform/render/ParticleSystem.h"
#include "platform/render/PixelMemory.h"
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

Usage usageOf(const ProgramSettings& settings) {
    static const Option common[] = {
        {"--size", "WxH", "the screen in pixels"},
        {"--headless", "", "no window; every frame is a sixtieth of a second"},
        {"--frames", "N", "ends after N frames"},
        {"--input", "FILE", "plays a script of touches and keys"},
        {"--shot", "FRAME:FILE.png", "a picture of what that frame shows; any number of them"},
        {"--seed", "N", "the same number gives the same random numbers"},
        {"--date", "2026-05-01T08:30", "what day it is when the program begins, by UTC"},
        {"--data", "FOLDER", "where to store"},
        {"--assets", "FOLDER", "scenes, pictures and sounds"},
    };
    Usage usage{.name = settings.name, .arguments = settings.arguments, .options = settings.options};
    usage.options.insert(usage.options.end(), std::begin(common), std::end(common));
    return usage;
}

// The two halves of "720x1280" or "60:picture.png".
std::pair<std::string, std::string> halves(const std::string& value, char between, const char* example) {
    const std::size_t middle = value.find(between);
    if (middle == value.npos) throw UsageError(value + " is nothing like " + example);
    return {value.substr(0, middle), value.substr(middle + 1)};
}

std::filesystem::path makeTemporaryFolder(const std::string& program) {
    std::string name = (std::filesystem::temp_directory_path() / (program + "-XXXXXX")).string();
    if (!mkdtemp(name.data())) throw std::runtime_error("there is no room for a temporary folder");
    return name;
}

}  // namespace

void registerPlatformComponents(Scenes& scenes) {
    scenes.registerComponents<Element, Canvas, CanvasScaler, HorizontalLayout, VerticalLayout, GridLayout, Image,
                              Label>();
    scenes.registerComponents<Button, Toggle, ToggleGroup, Slider, TextField, ScrollView, ScrollList, FrameCounter>();
    scenes.registerComponents<Camera, SpriteRenderer, MeshRenderer, TextMesh, ParticleSystem, TouchBox>();
    scenes.registerComponents<ClipPlayer, Animator, Skeleton, AudioSource, Gestures>();
}

int Program::start(const ProgramSettings& settings, int argc, char** argv, const std::function<void(Program&)>& begin) {
    return runMain(usageOf(settings), argc, argv, [&](const Options& options) {
        if (options.has("--headless") && !options.has("--frames") && !options.has("--input") && !options.has("--shot"))
            throw UsageError("without a window there has to be an end: --frames, --input or --shot");
        Program program(settings, options);
        begin(program);
        return program.run();
    });
}

std::unique_ptr<Program> Program::headless(std::vector<std::string> options, ProgramSettings settings) {
    options.insert(options.begin(), "--headless");
    Options read(usageOf(settings), options);
    return std::make_unique<Program>(std::move(settings), std::move(read));
}

Program::Program(ProgramSettings settings, Options options)
    : _settings(std::move(settings)),
      _options(std::move(options)),
      _isHeadless(_options.has("--headless")),
      _frames(_options.number<std::int64_t>("--frames", 1).value_or(0)),
      _exceptionsBefore(exceptionCount().unexpected),
      _world(std::make_unique<World>()) {
    for (const std::string& shot : _options.texts("--shot")) {
        const auto [frame, file] = halves(shot, ':', "60:picture.png");
        _shots.emplace(Options::toNumber(frame, 1), file);
    }
    if (const auto size = _options.text("--size")) {
        const auto [width, height] = halves(*size, 'x', "720x1280");
        _settings.width = Options::toNumber(width, 1);
        _settings.height = Options::toNumber(height, 1);
    }
    _world->isRepeatable = _isHeadless;
    if (const auto seed = _options.number<std::uint64_t>("--seed")) _world->random.reseed(*seed);
    if (const auto date = _options.date("--date"))
        _world->setNow(*date);
    else if (_isHeadless)
        _world->setNow(std::chrono::system_clock::now());

    if (const auto data = _options.text("--data")) {
        _data = *data;
    } else {
        _isDataOurs = _isHeadless;
        _data = _isHeadless ? makeTemporaryFolder(_settings.name) : persistentFolder(_settings.name);
        if (_settings.dataSubfolder && !_isHeadless) _data /= _settings.dataSubfolder(_options);
    }
    makePrivateFolder(_data);
    reuseFreedMemory();
    // SDL makes events of Ctrl-C and SIGTERM, which only a program with a window reads.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, _isHeadless ? "1" : "0");
    SDL_Init(SDL_INIT_EVENTS);
    // A closed terminal ends the program as SIGTERM does, unless it was started with nohup.
    if (std::signal(SIGHUP, SIG_IGN) != SIG_IGN) std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
    addServices();
}

Program::~Program() {
    _world.reset();
    SDL_Quit();
    std::error_code ignored;
    if (_isDataOurs) std::filesystem::remove_all(_data, ignored);
}

void Program::addServices() {
    const auto given = _options.text("--assets");
    const std::filesystem::path assets = given ? std::filesystem::path(*given) : assetsFolder();
    Object& root = _world->root();
    registerPlatformComponents(root.add<Scenes>(Resources(assets)));
    auto& device = root.add<Device>(_data);
    root.add<Input>();
    root.add<Graphics>(assets, ScreenSettings{.title = _settings.title,
                                              .width = _settings.width,
                                              .height = _settings.height,
                                              .hasWindow = !_isHeadless,
                                              .cache = _isDataOurs ? "" : _data / "pictures.cache",
                                              .fitsDisplay = !_options.has("--size")});
    root.add<Audio>(assets / "sounds", _isHeadless ? Audio::Output::Nowhere : Audio::Output::Speaker);
    root.add<Interface>();
    const Http& http = root.add<Network>().http;
    root.add<Localization>(readFile(assets / "texts.csv").value_or(""));
    root.add<InputScript>();

    // A headless run doesn't depend on the machine's network, and nobody is there to read a page.
    device.isReachable = [&http, isHeadless = _isHeadless](const std::string& server) {
        return !http.isOffline() && (isHeadless || isNetworkReachable(server));
    };
    if (_isHeadless)
        device.open = [](const std::string& address) { return log(LogLevel::Log, "opens " + address), true; };
}

InputScript& Program::script() { return _world->get<InputScript>(); }

int Program::run() {
    if (const auto file = _options.text("--input")) {
        std::optional<std::string> text = readFile(*file);
        if (!text) throw std::runtime_error(*file + " can't be read");
        script().play(*file, std::move(*text));
    }
    while (!_world->isQuitting() && !isOver()) {
        if (!_isHeadless) takeEvents();
        if (_isPaused)
            SDL_WaitEventTimeout(nullptr, 100);
        else
            stepFrame();
    }
    if (_isHeadless) script().stop();  // a window may be closed at any time
    return exitStatus();
}

std::string Program::play(std::string text) {
    script().play("script", std::move(text));
    while (!_world->isQuitting() && !script().isOver()) stepFrame();
    script().stop();
    return script().fault();
}

void Program::stepFrame() {
    _world->step(_isHeadless ? float(step) : nextDelta());
    for (auto [shot, end] = _shots.equal_range(_world->frame()); shot != end; ++shot)
        _world->get<Graphics>().save(shot->second);
}

// A headless run ends when there is nothing more to do or to see.
bool Program::isOver() {
    if (_frames) return _world->frame() >= _frames;
    const bool isSeen = _shots.empty() || _shots.rbegin()->first <= _world->frame();
    return _isHeadless && script().isOver() && isSeen;
}

int Program::exitStatus() {
    if (_world->exitStatus() != 0) return _world->exitStatus();
    const std::int64_t exceptions = exceptionCount().unexpected - _exceptionsBefore;
    const bool hasThrown = _isHeadless && exceptions > 0;
    if (hasThrown) log(LogLevel::Error, std::to_string(exceptions) + " unexpected exception(s) reached the log");
    return hasThrown || !script().fault().empty();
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
                if (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_MAXIMIZED)
                    pause(false);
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
