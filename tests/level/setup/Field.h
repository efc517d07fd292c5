#pragma once

#include <gtest/gtest.h>

#include "framework/components/Components.h"
#include "level/setup/Components.h"
#include "level/setup/GameController.h"
#include "platform/program/Program.h"

namespace level {

// The field of a program without a window. Every phase of the engine is done at once.
class Field : public testing::Test {
protected:
    Field() {
        framework::registerFrameworkComponents(_program->scenes());
        registerLevelComponents(_program->scenes());
        _controller = _program->scenes().create("level/Field").find<GameController>();
        context().taskConfigs = TaskConfigs::allUseThread(false);
    }

    GameProxy& game() { return _controller->gameProxy(); }
    GameContext& context() { return game().context(); }

    std::shared_ptr<engine::CoreConfigurator> makeCore(std::uint64_t seed) {
        auto core = std::make_shared<engine::CoreConfigurator>(_program->scenes().assets(), platform::Rng(seed));
        core->loadPointerToConfig();
        return core;
    }

    std::unique_ptr<platform::Program> _program = platform::Program::headless();
    GameController* _controller = nullptr;
};

}  // namespace level
