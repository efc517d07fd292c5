#pragma once

// The depth of everything on the field: the local z of its actor. What is smaller lies nearer to the viewer. Elements
// that move are lifted for as long as they do, so that they pass over the others.
namespace level::SortingLayers {

inline constexpr float defaultLayer = 0;  // where the views stand
inline constexpr float backdropFace = -0.1f;
inline constexpr float backdropOutline = -0.2f;

// parts of a tile
inline constexpr float tileCell = -1;
inline constexpr float tileMasker = -1.5f;
inline constexpr float tileBase = -2;
inline constexpr float tilePortal = -2;
inline constexpr float tileBaseRim = -4.5f;  // in front of elements at rest
inline constexpr float tileHighlight = -5;
inline constexpr float tileBottomArrow = -15;
inline constexpr float tilePortalSign = -15;

// parts of an element
inline constexpr float vfxBBoosterEffect = -3;
inline constexpr float elementGem = -3;
inline constexpr float elementHindranceBlocker = -3;
inline constexpr float elementHindranceFreeze = -4;
inline constexpr float elementHindranceLock = -4;

// elements that move
inline constexpr float correctSwapAnimation = -10;
inline constexpr float idleSwapAnimation = -10;
inline constexpr float fillAnimation = -10;
inline constexpr float shuffleAnimation = -12;
inline constexpr float caseShuffleAnimation = -12;

// effects
inline constexpr float baseDestructionEffect = -2.5f;
inline constexpr float gemDestructionEffect = -17.5f;
inline constexpr float gemDestructionSuperEffect = -17.5f;
inline constexpr float gemBottomDestructionEffect = -17.5f;
inline constexpr float stoneDestructionEffect = -17.5f;
inline constexpr float stopperDestructionEffect = -17.5f;
inline constexpr float lockDestructionEffect = -22.5f;
inline constexpr float freezeDestructionEffect = -22.5f;
inline constexpr float plagueDestructionEffect = -22.5f;
inline constexpr float plagueAppearanceEffect = -22.5f;
inline constexpr float hvBoosterAppearanceEffect = -25;
inline constexpr float bBoosterAppearanceEffect = -25;
inline constexpr float sBoosterAppearanceEffect = -25;
inline constexpr float hvBoosterActivationEffect = -25;
inline constexpr float bBoosterActivationEffect = -25;
inline constexpr float sBoosterActivationEffect = -25;
inline constexpr float ssComboActivationEffect = -25;
inline constexpr float remove3Group3x3PowerupEffect = -25;
inline constexpr float removeOnePowerupEffect = -25;
inline constexpr float removeLinePowerupEffect = -25;
inline constexpr float shufflePowerupEffect = -25;
inline constexpr float swapTwoPowerupEffect = -25;
inline constexpr float scoresEffect = -30;

}  // namespace level::SortingLayers
