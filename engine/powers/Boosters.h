#pragma once

#include "engine/config/Play.h"

// Which cells a power takes, in the order in which they are hit. `selected` only looks; `activation` marks them (busy,
// and remove or removeImpact) and notes in `number` how far the blast had come, for whoever turns them into a package.
namespace engine {

// What stands in the way of the player and is worth no points to a booster.
constexpr bool isObstacle(TypeElement kind) {
    return kind == TypeElement::STONE || kind == TypeElement::LOCKED || kind == TypeElement::FREEZE ||
           kind == TypeElement::PLAGUE || kind == TypeElement::STOPPER;
}

// A mask laid with its centre on a cell. A blast goes by geometry: portals neither carry nor stop it.
Cells selected(const BoosterMask& mask, const Play& play, int cell);
Cells activation(const BoosterMask& mask, Play& play, int cell);

// Up to three 3x3 areas, where they help most: at blockers, at boosters, at what the target asks for, then anywhere.
// The number is that of the area.
Cells activateArea3(Play& play);

// The super booster on a cell and the element that it was swapped with, if any (`partner` -1: none). Set off alone it
// takes the colour of an element beside it.
namespace BoosterSuper {
Cells selected(const Play& play, int cell, int partner);
Cells activation(Play& play, int cell, int partner);
}  // namespace BoosterSuper

}  // namespace engine
