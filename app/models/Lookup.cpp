#include "app/models/Lookup.h"

#include "framework/text/Format.h"
#include "platform/scene/Log.h"

namespace app {

void logSkipped(std::string_view what, int id) {
    platform::log(platform::LogLevel::Warning, framework::format("Skipped {0}: {1}", {what, id}));
}

}  // namespace app
