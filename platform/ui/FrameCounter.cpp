#include "platform/ui/FrameCounter.h"

#include "platform/device/Device.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace platform {

BOOST_DESCRIBE_ENUM(CounterMode, Disabled, Background, Normal)
const Type& typeOf(const CounterMode*) { return enumeration<CounterMode>("CounterMode"); }
BOOST_DESCRIBE_STRUCT(FrameCounter, (), (mode, label))
const Type& typeOf(const FrameCounter*) { return record<FrameCounter>("FrameCounter"); }

void FrameCounter::update() {
    label->setEnabled(mode == CounterMode::Normal);
    if (mode != CounterMode::Normal || world().time() < _next) return;
    _next = world().time() + 0.5;
    label->text =
        std::to_string(world().get<Device>().frameRate()) + " fps, " + std::to_string(allocatedBytes() >> 20) + " MB";
}

}  // namespace platform
