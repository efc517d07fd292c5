#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/CoreConfigurator.h"

namespace tools {

// The engine by hand: one call a line, each answered with one line of JSON (docs/engine_console.md). It is how a rule
// is tried, and what bug reports are written in.
class EngineConsole {
public:
    // Reads the rules; throws platform::DataError when there are none.
    explicit EngineConsole(const platform::Resources& resources);

    // A bad line answers {"error":"..."} and changes nothing.
    std::string answer(std::string_view line);

private:
    using Words = std::vector<std::string>;
    struct Call {
        std::string_view usage;
        enum { NOTHING, LEVEL, START } needs;
        std::string (*answer)(EngineConsole&, const Words&);
    };
    static const std::vector<Call> calls;

    std::string call(const Words& line);
    std::string level(const std::string& path);
    std::string play();
    std::string board() const;
    std::string target() const;

    const platform::Resources& _resources;
    engine::CoreConfigurator _configurator;
    engine::CoreLoop& _loop;
    std::optional<std::uint64_t> _seed;  // for every later level
    bool _isStarted = false;
};

}  // namespace tools
