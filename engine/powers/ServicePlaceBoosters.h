#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/config/Play.h"
#include "platform/data/OrderedMap.h"

// Boosters on random plain jewels: those that the player brings into a level, and the fireworks at its end.
namespace engine::ServicePlaceBoosters {

// Places as many of each booster as there are jewels for; absent when none were asked for.
std::optional<Package> PlaceBoosters(Play& play, const platform::OrderedMap<TypePower, std::int32_t>& boostersToPlace);

// Turns up to so many jewels into lines, horizontal and vertical in turn, about to go off. Gives their cells.
std::vector<int> ConvertToLineBoosters(Play& play, int numberBooster);

}  // namespace engine::ServicePlaceBoosters
