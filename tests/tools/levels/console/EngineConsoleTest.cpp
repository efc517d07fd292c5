#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <regex>

#include "tests/support/TemporaryFolder.h"
#include "tools/levels/console/EngineConsole.h"

namespace tools {
namespace {

using nlohmann::json;
using testing::HasSubstr;

class EngineConsoleTest : public testing::Test {
protected:
    json ask(std::string_view line) { return json::parse(console.answer(line)); }
    static std::string withoutIds(const std::string& answer) {
        return std::regex_replace(answer, std::regex("\"id\":[0-9]+,"), "");
    }

    platform::Resources resources{platform::assetsFolder()};
    EngineConsole console{resources};
};

TEST_F(EngineConsoleTest, PlaysALevel) {
    for (const char* line : {"random 3", "level GameData/lv1/config", "start"})
        EXPECT_EQ(ask(line), json::object()) << line;
    EXPECT_EQ(ask("place BOOSTER_SUPER=2")["packages"][0]["units"].size(), 2u);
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
            game += withoutIds(console.answer(line)) + '\n';  // the ids go on, all else is the same
    EXPECT_EQ(games[0], games[1]);
}

TEST_F(EngineConsoleTest, TakesADocumentWithAByteOrderMark) {
    const TemporaryFolder folder;
    const std::string file = folder / "config.txt";
    platform::writeFile(file, "\xEF\xBB\xBF" + *resources.text("GameData/lv1/config"));
    EXPECT_EQ(console.answer("level \"" + file + '"'), "{}");
}

// Scripts read these answers.
TEST_F(EngineConsoleTest, TellsWhatHappensOnADrawnBoard) {
    const TemporaryFolder folder;
    const std::string file = folder / "drawing.txt";
    platform::writeFile(file, "moves 9\ngoal score 900\nrepaint no\nboard\n B_ B- G\n s2 O B\n");
    const std::pair<std::string, std::string> exchange[] = {
        {"random 1", "{}"},
        {"level \"" + file + '"', "{}"},
        {"start", "{}"},
        {"board", R"([[{"id":4,"color":1,"kind":"JEWEL","power":"NO_POWER","layers":[["JEWEL",0]],"floor":1},{"id":10,)"
                  R"("color":1,"kind":"JEWEL","power":"BOOSTER_LINE_HOR","layers":[["JEWEL",0]]},{"id":12,"color":2,)"
                  R"("kind":"JEWEL","power":"NO_POWER","layers":[["JEWEL",0]]}],[{"id":1,"color":0,"kind":"STONE",)"
                  R"("power":"NO_POWER","layers":[["STONE",2]]},{"id":6,"color":3,"kind":"JEWEL","power":"NO_POWER",)"
                  R"("layers":[["JEWEL",0]]},{"id":8,"color":1,"kind":"JEWEL","power":"NO_POWER",)"
                  R"("layers":[["JEWEL",0]]}]])"},
        {"moves", R"({"moves":[{"from":[1,2],"to":[0,2],"cells":[[1,2],[0,1],[0,0]]}]})"},
        {"swap 0,2 1,2", R"({"result":"CORRECT"})"},
        {"matches",
         R"({"packages":[{"type":"MATCH","power":"NO_POWER","match":"MASK_MATCH3","state":"ACTIVE","index":0,)"
         R"("iteration":1,"points":110,"units":[{"modified":"DELETE","at":[0,0],"id":4,"color":1,)"
         R"("kind":"JEWEL","power":"NO_POWER","points":70,"floor":0,)"
         R"("impacts":[{"modified":"UPDATE_PROPERTY_LAYER","at":[1,0],"id":1,"color":0,"kind":"STONE",)"
         R"("power":"NO_POWER","points":0}]},{"modified":"CURSOR","at":[0,1],"id":10,"color":1,"kind":"JEWEL",)"
         R"("power":"BOOSTER_LINE_HOR","points":20,"chain":{"type":"BOOSTER","power":"BOOSTER_LINE_HOR",)"
         R"("match":"NONE","state":"PASSIVE","index":0,"iteration":1,"points":0,"units":[{"modified":"DELETE",)"
         R"("at":[0,1],"id":10,"color":1,"kind":"JEWEL","power":"BOOSTER_LINE_HOR","points":0}]}},)"
         R"({"modified":"DELETE","at":[0,2],"id":8,"color":1,"kind":"JEWEL","power":"NO_POWER",)"
         R"("points":20}]}]})"},
        {"fill", R"({"moved":[{"id":14,"offset":0,"path":[[0,0]]},{"id":16,"offset":0,"path":[[0,1]]},{"id":18,)"
                 R"("offset":0,"path":[[0,2]]}]})"},
        {"target", R"({"score":110,"moves":8,"stars":0,"goals":[{"type":"SCORE","need":900,"collected":110}]})"},
    };
    for (const auto& [line, answer] : exchange) EXPECT_EQ(console.answer(line), answer) << line;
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

    ask("level GameData/lv2/config");
    EXPECT_THAT(ask("board")["error"].get<std::string>(), HasSubstr("start"));
}

}  // namespace
}  // namespace tools
