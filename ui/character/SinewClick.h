#pragma once

#include "platform/data/Record.h"
#include "platform/scene/Component.h"

namespace ui {

// Tells when a finger comes down on its object's `TouchBox`, unless the interface has taken that finger.
class SinewClick : public platform::Component {
public:
    platform::Event<> actionSinewTap;

protected:
    void created() override;
};
const platform::Type& typeOf(const SinewClick*);

}  // namespace ui
