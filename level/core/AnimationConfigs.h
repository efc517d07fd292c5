#pragma once

#include "platform/scene/Geometry.h"

// How the elements of the field move. Times are seconds, ways are units of the stage; eases are numbered as in
// platform/animation/Ease.h, which this room doesn't see.
namespace level::AnimationConfigs {

// A fall. The speed grows with every sixtieth of a second.
inline constexpr float fillStartSpeed = 0;
inline constexpr float fillMaxSpeed = 15;
inline constexpr float fillSpeedAcceleration = 0.75f;
inline constexpr float fillWaypointWaitTime = 0.135f;  // for each step that the element waited

// The landing. The longer the fall, the higher the bounce.
inline constexpr float fallingBounceDuration = 0.5f;
inline constexpr float fallingBounceUpTime = 0.1f;
inline constexpr float fallingBounceDownTime = 0.4f;
inline constexpr float fallingBounceExitTime = 0.15f;  // the element counts as landed
inline constexpr float fallingBounceMinHeight = 0.04f;
inline constexpr float fallingBounceMaxHeight = 0.2f;
inline constexpr float fallingBounceHeightFactor = 0.02f;
inline constexpr int fallingBounceUpEase = 6;     // OutQuad
inline constexpr int fallingBounceDownEase = 30;  // OutBounce

inline constexpr float correctSwapMoveDuration = 0.2f;
inline constexpr float correctSwapMoveTime = 0.2f;
inline constexpr int correctSwapMoveEase = 1;        // Linear
inline constexpr float correctSwapScaleTime = 0.1f;  // there, and as long back
inline constexpr int correctSwapScaleEase = 1;       // Linear
inline const platform::Vec3 correctSwapScaleDownFactor{0.35f, 0.35f, 1};
inline const platform::Vec3 correctSwapScaleUpFactor{1.35f, 1.35f, 1};

inline constexpr float removeLinePowerupMoveTime = 1.8f;
inline constexpr int removeLinePowerupMoveEase = 1;  // Linear

inline constexpr float matchHintShakeDuration = 0.68f;
inline constexpr float matchHintShakeRotationTime = 0.17f;
inline constexpr float matchHintShakeRotationAngle = 10;
inline constexpr int matchHintShakeRotationEase = 6;  // OutQuad
inline constexpr float matchHintShineDuration = 0.8f;
inline constexpr platform::Vec2 matchHintShineStartTiling{0.5f, 0.5f};
inline constexpr platform::Vec2 matchHintShineStartOffset{0.85f, 0.15f};
inline constexpr platform::Vec2 matchHintShineEndOffset{0, 1};
inline constexpr platform::Vec2 matchHintShineOffsetSpeed{1.15f, 1.15f};

// Of one element, in either kind of shuffle.
inline constexpr float shufflePowerupForwardMoveDuration = 1.3f;
inline constexpr int shufflePowerupMoveEase = 6;  // OutQuad

}  // namespace level::AnimationConfigs
