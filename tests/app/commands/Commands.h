#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "tests/app/support/OnlineGame.h"

namespace app {

using testing::ElementsAre;
using testing::IsEmpty;
using Do = CommandInvoker;
using Cut = Line::Cut;

inline std::string errorReply(int code) { return R"({"id":)" + std::to_string(code) + R"(,"status":"error"})"; }

// A game, with what the tests of all commands look at.
class Commands : public testing::Test, public OnlineGame {
protected:
    using OnlineGame::OnlineGame;

    // The codes in the offline buffer's first file.
    std::vector<std::string> buffer() const {
        std::vector<std::string> codes;
        const std::string text = platform::readFile(folder / "Data/BufferData_0.json").value();
        for (const auto& record : platform::fromJson<std::vector<OfflineCommandData>>(text))
            codes.push_back(record.CommandCode);
        return codes;
    }
    bool isOffline() { return app().connectionModel.connectionMode == ConnectionModeType::Offline; }
    int owned(PowerUpType type) { return app().powerUpModel.getPowerUpAmount(type); }

    // From now on the signal leaves its name in `heard`, with its first argument where that is a flag or a number.
    template <class... Args>
    void listen(Signal<Args...>& signal, std::string name) {
        _connections.push_back(signal.connect([this, name](const Args&... args) {
            heard.push_back(name);
            if constexpr (requires { int(std::get<0>(std::tie(args..., name))); })
                heard.back() += " " + std::to_string(int(std::get<0>(std::tie(args...))));
        }));
    }
    // Actions that do the same.
    Do::Action hear(std::string name) {
        return [this, name] { heard.push_back(name); };
    }
    Do::OnFail hearFailure() {
        return [this](AppErrorStatus status) { heard.push_back("fail " + std::to_string(int(status))); };
    }
    std::vector<std::string> takeHeard() {
        settle();
        return std::exchange(heard, {});
    }

    std::vector<std::string> heard;

private:
    std::vector<platform::Connection> _connections;
};

// The same, where the environment allows nothing offline.
class OnlineOnly : public Commands {
protected:
    OnlineOnly()
        : Commands({.configure = [](BuildEnvironment& build) {
              build.offlineConfiguration.isCanUseOfflineCommands = false;
          }}) {}
};

}  // namespace app
