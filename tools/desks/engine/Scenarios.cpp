/*
 * Plays small scripted games on the engine's board and tells what becomes of them. A scenario is
 * plain data; play loads its level, restarts the game, has the board filled and drawn, and then
 * hands the words of its steps to step, one by one, until one of them ends it. The words work
 * together through two members: swap leaves _result for a later word, and pass or activate leaves
 * the count in _packages, so their order in a scenario matters. Words that name an entry of dumps
 * write the board in that entry's format.
 */
#include "tools/desks/engine/Scenarios.h"

#include <algorithm>
#include <array>
#include <optional>

#include "engine/refill/ServiceGeneratePrimaryField.h"
#include "platform/data/Json.h"

namespace tools {

using namespace engine;

namespace {

// Tells the board and the score, runs one action, and tells the score again. The "?" stops here if
// the action gave no packages, so the second board and the closing line appear just when something
// happened.
constexpr std::string_view onePass = "types score pass score ? types end";
// The same with a move before the action; "result" has to come after "swap", which sets it.
constexpr std::string_view swapAndPass = "score types swap result pass score ? types end";

// The drawings are in the notation that draw reads, and cells are row and column from 0. In
// test_12_ComboHorVerBooster two line ends skip two rows, ".-" lands on {2, 2} and ".|" on {2, 3},
// and these are the two cells that are swapped. The names must differ, since findScenario takes
// the first that fits.
const std::array all{
    Scenario{.name = "testStepWithFalling",
             .title = "Test Step With Falling : action match 3",
             .drawing = "\n\n. . . . .@ .@",
             .cells = {{2, 4}, {2, 5}},
             .steps = "types colours swap types colours chain"},
    Scenario{.name = "test_Substrate",
             .title = "Test 1 : action match 3",
             .drawing = "\n\n\n\n\n\n. . . . . . . .-",
             .cells = {{7, 1}, {6, 1}},
             .steps = "floors colours score swap result pass score ? floors colours end",
             .end = "Test 1 : END "},
    Scenario{.name = "test_1_ActionMatch3",
             .title = "Test 1 : action match 3",
             .ground = Ground::Empty,
             .drawing = "s 1 s\n"
                        "s 1 s\n"
                        "s 1 s",
             .steps = onePass,
             .end = "Test 1 : END "},
    Scenario{.name = "test_1_ActionMatchRect",
             .title = "Test 1 : action match Rect",
             .ground = Ground::Stones,
             .drawing = "1 1\n"
                        "1 1",
             .steps = onePass,
             .end = "Test 1 : END "},
    Scenario{.name = "test_2_ActionMatch4",
             .title = "Test 2 : action match 4",
             .ground = Ground::Empty,
             .drawing = ". 1\n. 1\n. 1\n. 1",
             .steps = onePass,
             .end = "Test 2 : END "},
    Scenario{.name = "test_3T_ActionMatchT",
             .title = "Test 3T : action match T",
             .ground = Ground::Empty,
             .drawing = "1 1 1\n"
                        ". 1\n"
                        ". 1",
             .steps = onePass,
             .end = "Test 3T : END "},
    Scenario{.name = "test_3T2_ActionMatchT",
             .title = "Test 3T2 : action match T",
             .ground = Ground::Empty,
             .drawing = ". 1\n"
                        ". 1\n"
                        "1 1 1",
             .steps = onePass,
             .end = "Test 3T2 : END "},
    Scenario{.name = "test_3_ActionMatch3WithBooster",
             .title = "Test 3 : action match 3 with booster",
             .ground = Ground::Stones,
             .drawing = ". 1\n"
                        ". 1| . 2 4\n"
                        ". 1  . 3",
             .steps = onePass,
             .end = "Test 3 : END "},
    Scenario{.name = "test_4_ActionMatch4WithBooster",
             .title = "Test 4 : action match 4 with booster",
             .ground = Ground::Stones,
             .drawing = ". 1\n"
                        ". 1- 2 . 4\n"
                        ". 1  . 3\n"
                        ". 1\n"
                        ". 2",
             .steps = onePass,
             .end = "Test 4 : END "},
    Scenario{.name = "test_5_ActionMatch4WithBoosters",
             .title = "Test 5 : action match 4 with booster",
             .ground = Ground::Stones,
             .drawing = ". 1\n"
                        ". 1|\n"
                        ". 1- 2 3\n"
                        ". 1\n"
                        ". 2",
             .steps = onePass,
             .end = "Test 5 : END "},
    Scenario{.name = "test_6_ActionMatch4WithBoosters",
             .title = "Test 6 : action match 4 with booster",
             .ground = Ground::Empty,
             .drawing = "s 1  . 1\n"
                        ". 1| s s\n"
                        ". 1- 2 3|\n"
                        ". 1\n"
                        ". 2",
             .steps = onePass,
             .end = "Test 6 : END "},
    Scenario{.name = "test_7_SuperBooster",
             .title = "Test 7 : Super Booster",
             .ground = Ground::Stones,
             .drawing = ". . 3\n"
                        ". . 3\n"
                        "1 1 1*! 2 2\n"
                        ". . 4\n"
                        ". . 4",
             .steps = onePass,
             .end = "Test 7 : END "},
    Scenario{.name = "test_7_1_SuperBooster",
             .title = "Test 7 : Super Booster",
             .ground = Ground::Stones,
             .drawing = ". . 3\n"
                        ". . 3\n"
                        "1 1 1* 2 2\n"
                        ". . 4\n"
                        ". . 4",
             .cells = {{2, 3}, {2, 2}},
             .steps = "types score swap pass score ? types end",
             .end = "Test 7 : END "},
    Scenario{.name = "test_8_CreateSuperBooster",
             .title = "Test 8 : Create Super Booster",
             .ground = Ground::Empty,
             .drawing = ". 1\n. 1\n. 1\n. 1\n. 1",
             .steps = onePass,
             .end = "Test 8 : END "},
    Scenario{.name = "test_9_ActivateSuperBoosterWithBooster",
             .title = "Test 9 : Activate Super Booster With booster",
             .ground = Ground::Random6,
             .drawing = "\n\n. . .*! .|",
             .steps = onePass,
             .end = "Test 9 : END "},
    Scenario{.name = "test_10_SuperBoosterWithBomb",
             .title = "Test 10 : Activate Super Booster With Bomb",
             .ground = Ground::Random3,
             .drawing = "\n\n. . .*! .@",
             .steps = onePass,
             .end = "Test 10 : END "},
    Scenario{.name = "test_11_SuperBoosterWithSuperBooster",
             .title = "Test 11 : Activate Super Booster With Super Booster",
             .ground = Ground::Random3,
             .drawing = "\n\n. . .*! .*",
             .steps = onePass,
             .end = "Test 11 : END "},
    Scenario{.name = "test_12_ComboHorVerBooster",
             .title = "Test 12 : Combo Booster Hor Ver",
             .ground = Ground::Cycling,
             .drawing = "\n\n. . .- .|",
             .cells = {{2, 2}, {2, 3}},
             .steps = swapAndPass,
             .end = "Test 12 : END "},
    Scenario{.name = "test_PowerUpTindleBindle",
             .title = "Test ? : Activate PowerUp Tindle Bindle",
             .ground = Ground::Cycling,
             .drawing = "\n\n. . .*",
             .cells = {{2, 2}},
             .powerUp = TypePower::POWER_UP_REMOVE_ONE,
             .steps = swapAndPass,
             .end = "Test ? : END "},
    Scenario{.name = "test_PowerUpGlimmerdew",
             .title = "Test Quillberry : Activate PowerUp Glimmerdew",
             .ground = Ground::Cycling,
             .powerUp = TypePower::POWER_UP_AREA_3,
             .steps = "score types swap result pass packages score ? types end",
             .end = "Test Glimmerdew : END "},
    Scenario{.name = "test_PowerUpCase",
             .title = "Test Case : Activate PowerUp Case",
             .ground = Ground::Cycling,
             .powerUp = TypePower::POWER_UP_SHUFFLE,
             .steps = "score ids swap result pass packages score ? ids end",
             .end = "Test Case : END "},
    Scenario{.name = "test_DebugSwap",
             .title = "Test DebugSwap : Activate DebugSwap",
             .ground = Ground::Cycling,
             .cells = {{0, 0}, {3, 3}},
             .steps = "ids swap result ids free swap result bound ids end",
             .end = "Test DebugSwap : END "},
    Scenario{.name = "test_16_0_BoosterBomb5x4",
             .title = "Test 16_0 : Booster Bomb 5x4",
             .drawing = "\n\n\n\n. . . .@2 .@2",
             .cells = {{4, 3}, {4, 4}},
             .steps = "types swap types colours chain"},
    Scenario{.name = "test_16_0_BoosterBomb4x5",
             .title = "Test 16_0 : Booster Bomb 5x4",
             .ground = Ground::Cycling,
             .drawing = "\n\n\n\n. . . . .@\n. . . . .@",
             .cells = {{4, 4}, {5, 4}},
             .steps = "types swap pass ? types end",
             .end = "Test 16_0 : END"},

    // How the refill colours what enters the board.
    Scenario{.name = "TestServiceIntellij",
             .level = 5,
             .cells = {{2, 4}},
             .powerUp = TypePower::POWER_UP_REMOVE_ONE,
             .steps = "plain swap result activate plain quiet plain"},
    Scenario{.name = "TestServiceIntellijColors",
             .level = 5,
             .isMossEntering = true,
             .drawing = ". . m\n"
                        ". . m\n"
                        "m m m",
             .cells = {{2, 2}, {1, 2}},
             .steps = "plain title plain swap plain plainchain"},
    // A fresh start field, and a move on it.
    Scenario{.name = "TestGameCore", .level = 8, .steps = "fresh elements core move core passes"},
};

// How a board is written: the head, a cell with an element and one without.
struct Dump {
    // Also the step word that writes the board this way. step looks here first, so an entry named
    // like another step would hide it.
    std::string_view name;
    // Ends in the bracket that dump closes after the size of the board.
    std::string_view head;
    // Called just for boxes that have what is written, an element or a floor; the others get the
    // text in empty.
    std::string (*cell)(const Box& box);
    std::string_view empty;
    // Chooses what must be there for a cell to be written: the floor instead of the element.
    bool isFloor = false;
};

std::string color(const Box& box) { return std::to_string(int(box.element.color)); }
std::string floorLayers(const Box& box) { return std::to_string(int(box.floor.numberLayer)); }

// The blanks and brackets belong to each format. "plain" and "core" write the same cells, but dump
// tells more for "core": the elements without a colour, by name.
const std::array dumps{
    Dump{"types", "Debug Field (",
         [](const Box& box) {
             return "[ color = " + color(box) + "; type = " + std::string(platform::nameOf(box.element.type())) + "] ";
         },
         "[ color = n; type = ;] "},
    Dump{"colours", "Debug Field (", [](const Box& box) { return "[ " + color(box) + " ]"; }, "[ n ]"},
    Dump{"ids", "Debug Field (",
         [](const Box& box) { return "[ color = " + color(box) + "; id = " + std::to_string(box.element.id) + "] "; },
         "[ color = n; id = ;] "},
    Dump{"floors", "Debug Field (", [](const Box& box) { return "[ " + floorLayers(box) + " ]"; }, "[ n ]", true},
    Dump{"plain", "Field [", [](const Box& box) { return "[" + color(box) + "] "; }, "[ ] "},
    Dump{"layers", "Field [", [](const Box& box) { return "[" + floorLayers(box) + "] "; }, "[0] ", true},
    Dump{"core", "Field [", [](const Box& box) { return "[" + color(box) + "] "; }, "[ ] "},
    Dump{"elements", "Field [", [](const Box& box) { return "[" + std::to_string(box.element.id) + "] "; }, "[-] "},
};

// Opens the links in the directions up to DIR_3, both for moving and for affecting; links in later
// directions keep what the level says.
void openLinks(LevelConfig& level) {
    for (TileConfig& tile : level.maskMoveField)
        for (TileLinkConfig& link : tile.linksConfig)
            if (link.direction <= Direction::DIR_3) link.affect = link.move = true;
}

// Takes the next word off a text; empty when none is left.
std::string_view nextWord(std::string_view& text, char mark = ' ') {
    // Marks in a row count as one, so the wider gaps in a drawing add no columns. If nothing but
    // marks is left, the search finds nothing, and the min then takes away just what there is.
    text.remove_prefix(std::min(text.find_first_not_of(mark), text.size()));
    // A view into the caller's text, not a copy. The last word has no mark after it and reaches to
    // the end.
    const std::string_view word = text.substr(0, text.find(mark));
    text.remove_prefix(word.size());
    return word;
}

}  // namespace

std::span<const Scenario> scenarios() { return all; }

// Null for an unknown name. A scenario that is found lives in the constant table, so the pointer
// stays good.
const Scenario* findScenario(std::string_view name) {
    const auto found = std::ranges::find(all, name, &Scenario::name);
    return found == all.end() ? nullptr : &*found;
}

// The core and the loop are taken from the configurator, so it has to be declared before them in
// the class.
ScenarioPlayer::ScenarioPlayer(const platform::Resources& resources, platform::Rng rng, Console console)
    : _resources(resources),
      _console(std::move(console)),
      _configurator(resources, rng),
      _core(_configurator.core()),
      _loop(_configurator.loop()) {
    _configurator.loadPointerToConfig();
}

void ScenarioPlayer::play(const Scenario& scenario) {
    std::optional<LevelConfig> level = LoaderLevelDataFromResource(_resources).LoadLevel(scenario.level, 1);
    if (!level) throw platform::DataError("there is no level " + std::to_string(scenario.level));
    if (scenario.isMossEntering) {
        // Colours count from 1 and the array from 0, so the place is one less.
        level->paletteConfig.activeColors[colorMossbeards - 1] = true;
        // Every step of the balancing gets the same values, so the share of the colours no longer
        // changes with the steps.
        for (TuningStep& balance : level->seedConfig.balancing) balance.colourBalance = {8, 8, 8, 8, 8, 8, 1};
    }
    // The level is moved away in the next line, so all changes to it have to be made by now.
    if (scenario.areLinksOpen) openLinks(*level);
    _configurator.loadLevelConfig(std::move(*level), true);
    _loop.restartGameLevel(true);
    // Works on the board that the restart leaves behind, which is why it can't come earlier.
    prepare(scenario);
    if (!scenario.title.empty()) say(std::string(scenario.title));
    // Ends with the last word, or sooner when a step returns false.
    for (std::string_view steps = scenario.steps, word; !(word = nextWord(steps)).empty();)
        if (!step(scenario, word)) return;
}

void ScenarioPlayer::prepare(const Scenario& scenario) {
    PlayState& state = _core.play().state;
    // A reference to the game's own generator: the random grounds move it on, so what the game
    // draws from it later depends on them too.
    platform::Rng& rng = _core.play().rng;
    // Ground::Started keeps the elements with which the level began; all others start from bare
    // boxes.
    if (scenario.ground != Ground::Started) state.board.resetBoxes();
    for (int cell = 0; cell < state.board.size(); ++cell) {
        switch (scenario.ground) {
            case Ground::Started:
            case Ground::Empty: break;
            case Ground::Stones: set(cell, TypeElement::STONE, 0); break;
            // Cells 0 to 5 get the colours 1 to 6, and cell 6 begins again with 1.
            case Ground::Cycling: set(cell, TypeElement::JEWEL, 1 + cell % 6); break;
            case Ground::Random3: set(cell, TypeElement::JEWEL, 1 + rng.below(3)); break;
            case Ground::Random6: set(cell, TypeElement::JEWEL, 1 + rng.below(6)); break;
        }
    }
    // Comes last, so that the drawing wins over the ground.
    draw(scenario.drawing);
}

// Replaces the whole element, so a power or a mark that it had is gone. That is why draw sets the
// piece first and its marks afterwards.
void ScenarioPlayer::set(int cell, TypeElement type, int color) {
    PlayState& state = _core.play().state;
    state.board[cell].element = *createElement(*_core.play().rules, type, state.nextId);
    state.board[cell].element.color = std::int8_t(color);
}

// Reads rows of tokens, the first character being the piece and the others its marks. A piece
// without a meaning here, such as ".", leaves the element of the ground, and so do rows and
// columns that the drawing doesn't reach. ".@2" keeps that element, makes it a bomb and sets its
// layers to 2.
void ScenarioPlayer::draw(std::string_view drawing) {
    Board& board = _core.play().state.board;
    for (PVector2 at; !drawing.empty(); ++at.i) {
        std::string_view row = drawing.substr(0, drawing.find('\n'));
        // One more than the row takes away the line end as well; the last row has none, hence the
        // min. An empty row still moves on to the next.
        drawing.remove_prefix(std::min(row.size() + 1, drawing.size()));
        at.j = 0;
        for (std::string_view token; !(token = nextWord(row)).empty(); ++at.j) {
            const int cell = board.indexOf(at);
            // set assigns to this same place in the board, so the reference then shows the new
            // element and the marks below reach it.
            Element& element = board[cell].element;
            const char piece = token[0];
            if (piece >= '1' && piece <= '7') set(cell, TypeElement::JEWEL, piece - '0');
            if (piece == 's') set(cell, TypeElement::STONE, 0);
            if (piece == 'g') set(cell, TypeElement::GAG, 0);
            // Unlike the pieces above, this changes the element that is there instead of making a
            // new one, so it keeps its id.
            if (piece == 'm') {
                element.color = colorMossbeards;
                element.property().typeElement = TypeElement::MOSSBEARDS;
            }
            // Marks add up from left to right: "1*!" is a jewel of colour 1 that loses its colour
            // to become a super booster and is then marked active.
            for (const char mark : token.substr(1)) {
                switch (mark) {
                    case '|': element.power = TypePower::BOOSTER_LINE_VER; break;
                    case '-': element.power = TypePower::BOOSTER_LINE_HOR; break;
                    case '@': element.power = TypePower::BOOSTER_BOMB_3x3; break;
                    case '*': element.color = 0, element.power = TypePower::BOOSTER_SUPER; break;
                    case '!': element.mark(markActive); break;
                    // Whatever is no sign above is read as a digit, the number of layers.
                    default: element.property().numberLayer = std::uint8_t(mark - '0');
                }
            }
        }
    }
}

// False when the scenario has nothing more to tell.
bool ScenarioPlayer::step(const Scenario& scenario, std::string_view word) {
    if (std::ranges::find(dumps, word, &Dump::name) != dumps.end()) {
        dump(word);
    } else if (word == "title") {
        // A fixed text for scenarios that tell it between two boards; a scenario's own title is
        // told by play before the first step.
        say("Test Step With Falling : action match 3");
    } else if (word == "end") {
        say(std::string(scenario.end));
    } else if (word == "score") {
        say(std::to_string(_loop.target().score()));
    } else if (word == "swap") {
        // The power-up has to be active before the input, which then applies to the scenario's
        // cells.
        if (scenario.powerUp != TypePower::NO_POWER) _loop.activatePowerUp(scenario.powerUp);
        _result = _loop.input(scenario.cells);
    } else if (word == "result") {
        say(std::string(platform::nameOf(_result)));
    } else if (word == "pass") {
        // Just the number of packages is kept, for the words "packages", "?" and "quiet".
        _packages = _core.action().size();
    } else if (word == "packages") {
        say(std::to_string(_packages) + " packages");
    } else if (word == "?") {
        // Ends the scenario when the last pass or activation brought nothing.
        return _packages > 0;
    } else if (word == "chain" || word == "plainchain") {
        // "chain" writes every board in two formats, "plainchain" in one.
        chain(word == "chain" ? "types colours" : "plain");
    } else if (word == "activate") {
        _packages = _loop.activateMatches().size();
    } else if (word == "quiet") {
        // Fills and activates in turn without telling anything, until no match is left. It begins
        // with the count that "activate" or "pass" left; if that is 0, nothing happens.
        for (; _packages > 0; _packages = _loop.activateMatches().size()) _loop.fillGameField();
    } else if (word == "passes") {
        // Begins with an activation of its own and doesn't look at _packages. Every round tells
        // the board twice, with the gaps and after they are filled.
        for (int pass = 1; !_loop.activateMatches().empty(); ++pass) {
            dump("core");
            _loop.fillGameField();
            dump("core");
            // New elements may match again and again, so the hundredth round is the last and is
            // told as "Break".
            if (pass < 100) continue;
            say("Break");
            break;
        }
    } else if (word == "free" || word == "bound") {
        // "free" switches the debug swap on and "bound" off, so test_DebugSwap can try the same
        // two distant cells before and after.
        _core.setDebugSwap(word == "free");
    } else if (word == "fresh") {
        // A copy is emptied, gets a newly generated start field and goes back to the core as its
        // level; the restart comes last, so that the game begins with that field.
        LevelConfig level = _core.levelConfig();
        level.emptyStartField();
        _core.createFieldGenerator().generateSIDPrimaryField(level);
        _core.loadLevelConfig(std::make_shared<const LevelConfig>(std::move(level)));
        _loop.restartGameLevel(true);
    } else if (word == "move") {
        const std::vector<StepMatch> moves = _loop.findStepMatches();
        // Without a possible move the rest of the steps is left out.
        if (moves.empty()) return false;
        _loop.input(moves[0].cells());
    } else {
        // A mistyped word stops the scenario instead of being passed over.
        throw std::invalid_argument("no scenario knows the step " + std::string(word));
    }
    return true;
}

// Everything that follows from an input, with the board after every phase.
void ScenarioPlayer::chain(std::string_view names) {
    auto show = [&] {
        for (std::string_view rest = names, name; !(name = nextWord(rest)).empty();) dump(name);
    };
    bool isActive = !_loop.activateMatches().empty();
    // The board after the first activation is shown twice, even if nothing matched. Each round
    // then shows it after the refill and, through the loop's last part, after the next activation.
    // A chain of one refill therefore shows four boards, the last after an activation that found
    // nothing.
    for (show(), show(); isActive; show()) {
        _loop.fillGameField();
        show();
        isActive = !_loop.activateMatches().empty();
    }
}

void ScenarioPlayer::dump(std::string_view name) {
    // The name must be in the table: step has looked it up before, and chain gets fixed ones.
    const Dump& kind = *std::ranges::find(dumps, name, &Dump::name);
    const Board& board = _core.field();
    // For a board of 9 by 9 this gives "Field [9, 9] " or "Debug Field (9, 9) ", depending on the
    // bracket at the end of the head.
    std::string text = std::string(kind.head) + std::to_string(board.rows()) + ", " + std::to_string(board.cols()) +
                       (kind.head.ends_with('(') ? ") \n" : "] \n");
    for (int i = 0; i < board.rows(); ++i) {
        for (int j = 0; j < board.cols(); ++j) {
            const Box& box = board[PVector2{i, j}];
            // These lines are told at once while the board is still being gathered, so they come
            // before it in the output.
            if (name == "core" && box.hasElement() && box.element.color == 0)
                say(std::string(platform::nameOf(box.element.type())) + " " + PVector2{i, j}.text());
            text += (kind.isFloor ? box.floor.present : box.hasElement()) ? kind.cell(box) : kind.empty;
        }
        text += "\n";
    }
    say(text);
}

}  // namespace tools
