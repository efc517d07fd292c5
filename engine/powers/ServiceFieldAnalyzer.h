#pragma once

#include <vector>

#include "engine/config/Play.h"

// The rules of the field that act on their own once a move has been resolved: plague spreads, collectables leave.
namespace engine::ServiceFieldAnalyzer {

// Counts the plague at the first fill of a play.
void firstAnalyze(PlayState& state);

// Plague that grew, then collectables that left; empty when neither happened.
std::vector<PhasePackage> analyze(Play& play);

// The collectable that is to enter the board now, or NO_TYPE. Its goal's schedule moves on.
TypeElement addedLowerRowElement(PlayState& state);

}  // namespace engine::ServiceFieldAnalyzer
