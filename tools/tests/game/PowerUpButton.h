#pragma once

#include "platform/ui/Image.h"
#include "tools/tests/game/GameTestMediator.h"

namespace tools {

// Arms a power-up, or puts it away again.
class PowerUpButton : public platform::Component {
public:
    // Set in the scene.
    engine::TypePower typePower = engine::TypePower::NO_POWER;
    platform::Handle<GameTestMediator> mediator;
    const platform::Picture* armed = nullptr;  // instead of its own picture

    void toggle();

protected:
    void created() override;
    void update() override;

private:
    bool isArmed() const;
    const platform::Picture* _picture = nullptr;
};
const platform::Type& typeOf(const PowerUpButton*);

}  // namespace tools
