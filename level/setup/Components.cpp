#include "level/setup/Components.h"

#include "level/presentation/LevelAssets.h"
#include "level/presentation/Views.h"
#include "level/setup/GameController.h"

namespace level {

void registerLevelComponents(platform::Scenes& scenes) {
    scenes.registerComponents<GameActor, SpriteActor, MeshActor, EffectActor, VFXBBoosterActor, SwapTwoPowerupActor,
                              PowerText, TutorialPointer, TileView, ElementView, LevelAssets, GameController>();
}

}  // namespace level
