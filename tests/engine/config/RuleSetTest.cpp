#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>

#include "engine/config/DefaultRules.h"
#include "platform/data/Json.h"

namespace engine {
namespace {

using testing::ElementsAre;

// The places that records have in the generators' lists, in the order in which the rules try them.
template <class Rule>
std::vector<int> placesOf(const std::vector<Rule>& sorted, const std::vector<Rule>& written) {
    std::vector<int> places;
    for (const Rule& rule : sorted)
        places.push_back(int(std::find(written.begin(), written.end(), rule) - written.begin()));
    return places;
}

TEST(RuleSet, TheGameReadsTheRulesThatTheGeneratorsWrite) {
    platform::Resources assets(platform::assetsFolder());
    RuleDocuments rules = generateRules();
    for (const platform::Field& field : platform::type<RuleDocuments>().fields) {
        std::string text;
        platform::writeJson(text, field.type(), field.in(&rules));
        EXPECT_EQ(assets.text("GameData/core/" + std::string(field.name)), text + '\n')
            << "run core_config assets/GameData";
    }
    EXPECT_EQ(assets.text("GameData/configPath"), platform::toJson(generateJSPath()) + '\n');

    EXPECT_TRUE(platform::same(platform::fromJson<RuleDocuments>(platform::toJson(rules)), rules));

    auto loaded = RuleSet::load(assets);
    EXPECT_THAT(placesOf(loaded->shapes, rules.configMatchShape),
                ElementsAre(4, 5, 12, 13, 10, 11, 14, 15, 17, 16, 7, 6, 9, 8, 2, 3, 19, 20, 21, 18, 1, 0));
    EXPECT_THAT(placesOf(loaded->patterns, rules.configMatchStep),
                ElementsAre(8, 7, 6, 11, 10, 9, 2, 1, 0, 5, 4, 3, 15, 16, 14, 12, 13, 19, 20, 17, 18));
    EXPECT_EQ(loaded->connector, rules.configConnector);
}

TEST(RuleSet, BlastsReachWhatTheirMasksShow) {
    auto rules = RuleSet::of(generateRules());
    std::map<TypePower, std::size_t> reached;
    for (const BoosterMask& booster : rules->boosters) reached[booster.typePower] = booster.steps.size();
    using enum TypePower;
    EXPECT_THAT(reached, ElementsAre(std::pair(BOOSTER_LINE_VER, 21u), std::pair(BOOSTER_LINE_HOR, 21u),
                                     std::pair(BOOSTER_BOMB_3x3, 9u), std::pair(COMBO_CROSS_LINE, 39u),
                                     std::pair(COMBO_LINE_3_HOR, 60u), std::pair(COMBO_LINE_3_VER, 60u),
                                     std::pair(COMBO_BOMB_6x5, 30u), std::pair(COMBO_BOMB_5x6, 30u),
                                     std::pair(POWER_UP_REMOVE_ONE, 1u), std::pair(POWER_UP_LINE_HOR, 20u),
                                     std::pair(POWER_UP_LINE_VER, 20u)));

    // A line goes left to its end, numbered from the centre, and then right.
    const BoosterMask& line = *rules->findBooster(BOOSTER_LINE_HOR);
    EXPECT_EQ(line.steps[0].end, 21);
    EXPECT_EQ(line.steps[1].direction, Direction::DIR_0);
    EXPECT_EQ(line.steps[1].end, 11);
    EXPECT_EQ(line.steps[10].number, 10);
    EXPECT_EQ(line.steps[11].direction, Direction::DIR_2);
    EXPECT_EQ(line.steps[11].parent, 0);
    EXPECT_EQ(line.steps[12].parent, 11);
}

TEST(RuleSet, RefusesRulesThatCannotWork) {
    auto messageOf = [](auto spoil) -> std::string {
        RuleDocuments rules = generateRules();
        spoil(rules);
        try {
            RuleSet::of(rules);
        } catch (const platform::DataError& error) {
            return error.what();
        }
        return "accepted";
    };
    EXPECT_EQ(messageOf([](RuleDocuments& rules) { rules.configBooster[0].mask[1].links = {Direction::DIR_3}; }),
              "configBooster[0].mask[4].links: the links run in a circle");
    EXPECT_EQ(messageOf([](RuleDocuments& rules) { rules.configBooster[2].mask.pop_back(); }),
              "configBooster[2].mask: it has fewer cells than its size says");
    EXPECT_EQ(messageOf([](RuleDocuments& rules) { rules.configBooster[1].typePower = TypePower::BOOSTER_BOMB_3x3; }),
              "configBooster[1].typePower: this power has a mask already");
    EXPECT_EQ(messageOf([](RuleDocuments& rules) { rules.configMatchShape[7].mask.clear(); }),
              "configMatchShape[7].mask: a shape has 1 to 8 cells");
    EXPECT_THAT(messageOf([](RuleDocuments& rules) { rules.configMatchShape[4].type = TypeMatchMask::MASK_MATCH5; }),
                testing::StartsWith("configMatchShape[4].type: "));
    // Ways that meet again and again would double with every row.
    EXPECT_THAT(messageOf([](RuleDocuments& rules) {
                    for (JSBTile& tile : rules.configBooster[3].mask) tile.links = {Direction::DIR_2, Direction::DIR_3};
                }),
                testing::EndsWith(".links: the blast has too many ways"));
}

TEST(RuleSet, TheFactoryDrawsIdsInOrder) {
    auto rules = RuleSet::of(generateRules());
    std::int32_t nextId = 10;
    std::optional<Element> locked = createElement(*rules, TypeElement::LOCKED, nextId);
    ASSERT_TRUE(locked);
    EXPECT_EQ(locked->id, 11);
    ASSERT_EQ(locked->layers.size(), 2u);
    EXPECT_EQ(locked->layers[0].typeElement, TypeElement::JEWEL);
    EXPECT_EQ(locked->layers[0].id, 12);
    EXPECT_EQ(locked->property().typeElement, TypeElement::LOCKED);
    EXPECT_EQ(locked->property().id, 10);

    EXPECT_FALSE(createElement(*rules, TypeElement::SUBSTRATE, nextId));
    EXPECT_EQ(nextId, 13);
    std::optional<Element> grab = createElement(*rules, TypeElement::GRAB_3, nextId);
    EXPECT_EQ(grab->type(), TypeElement::GRAB_3);
    EXPECT_TRUE(grab->has(canGrab));
}

TEST(RuleSet, TheFirstCombinationThatFitsCounts) {
    ServiceConnectorDesigns connector = generateConnectorConfig();
    using enum TypePower;
    EXPECT_EQ(connector.findComboBooster(BOOSTER_LINE_VER, BOOSTER_BOMB_3x3), COMBO_LINE_3_VER);
    EXPECT_EQ(connector.findComboBooster(NO_POWER, BOOSTER_SUPER), BOOSTER_SUPER);
    EXPECT_EQ(connector.findComboBooster(NO_POWER, BOOSTER_LINE_HOR), NO_POWER);
    EXPECT_EQ(connector.findTiedMatchBooster(TypeMatchMask::MASK_MATCH3), NO_POWER);
    EXPECT_EQ(connector.findPointsPreMatch(TypeMatchMask::MASK_T), 200);
}

}  // namespace
}  // namespace engine
