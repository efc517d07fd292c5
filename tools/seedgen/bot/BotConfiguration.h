#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Rng.h"
#include "tools/seedgen/bot/StepMatchInfo.h"

namespace tools {

// One strategy: what a move must bring, as short words joined by "_" (docs/seedgen.md lists them). Any other word asks
// for nothing.
class BotConfigItem {
public:
    BotConfigItem() = default;
    explicit BotConfigItem(std::string_view config);

    void defineParameter(std::string_view word);
    bool isValidStepMatch(const StepMatchInfo& step) const;

private:
    friend class BotConfiguration;
    std::uint32_t _demands = 0;
};

// Chooses one of a board's moves: by the first strategy that any of them satisfies.
class BotConfiguration {
public:
    BotConfiguration() = default;
    explicit BotConfiguration(std::span<const std::string> strategies);

    // There is at least one step.
    const StepMatchInfo& findOneBestStep(std::span<const StepMatchInfo> steps, const engine::BoardLayout& layout,
                                         platform::Rng& rng) const;

private:
    std::vector<BotConfigItem> _configs;
};

}  // namespace tools
