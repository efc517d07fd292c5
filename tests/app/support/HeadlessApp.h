#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "app/setup/AppRoot.h"
#include "platform/program/Program.h"

namespace app {

// One run of the application without a window. Another one on the same folder, after this one's end, is a restart.
class HeadlessApp {
public:
    struct Options {
        std::string date = "2026-05-01T08:30";  // by UTC
        std::string document = "app/Core";      // "App" has the screens too, whose components have to be registered
        std::function<void(platform::Scenes&)> registerComponents;
    };

    explicit HeadlessApp(const std::filesystem::path& folder) : HeadlessApp(folder, Options()) {}
    HeadlessApp(const std::filesystem::path& folder, const Options& options);

    AppSettings settings;  // Production's; to be changed before the start

    // Initialises the context and steps until the state is Menu. The database is still closed: the menu opens it with
    // `clientController.initializeLocalData`.
    // Where the surroundings have no outside services, it takes the desktop's stand-ins.
    AppContext& start(AppSurroundings surroundings = {});

    platform::Program& program() { return *_program; }
    platform::World& world() { return _program->world(); }
    AppRoot& root() { return *_root; }
    AppContext& context() { return _root->context(); }
    AppContextInject& app() { return context().inject(); }

    void step(int frames = 1);
    void wait(std::chrono::seconds time);                                                // in frames of a second each
    void skip(std::chrono::milliseconds time) { world().setNow(world().now() + time); }  // the calendar alone
    std::int64_t unixTime();

private:
    std::optional<OutsideServices> _standIns;
    std::unique_ptr<platform::Program> _program;
    platform::Handle<AppRoot> _root;
};

}  // namespace app
