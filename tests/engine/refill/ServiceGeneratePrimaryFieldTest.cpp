/*
 * Generates start fields for small levels and checks that they can be played and respect the
 * level's design. The generator writes its result into seedConfig.primaryField of the level it is
 * given, and fieldOf lays that on a board through applySID, so generating has to come first. The
 * fairness test then judges the board with the same search services that the generator used.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Field.h"
#include "engine/refill/ServiceGeneratePrimaryField.h"

namespace engine {
namespace {

std::vector<PVector2> topRow(int columns) {
    std::vector<PVector2> inputs;
    for (int j = 0; j < columns; ++j) inputs.push_back({0, j});
    return inputs;
}

// Each call builds a new service but goes on with the same rng, so repeated calls can give
// different fields while a test run stays repeatable.
struct Generator {
    void operator()(LevelConfig& level) {
        ServiceGeneratePrimaryField(defaultRules(), searchMatch, searchSteps, rng).generateSIDPrimaryField(level);
    }
    platform::Rng rng{7};
    ServiceSearchMatch searchMatch{defaultRules()};
    ServiceSearchStepMatch searchSteps{defaultRules()};
};

// The field as the first fill of a level puts it on the board.
Board fieldOf(const LevelConfig& level) {
    Board board(level.sizeField.i, level.sizeField.j);
    std::int32_t nextId = 0;
    level.applySID(board, nextId);
    return board;
}

TEST(StartField, IsFair) {
    Generator generate;
    for (int colors = 4; colors <= 7; ++colors)
        for (int k = 0; k < 50; ++k) {
            // The '#' in row 2, column 3 is cell 2 * 7 + 3 = 17, which leaves 41 of the 42 cells
            // to fill.
            LevelConfig level = levelOf({"*******", "*******", "***#***", "*******", "*******", "*******"}, topRow(7));
            for (int color = 1; color <= maxColors; ++color)
                level.paletteConfig.activeColors[std::size_t(color - 1)] = color <= colors;
            generate(level);
            Board board = fieldOf(level);
            EXPECT_EQ(level.seedConfig.primaryField.size(), 41u);
            for (int cell = 0; cell < board.size(); ++cell) {
                if (cell == 17) continue;
                EXPECT_GT(board[cell].element.color, 0);
                EXPECT_EQ(board[cell].element.type() == TypeElement::MOSSBEARDS, board[cell].element.color == 7);
            }
            EXPECT_TRUE(generate.searchMatch.findAllMatches(board).empty());
            // The match search can leave marks on elements, and the move search takes marks into
            // account, so they are wiped in between.
            board.resetElementMarks();
            EXPECT_TRUE(generate.searchSteps.isHaveOneStepMatch(board));
        }
}

TEST(StartField, APresetJewelThatDrawsTheSeventhColourIsMoss) {
    LevelConfig level = levelOf({"******", "******", "******", "******"}, topRow(6));
    const EProperty jewel = EProperty::of(*defaultRules()->templates[std::size_t(TypeElement::JEWEL)]);
    for (int cell = 0; cell < 24; ++cell)
        level.levelDesign.push_back({.preset = true, .position = PVector2{cell / 6, cell % 6}, .properties = {jewel}});
    Generator()(level);
    // The presets name no colour. Unless at least one of them draws a 7, the loop below would pass
    // without ever seeing moss.
    ASSERT_THAT(level.seedConfig.primaryField, testing::Contains(testing::Field(&ElementConfig::color, 7)));
    for (const ElementConfig& design : level.seedConfig.primaryField)
        EXPECT_EQ(design.properties[0].typeElement == TypeElement::MOSSBEARDS, design.color == 7);
}

TEST(StartField, KeepsWhatTheLevelDesigned) {
    LevelConfig level = levelOf({"****", "****", "****", "****"}, topRow(4));
    auto design = [](PVector2 cell, TypeElement type, int color, bool preset) {
        return ElementConfig{.preset = preset,
                             .color = color,
                             .position = cell,
                             .properties = {EProperty::of(*defaultRules()->templates[std::size_t(type)])}};
    };
    level.levelDesign = {design({3, 0}, TypeElement::JEWEL, 0, true), design({3, 1}, TypeElement::STONE, 0, true),
                         design({0, 3}, TypeElement::JEWEL, 5, false)};
    Generator generate;
    generate(level);
    const std::vector<ElementConfig>& field = level.seedConfig.primaryField;
    ASSERT_EQ(field.size(), 16u);
    // Row order is checked first because the indexes below rest on it: {3, 0} is 3 * 4 + 0 = 12
    // and {0, 3} is 3.
    for (std::size_t k = 0; k < field.size(); ++k) EXPECT_EQ(field[k].position, (PVector2{int(k) / 4, int(k) % 4}));
    const int drawn = level.levelDesign[0].color;
    EXPECT_GT(drawn, 0);
    EXPECT_EQ(field[12].color, drawn);
    EXPECT_EQ(field[13].properties[0].typeElement, TypeElement::STONE);
    EXPECT_EQ(field[3].color, 5);

    // With the field gone, the colour can survive only in levelDesign, where the first run wrote
    // it. The rng has moved on, so a fresh draw could differ.
    level.seedConfig.primaryField.clear();
    generate(level);
    EXPECT_EQ(level.seedConfig.primaryField[12].color, drawn) << "a colour once drawn belongs to the level";
}

}  // namespace
}  // namespace engine
