#pragma once

#include <vector>

#include "app/setup/AppContext.h"

namespace ui {

// The one script of the scene "Preloader": it loads the scene "App" behind the title picture, starts the application
// in it, and leaves when the start window comes.
class AppPreloader : public platform::Component {
public:
    // Set in the scene, in seconds.
    float loadingStartDelay = 0;
    float loadingMinDuration = 0;

    // Set by the program, before the first frame.
    std::vector<app::BuildEnvironment> buildEnvironments;
    app::BuildEnvironmentType buildEnvironmentType = app::BuildEnvironmentType::Production;
    app::AppSurroundings surroundings;

    const app::BuildEnvironment* getBuildEnvironment(app::BuildEnvironmentType type) const;  // the first; none without

protected:
    void started() override { start(loadApp()); }

private:
    platform::Routine loadApp();
    void initializeAndStartContext(platform::Object& scene);
};
const platform::Type& typeOf(const AppPreloader*);

}  // namespace ui
