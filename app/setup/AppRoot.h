#pragma once

#include <functional>
#include <utility>

#include "app/setup/AppContext.h"

namespace app {

// The top of the scene "App". It starts the context beside it as soon as that is initialised, and releases it when the
// scene goes.
class AppRoot : public platform::Component {
public:
    // Does nothing before the root's first frame.
    void initializeContext(AppSettings appSettings, const AppSurroundings& surroundings);
    bool isAppStarted() const { return _isAppStarted; }

    // Called just before the menu opens, and just after.
    void setContextStarting(std::function<void()> callback) { _contextStarting = std::move(callback); }
    void setContextStarted(std::function<void()> callback) { _contextStarted = std::move(callback); }

    AppContext& context() const { return *_context; }

protected:
    void created() override;
    void started() override { _isAppStarted = true; }
    void destroyed() override;

private:
    void startContext();

    platform::Handle<AppContext> _context;
    platform::Connection _initialization;
    std::function<void()> _contextStarting, _contextStarted;
    bool _isAppStarted = false;
};
const platform::Type& typeOf(const AppRoot*);

}  // namespace app
