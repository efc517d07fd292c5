#pragma once

#include <filesystem>
#include <gtest/gtest.h>
#include <memory>
#include <sstream>
#include <string>
#include <vector>

#include "app/models/AppModelScope.h"
#include "app/standins/StandIns.h"
#include "platform/program/Program.h"
#include "platform/ui/Localization.h"
#include "tests/support/TemporaryFolder.h"

// The data folder, over any number of starts.
struct OutsideTest : testing::Test {
    TemporaryFolder folder;

    void write(const std::string& name, const std::string& text) {
        platform::writeFile(folder / "outside" / name, text);
    }
    std::string read(const std::string& name) { return platform::readFile(folder / "outside" / name).value_or(""); }
    std::vector<std::string> lines(const std::string& name) {
        std::vector<std::string> all;
        std::istringstream text(read(name));
        for (std::string line; std::getline(text, line);) all.push_back(line);
        return all;
    }
};

// One start of a game that has models and stand-ins, and nothing else. Each has the same seed and date.
struct Start {
    explicit Start(const std::filesystem::path& folder)
        : program(
              platform::Program::headless({"--data", folder.string(), "--seed", "1", "--date", "2026-05-01T08:30"})),
          app(world, program->scenes().assets(), folder, app::AppSettings::load(program->scenes().assets())) {
        world.get<platform::Localization>().setLanguage("English");
    }

    void play(const std::string& script) { ASSERT_EQ(program->play(script + "\n wait 6"), ""); }

    std::unique_ptr<platform::Program> program;
    platform::World& world = program->world();
    platform::Component& host = world.root().addChild("Host").add<platform::Component>();
    app::OutsideServices outside = app::makeStandIns(world);
    app::AppModelScope app;
};
