#include <gmock/gmock.h>
#include <string>
#include <vector>

#include "level/setup/Components.h"
#include "platform/program/Program.h"
#include "platform/program/Viewer.h"
#include "platform/scene/Log.h"
#include "tools/desks/small/RtlNames.h"
#include "tools/desks/small/SmallTests.h"

namespace {

using namespace tools;

struct SmallScene : testing::Test {
    template <class C>
    C& open(const char* document) {
        level::registerLevelComponents(program->scenes());
        registerSmallTestComponents(program->scenes());
        program->world().root().add<platform::Viewer>(document);
        play("wait 3");
        return *program->world().root().find<C>();
    }
    void play(const char* script) { EXPECT_EQ(program->play(script), ""); }

    std::unique_ptr<platform::Program> program = platform::Program::headless({"--date", "2026-05-01T10:00"});
};

TEST_F(SmallScene, NamesAreSortedAndReversedByWholeCharacters) {
    const std::string first = "سافرج\n", second = "ةوعد\n";
    EXPECT_EQ(open<rtlnames>("dev/RtlNames").nametext->text,
              "hgf\nfds\nтва\nорп\n" + first + second + "\n\n\nfgh\nsdf\n" + first + second + second + second);
}

TEST_F(SmallScene, ThePlagueGrowsFromTheFirstSecondToTheSecondAndThenStays) {
    open<TestPlague>("dev/TestPlague");
    play(R"(
        expect no Field/Sprite
        tap Play
        wait 50
        expect no Field/Effect
        wait 15
        expect Field/Effect
        wait 45
        expect no Field/Sprite
        wait 15
        expect no Field/Effect
        expect Field/Sprite
    )");
}

TEST_F(SmallScene, ThePriceIsLogged) {
    std::vector<std::string> lines;
    const auto listening = platform::listenToLog([&](const platform::LogLine& line) { lines.emplace_back(line.text); });
    open<TestPrice>("dev/TestPrice");
    EXPECT_THAT(lines, testing::Contains("[2.99]\n[$]"));
}

TEST_F(SmallScene, TheTimerRunsBackAsFastAsTheClockRunsOn) {
    auto& clocks = open<TestTimeLife>("dev/TestTimeLife");
    play("skip 90 \n wait 10");
    // The hours and the quarters of an hour are the time zone's.
    EXPECT_THAT(clocks.target->text, testing::MatchesRegex("created ..:.[05]:00 "));
    EXPECT_THAT(clocks.lifes->text, testing::MatchesRegex("..:.[16]:30"));
    EXPECT_THAT(clocks.timer->text, testing::MatchesRegex("..:.[38]:29"));

    for (const auto& [typed, number] : {std::pair{"7", 7}, {"seven", 7}, {"", 0}}) {
        clocks.updateNumberLifes(typed);
        EXPECT_EQ(clocks.numberLifes(), number) << typed;
    }
    for (const auto& [milliseconds, seconds] : {std::pair{1500, 2}, {2500, 2}, {2501, 3}})
        EXPECT_EQ(TestTimeLife::getAmountSeconds(milliseconds), seconds);
}

}  // namespace
