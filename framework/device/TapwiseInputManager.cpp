/*
 * Finds a recogniser once at creation and, while enabled, passes each gesture to the event of its
 * type.
 */
#include "framework/device/TapwiseInputManager.h"

#include "platform/scene/Object.h"

namespace framework {

BOOST_DESCRIBE_STRUCT(TapwiseInputManager, (), ())
const platform::Type& typeOf(const TapwiseInputManager*) {
    return platform::record<TapwiseInputManager>("TapwiseInputManager");
}

void TapwiseInputManager::created() { _gestures = object().find<platform::Gestures>(platform::Among::All); }

void TapwiseInputManager::enabled() {
    if (!_gestures) return;
    // The connection is kept so that `disabled` can end it; enabling again makes a new one.
    _recognising = _gestures->recognised.connect(
        [this](platform::GestureType type, const platform::Gesture& gesture) { on(type).raise(gesture); });
}

}  // namespace framework
