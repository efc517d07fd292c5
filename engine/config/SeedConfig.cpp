#include "engine/config/SeedConfig.h"

#include <algorithm>

#include "engine/config/LevelCheck.h"
#include "platform/data/Json.h"

namespace engine {

BOOST_DESCRIBE_STRUCT(PaletteConfig, (), (activeColors))
BOOST_DESCRIBE_STRUCT(TuningStep, (), (type, numberStep, progress, numberMatches, colourBalance))
BOOST_DESCRIBE_STRUCT(SeedConfig, (), (typeSID, balancing, primaryField, id, karma))

const platform::Type& typeOf(const PaletteConfig*) { return platform::record<PaletteConfig>("PaletteConfig"); }
const platform::Type& typeOf(const TuningStep*) { return platform::record<TuningStep>("TuningStep"); }
const platform::Type& typeOf(const SeedConfig*) { return platform::record<SeedConfig>("SeedConfig"); }

int PaletteConfig::calcNumberActiveColors() const {
    return int(std::count(activeColors.begin(), activeColors.end(), true));
}

std::vector<int> PaletteConfig::getArrayColors() const {
    std::vector<int> colors;
    for (int color = 1; color <= maxColors; ++color)
        if (isActiveColor(color)) colors.push_back(color);
    return colors;
}

void TuningStep::afterRead() {
    if (colourBalance.size() < maxColors) colourBalance.resize(maxColors);
}

std::string SeedConfig::serializeSIDConfig() const { return platform::toJson(*this); }

SeedConfig SeedConfig::deserializeSIDConfig(std::string_view text, std::string source) {
    auto seed = platform::fromJson<SeedConfig>(text, {.source = source});
    refuseFaults(checkSeed(seed), source);
    return seed;
}

}  // namespace engine
