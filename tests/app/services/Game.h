#pragma once

#include <memory>

#include "app/models/AppModelScope.h"
#include "platform/device/Device.h"
#include "platform/program/Program.h"

// A world without a window, with the models of a game that has not begun.
struct Game {
    std::unique_ptr<platform::Program> program = platform::Program::headless({"--date", "2026-05-01T08:30"});
    platform::World& world = program->world();
    platform::Component& host = world.root().addChild("Host").add<platform::Component>();
    app::AppModelScope app{world, program->scenes().assets(), world.get<platform::Device>().folder(), settings()};

    static app::AppSettings settings() { return app::AppSettings::load(platform::Resources(platform::assetsFolder())); }
    void step(int frames = 1) {
        while (frames-- > 0) world.step(1 / 60.f);
    }
};
