#include "ui/character/SinewClick.h"

#include "platform/input/Gestures.h"
#include "platform/input/TouchBox.h"
#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"

namespace ui {

using namespace platform;

BOOST_DESCRIBE_STRUCT(SinewClick, (), ())
const Type& typeOf(const SinewClick*) { return record<SinewClick>("SinewClick"); }

void SinewClick::created() {
    object().add<Gestures>().recognised.connect(*this, [this](GestureType type, const Gesture& gesture) {
        if (type != GestureType::TouchDown) return;
        const Camera* camera = world().get<Graphics>().cameraOf(object());
        const TouchBox* box = object().get<TouchBox>();
        if (camera && box && box->contains(camera->toWorld(gesture.position).flat())) actionSinewTap.raise();
    });
}

}  // namespace ui
