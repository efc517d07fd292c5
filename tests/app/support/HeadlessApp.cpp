#include "tests/app/support/HeadlessApp.h"

#include <stdexcept>

#include "app/setup/Components.h"
#include "app/standins/StandIns.h"
#include "framework/components/Components.h"

namespace app {

HeadlessApp::HeadlessApp(const std::filesystem::path& folder, const Options& options)
    : _program(platform::Program::headless({"--data", folder.string(), "--date", options.date, "--size", "90x160"})) {
    platform::Scenes& scenes = _program->scenes();
    if (options.registerComponents) {
        options.registerComponents(scenes);
    } else {
        framework::registerFrameworkComponents(scenes);
        registerAppComponents(scenes);
    }
    settings = AppSettings::load(scenes.assets());
    _root = scenes.create(options.document).get<AppRoot>();
    step();  // the root's first frame
}

AppContext& HeadlessApp::start(AppSurroundings surroundings) {
    if (!surroundings.outside) {
        if (!_standIns) _standIns.emplace(makeStandIns(world()));
        surroundings.outside = &*_standIns;
    }
    _root->initializeContext(settings, surroundings);
    for (int frame = 0; !context().isInitialized(); ++frame) {
        if (frame == 60) throw std::runtime_error("the services don't report");
        step();
    }
    return context();
}

void HeadlessApp::step(int frames) {
    for (int frame = 0; frame < frames; ++frame) world().step(1 / 60.f);
}

void HeadlessApp::wait(std::chrono::seconds time) {
    for (auto left = time.count(); left > 0; --left) world().step(1);
}

std::int64_t HeadlessApp::unixTime() { return std::chrono::system_clock::to_time_t(world().now()); }

}  // namespace app
