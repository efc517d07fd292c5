/*
 * Builds the default rules as plain data: the shapes of matches, the patterns of possible swaps,
 * the blast masks of boosters, the layer templates and the tables of boosters and points.
 * generateRules() calls the five generators and gathers their results in one RuleDocuments, and
 * generateJSPath() derives a path for each field of that same struct. The generators keep no state
 * and can be called in any order. Their tables refer to each other by enum values, however, so a
 * new shape or booster may need entries in several of them.
 */
#include "engine/config/DefaultRules.h"

#include <sstream>

#include "platform/data/Record.h"

namespace engine {

using enum TypePower;

// Each cell is an offset {i, j} from the first one, with i across the rows and j along a row.
// Every turn of a shape is written out: two for a line, four for the T, and four for the L with
// three variants each. The patterns of generateArrayMasks() are marked isCanRotate instead.
std::vector<MShape> generateMaskMatch() {
    using enum TypeMatchMask;
    using enum TypePriority;
    // In the first T, {0, -1}, {0, 0} and {0, 1} are the bar, and {-1, 0} and {-2, 0} the stem,
    // which runs towards smaller i. In an L with six cells, one arm has become a line of four
    // through the corner.
    return {
        {MASK_MATCH3, LOW, 0, {{0, 0}, {0, 1}, {0, 2}}},
        {MASK_MATCH3, LOW, 0, {{0, 0}, {1, 0}, {2, 0}}},
        {MASK_MATCH4_HOR, AVERAGE, 0, {{0, 0}, {0, 1}, {0, 2}, {0, 3}}},
        {MASK_MATCH4_VER, AVERAGE, 0, {{0, 0}, {1, 0}, {2, 0}, {3, 0}}},
        {MASK_MATCH5_HOR, HIGH, 0, {{0, 0}, {0, 1}, {0, 2}, {0, 3}, {0, 4}}},
        {MASK_MATCH5_VER, HIGH, 0, {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}}},
        // An L is a corner with two arms of two; the second four prolong the row past it, the third the column.
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, 1}, {0, 2}, {1, 0}, {2, 0}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, -1}, {0, -2}, {-1, 0}, {-2, 0}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, 1}, {0, 2}, {-1, 0}, {-2, 0}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, -1}, {0, -2}, {1, 0}, {2, 0}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, 1}, {0, 2}, {1, 0}, {2, 0}, {0, -1}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, -1}, {0, -2}, {-1, 0}, {-2, 0}, {0, 1}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, 1}, {0, 2}, {-1, 0}, {-2, 0}, {0, -1}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, -1}, {0, -2}, {1, 0}, {2, 0}, {0, 1}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, 1}, {0, 2}, {1, 0}, {2, 0}, {-1, 0}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, -1}, {0, -2}, {-1, 0}, {-2, 0}, {1, 0}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, 1}, {0, 2}, {-1, 0}, {-2, 0}, {1, 0}}},
        {MASK_L, ABOVE_AVERAGE, 0, {{0, 0}, {0, -1}, {0, -2}, {1, 0}, {2, 0}, {-1, 0}}},
        // A T is a bar of three with a stem of two from its middle.
        {MASK_T, BELOW_AVERAGE, 0, {{0, 0}, {0, -1}, {0, 1}, {-1, 0}, {-2, 0}}},
        {MASK_T, BELOW_AVERAGE, 0, {{0, 0}, {0, -1}, {0, 1}, {1, 0}, {2, 0}}},
        {MASK_T, BELOW_AVERAGE, 0, {{0, 0}, {-1, 0}, {1, 0}, {0, 1}, {0, 2}}},
        {MASK_T, BELOW_AVERAGE, 0, {{0, 0}, {-1, 0}, {1, 0}, {0, -1}, {0, -2}}},
    };
}

namespace {

// Two neighbours that combine when they are swapped.
MShapeStep pairStep(TypePower power, TypeElement partnerType, TypePower partnerPower) {
    // The starting cell is always a jewel that carries `power`; the kind of the other one is up to
    // the caller. Neither item asks for a check of colour, as boosters combine whatever their
    // colours.
    MShapeItem start{.isStartPoint = true,
                     .isCheckSwap = true,
                     .isCheckMatch = true,
                     .checkPower = power,
                     .checkType = TypeElement::JEWEL,
                     .startDirection = Direction::DIR_2};
    // {0, 1} is one step in DIR_2, the start direction, so the partner is the cell that the start
    // is swapped with.
    MShapeItem partner{.isCheckSwap = true,
                       .isCheckMatch = true,
                       .checkPower = partnerPower,
                       .checkType = partnerType,
                       .position = {0, 1}};
    return {.priority = TypePriority::HIGH,
            .isCombo = true,
            .isBooster = true,
            .isCanRotate = true,
            .mask = {start, partner},
            .startDirection = Direction::DIR_2};
}

// The first cell is swapped one step in a direction and completes a match with the others.
MShapeStep colorStep(TypeMatchShape typeMatch, TypePriority priority, Direction direction,
                     std::vector<PVector2> cells) {
    // Anything longer than a match of three makes a booster, so only MASK_MATCH3 leaves isBooster
    // false.
    MShapeStep step{.priority = priority,
                    .isBooster = typeMatch != TypeMatchShape::MASK_MATCH3,
                    .isHaveSide = true,
                    .isCanRotate = true,
                    .typeMatch = typeMatch,
                    .startDirection = direction};
    // `cells` must hold {0, 0} and the cell one step in `direction`, or the step has no start or
    // no side. For a match of three in DIR_3 with {0, 0}, {1, 0}, {1, 1} and {1, -1}, the jewel
    // moves from {0, 0} to {1, 0} and lands between the other two.
    for (PVector2 cell : cells) {
        bool isStart = cell == PVector2{};
        bool isSide = cell == offset(direction);
        // The side is the cell the start moves into. What lies there is swapped away, so it must
        // allow the swap but needs neither the colour nor a part in the match.
        step.mask.push_back({.isSide = isSide,
                             .isStartPoint = isStart,
                             .isCheckSwap = isStart || isSide,
                             .isCheckColor = !isSide,
                             .isCheckMatch = !isSide,
                             .startDirection = isStart ? direction : Direction::DIR_0,
                             .position = cell});
    }
    return step;
}

}  // namespace

// Pairs of boosters come first, then the colour patterns. A colour pattern lists one cell more
// than its match has, because the start and the side become one: MASK_MATCH5_HOR names six cells,
// of which {1, -2} to {1, 2} match after the swap. Unlike pairs among lines and bombs are listed
// from both sides, while a BOOSTER_SUPER is always the start.
std::vector<MShapeStep> generateArrayMasks() {
    using enum TypeMatchShape;
    using enum TypePriority;
    using enum Direction;
    constexpr TypeElement jewel = TypeElement::JEWEL;
    return {
        pairStep(BOOSTER_SUPER, jewel, NO_POWER),  // with any jewel, boosters too
        pairStep(BOOSTER_SUPER, TypeElement::MOSSBEARDS, NO_POWER),
        pairStep(BOOSTER_LINE_HOR, jewel, BOOSTER_LINE_HOR),
        pairStep(BOOSTER_LINE_HOR, jewel, BOOSTER_LINE_VER),
        pairStep(BOOSTER_LINE_VER, jewel, BOOSTER_LINE_HOR),
        pairStep(BOOSTER_LINE_VER, jewel, BOOSTER_LINE_VER),
        pairStep(BOOSTER_LINE_VER, jewel, BOOSTER_BOMB_3x3),
        pairStep(BOOSTER_BOMB_3x3, jewel, BOOSTER_LINE_VER),
        pairStep(BOOSTER_LINE_HOR, jewel, BOOSTER_BOMB_3x3),
        pairStep(BOOSTER_BOMB_3x3, jewel, BOOSTER_LINE_HOR),
        pairStep(BOOSTER_BOMB_3x3, jewel, BOOSTER_BOMB_3x3),
        colorStep(MASK_MATCH5_HOR, HIGH, DIR_3, {{0, 0}, {1, 0}, {1, 1}, {1, 2}, {1, -1}, {1, -2}}),
        colorStep(MASK_T, AVERAGE, DIR_3, {{0, 0}, {1, -1}, {1, 0}, {1, 1}, {2, 0}, {3, 0}}),
        colorStep(MASK_L, AVERAGE, DIR_2, {{0, 0}, {0, 1}, {0, 2}, {0, 3}, {1, 1}, {2, 1}}),
        colorStep(MASK_L, AVERAGE, DIR_3, {{0, 0}, {1, 0}, {1, 1}, {1, 2}, {2, 0}, {3, 0}}),
        colorStep(MASK_MATCH4_HOR, ABOVE_AVERAGE, DIR_3, {{0, 0}, {1, 0}, {1, 1}, {1, -1}, {1, -2}}),
        colorStep(MASK_MATCH4_HOR, ABOVE_AVERAGE, DIR_3, {{0, 0}, {1, 0}, {1, -1}, {1, 1}, {1, 2}}),
        colorStep(MASK_MATCH3, LOW, DIR_3, {{0, 0}, {1, 0}, {1, 1}, {1, -1}}),
        colorStep(MASK_MATCH3, LOW, DIR_1, {{0, 0}, {-1, 0}, {-1, -1}, {-1, -2}}),
        colorStep(MASK_MATCH3, LOW, DIR_1, {{0, 0}, {-1, 0}, {-1, 1}, {-1, 2}}),
        colorStep(MASK_MATCH3, LOW, DIR_2, {{0, 0}, {0, 1}, {0, 2}, {0, 3}}),
    };
}

namespace {

// A mask as it is drawn: a cell is its number and, behind a colon, the directions in which the blast goes on.
JSBooster drawn(TypePower power, std::initializer_list<std::string_view> rows) {
    // The number is a single digit, and so is each direction: "1:014" is a cell with number 1 that
    // goes on in DIR_0, DIR_1 and DIR_4.
    JSBooster booster{.typePower = power, .size = {int(rows.size()), 0}};
    for (std::string_view row : rows) {
        std::istringstream cells{std::string(row)};
        for (std::string cell; cells >> cell;) {
            JSBTile& tile = booster.mask.emplace_back(JSBTile{.number = cell[0] - '0'});
            // The position is capped at the length of the cell, since substr() throws when it
            // starts past the end: "1" has length 1 and gives no directions.
            for (char direction : cell.substr(std::min<std::size_t>(cell.size(), 2)))
                tile.links.push_back(Direction(direction - '0'));
        }
    }
    // The width follows from the count of cells, so all rows must be equally long: nine cells in
    // three rows make three columns.
    booster.size.j = int(booster.mask.size() / rows.size());
    return booster;
}

// One line of a blast that runs from a centre to both ends. On its way back it counts down to the centre from 10,
// whatever the length.
std::vector<JSBTile> line(int length, int centre, Direction back, Direction forth, JSBTile middle) {
    // With length 5 and centre 2 the numbers are 10, 9, 0, 1, 2. The countdown reaches 1 beside
    // the centre only when ten cells lie before it: a centre at 10 has 1 on both sides, a centre
    // at 9 has 2 before it and 1 behind it.
    std::vector<JSBTile> tiles;
    for (int k = 0; k < length; ++k) {
        // Tested first, so the middle keeps its own links even at an end of the line. With centre
        // 0 there is no way back and the line runs forth only.
        if (k == centre)
            tiles.push_back(middle);
        else if (k < centre)
            tiles.push_back({10 - k, k == 0 ? std::vector<Direction>{} : std::vector{back}});
        else
            tiles.push_back({k - centre, k == length - 1 ? std::vector<Direction>{} : std::vector{forth}});
    }
    return tiles;
}

// The mask is stored row after row. There must be at least one row, and all must have the same
// length, since the width is read from the first.
JSBooster rowsOf(TypePower power, const std::vector<std::vector<JSBTile>>& rows) {
    JSBooster booster{.typePower = power, .size = {int(rows.size()), int(rows[0].size())}};
    for (const auto& row : rows) booster.mask.insert(booster.mask.end(), row.begin(), row.end());
    return booster;
}

// Takes the lines as columns but stores the same order as rowsOf(): columns a and b of two cells
// give a0, b0, a1, b1. They must be equally long, as the first sets the height.
JSBooster columnsOf(TypePower power, const std::vector<std::vector<JSBTile>>& columns) {
    JSBooster booster{.typePower = power, .size = {int(columns[0].size()), int(columns.size())}};
    for (std::size_t i = 0; i < columns[0].size(); ++i)
        for (const auto& column : columns) booster.mask.push_back(column[i]);
    return booster;
}

// Both lines of the centre at once.
JSBooster crossLine() {
    using enum Direction;
    // An even size has no true middle: the centre has nine cells before it and ten behind it along
    // i, and ten before and nine behind along j.
    constexpr int size = 20;
    constexpr PVector2 centre{9, 10};
    JSBooster booster{.typePower = COMBO_CROSS_LINE, .size = {size, size}};
    for (int i = 0; i < size; ++i)
        for (int j = 0; j < size; ++j) {
            // The cells off the cross get number 1 as well, but no links, and no link leads to
            // them from the arms.
            JSBTile& tile = booster.mask.emplace_back(JSBTile{.number = 1});
            // The outermost cells have no links, so a blast ends there and doesn't point out of
            // the mask.
            bool isEnd = i == 0 || i == size - 1 || j == 0 || j == size - 1;
            // The centre starts all four arms, and each cell of an arm hands on only away from it:
            // DIR_1 towards smaller i, DIR_3 towards larger i, DIR_0 and DIR_2 likewise along j.
            if (PVector2{i, j} == centre)
                tile = {0, {DIR_0, DIR_1, DIR_2, DIR_3}};
            else if (j == centre.j && !isEnd)
                tile.links = {i < centre.i ? DIR_1 : DIR_3};
            else if (i == centre.i && !isEnd)
                tile.links = {j < centre.j ? DIR_0 : DIR_2};
        }
    return booster;
}

}  // namespace

std::vector<JSBooster> generateBoosterConfig() {
    using enum Direction;
    // A row runs back in DIR_0 and forth in DIR_2, a column back in DIR_1 and forth in DIR_3.
    auto row = [](int length, int centre, JSBTile middle) { return line(length, centre, DIR_0, DIR_2, middle); };
    auto column = [](int length, int centre, JSBTile middle) { return line(length, centre, DIR_1, DIR_3, middle); };
    // The middle cell of the two outer lines in a triple blast. It hands nothing on, as the cells
    // diagonal to the centre already carry these lines outwards.
    const JSBTile beside{1, {}};
    // All eight directions, so that the centre reaches both outer lines. It holds the same
    // directions as columnCentre, but with the two of its own line first.
    const JSBTile rowCentre{0, {DIR_0, DIR_2, DIR_1, DIR_3, DIR_4, DIR_5, DIR_6, DIR_7}};
    const JSBTile columnCentre{0, {DIR_0, DIR_1, DIR_2, DIR_3, DIR_4, DIR_5, DIR_6, DIR_7}};
    // The sizes set how far a blast goes. A BOOSTER_LINE_HOR of 21 with centre 10 reaches ten
    // cells each way, a triple line of 20 with centre 9 reaches nine back and ten forth, and a
    // POWER_UP_LINE_HOR with centre 0 starts at its first cell and runs one way. In the drawn
    // bombs only the inner cells have links, so the blast ends at the rim.
    return {
        drawn(BOOSTER_BOMB_3x3, {"1 1 1",           //
                                 "1 0:01234567 1",  //
                                 "1 1 1"}),
        drawn(COMBO_BOMB_5x6, {"1 1 1 1 1 1",                   //
                               "1 1:014 1:1 1:1 1:125 1",       //
                               "1 1:0 0:01234567 1:526 1:2 1",  //
                               "1 1:037 1:3 1:3 1:236 1",       //
                               "1 1 1 1 1 1"}),
        drawn(COMBO_BOMB_6x5, {"1 1 1 1 1",               //
                               "1 1:014 1:1 1:125 1",     //
                               "1 1:0 0:01234567 1:2 1",  //
                               "1 1:0 1:367 1:2 1",       //
                               "1 1:037 1:3 1:236 1",     //
                               "1 1 1 1 1"}),
        crossLine(),
        rowsOf(COMBO_LINE_3_HOR, {row(20, 9, beside), row(20, 9, rowCentre), row(20, 9, beside)}),
        columnsOf(COMBO_LINE_3_VER, {column(20, 9, beside), column(20, 9, columnCentre), column(20, 9, beside)}),
        rowsOf(BOOSTER_LINE_HOR, {row(21, 10, {0, {DIR_0, DIR_2}})}),
        columnsOf(BOOSTER_LINE_VER, {column(21, 10, {0, {DIR_1, DIR_3}})}),
        drawn(POWER_UP_REMOVE_ONE, {"0"}),
        rowsOf(POWER_UP_LINE_HOR, {row(20, 0, {0, {DIR_2}})}),
        columnsOf(POWER_UP_LINE_VER, {column(20, 0, {0, {DIR_3}})}),
    };
}

std::vector<EProperty> generateEPropertiesConfig() {
    using enum TypeElement;
    // The count stays 0 in the template. For a JEWEL, ElementConfig fills it in from the power
    // when it makes an element: 2 for a bomb, otherwise 1.
    auto jewel = [](TypeElement kind) {
        return EProperty{.typeElement = kind,
                         .swap = true,
                         .match = true,
                         .remove = true,
                         .falling = true,
                         .shuffling = true,
                         .impactFloor = true,
                         .usingPower = true};
    };
    // What a kind can't do follows from the flags left out. GRAB lacks `remove`, so hits don't
    // take it and it has to reach an OUTPUT tile; STOPPER can be swapped but never matches;
    // PLAGUE_BASE has no flag at all. GAG is the only one to stop a booster, and FREEZE the only
    // one that is hit when a booster removes a neighbour. LOCKED and FREEZE are covers, so they
    // ask for a jewel below them.
    return {
        jewel(JEWEL),
        {.typeElement = GAG, .remove = true, .impactMatch = true, .stopsBooster = true, .numberLayer = 1},
        {.typeElement = STONE, .remove = true, .impactMatch = true, .numberLayer = 1},
        {.typeElement = STOPPER, .swap = true, .remove = true, .falling = true, .impactMatch = true, .numberLayer = 1},
        {.typeElement = COLOR_STONE, .match = true, .remove = true, .numberLayer = 1},
        {.typeElement = LOCKED, .match = true, .remove = true, .additionProperty = true, .numberLayer = 1},
        {.typeElement = FREEZE,
         .remove = true,
         .impactMatch = true,
         .impactBooster = true,
         .additionProperty = true,
         .numberLayer = 1},
        jewel(COLOR_BOMB),
        {.typeElement = PLAGUE, .remove = true, .impactMatch = true, .numberLayer = 1},
        {.typeElement = PLAGUE_BASE, .numberLayer = 1},
        {.typeElement = GRAB, .grab = true, .swap = true, .falling = true, .numberLayer = 1},
        jewel(MOSSBEARDS),
    };
}

ServiceConnectorDesigns generateConnectorConfig() {
    using enum TypeMatchMask;
    // A match of three has no entry among the boosters or the points for matches. Two line
    // boosters give a COMBO_CROSS_LINE whichever way they run, while a bomb with a line keeps the
    // direction of the line. BOOSTER_SUPER with NO_POWER stands for a swap with a plain jewel and
    // stays a BOOSTER_SUPER. Each unlike pair is listed in one order only, so a search has to try
    // both.
    return {
        // A line of four makes the booster that clears across it.
        .tiedMatchBoosters = {{MASK_MATCH5_HOR, BOOSTER_SUPER},
                              {MASK_MATCH5_VER, BOOSTER_SUPER},
                              {MASK_MATCH4_HOR, BOOSTER_LINE_VER},
                              {MASK_MATCH4_VER, BOOSTER_LINE_HOR},
                              {MASK_T, BOOSTER_BOMB_3x3},
                              {MASK_L, BOOSTER_BOMB_3x3}},
        .combosBoosters = {{BOOSTER_LINE_HOR, BOOSTER_LINE_HOR, COMBO_CROSS_LINE},
                           {BOOSTER_LINE_HOR, BOOSTER_LINE_VER, COMBO_CROSS_LINE},
                           {BOOSTER_LINE_VER, BOOSTER_LINE_VER, COMBO_CROSS_LINE},
                           {BOOSTER_BOMB_3x3, BOOSTER_BOMB_3x3, COMBO_BIG_BOMB},
                           {BOOSTER_BOMB_3x3, BOOSTER_LINE_HOR, COMBO_LINE_3_HOR},
                           {BOOSTER_BOMB_3x3, BOOSTER_LINE_VER, COMBO_LINE_3_VER},
                           {BOOSTER_SUPER, NO_POWER, BOOSTER_SUPER},
                           {BOOSTER_SUPER, BOOSTER_LINE_HOR, COMBO_SUPER_LINES},
                           {BOOSTER_SUPER, BOOSTER_LINE_VER, COMBO_SUPER_LINES},
                           {BOOSTER_SUPER, BOOSTER_BOMB_3x3, COMBO_SUPER_BOMB},
                           {BOOSTER_SUPER, BOOSTER_SUPER, COMBO_SUPER_DUPER}},
        .pointsPrePoperties = {{TypeElement::JEWEL, 20},
                               {TypeElement::MOSSBEARDS, 20},
                               {TypeElement::SUBSTRATE, 50},
                               {TypeElement::GRAB, 500}},
        .pointsPreBooster = {{BOOSTER_LINE_HOR, 120},
                             {BOOSTER_LINE_VER, 120},
                             {BOOSTER_BOMB_3x3, 200},
                             {BOOSTER_SUPER, 250}},
        .pointsPreBoosterItems = {{BOOSTER_BOMB_3x3, 60},
                                  {BOOSTER_LINE_HOR, 60},
                                  {BOOSTER_LINE_VER, 60},
                                  {COMBO_BOMB_5x6, 60},
                                  {COMBO_BOMB_6x5, 60},
                                  {COMBO_CROSS_LINE, 60},
                                  {COMBO_LINE_3_HOR, 60},
                                  {COMBO_LINE_3_VER, 60},
                                  {BOOSTER_SUPER, 60},
                                  {COMBO_SUPER_DUPER, 60},
                                  {POWER_UP_LINE_HOR, 60},
                                  {POWER_UP_LINE_VER, 60},
                                  {POWER_UP_AREA_3, 60},
                                  {POWER_UP_REMOVE_ONE, 60}},
        .pointsPreMatch = {{MASK_MATCH4_HOR, 120},
                           {MASK_MATCH4_VER, 120},
                           {MASK_MATCH5_HOR, 250},
                           {MASK_MATCH5_VER, 250},
                           {MASK_T, 200},
                           {MASK_L, 200}},
        .scoreFireworkBooster = 3000,
    };
}

// The results are assigned by position, so their order has to follow the fields of RuleDocuments.
RuleDocuments generateRules() {
    return {generateMaskMatch(), generateArrayMasks(), generateBoosterConfig(), generateEPropertiesConfig(),
            generateConnectorConfig()};
}

// Reads the field names from the type description, so a field added there gets its path without a
// change here. A field named `x` would give "GameData/core/x".
JSPath generateJSPath() {
    JSPath path;
    for (const platform::Field& field : platform::type<RuleDocuments>().fields)
        path.paths.add(std::string(field.name), "GameData/core/" + std::string(field.name));
    return path;
}

}  // namespace engine
