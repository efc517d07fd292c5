#pragma once

#include <chrono>
#include <cstdint>
#include <gmock/gmock.h>
#include <vector>

#include "app/models/AppModelScope.h"
#include "tests/app/sample/Sample.h"
#include "tests/support/TemporaryFolder.h"

namespace app {

// For the matchers of containers.
template <class K, class V>
auto entries(const platform::OrderedMap<K, V>& map) {
    return std::vector(map.begin(), map.end());
}

// The models with the sample's constants and an open database, at noon of 1 May 2026 by UTC.
struct Models : testing::Test {
    static constexpr std::int64_t now = 1'777'636'800;

    TemporaryFolder folder;
    platform::World world;
    AppModelScope app{world, platform::Resources(platform::assetsFolder()), folder, {}};

    Models() {
        setTime(now);
        const protocol::StaticData data = sample::staticData();
        app.constantsData.applyConstants(data.constants, data.powerups);
        app.sqlGameService.initializeConnection();
    }

    void setTime(std::int64_t unixSeconds) {
        world.setNow(std::chrono::sys_seconds(std::chrono::seconds(unixSeconds)));
    }
};

}  // namespace app
