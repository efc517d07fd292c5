/*
 * Lets the services log a pattern with its values through constant function objects, each bound to
 * one debug group.
 */
#pragma once

#include <string_view>

#include "framework/core/DebugUtils.h"
#include "framework/text/Format.h"

namespace app {

// Writes to one group of the application's log: iapLog("Buy - {0}", id).
struct ServiceLog {
    framework::DebugGroup group;

    template <class... Values>
    void operator()(std::string_view pattern, const Values&... values) const {
        framework::DebugUtils::log(framework::format(pattern, {values...}), group);
    }
};

// Being inline, each of these is one object shared by the files that include this header; the
// const call operator lets constants be called.
inline constexpr ServiceLog iapLog{framework::DebugGroup::IAP};
inline constexpr ServiceLog socialLog{framework::DebugGroup::Social};
inline constexpr ServiceLog adjustLog{framework::DebugGroup::Adjust};
inline constexpr ServiceLog otherLog{framework::DebugGroup::Other};

}  // namespace app
