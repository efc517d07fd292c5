#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game.h"
#include "engine/powers/ServiceFieldAnalyzer.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using enum TypeInputResult;

constexpr PVector2 cell(int i, int j) { return {i, j}; }

std::vector<TypeModified> modifiedOf(const Package& package) {
    std::vector<TypeModified> modified;
    for (const ActionUnit& unit : package.packageUnits) modified.push_back(unit.typeModified);
    return modified;
}

TEST(CoreLogic, ScoresTheMatchesOfASwapInTheirOrder) {
    Game game(R"(
        .  .  .  .  .
        B  B  R  .  .
        R  R  B  .  .
        .  .  .  .  .)");
    EXPECT_EQ(game.swap(cell(1, 2), cell(2, 2)), CORRECT);
    EXPECT_EQ(game.moves(), 19);
    const std::vector<Package> packages = game.pass();
    ASSERT_THAT(packages, SizeIs(2));
    EXPECT_EQ(packages[0].packageState, PackageState::ACTIVE);
    EXPECT_EQ(packages[0].packageIndex, 0);
    EXPECT_EQ(packages[0].numberIteration, 1);
    EXPECT_EQ(packages[0].colorMatch, 1);
    EXPECT_EQ(packages[0].totalScore(), 60);
    EXPECT_EQ(packages[1].packageState, PackageState::PASSIVE);
    EXPECT_EQ(packages[1].packageIndex, 0);
    EXPECT_EQ(packages[1].numberIteration, 2);
    EXPECT_EQ(packages[1].totalScore(), 120);
    EXPECT_EQ(game.score(), 180);
}

TEST(CoreLogic, MakesABoosterWhereTheMoveWas) {
    struct Case {
        const char* board;
        TypePower booster;
        int color;
        int points;
    };
    using enum TypePower;
    const Case cases[] = {
        {". . B . .\n B B . B .\n . . . . .", BOOSTER_LINE_VER, 1, 120},
        {". . B . .\n B B . B B\n . . . . .", BOOSTER_SUPER, 0, 250},
        {". . B . .\n B B . . .\n . . B . .\n . . B . .", BOOSTER_BOMB_3x3, 1, 200},
        {". . M . .\n M M . M .\n . . . . .", NO_POWER, 7, 120},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.board);
        Game game(c.board);
        ASSERT_EQ(game.swap(cell(0, 2), cell(1, 2)), CORRECT);
        const std::vector<Package> packages = game.pass();
        ASSERT_THAT(packages, SizeIs(1));
        EXPECT_EQ(game.score(), c.points);
        EXPECT_EQ(packages[0].colorMatch, c.color ? c.color : 1);
        EXPECT_EQ(game.at(1, 2).power, c.booster);
        if (c.booster == NO_POWER) continue;
        EXPECT_EQ(game.at(1, 2).color, c.color);
        std::vector<TypeModified> modified(packages[0].packageUnits.size() - 1, TypeModified::DELETE);
        modified.push_back(TypeModified::CREATE);
        EXPECT_EQ(modifiedOf(packages[0]), modified);
        ASSERT_THAT(packages[0].cursorsUnits, SizeIs(1));
        EXPECT_EQ(packages[0].cursorsUnits[0].type, TypeCursorUnit::CURSOR_CREATE);
        EXPECT_EQ(packages[0].cursorsUnits[0].packageUnit, int(packages[0].packageUnits.size()) - 1);
    }
}

constexpr const char* lineInAMatch = R"(
    .  .  .  .  .  .  .  .  .
    .  .  .  .  .  .  .  .  .
    .  .  .  .  .  .  .  .  .
    .  .  .  .  .  .  .  .  .
    B  B| .  .  .  .  .  .  .
    .  .  B  .  .  .  .  .  .
    .  .  .  .  .  .  .  .  .
    .  .  .  .  .  .  .  .  .
    .  .  .  .  .  .  .  .  .)";

TEST(CoreLogic, AMatchedBoosterGoesOff) {
    Game game(lineInAMatch);
    ASSERT_EQ(game.swap(cell(5, 2), cell(4, 2)), CORRECT);
    const std::vector<Package> packages = game.pass();
    EXPECT_EQ(game.score(), 540);
    EXPECT_EQ(game.emptyCells(), 11);
    ASSERT_THAT(packages, SizeIs(1));
    const auto chains = packages[0].findChainPackages();
    ASSERT_THAT(chains, SizeIs(1));
    EXPECT_EQ(chains[0]->typePower, TypePower::BOOSTER_LINE_VER);
    EXPECT_EQ(chains[0]->packageState, PackageState::PASSIVE);
    EXPECT_EQ(chains[0]->packageIndex, 0);
    EXPECT_EQ(chains[0]->numberIteration, 1);
    EXPECT_THAT(chains[0]->packageUnits, SizeIs(9));
}

// What left the board is still shown, so it is found by its id until the next phase.
TEST(CoreLogic, FindsWhatHasJustLeftTheBoard) {
    Game game(lineInAMatch);
    const int id = game.at(4, 0).id;
    game.swap(cell(5, 2), cell(4, 2));
    game.pass();
    ASSERT_TRUE(game.core.getGElement(id));
    EXPECT_EQ(game.core.getGElement(id)->color, 1);
    EXPECT_EQ(game.core.getGElement(id)->position, std::nullopt);
    game.loop.fillGameField();
    game.pass();
    EXPECT_FALSE(game.core.getGElement(id));
}

TEST(CoreLogic, ASuperBoosterTakesAColour) {
    Game game(R"(
        *  R  .  R  .  R
        .  .  .  .  .  .
        R  .  R  .  R  .
        .  .  .  .  .  .
        R  .  R  .  R  .
        .  R  .  R  .  R)");
    const int reds = int(game.core.getGElements([](const GElement& element) { return element.color == 5; }).size());
    ASSERT_EQ(reds, 12);
    EXPECT_EQ(game.swap(cell(0, 0), cell(0, 1)), CORRECT);
    EXPECT_TRUE(game.core.getGElements([](const GElement& element) { return element.color == 5; }).empty());
    const std::vector<Package> packages = game.pass();
    ASSERT_THAT(packages, SizeIs(1));
    EXPECT_EQ(game.score(), 720);
    EXPECT_EQ(packages[0].typePackage, TypeActionPackage::BOOSTER);
    EXPECT_EQ(packages[0].typePower, TypePower::BOOSTER_SUPER);
    EXPECT_EQ(packages[0].packageState, PackageState::ACTIVE);
}

TEST(CoreLogic, BoostersCombine) {
    struct Case {
        const char* what;
        const char* first;
        const char* second;
        PVector2 place;  // of the second; the first stands in the middle
        TypePower combo;
        int emptied;  // on a 9x9 board, by the first pass
    };
    using enum TypePower;
    constexpr PVector2 middle{4, 4}, right{4, 5}, below{5, 4};
    const Case cases[] = {
        {"two lines clear a row and a column", "B-", "B|", right, COMBO_CROSS_LINE, 17},
        {"a line and a bomb clear three rows", "B-", "B@", right, COMBO_LINE_3_HOR, 27},
        {"and three columns", "B@", "B|", below, COMBO_LINE_3_VER, 27},
        {"two bombs clear 5 by 6 cells and stay for a second blast", "B@", "B@", right, COMBO_BOMB_5x6, 28},
        {"or 6 by 5", "B@", "B@", below, COMBO_BOMB_6x5, 28},
        {"two super boosters clear it all", "*", "*", right, COMBO_SUPER_DUPER, 81},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        std::string board;
        for (int i = 0; i < 9; ++i, board += '\n')
            for (int j = 0; j < 9; ++j)
                board += cell(i, j) == middle ? c.first : cell(i, j) == c.place ? c.second : ".", board += ' ';
        Game game(board);
        ASSERT_EQ(game.swap(middle, c.place), CORRECT);
        EXPECT_EQ(game.moves(), 19);
        const std::vector<Package> packages = game.pass();
        ASSERT_THAT(packages, SizeIs(1));
        EXPECT_EQ(packages[0].typePower, c.combo);
        EXPECT_EQ(packages[0].typePackage, TypeActionPackage::BOOSTER_COMBO);
        EXPECT_EQ(packages[0].packageState, PackageState::ACTIVE);
        EXPECT_EQ(game.emptyCells(), c.emptied);
    }
}

TEST(CoreLogic, ASuperBoosterTurnsAColourIntoItsPartnersKind) {
    struct Case {
        const char* partner;
        TypePower combo;
        std::vector<TypePower> made;
    };
    using enum TypePower;
    for (const Case& c : {Case{"B-", COMBO_SUPER_LINES, {BOOSTER_LINE_HOR, BOOSTER_LINE_VER, BOOSTER_LINE_HOR}},
                          Case{"B@", COMBO_SUPER_BOMB, {BOOSTER_BOMB_3x3, BOOSTER_BOMB_3x3, BOOSTER_BOMB_3x3}}}) {
        SCOPED_TRACE(c.partner);
        Game game(std::string("* ") + c.partner + R"( .  .  B  .
            .  .  .  .  .  .
            .  B  .  .  .  .
            .  .  .  .  .  .
            .  .  .  B  .  .)");
        ASSERT_EQ(game.swap(cell(0, 0), cell(0, 1)), CORRECT);
        const std::vector<Package> packages = game.pass();
        ASSERT_THAT(packages, SizeIs(1));
        EXPECT_EQ(packages[0].typePower, c.combo);
        ASSERT_TRUE(packages[0].preModification);
        std::vector<TypePower> made;
        for (const ActionUnit& unit : packages[0].preModification->packageUnits) made.push_back(unit.element->power);
        EXPECT_EQ(made, c.made);
        EXPECT_THAT(packages[0].findChainPackages(), SizeIs(4));
        ASSERT_THAT(packages[0].cursorsUnits, SizeIs(2)) << "the two that were swapped";
        for (const CursorUnit& cursor : packages[0].cursorsUnits) {
            EXPECT_EQ(cursor.type, TypeCursorUnit::CURSOR_PIECE_COMBOB);
            EXPECT_EQ(cursor.element->position->i, 0);
        }
    }
}

// Each time a match in the first row sets off a line there. An o still stands.
TEST(CoreLogic, ALineMeetsWhatIsInItsWay) {
    struct Case {
        const char* what;
        std::string met;
        std::vector<std::string> left;
    };
    for (const Case& c : std::vector<Case>{
             {"a jewel goes", ".", {".....", "ooooo", "ooooo"}},
             {"a locked one stays", "[.]", {"...o.", "ooooo", "ooooo"}},
             {"a line goes off", "G|", {".....", "ooo.o", "ooo.o"}},
             {"one in ice does not", "(G|)", {"...o.", "ooooo", "ooooo"}},
             {"a bomb takes what is around it and stays", "G@", {"...o.", "oo...", "ooooo"}},
             {"a super booster takes the colour beside it", "*", {".....", "ooo.o", ".ooo."}},
         }) {
        Game game("B B- . " + c.met + " .\n . . B R .\n R . . . R");
        ASSERT_EQ(game.swap(cell(1, 2), cell(0, 2)), CORRECT);
        game.pass();
        std::vector<std::string> left(3);
        for (int i = 0; i < 3; ++i)
            for (int j = 0; j < 5; ++j) left[std::size_t(i)] += game.core.getGElement(cell(i, j)) ? 'o' : '.';
        EXPECT_EQ(left, c.left) << c.what;
    }
}

TEST(CoreLogic, ABombBlastsTwice) {
    Game game(R"(
        .  .  .  .  .  .
        .  .  .  .  .  .
        B  B@ .  .  .  .
        .  .  B  .  .  .
        .  .  .  .  .  .)");
    ASSERT_EQ(game.swap(cell(3, 2), cell(2, 2)), CORRECT);
    game.pass();
    EXPECT_EQ(game.at(2, 1).power, TypePower::BOOSTER_BOMB_3x3) << "it stays after the first blast";
    EXPECT_EQ(game.emptyCells(), 8);
    game.loop.fillGameField();
    const std::vector<Package> second = game.pass();
    ASSERT_THAT(second, SizeIs(1));
    EXPECT_EQ(second[0].typePower, TypePower::BOOSTER_BOMB_3x3);
    EXPECT_TRUE(
        game.core.getGElements([](const GElement& element) { return element.power != TypePower::NO_POWER; }).empty());

    Game two(". . . . .\n . . . . .\n B@ B@ . . .\n . . B . .\n . . . . .");
    two.swap(cell(3, 2), cell(2, 2));
    two.pass();
    two.loop.fillGameField();
    EXPECT_THAT(two.pass(), SizeIs(2)) << "none takes the other";
}

TEST(CoreLogic, JudgesSwaps) {
    Game game(R"(
        .  .  s  .  .
        .  .  .  .  .
        B  B  .  .  .
        .  .  B  .  *
        .  .  .  .  x)");
    const PlayState before = game.core.state();
    struct Case {
        const char* what;
        PVector2 a, b;
        TypeInputResult result;
    };
    const Case cases[] = {
        {"a stone, far away", cell(0, 2), cell(4, 0), INCORRECT},
        {"two distant jewels", cell(0, 0), cell(4, 2), ERROR},
        {"a corner apart", cell(0, 0), cell(1, 1), ERROR},
        {"beside the board", cell(0, 0), cell(-1, 0), ERROR},
        {"one cell twice", cell(3, 4), cell(3, 4), ERROR},
        {"a swap that makes nothing", cell(0, 0), cell(0, 1), IDLING},
        {"a super booster and a stopper", cell(3, 4), cell(4, 4), IDLING},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(game.swap(c.a, c.b), c.result) << c.what;
        EXPECT_TRUE(std::equal(before.board.begin(), before.board.end(), game.core.field().begin())) << c.what;
        EXPECT_EQ(game.moves(), 20) << c.what;
    }
    EXPECT_EQ(game.loop.input(std::array{cell(0, 0)}), ERROR);

    game.core.setDebugSwap(true);
    EXPECT_EQ(game.swap(cell(0, 0), cell(4, 2)), CORRECT);
    EXPECT_EQ(game.moves(), 20) << "the free swap costs nothing";
    game.core.setDebugSwap(false);
    game.loop.addExtraValue(-20);
    EXPECT_EQ(game.swap(cell(3, 2), cell(2, 2)), ERROR) << "no moves are left";
}

TEST(CoreLogic, ALockBreaksAndItsJewelStays) {
    Game game(R"(
        .  .  .  .
        B [B] .  .
        .  .  B  .)");
    ASSERT_EQ(game.swap(cell(2, 2), cell(1, 2)), CORRECT);
    const std::vector<Package> packages = game.pass();
    ASSERT_THAT(packages, SizeIs(1));
    EXPECT_THAT(modifiedOf(packages[0]),
                ElementsAre(TypeModified::DELETE, TypeModified::UPDATE_PROPERTY, TypeModified::DELETE));
    EXPECT_EQ(game.score(), 40);
    EXPECT_EQ(game.at(1, 1).type(), TypeElement::JEWEL);
}

TEST(CoreLogic, ObstaclesFeelWhatHappensBeside) {
    Game game(R"(
        .  s  s2 .
        B  B  .  .
        (.) . B_ .)");
    ASSERT_EQ(game.swap(cell(2, 2), cell(1, 2)), CORRECT);
    const std::vector<Package> packages = game.pass();
    EXPECT_FALSE(game.core.getGElement(cell(0, 1)));
    EXPECT_EQ(game.at(0, 2).property().numberLayer, 1);
    EXPECT_EQ(game.at(2, 0).type(), TypeElement::JEWEL) << "the ice has melted";
    EXPECT_EQ(game.score(), 60) << "obstacles are worth nothing";
    EXPECT_TRUE(packages[0].packageUnits[1].hasImpactAction());
}

TEST(CoreLogic, FloorsCountOnce) {
    Game game(R"(
        .  .  .  .
        B_ B__ .  .
        .  .  B  .)",
              "moves 20\ngoal floor\nrepaint no\n");
    ASSERT_EQ(game.swap(cell(2, 2), cell(1, 2)), CORRECT);
    const std::vector<Package> packages = game.pass();
    EXPECT_EQ(game.score(), 60 + 2 * 50);
    EXPECT_EQ(packages[0].totalScore(), 160);
    EXPECT_EQ(game.loop.target().findSetting(TypeTrSetting::FLOOR)->collected, 2);
    EXPECT_EQ(game.core.getGSubstrate(cell(1, 1))->numberLayer, 1);
}

TEST(CoreLogic, AStillFieldSaysHowTheLevelStands) {
    Game game(". . .\n . . .\n . . .");
    struct Case {
        bool isComplete;
        int moves;
        LevelState state;
    };
    for (const Case& c : {Case{true, 3, LevelState::FIREWORK}, Case{true, 0, LevelState::COMPLETE},
                          Case{false, 3, LevelState::STILL_PLAYING}, Case{false, 0, LevelState::FAIL}}) {
        Target& target = game.core.play().state.target;
        target.findSetting(TypeTrSetting::SCORE)->setCollected(c.isComplete ? 100000 : 0);
        target.limitation.setCurrentValue(c.moves);
        EXPECT_TRUE(game.pass().empty());
        EXPECT_EQ(game.loop.isLevelComplete(), c.state);
    }
    game.loop.addExtraValue(5);
    EXPECT_EQ(game.loop.isLevelComplete(), LevelState::STILL_PLAYING);
}

TEST(CoreLogic, CollectablesLeaveAtTheExits) {
    Game game(R"(
        .  .  .  .
        .  .  .  .
        c  .  .  c)",
              "moves 20\ngoal collect 2\nrepaint no\n");
    const std::vector<Package> packages = game.pass();
    ASSERT_THAT(packages, SizeIs(1));
    EXPECT_EQ(packages[0].typePackage, TypeActionPackage::GRAB_BOOTS);
    EXPECT_EQ(game.score(), 1000);
    EXPECT_TRUE(game.loop.target().complete);
}

// A collectable enters when its goal's schedule says so, and at once when none is on the field.
TEST(CoreLogic, CollectablesEnterByTheirSchedule) {
    Game game(". c .\n . . .\n . . .\n . . .", "moves 30\ngoal collect 5 after 5 12\nrepaint no\n");
    PlayState& state = game.core.play().state;
    std::vector<int> entered;
    for (int move = 0; move <= 20; ++move, state.target.limitation.decValue())
        for (int ask = 0; ask < 2; ++ask)
            if (ServiceFieldAnalyzer::addedLowerRowElement(state) == TypeElement::GRAB) entered.push_back(move);
    EXPECT_THAT(entered, ElementsAre(5, 12));
    state.board[cell(0, 1)].clearElement();
    EXPECT_EQ(ServiceFieldAnalyzer::addedLowerRowElement(state), TypeElement::GRAB);
    state.target.findSettingByArgs(0, TypeElement::GRAB)->setCollected(5);
    EXPECT_EQ(ServiceFieldAnalyzer::addedLowerRowElement(state), TypeElement::NO_TYPE) << "all are there";
}

TEST(CoreLogic, PlagueGrowsUnlessTheMoveHurtIt) {
    const char* board = R"(
        B  B  .  .  p
        .  .  B  .  .
        .  .  .  .  .
        R  R  .  R  R)";
    auto countPlague = [](const Game& game) {
        return int(game.core.getGElements([](const GElement& element) { return element.type() == TypeElement::PLAGUE; })
                       .size());
    };
    Game game(board);
    EXPECT_TRUE(game.pass().empty()) << "before the first move it rests";
    ASSERT_EQ(game.swap(cell(1, 2), cell(0, 2)), CORRECT);
    game.pass();
    game.loop.fillGameField();
    bool grew = false;
    for (std::vector<Package> packages = game.pass(); !packages.empty(); packages = game.pass()) {
        grew |= packages[0].typePackage == TypeActionPackage::PLAGUE_GROW;
        game.loop.fillGameField();
    }
    EXPECT_TRUE(grew);
    EXPECT_EQ(countPlague(game), 2);
}

TEST(CoreLogic, FireworksSpendTheMovesLeft) {
    std::string board;
    for (int i = 0; i < 9; ++i) board += ". . . . . . . . .\n";
    Game game(board, "moves 21\ngoal score 100000\nrepaint no\n");
    for (int left : {11, 1, 0}) {
        const int score = game.score();
        const auto package = game.loop.fireworksStep();
        ASSERT_TRUE(package);
        EXPECT_THAT(package->packageUnits, SizeIs(left ? 10 : 1));
        for (const ActionUnit& unit : package->packageUnits) EXPECT_TRUE(unit.chain);
        EXPECT_GE(game.score() - score, int(package->packageUnits.size()) * 3000);
        EXPECT_EQ(game.moves(), left);
        game.loop.fillGameField();
    }
    EXPECT_FALSE(game.loop.fireworksStep());
}

TEST(CoreLogic, BoostersThatAlwaysComeBackDoNotHoldUpTheEnd) {
    Game game(". . .\n. . .\n. . .\n");
    int rounds = 0;
    do {
        game.loop.fillGameField();
        game.core.play().state.board[4].element.power = TypePower::BOOSTER_LINE_VER;
        ASSERT_LT(++rounds, 100);
    } while (!game.loop.detonateBoosters().empty());
    EXPECT_GT(rounds, 5);
}

TEST(CoreLogic, ACascadeThatGoesRoundInACircleEndsAllTheSame) {
    Game game("B");
    const char* level = "moves 20\ngoal green 30\nrepaint no\ncolours blue green\nboard\nG -\nG B\nG B\nG B\n";
    game.core.loadLevelConfig(std::make_shared<const LevelConfig>(tools::readLevelText(level, 1, "drawn")));
    game.loop.restartGameLevel(false);
    game.loop.fillGameField();
    int fills = 0;
    for (; !game.pass().empty(); ++fills) {
        ASSERT_LT(fills, 1000);
        game.loop.fillGameField();
    }
    EXPECT_GT(fills, 30) << "this board no longer comes back";
}

// A shuffle may leave a match, and the refill bring back the board that had no move.
TEST(CoreLogic, ShufflesThatGoRoundInACircleEndAllTheSame) {
    const char* level = "moves 24\ngoal collect 3\nrepaint no\ncolours blue yellow\nboard\n. . Bu .\n. . . .\n";
    CoreConfigurator configurator(Game::resources(), platform::Rng(1));
    configurator.loadPointerToConfig();
    configurator.loadLevelConfig(tools::readLevelText(level, 1, "drawn"), false);
    CoreLoop& loop = configurator.loop();
    loop.restartGameLevel(true);
    int shuffles = 0, most = 0;
    for (settle(loop); loop.isLevelComplete() == LevelState::STILL_PLAYING; settle(loop)) {
        if (const std::vector<StepMatch> moves = loop.findStepMatches(); !moves.empty()) {
            loop.input(moves[0].cells());
            shuffles = 0;
            continue;
        }
        loop.shufflingField();
        ASSERT_NE(loop.isLevelComplete(), LevelState::NO_MORE_MOVES);
        ASSERT_LT(++shuffles, 1000);
        most = std::max(most, shuffles);
    }
    EXPECT_GT(most, 30) << "this board no longer comes back";
}

// An input that was never resolved is gone with the play that it belonged to.
TEST(CoreLogic, ARestartForgetsTheInput) {
    for (const char* board : {"B B . .\n . . B .\n . . . .", "B- . . .\n B| . . .\n . . . ."}) {
        Game game(board);
        ASSERT_EQ(game.swap(cell(1, 2), cell(0, 2)) == CORRECT || game.swap(cell(0, 0), cell(1, 0)) == CORRECT, true);
        game.loop.restartGameLevel(false);
        game.loop.fillGameField();
        EXPECT_THAT(game.pass(), IsEmpty());
        EXPECT_EQ(game.score(), 0);
    }
}

TEST(CoreLogic, APairOfBoostersIsAMoveAfterAShuffle) {
    Game pair("B- B|\n . .");
    pair.loop.shufflingField();
    EXPECT_EQ(pair.loop.isLevelComplete(), LevelState::STILL_PLAYING);
    Game nothing(". .\n . .");
    nothing.loop.shufflingField();
    EXPECT_EQ(nothing.loop.isLevelComplete(), LevelState::NO_MORE_MOVES);
}

// A blast at a portal's exit hits what lies beside it, and nothing at the far entrance.
TEST(CoreLogic, BlastsIgnorePortals) {
    Game game(R"(
        .    .    .<a  .
        .    .    B|   .
        .    .    .     B
        B    .    .     .
        .>a  .    B     .
        .    .    .    .)");
    game.core.activatePowerUp(TypePower::POWER_UP_REMOVE_ONE);
    ASSERT_EQ(game.loop.input(std::array{cell(1, 2)}), CORRECT);
    game.core.deactivePowerUp();
    game.pass();
    EXPECT_EQ(game.emptyCells(), 6) << "the column and nothing else";
}

// Colours only look different from play to play: the rules see what they always saw.
TEST(CoreLogic, ShowsColoursShiftedAndPlaysThemAsTheyAre) {
    const char* board = "B B| . .\n . . B .\n . . . .";
    Game game(board, "moves 20\ngoal blue 3\n");
    EXPECT_EQ(game.core.rotation().indent, 0) << "the first play";
    bool isShifted = false;
    for (int play = 0; play < 8; ++play) {
        game.loop.restartGameLevel(false);
        game.loop.fillGameField();
        const int shown = game.core.rotation().shown(1);
        isShifted |= shown != 1;
        EXPECT_EQ(game.core.getGElement(cell(0, 0))->color, shown);
        EXPECT_EQ(game.loop.target().configuration[1].component->color, shown);
        ASSERT_EQ(game.swap(cell(1, 2), cell(0, 2)), CORRECT);
        const std::vector<Package> packages = game.pass();
        EXPECT_EQ(packages[0].colorMatch, shown);
        for (const ActionUnit& unit : packages[0].packageUnits) EXPECT_EQ(unit.color, shown);
        EXPECT_TRUE(packages[0].packageUnits[0].isChangeRecipeTarget);
        EXPECT_TRUE(game.loop.target().complete);
        EXPECT_EQ(game.loop.isLevelComplete(), LevelState::STILL_PLAYING) << "until the board is still";
    }
    EXPECT_TRUE(isShifted);
}

TEST(CoreLogic, AnswersQuestionsAboutTheBoard) {
    Game game(R"(
        -  -  .  -  .  -
        B  R  .  .  .  .<a
        .  .  .  .  .  .
        .>a .  .  .  .  .)");
    const auto columns = [](const std::vector<GTile>& tiles) {
        std::vector<int> columns;
        for (const GTile& tile : tiles) columns.push_back(tile.position().j);
        return columns;
    };
    EXPECT_THAT(columns(game.core.getTilesAtRows(0)), SizeIs(6));
    EXPECT_THAT(columns(game.core.getTilesAtRowsFF(0, false)), ElementsAre(2, 4));
    EXPECT_THAT(columns(game.core.getTilesAtRowsFF(0, true)), ElementsAre(2, 3, 4));
    EXPECT_EQ(game.core.getGTile(20)->position(), cell(3, 2));
    EXPECT_FALSE(game.core.getGTile(24));
    EXPECT_FALSE(game.core.getGTile(cell(-1, 0)));
    EXPECT_FALSE(game.core.getGTile(cell(1, 0))->hasTileTop());

    EXPECT_EQ(game.core.getGElementByDirection(cell(1, 0), Direction::DIR_2)->color, 5);
    EXPECT_FALSE(game.core.getGElementByDirection(cell(1, 0), Direction::DIR_1));
    EXPECT_FALSE(game.core.getGElementByDirection(cell(3, 0), Direction::DIR_3)) << "a portal leads nowhere here";
    EXPECT_FALSE(game.core.getGElementByDirection(cell(1, 5), Direction::DIR_1));
    EXPECT_THAT(game.core.getGElementRing(cell(2, 1)), SizeIs(8));
    EXPECT_THAT(game.core.getGElements(), SizeIs(20));
}

TEST(CoreLogic, PowerUps) {
    const char* board = R"(
        .  .  .  s  .
        .  .  .  .  .
        .  .  -  .  .
        .  .  .  .  .
        .  .  .  .  .)";
    struct Case {
        const char* what;
        TypePower power;
        std::vector<PVector2> cells;
        TypeInputResult valid, result;
        TypePower built;
        int emptied;
    };
    using enum TypePower;
    const Case cases[] = {
        {"one jewel", POWER_UP_REMOVE_ONE, {cell(4, 4)}, CORRECT, CORRECT, POWER_UP_REMOVE_ONE, 1},
        {"one stone", POWER_UP_REMOVE_ONE, {cell(0, 3)}, CORRECT, CORRECT, POWER_UP_REMOVE_ONE, 1},
        {"a hole", POWER_UP_REMOVE_ONE, {cell(2, 2)}, INCORRECT, ERROR, NO_POWER, 0},
        {"a row", POWER_UP_LINE, {cell(3, 3), cell(3, 4)}, CORRECT, CORRECT, POWER_UP_LINE_HOR, 5},
        {"a column", POWER_UP_LINE, {cell(1, 4), cell(4, 4)}, CORRECT, CORRECT, POWER_UP_LINE_VER, 5},
        {"a slant is a column", POWER_UP_LINE, {cell(3, 3), cell(4, 4)}, CORRECT, CORRECT, POWER_UP_LINE_VER, 5},
        {"a line needs two cells", POWER_UP_LINE, {cell(3, 3)}, INCORRECT, ERROR, NO_POWER, 0},
        {"two distant jewels", POWER_UP_SWAP, {cell(0, 0), cell(4, 4)}, CORRECT, CORRECT, POWER_UP_SWAP, 0},
        {"a jewel and a hole", POWER_UP_SWAP, {cell(0, 0), cell(2, 2)}, INCORRECT, ERROR, NO_POWER, 0},
        {"areas choose themselves", POWER_UP_AREA_3, {}, CORRECT, CORRECT, POWER_UP_AREA_3, -1},
        {"a shuffle too", POWER_UP_SHUFFLE, {}, CORRECT, CORRECT, POWER_UP_SHUFFLE, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Game game(board);
        const int holes = game.emptyCells();
        ASSERT_EQ(game.loop.activatePowerUp(c.power), TypeActivePowerUp::ACTIVATE);
        EXPECT_EQ(game.loop.isValidInput(c.cells), c.valid);
        EXPECT_EQ(game.loop.input(c.cells), c.result);
        EXPECT_EQ(game.loop.deactivePowerUp(), TypeActivePowerUp::DEACTIVATE);
        EXPECT_EQ(game.moves(), 20);
        const std::vector<PhasePackage> packages = game.loop.activateMatches();
        if (c.built == NO_POWER) {
            EXPECT_THAT(packages, IsEmpty());
            continue;
        }
        ASSERT_THAT(packages, SizeIs(1));
        EXPECT_EQ(typePackage(packages[0]), TypeActionPackage::POWER_UP);
        EXPECT_EQ(typePower(packages[0]), c.built);
        if (c.emptied >= 0)
            EXPECT_EQ(game.emptyCells() - holes, c.emptied);
        else
            EXPECT_GT(game.emptyCells() - holes, 8);
    }
    Game game(board);
    game.loop.activatePowerUp(POWER_UP_LINE);
    EXPECT_EQ(game.loop.activatePowerUp(POWER_UP_LINE_HOR), TypeActivePowerUp::NO_ACTION)
        << "this is how a line is shown, not a tool";
    EXPECT_EQ(game.loop.deactivePowerUp(), TypeActivePowerUp::NO_ACTION);
}

TEST(CoreLogic, ThePawTakesJewelsAndWhateverIsCollected) {
    for (const std::string kind : {"collect", "snail", "toadstool", "owlet"}) {
        Game game(". c M s\n. . . .", "moves 20\ngoal " + kind + " 1\nrepaint no\n");
        game.loop.activatePowerUp(TypePower::POWER_UP_SWAP);
        std::string taken;
        for (int j = 0; j < 4; ++j) taken += game.loop.isInputable(cell(0, j)) ? 'x' : '-';
        EXPECT_EQ(taken, "xx--") << kind;
    }
}

TEST(CoreLogic, AnEmptyLineIsAPowerUpForNothing) {
    Game game(". . .\n . . .");
    for (int j = 0; j < 3; ++j) game.core.play().state.board[cell(1, j)].clearElement();
    game.loop.activatePowerUp(TypePower::POWER_UP_LINE);
    const std::array line{cell(1, 0), cell(1, 1)};
    EXPECT_EQ(game.loop.isValidInput(line), INCORRECT);
    EXPECT_EQ(game.loop.input(line), CORRECT);
    const std::vector<Package> packages = game.pass();
    ASSERT_THAT(packages, SizeIs(1));
    EXPECT_THAT(packages[0].packageUnits, IsEmpty());
    EXPECT_EQ(packages[0].colorMatch, 0);
}

// Chance decides only about the areas that help nothing in particular.
TEST(CoreLogic, AreasGoWhereTheGoalsAre) {
    for (std::uint64_t seed = 0; seed < 10; ++seed) {
        Game game(R"(
            B  .  .  .  .  .  .  .  B
            .  .  .  .  .  .  .  .  .
            .  .  .  .  .  .  .  .  .
            .  .  .  B  .  B  .  .  .
            .  .  .  .  .  .  .  .  .
            .  .  .  B  .  B  .  .  .
            .  .  .  .  .  .  .  .  .
            .  .  .  .  .  .  .  .  .
            B  .  .  .  .  .  .  .  B)",
                  "moves 20\ngoal blue 50\nrepaint no\n");
        game.core.setSeed(seed);
        game.loop.activatePowerUp(TypePower::POWER_UP_AREA_3);
        game.loop.input({});
        const std::vector<Package> packages = game.pass();
        int blue = 0;
        for (const ActionUnit& unit : packages[0].packageUnits) blue += unit.idx == 0 && unit.color == 1;
        EXPECT_EQ(blue, 4) << "seed " << seed;
    }
}

// The player has chosen the place, whatever the way of the swap.
TEST(CoreLogic, ASwapByPowerUpMakesItsBoosterWhereThePieceWent) {
    for (std::uint64_t seed = 0; seed < 10; ++seed) {
        Game game("B B . B .\n . . . . .\n . . . . B");
        game.core.setSeed(seed);
        game.loop.activatePowerUp(TypePower::POWER_UP_SWAP);
        ASSERT_EQ(game.loop.input(std::array{cell(2, 4), cell(0, 2)}), CORRECT);
        game.pass();
        EXPECT_TRUE(game.loop.fillGameField().empty());
        EXPECT_EQ(game.pass()[0].packageState, PackageState::ACTIVE);
        EXPECT_EQ(game.at(0, 2).power, TypePower::BOOSTER_LINE_VER) << "seed " << seed;
    }
}

TEST(CoreLogic, PlacesBoostersOnPlainJewels) {
    Game game(". . s\n [.] . .");
    const auto package = game.loop.placeBoosters(
        {{TypePower::BOOSTER_SUPER, 1}, {TypePower::COMBO_CROSS_LINE, 1}, {TypePower::BOOSTER_BOMB_3x3, 9}});
    ASSERT_TRUE(package);
    EXPECT_THAT(package->packageUnits, SizeIs(4));
    EXPECT_EQ(package->packageUnits[0].element->color, 0) << "no match may use it up";
    EXPECT_FALSE(game.loop.findStepMatches().empty());
    EXPECT_THAT(game.pass(), IsEmpty()) << "they wait for the player";
}

TEST(CoreLogic, TheTutorialDecidesWhatThePlayerMayDo) {
    Game game("B B . .\n . . B .\n . . . .");
    game.core.loadTutorialConfig({
        {.type = TypeTutorial::MATCH_SET, .inputPosition = {cell(0, 2), cell(1, 2)}},
        {.type = TypeTutorial::POWER_UP_ENABLE, .activePowerUp = TypePower::POWER_UP_REMOVE_ONE},
        {.type = TypeTutorial::POWER_UP_SET,
         .activePowerUp = TypePower::POWER_UP_REMOVE_ONE,
         .inputPosition = {cell(2, 2)}},
    });
    game.core.setTutorialMode(true);
    const auto first = game.core.changeTutorialConfigByStep(0);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->inputElements[1]->color, 1);
    EXPECT_TRUE(game.loop.isInputable(cell(0, 2)));
    EXPECT_FALSE(game.loop.isInputable(cell(0, 0)));
    EXPECT_EQ(game.swap(cell(0, 0), cell(0, 1)), ERROR);
    EXPECT_EQ(game.loop.activatePowerUp(TypePower::POWER_UP_REMOVE_ONE), TypeActivePowerUp::NO_ACTION);

    EXPECT_EQ(game.core.nextTutorialConfig()->numberStep, 1);
    EXPECT_EQ(game.loop.activatePowerUp(TypePower::POWER_UP_LINE), TypeActivePowerUp::NO_ACTION);
    EXPECT_EQ(game.loop.activatePowerUp(TypePower::POWER_UP_REMOVE_ONE), TypeActivePowerUp::ACTIVATE);
    EXPECT_FALSE(game.loop.isInputable(cell(2, 2)));
    game.core.nextTutorialConfig();
    EXPECT_TRUE(game.loop.isInputable(cell(2, 2)));
    EXPECT_FALSE(game.core.nextTutorialConfig()) << "past the last step";
    EXPECT_FALSE(game.core.isTutorialMode());
}

void expectTrueMatches(const std::vector<PhasePackage>& packages) {
    for (const PhasePackage& package : packages) {
        const Package* match = std::get_if<Package>(&package);
        if (!match || match->typePackage != TypeActionPackage::MATCH) continue;
        for (const ActionUnit& unit : match->packageUnits) {
            if (unit.typeModified == TypeModified::CREATE) continue;
            EXPECT_EQ(unit.element ? unit.element->color : -1, match->colorMatch);
        }
    }
}

// Whoever tries the engine by hand calls its phases as they come: an input may wait while the board changes under it.
TEST(CoreLogic, TakesItsCallsInAnyOrder) {
    CoreConfigurator configurator(Game::resources());
    configurator.loadPointerToConfig();
    CoreLoop& loop = configurator.loop();
    CoreLogic& core = configurator.core();
    for (int play = 0; play < 100; ++play) {
        platform::Rng rng{std::uint64_t(play)};
        core.setSeed(std::uint64_t(play));
        ASSERT_TRUE(configurator.loadLevel(1 + play % 20));
        loop.restartGameLevel(false);
        loop.fillGameField();
        for (int call = 0; call < 200; ++call) {
            const std::array cells{cell(rng.below(core.field().rows()), rng.below(core.field().cols())),
                                   cell(rng.below(core.field().rows()), rng.below(core.field().cols()))};
            const int kind = rng.below(12);
            switch (kind) {
                case 0: loop.fillGameField(); break;
                case 1: loop.shufflingField(); break;
                case 2: loop.detonateBoosters(); break;
                case 3: loop.placeBoosters({{TypePower(1 + rng.below(4)), 2}}); break;
                case 4: loop.activatePowerUp(TypePower(14 + rng.below(7))); break;
                case 5: loop.deactivePowerUp(); break;
                case 6: loop.input(std::span(cells).first(1)); break;
                case 7: loop.input(cells); break;
                case 8:
                case 9:
                    if (const auto steps = loop.findStepMatches(); !steps.empty()) {
                        const StepMatch& step = steps[std::size_t(rng.below(int(steps.size())))];
                        loop.input(step.cells());
                    }
                    break;
                default: expectTrueMatches(loop.activateMatches());
            }
            std::vector<int> ids;
            for (const GElement& element : core.getGElements()) ids.push_back(element.id);
            std::ranges::sort(ids);
            ASSERT_EQ(std::ranges::adjacent_find(ids), ids.end())
                << "play " << play << ", call " << call << ": " << kind;
        }
    }
}

// One seed and the same calls give the same game, a snapshot brings it back, and who takes it over goes on with it.
TEST(CoreLogic, RepeatsItself) {
    auto play = [](CoreLoop& loop, CoreLogic& core, int turns) {
        for (int turn = 0; turn < turns; ++turn) {
            const std::vector<StepMatch> steps = loop.findStepMatches();
            if (steps.empty()) break;
            const StepMatch& step = steps[std::size_t(core.play().rng.below(int(steps.size())))];
            loop.input(step.cells());
            while (!loop.activateMatches().empty()) loop.fillGameField();
        }
        return std::pair(core.field().colorsState(), core.target().score());
    };
    auto start = [](CoreConfigurator& configurator) {
        configurator.loadPointerToConfig();
        ASSERT_TRUE(configurator.loadLevel(1));
        configurator.loop().restartGameLevel(false);
        configurator.loop().fillGameField();
    };
    CoreConfigurator a(Game::resources(), platform::Rng(5)), b(Game::resources(), platform::Rng(5));
    start(a);
    start(b);
    EXPECT_EQ(play(a.loop(), a.core(), 6), play(b.loop(), b.core(), 6));

    const PlayState state = a.core().state();
    const auto colors = a.core().field().colorsState();
    play(a.loop(), a.core(), 3);
    a.core().restore(state);
    EXPECT_EQ(a.core().field().colorsState(), colors);
    EXPECT_EQ(a.core().target(), state.target);

    a.loop().addExtraValue(100);
    for (int turn = 0; turn < 100; ++turn) {
        CoreLogic heir;
        heir.takeOver(a.core());
        CoreLoop heirsLoop(heir);
        EXPECT_EQ(play(a.loop(), a.core(), 1), play(heirsLoop, heir, 1)) << "turn " << turn;
    }
}

// The score of a win is stored before the fireworks are shown.
TEST(CoreLogic, TheFireworksBringWhatTheyWereForetoldToBring) {
    CoreConfigurator configurator(Game::resources());
    configurator.loadPointerToConfig();
    CoreLoop& loop = configurator.loop();
    for (int level = 10; level <= 60; level += 10)
        for (std::uint64_t seed = 1; seed <= 5; ++seed) {
            SCOPED_TRACE(testing::Message() << "level " << level << ", seed " << seed);
            configurator.core().setSeed(seed);
            platform::Rng rng(seed);
            ASSERT_TRUE(configurator.loadLevel(level));
            loop.restartGameLevel(true);
            settle(loop);
            for (int move = 0; move < 10; ++move, settle(loop))
                if (const std::vector<StepMatch> moves = loop.findStepMatches(); !moves.empty())
                    loop.input(moves[std::size_t(rng.below(int(moves.size())))].cells());
            const Target foretold = loop.targetAfterFireworks();
            playFireworks(loop);
            EXPECT_EQ(loop.target(), foretold);
        }
}

}  // namespace
}  // namespace engine
