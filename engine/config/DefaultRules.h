#pragma once

#include <vector>

#include "engine/config/RuleSet.h"

// The game's own rules. They are written into the configuration documents, and the game reads those.
namespace engine {

std::vector<MShape> generateMaskMatch();
std::vector<MShapeStep> generateArrayMasks();
std::vector<JSBooster> generateBoosterConfig();
std::vector<EProperty> generateEPropertiesConfig();
ServiceConnectorDesigns generateConnectorConfig();

RuleDocuments generateRules();  // all five
JSPath generateJSPath();        // "GameData/core/" and the name of the document

}  // namespace engine
