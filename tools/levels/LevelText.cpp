#include "tools/levels/LevelText.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "engine/config/DefaultRules.h"
#include "engine/config/LevelCheck.h"
#include "engine/refill/ServiceSloughingField.h"
#include "platform/data/Json.h"
#include "platform/data/Rng.h"

namespace tools {

using namespace engine;

namespace {

constexpr std::string_view colorNames[] = {"blue", "green", "orange", "violet", "red", "yellow", "moss"};
constexpr std::string_view colorLetters = "BGOVRYM";

// What a token of the board says about its cell.
struct Cell {
    bool isHole = false;
    TypeElement kind = TypeElement::NO_TYPE;  // NO_TYPE: whatever falls there
    int hits = 0;                             // 0: as the rules have it
    int color = 0;
    TypePower power = TypePower::NO_POWER;
    TypeElement cover = TypeElement::NO_TYPE;
    int covers = 0;
    int floors = 0;
    char gate = 0;      // v: elements enter, w: collectables too, u: collectables leave
    char portalIn = 0;  // the portal's letter
    char portalOut = 0;
};

class Drawing {
public:
    Drawing(std::string_view text, int numberLevel, const std::string& source) : _source(source) {
        _level.numberLevel = numberLevel;
        _level.colorChange = true;
        _level.paletteConfig.activeColors[colorMossbeards - 1] = false;
        _level.levelTarget.defaultConfiguration();
        _level.levelTarget.limitation.extraValue = 5;
        bool isBoard = false;
        while (!text.empty()) {
            std::string_view line = text.substr(0, text.find('\n'));
            text.remove_prefix(std::min(text.size(), line.size() + 1));
            ++_line;
            takeWords(line);
            if (_words.empty()) continue;
            if (isBoard)
                row();
            else if (_words[0] == "board")
                isBoard = true;
            else
                setting();
        }
        if (_cells.empty()) fail("the board is missing");
    }

    LevelConfig level() {
        _level.sizeField = {int(_cells.size()), int(_cells[0].size())};
        for (int i = 0; i < _level.sizeField.i; ++i)
            for (int j = 0; j < _level.sizeField.j; ++j) {
                tile({i, j});
                element({i, j});
                if (int floors = at({i, j}).floors) _level.substrateDesign.push_back({floors, PVector2{i, j}});
            }
        // Gravity takes up its chains from the bottom left.
        for (int i = _level.sizeField.i - 1; i >= 0; --i)
            for (int j = 0; j < _level.sizeField.j; ++j)
                if (!isHole({i, j}) && isHole({i + 1, j}) && !at({i, j}).portalIn)
                    _level.pointSoughing.push_back({i, j});
        for (auto [goal, kind] : _countedGoals) _level.levelTarget.configuration[goal].needToCollected = count(kind);
        _level.getLevelDescription();
        return std::move(_level);
    }

private:
    [[noreturn]] void fail(const std::string& text) const {
        throw platform::DataError(_source + ":" + std::to_string(_line) + ": " + text);
    }

    void takeWords(std::string_view line) {
        _words.clear();
        line = line.substr(0, line.find('#'));
        while (true) {
            line.remove_prefix(std::min(line.size(), line.find_first_not_of(" \t\r")));
            if (line.empty()) return;
            _words.push_back(line.substr(0, line.find_first_of(" \t\r")));
            line.remove_prefix(_words.back().size());
        }
    }

    std::string_view word(std::size_t index) const {
        if (index >= _words.size()) fail("something is missing after `" + std::string(_words.back()) + "`");
        return _words[index];
    }

    int number(std::size_t index) const {
        std::string_view text = word(index);
        int value = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        if (error != std::errc() || end != text.data() + text.size() || value < 0)
            fail("`" + std::string(text) + "` should be a number");
        return value;
    }

    int colorOf(std::string_view name) const {
        auto found = std::find(std::begin(colorNames), std::end(colorNames), name);
        return found == std::end(colorNames) ? 0 : int(found - std::begin(colorNames)) + 1;
    }

    // --- The lines above the board.

    void setting() {
        std::string_view key = _words[0];
        Target& target = _level.levelTarget;
        if (key == "moves") {
            target.limitation.baseValue = target.limitation.currentValue = number(1);
        } else if (key == "stars") {
            target.stars = {{.numberPoints = number(1)}, {.numberPoints = number(2)}, {.numberPoints = number(3)}};
        } else if (key == "colours") {
            _level.paletteConfig.activeColors = {};
            for (std::size_t i = 1; i < _words.size(); ++i) {
                int color = colorOf(_words[i]);
                if (!color) fail("there is no colour `" + std::string(_words[i]) + "`");
                _level.paletteConfig.activeColors[std::size_t(color - 1)] = true;
            }
        } else if (key == "repaint") {
            if (word(1) != "no" && word(1) != "yes") fail("`repaint` is yes or no");
            _level.colorChange = word(1) == "yes";
        } else if (key == "goal") {
            goal();
        } else if (key == "balance") {
            balance();
        } else {
            fail("nothing is called `" + std::string(key) + "`");
        }
    }

    void goal() {
        std::string_view what = word(1);
        bool isCounted = _words.size() < 3;
        TrSetting setting{.needToCollected = isCounted ? 0 : number(2)};
        TypeTarget type = TypeTarget::RECIPE;
        TypeElement kind = TypeElement::NO_TYPE;
        if (what == "score") {
            type = TypeTarget::HIGHT_SCORE;
            setting.type = TypeTrSetting::SCORE;
        } else if (what == "floor") {
            type = TypeTarget::CLEAR_FLOOR;
            setting.type = TypeTrSetting::FLOOR;
            kind = TypeElement::SUBSTRATE;
        } else {
            setting.type = TypeTrSetting::ELEMENT;
            int color = colorOf(what);
            if (color == colorMossbeards)
                kind = TypeElement::MOSSBEARDS;
            else if (color)
                kind = TypeElement::JEWEL;
            else if (what == "stone")
                kind = TypeElement::STONE;
            else if (what == "stopper")
                kind = TypeElement::STOPPER;
            else if (what == "collect")
                kind = TypeElement::GRAB;
            else
                fail("`" + std::string(what) + "` is no goal");
            setting.component = TrComponent{.colorCmp = color, .typeElement = kind, .color = color};
            if (kind == TypeElement::GRAB) {
                type = TypeTarget::RECIPE_SPECIAL;
                if (_words.size() > 3) {
                    if (word(3) != "after") fail("here may stand `after` and the moves after which they enter");
                    setting.component->stepsEjection.emplace();
                    for (std::size_t i = 4; i < _words.size(); ++i) {
                        if (setting.component->stepsEjection->full() || number(i) > 999) fail("this is too many");
                        setting.component->stepsEjection->push_back(std::int16_t(number(i)));
                    }
                }
            }
        }
        Target& target = _level.levelTarget;
        if (target.type != TypeTarget::NONE && target.type != type)
            fail("this goal can't stand beside the one before it");
        if (target.configuration.full()) fail("these are too many goals");
        target.type = type;
        if (isCounted) {
            if (kind == TypeElement::MOSSBEARDS)
                setting.optional = true;  // counted for show
            else if (kind == TypeElement::STONE || kind == TypeElement::STOPPER || kind == TypeElement::SUBSTRATE)
                _countedGoals.push_back({target.configuration.size(), kind});
            else
                fail("how many?");
        }
        target.configuration.push_back(setting);
    }

    // balance MOVE moves 5 others 11 blue 6: from a move on, how many moves the board should offer and how many
    // elements of each colour it should hold.
    void balance() {
        TuningStep step{.numberStep = number(1), .numberMatches = 5};
        int others = 0;
        for (std::size_t i = 2; i < _words.size(); i += 2)
            if (_words[i] == "others") others = number(i + 1);
        for (int color = 1; color <= maxColors; ++color)
            if (_level.paletteConfig.isActiveColor(color)) step.colourBalance[std::size_t(color - 1)] = others;
        for (std::size_t i = 2; i < _words.size(); i += 2) {
            int value = number(i + 1);
            if (_words[i] == "moves")
                step.numberMatches = value;
            else if (int color = colorOf(_words[i]))
                step.colourBalance[std::size_t(color - 1)] = value;
            else if (_words[i] != "others")
                fail("there is no colour `" + std::string(_words[i]) + "`");
        }
        _level.seedConfig.balancing.push_back(step);
    }

    // --- The board.

    void row() {
        auto& row = _cells.emplace_back();
        for (std::string_view token : _words) row.push_back(cell(token));
        if (row.size() != _cells[0].size())
            fail("this row has " + std::to_string(row.size()) + " cells, the first has " +
                 std::to_string(_cells[0].size()));
        if (row.size() > maxSide || _cells.size() > maxSide)
            fail("a board has at most " + std::to_string(maxSide) + " rows and columns");
    }

    Cell cell(std::string_view token) const {
        if (token == "-") return {.isHole = true};
        Cell cell;
        std::size_t at = 0;
        auto next = [&] { return at < token.size() ? token[at] : '\0'; };
        auto countOf = [&](char character) {
            std::size_t start = at;
            while (next() == character) ++at;
            return int(at - start);
        };
        auto fail = [&](const std::string& text) { this->fail("`" + std::string(token) + "`: " + text); };

        char open = next();
        if (open == '(' || open == '[') {
            cell.cover = open == '(' ? TypeElement::FREEZE : TypeElement::LOCKED;
            cell.covers = countOf(open);
        }
        char piece = next();
        ++at;
        if (std::size_t color = colorLetters.find(piece); piece && color != colorLetters.npos) {
            cell.color = int(color) + 1;
            cell.kind = cell.color == colorMossbeards ? TypeElement::MOSSBEARDS : TypeElement::JEWEL;
            if (!_level.paletteConfig.isActiveColor(cell.color)) fail("this colour is not among the level's");
            switch (next()) {
                case '-':
                    cell.power = TypePower::BOOSTER_LINE_HOR;
                    ++at;
                    break;
                case '|':
                    cell.power = TypePower::BOOSTER_LINE_VER;
                    ++at;
                    break;
                case '@':
                    cell.power = TypePower::BOOSTER_BOMB_3x3;
                    ++at;
                    break;
            }
        } else {
            switch (piece) {
                case '.': break;
                case '*':
                    cell.kind = TypeElement::JEWEL;
                    cell.power = TypePower::BOOSTER_SUPER;
                    break;
                case 's': cell.kind = TypeElement::STONE; break;
                case 'x': cell.kind = TypeElement::STOPPER; break;
                case 'p': cell.kind = TypeElement::PLAGUE; break;
                case 'c': cell.kind = TypeElement::GRAB; break;
                default: fail("nothing is drawn like this");
            }
            if (next() >= '1' && next() <= '9') cell.hits = token[at++] - '0';
        }
        if (cell.covers) {
            if (cell.kind != TypeElement::NO_TYPE && cell.kind != TypeElement::JEWEL)
                fail("only jewels can be covered");
            if (countOf(open == '(' ? ')' : ']') != cell.covers) fail("the cover is not closed");
        }
        for (; at < token.size(); ++at) {
            char mark = next();
            if (mark == '_')
                ++cell.floors;
            else if (mark == 'v' || mark == 'w' || mark == 'u')
                cell.gate = mark;
            else if ((mark == '>' || mark == '<') && at + 1 < token.size())
                (mark == '>' ? cell.portalIn : cell.portalOut) = token[++at];
            else
                fail("`" + std::string(1, mark) + "` means nothing here");
        }
        return cell;
    }

    const Cell& at(PVector2 cell) const { return _cells[std::size_t(cell.i)][std::size_t(cell.j)]; }
    bool isHole(PVector2 cell) const {
        return cell.i < 0 || cell.i >= int(_cells.size()) || cell.j < 0 || cell.j >= int(_cells[0].size()) ||
               at(cell).isHole;
    }
    bool isAnywhere(char gate) const {
        return std::any_of(_cells.begin(), _cells.end(), [&](const auto& row) {
            return std::any_of(row.begin(), row.end(), [&](const Cell& cell) { return cell.gate == gate; });
        });
    }
    int count(TypeElement kind) const {
        int sum = 0;
        for (const auto& row : _cells)
            for (const Cell& cell : row) sum += kind == TypeElement::SUBSTRATE ? cell.floors : cell.kind == kind;
        return sum;
    }

    TypeTile typeOf(PVector2 cell) const {
        if (isHole(cell)) return TypeTile::HIDE;
        bool collects = _level.levelTarget.type == TypeTarget::RECIPE_SPECIAL;
        switch (at(cell).gate) {
            case 'v': return TypeTile::INPUT;
            case 'w': return TypeTile::INPUT_SPECIAL;
            case 'u': return TypeTile::OUTPUT;
        }
        auto isOutside = [&](int step) {  // nothing but holes lies up or down from here
            for (PVector2 next{cell.i + step, cell.j}; next.i >= 0 && next.i < int(_cells.size()); next.i += step)
                if (!isHole(next)) return false;
            return true;
        };
        if (isOutside(-1) && !at(cell).portalOut)
            return collects && !isAnywhere('w') ? TypeTile::INPUT_SPECIAL : TypeTile::INPUT;
        if (collects && isOutside(1) && !at(cell).portalIn && !isAnywhere('u')) return TypeTile::OUTPUT;
        return TypeTile::NORMAL;
    }

    void tile(PVector2 cell) {
        using enum Direction;
        TileConfig& tile = _level.maskMoveField.emplace_back(TileConfig{.typeTile = typeOf(cell), .position = cell});
        for (Direction direction : {DIR_0, DIR_1, DIR_2, DIR_3, DIR_4, DIR_5, DIR_6, DIR_7}) {
            bool isStraight = direction <= DIR_3;
            TypeLink type = direction == DIR_3  ? TypeLink::MAIN
                            : direction > DIR_5 ? TypeLink::SIDE
                                                : TypeLink::DISABLE;
            tile.linksConfig.push_back({.type = type,
                                        .move = isStraight,
                                        .affect = isStraight,
                                        .enable = type != TypeLink::DISABLE,
                                        .direction = direction});
        }
        if (char letter = at(cell).portalIn) {
            TileLinkConfig& down = tile.linksConfig[3];
            down.type = TypeLink::PORTAL_IN;
            down.visible = true;
            down.posPortalOut = portalExit(letter);
        }
    }

    PVector2 portalExit(char letter) const {
        for (std::size_t i = 0; i < _cells.size(); ++i)
            for (std::size_t j = 0; j < _cells[i].size(); ++j)
                if (_cells[i][j].portalOut == letter) return {int(i), int(j)};
        throw platform::DataError(_source + ": portal `" + letter + "` has no exit <" + letter);
    }

    void element(PVector2 position) {
        const Cell& cell = at(position);
        if (cell.isHole || (cell.kind == TypeElement::NO_TYPE && !cell.covers)) return;
        ElementConfig& design = _level.levelDesign.emplace_back(
            ElementConfig{.color = cell.color, .power = cell.power, .position = position});
        design.properties.push_back(
            layerOf(cell.covers && cell.kind == TypeElement::NO_TYPE ? TypeElement::JEWEL : cell.kind, cell.hits));
        if (cell.covers) {
            design.properties.push_back(layerOf(cell.cover, cell.covers));
            // Only bare jewels get a colour when the level starts.
            if (!design.color && cell.power == TypePower::NO_POWER) design.color = coverColor(position);
        }
        // What stays in its place stands there before anything falls; the rest takes the place of what fell there.
        design.preset = !design.properties.back().falling;
        design.afterRead();
    }

    EProperty layerOf(TypeElement kind, int hits) const {
        for (EProperty property : generateEPropertiesConfig())
            if (property.typeElement == kind) {
                if (hits) property.numberLayer = hits;
                return property;
            }
        fail("the rules know no such element");
    }

    // A colour that no covered neighbour has, the same whenever the level is built.
    int coverColor(PVector2 position) {
        std::vector<int> colors = _level.paletteConfig.getArrayColors();
        std::erase(colors, colorMossbeards);
        for (const ElementConfig& design : _level.levelDesign)
            if (std::abs(design.position->i - position.i) < 2 && std::abs(design.position->j - position.j) < 2 &&
                colors.size() > 1)
                std::erase(colors, design.color);
        return colors[std::size_t(_rng.below(int(colors.size())))];
    }

    const std::string& _source;
    int _line = 0;
    std::vector<std::string_view> _words;
    LevelConfig _level;
    std::vector<std::vector<Cell>> _cells;
    std::vector<std::pair<std::size_t, TypeElement>> _countedGoals;  // by their place: they need what the board has
    platform::Rng _rng{1};
};

// Behind ice and stones that span the board nothing can fall in before the player has dug a way. There jewels stand
// from the start.
void fillUnreached(LevelConfig& level) {
    EProperty jewel = generateEPropertiesConfig()[0];
    Play play;
    play.rules = RuleSet::of(generateRules());
    play.layout = std::make_shared<BoardLayout>(level.createLayout());
    const BoardLayout& layout = *play.layout;
    ServiceSloughingField gravity(layout, level.pointSoughing);

    std::vector<bool> isPreset(std::size_t(layout.size()));
    for (const ElementConfig* design : level.getPresetElements())
        isPreset[std::size_t(layout.indexOf(*design->position))] = true;
    for (bool isFull = false; !isFull;) {
        play.state.board = Board(layout.rows(), layout.cols());
        level.applyPresetElemenets(play.state.board, play.state.nextId);
        while (!gravity.sloughingField(play).empty()) {
        }

        isFull = true;
        for (int index = 0; index < layout.size(); ++index) {
            if (layout[index].isHidden() || play.state.board[index].hasElement()) continue;
            // The whole run below it, or it would fall at once.
            for (int cell = index; cell >= 0 && !layout[cell].isHidden();
                 cell = layout.neighbour(cell, Direction::DIR_3)) {
                if (isPreset[std::size_t(cell)]) continue;
                isPreset[std::size_t(cell)] = true;
                isFull = false;
                level.levelDesign.push_back({.preset = true, .position = layout.cellOf(cell), .properties = {jewel}});
                level.levelDesign.back().afterRead();
            }
        }
    }
}

}  // namespace

LevelConfig readLevelText(std::string_view text, int numberLevel, const std::string& source) {
    LevelConfig level = Drawing(text, numberLevel, source).level();
    refuseFaults(checkLevel(level), source);
    fillUnreached(level);
    return level;
}

}  // namespace tools
