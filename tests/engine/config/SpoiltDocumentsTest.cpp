#include <cstdlib>
#include <gtest/gtest.h>

#include "engine/config/DefaultRules.h"
#include "engine/config/LevelCheck.h"
#include "engine/core/CoreConfigurator.h"
#include "platform/data/Json.h"
#include "platform/data/Rng.h"
#include "tools/levels/text/LevelText.h"

// Documents also come from tools and from a server. Whatever arrives ends in a document that can be played or in an
// error, never in a crash. SPOILT_DOCUMENTS sets how many are tried; a long run belongs under the sanitizers.
namespace engine {
namespace {

// Spoils a text a little, mostly so that it stays JSON.
class Spoiler {
public:
    explicit Spoiler(platform::Rng& rng) : _rng(rng) {}

    std::string spoil(std::string text) {
        for (int changes = 1 + _rng.below(2); changes > 0 && !text.empty(); --changes) change(text);
        return text;
    }

    // The same for a drawing.
    std::string redraw(std::string text) {
        static constexpr std::string_view marks = ".-BGOVRYMsxpc*()[]_vwu<>a123@| \n#";
        for (int changes = 1 + _rng.below(4); changes > 0; --changes)
            text[std::size_t(_rng.below(int(text.size())))] = marks[std::size_t(_rng.below(int(marks.size())))];
        return text;
    }

private:
    void change(std::string& text) {
        auto at = std::size_t(_rng.below(int(text.size())));
        switch (_rng.below(20)) {
            case 0: text[at] = char(_rng.next()); return;
            case 1: text.erase(at, std::size_t(1 + _rng.below(30))); return;
            case 2: text.insert(at, text.substr(std::size_t(_rng.below(int(text.size()))), 100)); return;
            default: break;
        }
        std::size_t colon = text.find(':', at);
        if (colon == text.npos) return;
        std::size_t end = text.find_first_of(",}]", colon + 1);
        if (end == text.npos) return;
        bool isNumber = std::isdigit(static_cast<unsigned char>(text[colon + 1]));
        text.replace(colon + 1, end - colon - 1, isNumber && _rng.below(8) ? one(numbers) : one(others));
    }

    template <std::size_t Count>
    std::string_view one(const std::string_view (&values)[Count]) {
        return values[std::size_t(_rng.below(int(Count)))];
    }

    static constexpr std::string_view numbers[] = {
        "-1", "0",  "1",  "2",  "3",   "4",   "5",     "6",          "7",           "8",          "9",   "13",
        "15", "16", "17", "20", "255", "256", "65536", "2147483647", "-2147483648", "2147483648", "0.5", "1e39"};
    static constexpr std::string_view others[] = {"null",  "true",      "false", "[]",   "{}",
                                                  "\"x\"", "\"JEWEL\"", "[[[",   "1e999"};

    platform::Rng& _rng;
};

constexpr std::string_view everything = R"(
moves 9
stars 100 200 300
goal collect 2 after 1
balance 0 moves 5 others 3
balance 2 moves 3 others 4 blue 1
board
  .   c    .    B@
  .>a (.)  [.]_ R-
  -   s2   x    *
  .<a .__  p    .
)";

// What was taken can be played, whatever it asks for.
void play(const LevelConfig& level, std::shared_ptr<const RuleSet> rules) {
    static const platform::Resources resources(platform::assetsFolder());
    CoreConfigurator configurator(resources, platform::Rng(1));
    configurator.setRules(std::move(rules));
    configurator.loadLevelConfig(level, false);
    CoreLoop& loop = configurator.loop();
    loop.getLevelDescription();
    loop.restartGameLevel(false);
    loop.fillGameField();
    for (int move = 0; move < 3; ++move) {
        for (int pass = 0; pass < 100 && !loop.activateMatches().empty(); ++pass) loop.fillGameField();
        std::vector<StepMatch> moves = loop.findStepMatches();
        if (moves.empty()) loop.shufflingField();
        for (const StepMatch& step : moves)
            if (loop.input(step.cells()) == TypeInputResult::CORRECT) break;
    }
    loop.addExtraValue(5);
    loop.detonateBoosters();
    loop.fireworksStep();
}

TEST(SpoiltDocuments, EndInADocumentOrAnError) {
    const char* asked = std::getenv("SPOILT_DOCUMENTS");
    int count = asked ? std::atoi(asked) : 2000;

    const LevelConfig sound = tools::readLevelText(everything, 1, "everything");
    const std::shared_ptr<const RuleSet> rules = RuleSet::of(generateRules());
    const std::string levelText = sound.serializeLevelConfig();
    const std::string targetText = platform::toJson(sound.levelTarget);
    const std::string rulesText = platform::toJson(generateRules());
    const platform::Resources resources(platform::assetsFolder());
    CoreConfigurator configurator(resources, platform::Rng(1));
    configurator.setRules(rules);
    configurator.loadLevelConfig(sound, false);
    SeedConfig seed = configurator.core().levelConfig().seedConfig;
    seed.id = 1;
    const std::string seedText = seed.serializeSIDConfig();

    platform::Rng rng(1);
    Spoiler spoiler(rng);
    int taken = 0;
    for (int i = 0; i < count; ++i) {
        std::string text;
        LevelConfig level = sound;
        try {
            switch (i % 5) {
                case 0: level = LevelConfig::deserializeLevelConfig(text = spoiler.spoil(levelText)); break;
                case 1: level = tools::readLevelText(text = spoiler.redraw(std::string(everything)), 1, "drawn"); break;
                case 2: level.levelTarget = deserializeTarget(text = spoiler.spoil(targetText)); break;
                case 3: level.setSeed(SeedConfig::deserializeSIDConfig(text = spoiler.spoil(seedText))); break;
                case 4: play(level, RuleSet::of(platform::fromJson<RuleDocuments>(text = spoiler.spoil(rulesText))));
            }
            EXPECT_EQ(LevelConfig::deserializeLevelConfig(level.serializeLevelConfig()), level);
            play(level, rules);
            ++taken;
        } catch (const platform::DataError& error) {
            EXPECT_STRNE(error.what(), "");
        }
        if (testing::Test::HasFailure()) FAIL() << text;
    }
    EXPECT_GT(taken, count / 10) << "too few are taken to tell what happens to them";
    EXPECT_LT(taken, count);
}

}  // namespace
}  // namespace engine
