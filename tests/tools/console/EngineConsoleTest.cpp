#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include "tools/console/EngineConsole.h"

namespace tools {
namespace {

using nlohmann::json;
using testing::HasSubstr;

class EngineConsoleTest : public testing::Test {
protected:
    json ask(std::string_view line) { return json::parse(console.answer(line)); }

    platform::Resources resources{platform::assetsFolder()};
    EngineConsole console{resources};
};

TEST_F(EngineConsoleTest, PlaysALevel) {
    for (const char* line : {"random 3", "level GameData/lv1/config", "start"})
        EXPECT_EQ(ask(line), json::object()) << line;
    for (int turn = 0; turn < 50 && ask("state") == "STILL_PLAYING"; ++turn) {
        const json move = ask("moves")["moves"][0];
        auto cell = [](const json& at) { return std::to_string(int(at[0])) + "," + std::to_string(int(at[1])); };
        ASSERT_EQ(ask("swap " + cell(move["from"]) + " " + cell(move["to"]))["result"], "CORRECT");
        const json packages = ask("play")["packages"];
        ASSERT_FALSE(packages.empty());
        EXPECT_GT(packages[0]["points"], 0);
        EXPECT_TRUE(packages[0]["units"][0].contains("at"));
    }
    EXPECT_NE(ask("state"), "STILL_PLAYING");
    EXPECT_GT(ask("target")["score"], 0);
}

TEST_F(EngineConsoleTest, OneSeedIsOneGame) {
    std::string games[2];
    for (std::string& game : games)
        for (const char* line :
             {"random 9", "level GameData/lv2/config", "start", "board", "moves", "shuffle", "play", "board"})
            game += console.answer(line) + '\n';
    // The ids go on, all else is the same.
    auto withoutIds = [](const std::string& text) {
        std::string result;
        for (std::size_t at = 0; at < text.size(); ++at) {
            if (text.compare(at, 5, "\"id\":") == 0)
                while (text[at] != ',') ++at;
            result += text[at];
        }
        return result;
    };
    EXPECT_EQ(withoutIds(games[0]), withoutIds(games[1]));
}

// A line and a bomb lie side by side on this drawing.
TEST_F(EngineConsoleTest, TriesARuleOnADrawnBoard) {
    const std::string level = "level \"" + (platform::assetsFolder() / "levels/3.txt").string() + '"';
    for (std::string_view line : {std::string_view("random 1"), std::string_view(level), std::string_view("start")})
        EXPECT_EQ(ask(line), json::object()) << line;
    EXPECT_EQ(ask("swap 3,3 3,4")["result"], "CORRECT");
    EXPECT_EQ(ask("matches")["packages"][0]["power"], "COMBO_LINE_3_HOR");
}

TEST_F(EngineConsoleTest, ABadLineChangesNothing) {
    EXPECT_THAT(ask("board")["error"].get<std::string>(), HasSubstr("level"));
    for (const char* line : {"random 1", "level GameData/lv1/config", "start"}) ask(line);
    const std::string board = console.answer("board");
    for (const char* line :
         {"", "nothing", "swap 1,2", "swap 1,2 x", "swap 99999999999,1 1,1", "arm SWORD", "place BOOSTER_SUPER",
          "level nowhere", "random", "random -1", "matches now", "place BOOSTER_SUPER=1 SWORD=2"})
        EXPECT_TRUE(ask(line).contains("error")) << line;
    EXPECT_EQ(ask("swap -1,0 0,0")["result"], "ERROR");
    EXPECT_EQ(console.answer("board"), board);
}

}  // namespace
}  // namespace tools
