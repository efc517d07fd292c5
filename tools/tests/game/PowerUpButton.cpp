#include "tools/tests/game/PowerUpButton.h"

#include "platform/scene/Fields.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(PowerUpButton, (), (typePower, mediator, armed, toggle))
const platform::Type& typeOf(const PowerUpButton*) { return platform::record<PowerUpButton>("PowerUpButton"); }

void PowerUpButton::created() { _picture = object().get<platform::Image>()->picture; }

void PowerUpButton::update() { object().get<platform::Image>()->picture = isArmed() ? armed : _picture; }

void PowerUpButton::toggle() {
    isArmed() ? mediator->controller->deactivatePowerUp() : mediator->activatePowerUpClick(typePower);
}

bool PowerUpButton::isArmed() const {
    return mediator->controller->gameController->gameProxy().activatedPowerUp() == typePower;
}

}  // namespace tools
