#include "tools/desks/small/SmallTests.h"

#include <chrono>
#include <utility>

#include "framework/text/PriceUtils.h"
#include "level/presentation/Actors.h"
#include "platform/data/Number.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Log.h"
#include "tools/desks/small/RtlNames.h"

namespace tools {

using framework::DateTimeUtils::formatDateTimeToHHmmss;
using platform::record;
using platform::Type;

BOOST_DESCRIBE_STRUCT(TestPlague, (), (vfxObject, spriteObject, startDelay, animationDuration, isPlay, play))
const Type& typeOf(const TestPlague*) { return record<TestPlague>("TestPlague"); }

BOOST_DESCRIBE_STRUCT(TestPrice, (), ())
const Type& typeOf(const TestPrice*) { return record<TestPrice>("TestPrice"); }

BOOST_DESCRIBE_STRUCT(TestTimeLife, (), (target, timer, lifes, updateNumberLifes))
const Type& typeOf(const TestTimeLife*) { return record<TestTimeLife>("TestTimeLife"); }

void registerSmallTestComponents(platform::Scenes& scenes) {
    scenes.registerComponents<TestPlague, TestPrice, TestTimeLife, rtlnames>();
}

// --- The plague

void TestPlague::update() {
    if (!std::exchange(isPlay, false)) return;
    stopRoutines();
    start(runTest());
}

platform::Routine TestPlague::runTest() {
    hideBoth();
    co_await platform::seconds(startDelay);
    startAnimation();
    co_await platform::seconds(animationDuration);
    stopAnimation();
}

void TestPlague::hideBoth() {
    vfxObject->setActive(false);
    spriteObject->setActive(false);
}

void TestPlague::startAnimation() {
    vfxObject->setActive(true);
    if (auto* effect = vfxObject->get<level::EffectActor>()) {
        effect->setAnimatorState("is_appearance");
        effect->play();
    }
}

void TestPlague::stopAnimation() {
    vfxObject->setActive(false);
    spriteObject->setActive(true);
}

// --- The price

void TestPrice::started() {
    const auto price = framework::ProductUtils::parsePrice("$2.99");
    platform::log(platform::LogLevel::Log, '[' + price.amount + "]\n[" + price.currency + ']');
}

// --- The clocks

void TestTimeLife::started() {
    _timeCreate = now();
    target->text = "created " + formatDateTimeToHHmmss(_timeCreate) + ' ';
}

void TestTimeLife::update() {
    lifes->text = formatDateTimeToHHmmss(now());
    if (now() >= _timeCreate) timer->text = formatDateTimeToHHmmss(_timeCreate - (now() - _timeCreate));
}

framework::LocalDateTime TestTimeLife::now() const {
    return framework::DateTimeUtils::toLocal(framework::DateTimeUtils::getCurrentDateTime(world()));
}

void TestTimeLife::updateNumberLifes(const std::string& value) {
    _numberLifes = value.empty() ? 0 : platform::parseNumber<int>(value).value_or(_numberLifes);
}

std::int64_t TestTimeLife::getAmountSeconds(std::int64_t timestamp) {
    return std::chrono::round<std::chrono::seconds>(framework::TimeSpan(timestamp)).count();
}

}  // namespace tools
