#include "ui/parts/Components.h"

#include "ui/parts/BoosterVFXControl.h"
#include "ui/parts/EffectScripts.h"
#include "ui/parts/Placed.h"
#include "ui/parts/ResourceItemsPanel.h"
#include "ui/parts/UICollectorVFXControl.h"

namespace ui {

void knowParts(platform::Scenes& scenes) {
    scenes.know<Placed, BoosterVFXControl, ScoreAnimationControl, UICollectorVFXControl>();
    scenes.know<ResourceItem, ResourceItemsPanel>();
    scenes.know<UIButtonAnimationControl, CurvesAnimationControl, ComponentPositions, ParticlesControl>();
    scenes.know<Rotator, ShadersWarmup>();
}

}  // namespace ui
