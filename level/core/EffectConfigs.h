#pragma once

// When things happen in an effect, in seconds from its start. Duration: its whole length. ModifyTime: the view below
// changes. ActionTime: the cell counts as done, and the game may go on.
namespace level::EffectConfigs {

inline constexpr float placeBoostersActionPerItemDelay = 0.2f;
inline constexpr float fireworksActionPerItemDelay = 0.2f;
inline constexpr float fireworksChainPerItemDelay = 0.15f;

inline constexpr float scoresDuration = 1.5f;

inline constexpr float gemDestructionDuration = 0.5f;
inline constexpr float gemDestructionModifyTime = 0;
inline constexpr float gemDestructionActionTime = 0.1f;
inline constexpr float gemDestructionSuperDuration = 0.5f;
inline constexpr float gemDestructionSuperModifyTime = 0;
inline constexpr float gemDestructionSuperActionTime = 0.2f;
inline constexpr float gemBottomDestructionDuration = 0.1f;
inline constexpr float gemBottomDestructionModifyTime = 0;
inline constexpr float gemBottomDestructionActionTime = 0;

inline constexpr float baseDestructionDuration = 0.5f;
inline constexpr float baseDestructionModifyTime = 0;
inline constexpr float baseDestructionActionTime = 0;
inline constexpr float lockDestructionDuration = 0.3f;
inline constexpr float lockDestructionModifyTime = 0;
inline constexpr float lockDestructionActionTime = 0.1f;
inline constexpr float stoneDestructionDuration = 0.35f;
inline constexpr float stoneDestructionModifyTime = 0;
inline constexpr float stoneDestructionActionTime = 0.1f;
inline constexpr float stopperDestructionDuration = 0.5f;
inline constexpr float stopperDestructionModifyTime = 0;
inline constexpr float stopperDestructionActionTime = 0.1f;
inline constexpr float freezeDestructionDuration = 0.4f;
inline constexpr float freezeDestructionModifyTime = 0;
inline constexpr float freezeDestructionActionTime = 0.3f;
inline constexpr float plagueDestructionDuration = 0.9f;
inline constexpr float plagueDestructionModifyTime = 0;
inline constexpr float plagueDestructionActionTime = 0.9f;
inline constexpr float plagueAppearanceDuration = 0.9f;
inline constexpr float plagueAppearanceModifyTime = 0.8f;
inline constexpr float plagueAppearanceActionTime = 0.8f;

// SetElementTime: the element itself is seen again, in its new look.
inline constexpr float hvBoosterAppearanceDuration = 0.6f;
inline constexpr float hvBoosterAppearanceModifyTime = 0.18f;
inline constexpr float hvBoosterAppearanceSetElementTime = 0.5f;
inline constexpr float hvBoosterAppearanceActionTime = 0.6f;
inline constexpr float bBoosterAppearanceDuration = 0.6f;
inline constexpr float bBoosterAppearanceModifyTime = 0.18f;
inline constexpr float bBoosterAppearanceSetElementTime = 0.5f;
inline constexpr float bBoosterAppearanceActionTime = 0.6f;
inline constexpr float sBoosterAppearanceDuration = 0.9f;
inline constexpr float sBoosterAppearanceSetElementTime = 0.8f;
inline constexpr float sBoosterAppearanceActionTime = 0.9f;

inline constexpr float bBoosterActivationDuration = 0.9f;
inline constexpr float bBoosterActivationActionTime = 0;
inline constexpr float hvBoosterActivationDuration = 1;
inline constexpr float hvBoosterActivationActionTime = 0;
// For each cell between the booster and the hit one.
inline constexpr float hvBoosterActivationActionDelayTime = 0.0875f;
inline constexpr float sBoosterActivationDuration = 1.5f;
inline constexpr float ssComboActivationDuration = 1.35f;

inline constexpr float remove3Group3x3PowerupDuration = 1.15f;
inline constexpr float remove3Group3x3PowerupActionTime = 0.24f;
inline constexpr float remove3Group3x3PowerupInterval = 0.2f;  // from one area to the next
inline constexpr float removeOnePowerupDuration = 0.5f;
inline constexpr float removeOnePowerupActionTime = 0.24f;
inline constexpr float removeLinePowerupMoveStartDelayTime = 0.25f;
inline constexpr float removeLinePowerupMoveTime = 1.8f;
inline constexpr float removeLinePowerupActionDelayTime = 0.1f;
inline constexpr float removeLinePowerupDuration =
    removeLinePowerupMoveStartDelayTime + removeLinePowerupMoveTime + 0.1f;
inline constexpr float shufflePowerupDuration = 2;
inline constexpr float shufflePowerupStartTime = 0;
inline constexpr float shuffleInterval = 1.4f;  // from the first element that sets off to the last
inline constexpr float swapTwoPowerupDuration = 2;
inline constexpr float swapTwoPowerupGetTime = 0;                               // the effects take the two elements up
inline constexpr float swapTwoPowerupHideTime = swapTwoPowerupDuration * 0.5f;  // they change places
inline constexpr float swapTwoPowerupPutTime = swapTwoPowerupDuration - 0.1f;   // they put them down

}  // namespace level::EffectConfigs
