#include "tools/tests/game/PowerUpButton.h"

#include <cmath>

#include "platform/scene/Fields.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(PowerUpButton, (), (typePower, mediator, armed, toggle))
const platform::Type& typeOf(const PowerUpButton*) { return platform::record<PowerUpButton>("PowerUpButton"); }

void PowerUpButton::created() { _picture = object().get<platform::Image>()->picture; }

// An armed one breathes: it waits for the player to choose.
void PowerUpButton::update() {
    object().get<platform::Image>()->picture = isArmed() ? armed : _picture;
    const float size = isArmed() ? 1.05f + 0.05f * float(std::sin(world().time() * 7)) : 1;
    if (object().scale().x != size) object().setScale(size);
}

void PowerUpButton::toggle() {
    if (isArmed())
        mediator->controller->deactivatePowerUp();
    else
        mediator->activatePowerUpClick(typePower);
}

bool PowerUpButton::isArmed() const {
    return mediator->controller->gameController->gameProxy().activatedPowerUp() == typePower;
}

}  // namespace tools
