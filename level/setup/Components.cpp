#include "level/setup/Components.h"

#include "level/presentation/LevelAssets.h"
#include "level/presentation/Views.h"
#include "level/setup/GameController.h"

namespace level {

void knowLevel(platform::Scenes& scenes) {
    scenes.know<GameActor, SpriteActor, MeshActor, EffectActor, VFXBBoosterActor, SwapTwoPowerupActor, PowerText,
                TutorialPointer, TileView, ElementView, LevelAssets, GameController>();
}

}  // namespace level
