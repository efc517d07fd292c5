#include <cstdlib>
#include <gtest/gtest.h>

#include "engine/config/DefaultRules.h"
#include "engine/config/LevelCheck.h"
#include "platform/data/Json.h"
#include "platform/data/Rng.h"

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

LevelConfig levelWithEverything() {
    auto level = LevelConfig::create(1, {3, 4});
    for (TileConfig& tile : level.maskMoveField) {
        tile.typeTile = tile.position->i == 0 ? TypeTile::INPUT : TypeTile::NORMAL;
        tile.linksConfig = {{.type = TypeLink::MAIN, .move = true, .enable = true, .direction = Direction::DIR_3},
                            {.type = TypeLink::SIDE, .enable = true, .direction = Direction::DIR_6}};
    }
    level.maskMoveField[5].typeTile = TypeTile::HIDE;
    level.maskMoveField[8].linksConfig[0] = {
        .type = TypeLink::PORTAL_IN, .enable = true, .posPortalOut = PVector2{0, 2}, .direction = Direction::DIR_3};
    level.levelDesign = {
        {.preset = true,
         .color = 3,
         .position = PVector2{2, 1},
         .properties = {{.typeElement = TypeElement::JEWEL}, {.typeElement = TypeElement::LOCKED, .numberLayer = 2}}},
        {.color = 1,
         .power = TypePower::BOOSTER_BOMB_3x3,
         .position = PVector2{1, 3},
         .properties = {{.typeElement = TypeElement::JEWEL}}}};
    level.seedConfig.primaryField = level.levelDesign;
    level.seedConfig.balancing = {{.numberStep = 2, .progress = 0.3f, .numberMatches = 5}};
    level.substrateDesign = {{2, PVector2{1, 1}}};
    level.pointSoughing = {{2, 0}, {2, 1}};
    level.levelTarget.type = TypeTarget::RECIPE_SPECIAL;
    level.levelTarget.stars = {{.numberPoints = 10}};
    level.levelTarget.configuration.push_back(
        {.type = TypeTrSetting::ELEMENT,
         .component = TrComponent{.typeElement = TypeElement::GRAB, .stepsEjection = {{5, 12}}},
         .needToCollected = 2});
    return level;
}

// What was taken reads back as it is written, and a board can be made of it.
void use(const LevelConfig& level) {
    EXPECT_EQ(LevelConfig::deserializeLevelConfig(level.serializeLevelConfig()), level);
    BoardLayout layout = level.createLayout();
    Board board(layout.rows(), layout.cols());
    std::int32_t nextId = 0;
    level.applySubstrate(board, nextId);
    level.applyPresetElemenets(board, nextId);
    level.applyUnPresetElements(board, nextId);
    level.applySID(board, nextId);
    for (Box& box : board)
        if (box.hasElement()) box.action();
    LevelConfig(level).getLevelDescription();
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

    LevelConfig level = levelWithEverything();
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
