#pragma once

// The numbers by which actors, tasks, animations and effects are told apart. Sounds, reactions and texts are bound
// to them, so they never change.
namespace level::EntityLabels {

enum : int {
    None = 0,

    // actors
    TileActor = 1,
    ElementActor = 2,

    // a level's course
    PrepareFieldTask = 101,
    PresetFieldTask = 102,
    StartGamePlayTask = 103,
    WatchPlayerActivityTask = 104,

    // phases of the engine
    ProcessFillPacketTask = 105,
    ProcessPossibleStepsPacketTask = 106,
    ProcessInputPacketTask = 107,
    ProcessMatchesPacketTask = 108,
    ProcessBoostersPacketTask = 109,
    ProcessFireworksPacketTask = 110,
    ProcessShufflePacketTask = 111,
    ProcessPlaceBoostersPacketTask = 112,

    // what they led to
    FillTask = 152,
    CorrectSwapInputTask = 153,
    IdleSwapInputTask = 154,
    ShuffleTask = 155,
    HandlePackagesTask = 156,
    Match3Task = 157,
    Match4Task = 158,
    MatchLTTask = 159,
    Match5Task = 160,
    PlaceBoostersTask = 161,
    HVBoosterTask = 162,
    BBoosterTask = 163,
    SBoosterTask = 165,
    HVHVComboTask = 166,
    HVBComboTask = 167,
    HVSComboTask = 169,
    BBComboTask = 170,
    BSComboTask = 172,
    SSComboTask = 175,
    RemoveOnePowerupTask = 176,
    RemoveLinePowerupTask = 177,
    Remove3Group3x3PowerupTask = 178,
    SwapTwoPowerupTask = 179,
    ShufflePowerupTask = 180,
    BottomRowTask = 181,
    PlagueGrowTask = 182,
    FireworksTask = 183,
    MatchHintTask = 184,
    TutorialHintTask = 185,

    // animations
    FallingBounceAnimation = 201,
    TutorialPointerAnimation = 202,
    HintAnimation = 203,

    // effects
    ScoresEffect = 224,
    GemDestructionEffect = 225,
    BaseDestructionEffect = 226,
    LockDestructionEffect = 227,
    StoneDestructionEffect = 228,
    FreezeDestructionEffect = 229,
    StopperDestructionEffect = 230,
    PlagueDestructionEffect = 231,
    PlagueAppearanceEffect = 232,
    HVBoosterAppearanceEffect = 233,
    BBoosterAppearanceEffect = 234,
    SBoosterAppearanceEffect = 235,
    HVBoosterActivationEffect = 236,
    BBoosterActivationEffect = 237,
    SBoosterActivationEffect = 238,
    SSComboActivationEffect = 239,
    Remove3Group3x3PowerupEffect = 240,
    RemoveOnePowerupEffect = 241,
    RemoveLinePowerupEffect = 242,
    ShufflePowerupEffect = 243,
    SwapTwoPowerupEffect = 244,
    GemDestructionSuperEffect = 245,
    GemBottomDestructionEffect = 246,
    VFXBBoosterEffect = 247,
};

}  // namespace level::EntityLabels
