#include "ui/parts/Components.h"

#include "ui/parts/BoosterVFXControl.h"
#include "ui/parts/EffectScripts.h"
#include "ui/parts/Placed.h"
#include "ui/parts/ResourceItemsPanel.h"
#include "ui/parts/UICollectorVFXControl.h"

namespace ui {

void registerPartComponents(platform::Scenes& scenes) {
    scenes.registerComponents<Placed, BoosterVFXControl, ScoreAnimationControl, UICollectorVFXControl>();
    scenes.registerComponents<ResourceItem, ResourceItemsPanel>();
    scenes.registerComponents<UIButtonAnimationControl, CurvesAnimationControl, ComponentPositions, ParticlesControl>();
    scenes.registerComponents<Rotator, ShadersWarmup>();
}

}  // namespace ui
