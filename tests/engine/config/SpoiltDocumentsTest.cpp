#include <cstdlib>
#include <gtest/gtest.h>

#include "engine/config/DefaultRules.h"
#include "engine/config/LevelCheck.h"
#include "engine/core/CoreConfigurator.h"
#include "platform/data/Json.h"
#include "platform/data/Rng.h"
#include "tools/levels/LevelText.h"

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

// What was taken reads back as it is written, and can be played.
void use(const LevelConfig& level) {
    EXPECT_EQ(LevelConfig::deserializeLevelConfig(level.serializeLevelConfig()), level);

    static const platform::Resources resources(ASSETS_DIR);
    static const std::shared_ptr<const RuleSet> rules = RuleSet::load(resources);
    CoreConfigurator configurator(resources, platform::Rng(1));
    configurator.setRules(rules);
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
            if (loop.input(std::array{step.actionElements, step.actionElements + offset(step.actionDirection)}) ==
                TypeInputResult::CORRECT)
                break;
    }
    loop.detonateBoosters();
    loop.fireworksStep();
}
void use(const SeedConfig& seed) { EXPECT_EQ(SeedConfig::deserializeSIDConfig(seed.serializeSIDConfig()), seed); }
void use(const Target& target) {
    EXPECT_EQ(deserializeTarget(platform::toJson(target)), target);
    Target played = target.clone();
    played.resetProgress();
    played.incValue(TypeTrSetting::USER_SCORE, 1'000'000);
    played.addExtraValue();
    played.checkStars();
    played.calculateProgress();
    played.calculationProgressValue();
}

TEST(SpoiltDocuments, EndInADocumentOrAnError) {
    const char* asked = std::getenv("SPOILT_DOCUMENTS");
    int count = asked ? std::atoi(asked) : 2000;

    LevelConfig level = tools::readLevelText(everything, 1, "everything");
    level.seedConfig.primaryField = level.levelDesign;
    std::string levelText = level.serializeLevelConfig();
    std::string targetText = platform::toJson(level.levelTarget);
    std::string seedText = level.seedConfig.serializeSIDConfig();
    std::string rulesText = platform::toJson(generateRules());

    platform::Rng rng(1);
    Spoiler spoiler(rng);
    int taken = 0;
    for (int i = 0; i < count; ++i) {
        std::string text;
        try {
            switch (i % 4) {
                case 0: use(LevelConfig::deserializeLevelConfig(text = spoiler.spoil(levelText))); break;
                case 1: use(deserializeTarget(text = spoiler.spoil(targetText))); break;
                case 2: use(SeedConfig::deserializeSIDConfig(text = spoiler.spoil(seedText))); break;
                case 3: RuleSet::of(platform::fromJson<RuleDocuments>(text = spoiler.spoil(rulesText))); break;
            }
            ++taken;
        } catch (const platform::DataError& error) {
            EXPECT_STRNE(error.what(), "");
        }
        if (testing::Test::HasFailure()) FAIL() << text;
    }
    EXPECT_GT(taken, count / 5) << "too few are taken to tell what happens to them";
    EXPECT_LT(taken, count);
    RecordProperty("taken", taken);
}

}  // namespace
}  // namespace engine
