#include "framework/components/Components.h"

#include "framework/device/ScreenManager.h"
#include "framework/device/SoundManager.h"
#include "framework/device/TapwiseInputManager.h"
#include "framework/pool/PoolManager.h"
#include "framework/view/UIManager.h"

namespace framework {

void registerFrameworkComponents(platform::Scenes& scenes) {
    scenes.registerComponents<UIManager, UIWindowView, UIPopupView, UIPanelView, PoolManager, ScreenManager,
                              TapwiseInputManager, SoundPlayer, SoundManager>();
}

}  // namespace framework
