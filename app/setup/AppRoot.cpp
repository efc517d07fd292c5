#include "app/setup/AppRoot.h"

#include "platform/scene/Fields.h"

namespace app {

void AppRoot::created() {
    _context = object().get<AppContext>();
    _initialization = _context->initialized.connect([this] { startContext(); });
}

void AppRoot::initializeContext(AppSettings appSettings, const AppSurroundings& surroundings) {
    if (_isAppStarted) _context->initialize(std::move(appSettings), surroundings);
}

void AppRoot::startContext() {
    if (_contextStarting) _contextStarting();
    _context->startContext();
    if (_contextStarted) _contextStarted();
}

void AppRoot::destroyed() {
    _initialization.end();
    _isAppStarted = false;
    if (_context) _context->release();
}

BOOST_DESCRIBE_STRUCT(AppRoot, (), ())
const platform::Type& typeOf(const AppRoot*) { return platform::record<AppRoot>("AppRoot"); }

}  // namespace app
