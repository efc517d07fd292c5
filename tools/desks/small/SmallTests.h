#pragma once

#include <cstdint>
#include <string>

#include "framework/text/DateTimeUtils.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Label.h"

// Scenes that try one thing by hand: `scene_view dev/TestPlague`, and likewise TestPrice, TestTimeLife and RtlNames.
namespace tools {

// Shows the plague's effect, and then the picture that stays.
class TestPlague : public platform::Component {
public:
    platform::Handle<platform::Object> vfxObject, spriteObject;
    float startDelay = 1;  // seconds
    float animationDuration = 1;
    bool isPlay = false;  // runs it once

    void play() { isPlay = true; }

protected:
    void started() override { hideBoth(); }
    void update() override;

private:
    platform::Routine runTest();
    void hideBoth();
    void startAnimation();
    void stopAnimation();
};

// Logs the amount and the currency that are read from a store's price.
class TestPrice : public platform::Component {
protected:
    void started() override;
};

// Three clocks, for work on the lives' timer: when it woke, that time less what has passed since, and now.
class TestTimeLife : public platform::Component {
public:
    platform::Handle<platform::Label> target, timer, lifes;

    void updateNumberLifes(const std::string& value);  // nothing is 0; what is no number changes nothing
    int numberLifes() const { return _numberLifes; }

    static std::int64_t getAmountSeconds(std::int64_t timestamp);  // of milliseconds, rounded half to even

protected:
    void started() override;
    void update() override;

private:
    framework::LocalDateTime now() const;

    framework::LocalDateTime _timeCreate;
    int _numberLifes = 0;
};

const platform::Type& typeOf(const TestPlague*);
const platform::Type& typeOf(const TestPrice*);
const platform::Type& typeOf(const TestTimeLife*);

// Makes these three and `rtlnames` known to scene documents.
void registerSmallTestComponents(platform::Scenes& scenes);

}  // namespace tools
