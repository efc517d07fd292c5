#pragma once

#include <string_view>

#include "framework/core/DebugUtils.h"
#include "framework/text/Format.h"

namespace app {

// Writes to one group of the application's log: debugLog("Buy - {0}", id).
struct ServiceLog {
    framework::DebugGroup group;

    template <class... Values>
    void operator()(std::string_view pattern, const Values&... values) const {
        framework::DebugUtils::log(framework::format(pattern, {values...}), group);
    }
};

constexpr const char* flagText(bool flag) { return flag ? "True" : "False"; }

}  // namespace app
