#include "ui/setup/AppPreloader.h"

#include <algorithm>
#include <string>

#include "app/core/AppKeys.h"
#include "app/setup/AppRoot.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Lifetime.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(AppPreloader, (), (loadingStartDelay, loadingMinDuration))
const platform::Type& typeOf(const AppPreloader*) { return platform::record<AppPreloader>("AppPreloader"); }

const app::BuildEnvironment* AppPreloader::getBuildEnvironment(app::BuildEnvironmentType type) const {
    const auto found = std::ranges::find(buildEnvironments, type, &app::BuildEnvironment::type);
    return found == buildEnvironments.end() ? nullptr : &*found;
}

platform::Routine AppPreloader::loadApp() {
    co_await platform::frame();
    co_await platform::seconds(loadingStartDelay);
    const double earliestStart = world().time() + loadingMinDuration;
    const auto load = world().get<platform::Scenes>().load(std::string(app::AppScenes::App));
    co_await platform::until([&] { return load->isDone; });
    if (!load->scene) {
        world().quit(1);  // the log has said what is wrong with it
        co_return;
    }
    const app::AppRoot& root = *load->scene->get<app::AppRoot>();
    co_await platform::until([&] { return root.isAppStarted() && world().time() >= earliestStart; });
    initializeAndStartContext(*load->scene);
}

void AppPreloader::initializeAndStartContext(platform::Object& scene) {
    const app::BuildEnvironment* environment = getBuildEnvironment(buildEnvironmentType);
    if (!environment) return;
    auto& root = *scene.get<app::AppRoot>();
    root.setContextStarting(platform::tiedTo(*this, [this] { object().destroy(); }));
    root.initializeContext({*environment}, surroundings);
}

}  // namespace ui
