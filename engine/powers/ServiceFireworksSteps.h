#pragma once

#include <optional>

#include "engine/powers/ServiceDeletionMatches.h"

namespace engine::ServiceFireworksSteps {

// Spends up to ten of the moves that are left: as many jewels become lines, earn a bonus and go off, one after another.
// Absent when nothing could be done; the moves are spent all the same.
std::optional<Package> actionFireworkStep(Play& play, ServiceDeletionMatches& deletionMatches);

}  // namespace engine::ServiceFireworksSteps
