#include "tools/levels/text/LevelText.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/config/DefaultRules.h"
#include "engine/config/LevelCheck.h"
#include "engine/refill/ServiceSloughingField.h"
#include "platform/data/Json.h"
#include "platform/data/Number.h"
#include "platform/data/Resources.h"
#include "platform/data/Rng.h"
#include "tools/levels/text/DrawnBoard.h"

namespace tools {

using namespace engine;

namespace {

constexpr std::string_view colorNames[] = {"blue", "green", "orange", "violet", "red", "yellow", "moss"};

// What a goal counts, by its name. A colour counts its jewels.
struct GoalKind {
    std::string_view name;
    TypeTarget target;
    TypeTrSetting setting;
    TypeElement element;
};
constexpr GoalKind goalKinds[] = {
    {"score", TypeTarget::HIGHT_SCORE, TypeTrSetting::SCORE, TypeElement::NO_TYPE},
    {"floor", TypeTarget::CLEAR_FLOOR, TypeTrSetting::FLOOR, TypeElement::SUBSTRATE},
    {"stone", TypeTarget::RECIPE, TypeTrSetting::ELEMENT, TypeElement::STONE},
    {"stopper", TypeTarget::RECIPE, TypeTrSetting::ELEMENT, TypeElement::STOPPER},
    {"moss", TypeTarget::RECIPE, TypeTrSetting::ELEMENT, TypeElement::MOSSBEARDS},
    {"collect", TypeTarget::RECIPE_SPECIAL, TypeTrSetting::ELEMENT, TypeElement::GRAB},
    {"snail", TypeTarget::RECIPE_SPECIAL, TypeTrSetting::ELEMENT, TypeElement::GRAB_1},
    {"toadstool", TypeTarget::RECIPE_SPECIAL, TypeTrSetting::ELEMENT, TypeElement::GRAB_2},
    {"owlet", TypeTarget::RECIPE_SPECIAL, TypeTrSetting::ELEMENT, TypeElement::GRAB_3},
};

// The words of a line and what they mean. All errors are platform::DataErrors without a place.
class Line {
public:
    explicit Line(std::string_view text) {
        text = text.substr(0, text.find('#'));
        for (std::size_t end = 0; (end = text.find_first_not_of(" \t\r", end)) != text.npos;) {
            std::size_t begin = end;
            end = std::min(text.find_first_of(" \t\r", begin), text.size());
            _words.push_back(text.substr(begin, end - begin));
        }
    }

    const std::vector<std::string_view>& words() const { return _words; }
    std::size_t size() const { return _words.size(); }
    std::string_view word(std::size_t index) const {
        if (index >= _words.size()) throw platform::DataError("something is missing after " + quoted(_words.back()));
        _read = std::max(_read, index + 1);
        return _words[index];
    }
    // Refuses what nobody has asked for.
    void end() const {
        if (_read < _words.size()) throw platform::DataError(quoted(_words[_read]) + " means nothing here");
    }
    int number(std::size_t index) const {
        std::string_view text = word(index);
        const auto value = platform::parseNumber<int>(text);
        if (!value || *value < 0) throw platform::DataError(quoted(text) + " should be a number");
        return *value;
    }
    int color(std::size_t index) const {
        if (int color = colorOf(word(index))) return color;
        throw platform::DataError("there is no colour " + quoted(word(index)));
    }

    static int colorOf(std::string_view name) {  // 0: it is none
        auto found = std::find(std::begin(colorNames), std::end(colorNames), name);
        return found == std::end(colorNames) ? 0 : int(found - std::begin(colorNames)) + 1;
    }
    static std::string quoted(std::string_view word) { return '`' + std::string(word) + '`'; }

private:
    std::vector<std::string_view> _words;
    mutable std::size_t _read = 0;
};

// --- The lines above the board.

void readColors(const Line& line, PaletteConfig& palette) {
    palette.activeColors = {};
    for (std::size_t i = 1; i < line.size(); ++i) palette.activeColors[std::size_t(line.color(i) - 1)] = true;
}

// goal KIND [NEED] [after MOVES...]. Without a number it needs all that the board has, which is filled in later.
void readGoal(const Line& line, Target& target) {
    std::string_view name = line.word(1);
    GoalKind kind{name, TypeTarget::RECIPE, TypeTrSetting::ELEMENT, TypeElement::JEWEL};
    auto known =
        std::find_if(std::begin(goalKinds), std::end(goalKinds), [&](auto& goal) { return goal.name == name; });
    if (known != std::end(goalKinds))
        kind = *known;
    else if (!Line::colorOf(name))
        throw platform::DataError(Line::quoted(name) + " is no goal");

    TrSetting setting{.type = kind.setting, .needToCollected = line.size() > 2 ? line.number(2) : 0};
    if (kind.setting == TypeTrSetting::ELEMENT)
        setting.component =
            TrComponent{.colorCmp = Line::colorOf(name), .typeElement = kind.element, .color = Line::colorOf(name)};
    if (setting.needToCollected == 0) {
        bool isOnBoard =
            kind.element != TypeElement::NO_TYPE && kind.element != TypeElement::JEWEL && !isCollectable(kind.element);
        if (!isOnBoard) throw platform::DataError("how many?");
        setting.optional = kind.element == TypeElement::MOSSBEARDS;  // counted for show
    }
    if (line.size() > 3 && isCollectable(kind.element) && line.words()[3] == "after") {
        auto& steps = setting.component->stepsEjection.emplace();
        for (std::size_t i = 4; i < line.size(); ++i) {
            if (steps.full() || line.number(i) > 999) throw platform::DataError("this is too much");
            steps.push_back(std::int16_t(line.number(i)));
        }
    }

    if (target.type != TypeTarget::NONE && target.type != kind.target)
        throw platform::DataError("this goal can't stand beside the one before it");
    if (target.type == TypeTarget::RECIPE_SPECIAL) throw platform::DataError("a level has one kind of collectable");
    if (target.configuration.full()) throw platform::DataError("these are too many goals");
    target.type = kind.target;
    target.configuration.push_back(setting);
}

// balance MOVE moves 5 others 11 blue 6: from a move on, how many moves the board should offer and how many elements
// of each colour it should hold.
TuningStep readBalance(const Line& line, const PaletteConfig& palette) {
    TuningStep step{.numberStep = line.number(1), .numberMatches = 5};
    std::array<std::optional<int>, maxColors + 1> counts;  // the first for the others
    for (std::size_t i = 2; i < line.size(); i += 2) {
        if (line.word(i) == "moves")
            step.numberMatches = line.number(i + 1);
        else
            counts[line.word(i) == "others" ? 0 : std::size_t(line.color(i))] = line.number(i + 1);
    }
    for (int color : palette.getArrayColors())
        step.colourBalance[std::size_t(color - 1)] = counts[std::size_t(color)].value_or(counts[0].value_or(0));
    return step;
}

void readSetting(const Line& line, LevelConfig& level) {
    std::string_view key = line.word(0);
    Target& target = level.levelTarget;
    if (key == "moves") {
        target.limitation.baseValue = target.limitation.currentValue = line.number(1);
    } else if (key == "stars") {
        target.stars.clear();
        for (std::size_t star = 1; star <= 3; ++star) target.stars.push_back({.numberPoints = line.number(star)});
    } else if (key == "colours") {
        readColors(line, level.paletteConfig);
    } else if (key == "repaint") {
        level.colorChange = line.word(1) == "yes";
        if (!level.colorChange && line.word(1) != "no") throw platform::DataError("`repaint` is yes or no");
    } else if (key == "goal") {
        readGoal(line, target);
    } else if (key == "balance") {
        level.seedConfig.balancing.push_back(readBalance(line, level.paletteConfig));
    } else {
        throw platform::DataError("nothing is called " + Line::quoted(key));
    }
}

// --- The board.

TypeTile typeOf(const DrawnBoard& board, PVector2 cell, bool collects) {
    if (board.isHole(cell)) return TypeTile::HIDE;
    const DrawnCell& drawn = board.at(cell);
    auto isDrawn = [&](char gate) {
        return board.find([&](const DrawnCell& other) { return other.gate == gate; }) != PVector2::nan();
    };
    if (drawn.gate)
        return drawn.gate == 'v' ? TypeTile::INPUT : drawn.gate == 'w' ? TypeTile::INPUT_SPECIAL : TypeTile::OUTPUT;
    if (board.isOutermost(cell, -1) && !drawn.portalOut)
        return collects && !isDrawn('w') ? TypeTile::INPUT_SPECIAL : TypeTile::INPUT;
    if (board.isOutermost(cell, 1) && !drawn.portalIn && collects && !isDrawn('u')) return TypeTile::OUTPUT;
    return TypeTile::NORMAL;
}

TileConfig tileOf(const DrawnBoard& board, PVector2 cell, bool collects) {
    TileConfig tile = createTileConfigTemplate(cell);
    tile.typeTile = typeOf(board, cell, collects);
    if (char letter = board.at(cell).portalIn) {
        PVector2 exit = board.find([&](const DrawnCell& other) { return other.portalOut == letter; });
        if (exit == PVector2::nan())
            throw platform::DataError(std::string("portal `") + letter + "` has no exit <" + letter);
        if (!board.isHole(exit - PVector2{1, 0}))
            throw platform::DataError(std::string("the exit <") + letter +
                                      " needs a hole above it: jewels come in from one side only");
        TileLinkConfig& down = tile.linksConfig[3];
        down.type = TypeLink::PORTAL_IN;
        down.visible = true;
        down.posPortalOut = exit;
    }
    return tile;
}

EProperty layerOf(TypeElement kind, int hits = 0) {
    static const std::vector<EProperty> templates = generateEPropertiesConfig();
    EProperty layer = *std::find_if(templates.begin(), templates.end(),
                                    [&](const EProperty& property) { return property.typeElement == kind; });
    if (hits) layer.numberLayer = hits;
    return layer;
}

// A colour that no covered neighbour has.
int coverColor(const LevelConfig& level, PVector2 cell, platform::Rng& rng) {
    std::vector<int> colors = level.paletteConfig.getArrayColors();
    std::erase(colors, colorMossbeards);
    if (colors.empty()) throw platform::DataError("a covered jewel needs a colour");
    for (const ElementConfig& design : level.levelDesign) {
        PVector2 way = *design.position - cell;
        if (std::abs(way.i) < 2 && std::abs(way.j) < 2 && colors.size() > 1) std::erase(colors, design.color);
    }
    return colors[std::size_t(rng.below(int(colors.size())))];
}

void addElement(LevelConfig& level, const DrawnCell& drawn, PVector2 cell, platform::Rng& rng) {
    if (drawn.kind == TypeElement::NO_TYPE && !drawn.covers) return;
    if (drawn.color && !level.paletteConfig.isActiveColor(drawn.color))
        throw platform::DataError(std::string(colorNames[drawn.color - 1]) +
                                  " is drawn, but is none of the level's colours");

    ElementConfig design{.color = drawn.color, .power = drawn.power, .position = cell};
    design.properties.push_back(
        layerOf(drawn.kind == TypeElement::NO_TYPE ? TypeElement::JEWEL : drawn.kind, drawn.hits));
    if (const Target& target = level.levelTarget;
        isCollectable(drawn.kind) && target.type == TypeTarget::RECIPE_SPECIAL)
        design.properties[0].typeElement = target.configuration.back().component->typeElement;
    if (drawn.covers) {
        design.properties.push_back(layerOf(drawn.cover, drawn.covers));
        // Only bare jewels get a colour when the level starts.
        if (drawn.kind == TypeElement::NO_TYPE) design.color = coverColor(level, cell, rng);
    }
    // What stays in its place stands there before anything falls; the rest takes the place of what fell there.
    design.preset = !design.properties.back().falling;
    design.afterRead();
    level.levelDesign.push_back(std::move(design));
}

void addBoard(LevelConfig& level, const DrawnBoard& board) {
    level.sizeField = {board.rows(), board.cols()};
    bool collects = level.levelTarget.type == TypeTarget::RECIPE_SPECIAL;
    platform::Rng rng(1);  // the same level whenever it is built
    for (PVector2 cell : board.cells()) {
        level.maskMoveField.push_back(tileOf(board, cell, collects));
        addElement(level, board.at(cell), cell, rng);
        if (int floors = board.at(cell).floors) level.substrateDesign.push_back({floors, cell});
    }
    // Gravity takes up its chains from the bottom left.
    for (int i = board.rows() - 1; i >= 0; --i)
        for (int j = 0; j < board.cols(); ++j)
            if (!board.isHole({i, j}) && board.isHole({i + 1, j}) && !board.at({i, j}).portalIn)
                level.pointSoughing.push_back({i, j});

    for (TrSetting& goal : level.levelTarget.configuration)
        if (!goal.optional && !goal.needToCollected)
            goal.needToCollected = board.count(goal.component ? goal.component->typeElement : TypeElement::SUBSTRATE);
}

// Below stones, ice and holes nothing falls in from above, and what slides in from the side may leave gaps. There
// jewels stand from the start, and so does whatever is drawn: nothing would fall there to become it.
void fillUnreached(LevelConfig& level) {
    BoardLayout layout = level.createLayout();
    Board board(layout.rows(), layout.cols());
    std::int32_t nextId = 0;
    level.applyPresetElemenets(board, nextId);
    ServiceSloughingField gravity(layout, level.pointSoughing);
    for (int index = 0; index < layout.size(); ++index) {
        if (layout[index].isHidden() || board[index].hasElement() || !gravity.isFreeMainLineToUp(board, index))
            continue;
        const std::optional<PVector2> cell = layout.cellOf(index);
        if (auto drawn = std::ranges::find(level.levelDesign, cell, &ElementConfig::position);
            drawn != level.levelDesign.end()) {
            drawn->preset = true;
            drawn->afterRead();
            continue;
        }
        ElementConfig jewel{.preset = true, .position = cell, .properties = {layerOf(TypeElement::JEWEL)}};
        jewel.afterRead();
        level.levelDesign.push_back(std::move(jewel));
    }
}

// Whether nothing but the goals, the moves and the stars has changed since a document was written.
bool hasSameBoard(const LevelConfig& level, const std::filesystem::path& document) {
    try {
        auto before = LevelConfig::deserializeLevelConfig(platform::readFile(document).value_or(""), document);
        before.levelTarget = level.levelTarget;
        before.updateLevelDescription();
        return before.serializeLevelConfig() == level.serializeLevelConfig();
    } catch (const platform::DataError&) {
        return false;
    }
}

LevelConfig readDocument(std::string_view text, int numberLevel, const std::string& source) {
    auto level = platform::fromJson<LevelConfig>(text, {.source = source});
    level.numberLevel = numberLevel;
    level.seedConfig.id = 0;
    level.emptyStartField();
    refuseFaults(checkLevel(level), source);
    level.updateLevelDescription();
    return level;
}

}  // namespace

TileConfig createTileConfigTemplate(PVector2 cell) {
    using enum Direction;
    TileConfig tile{.typeTile = TypeTile::NORMAL, .position = cell};
    for (Direction direction : {DIR_0, DIR_1, DIR_2, DIR_3, DIR_4, DIR_5, DIR_6, DIR_7}) {
        bool isStraight = direction <= DIR_3;
        TypeLink type = direction == DIR_3 ? TypeLink::MAIN : direction > DIR_5 ? TypeLink::SIDE : TypeLink::DISABLE;
        tile.linksConfig.push_back({.type = type,
                                    .move = isStraight,
                                    .affect = isStraight,
                                    .enable = type != TypeLink::DISABLE,
                                    .direction = direction});
    }
    return tile;
}

LevelConfig readLevelText(std::string_view text, int numberLevel, const std::string& source) {
    if (text.starts_with('{')) return readDocument(text, numberLevel, source);

    LevelConfig level{.colorChange = true, .numberLevel = numberLevel};
    level.paletteConfig.activeColors[colorMossbeards - 1] = false;
    level.levelTarget.defaultConfiguration();
    level.levelTarget.limitation.extraValue = 5;

    DrawnBoard board;
    bool isBoard = false;
    std::string place = source;
    try {
        for (int number = 1; !text.empty(); ++number) {
            place = source + ':' + std::to_string(number);
            Line line(text.substr(0, text.find('\n')));
            text.remove_prefix(std::min(text.find('\n'), text.size() - 1) + 1);
            if (line.size() == 0) continue;
            if (isBoard) {
                board.addRow(line.words());
                continue;
            }
            if (line.word(0) == "board")
                isBoard = true;
            else
                readSetting(line, level);
            line.end();
        }
        place = source;
        if (!board.rows()) throw platform::DataError("the board is missing");
        addBoard(level, board);
    } catch (const platform::DataError& error) {
        throw platform::DataError(place + ": " + error.what());
    }
    refuseFaults(checkLevel(level), source);
    fillUnreached(level);
    level.updateLevelDescription();
    return level;
}

bool writeLevel(const LevelConfig& level, const std::filesystem::path& folder) {
    const std::filesystem::path document = folder / "config.txt";
    const bool isStale = !hasSameBoard(level, document) && std::filesystem::remove_all(folder / "seeds") > 0;
    auto write = [](const std::filesystem::path& file, const std::string& text) {
        if (!platform::writeFile(file, text + '\n')) throw platform::DataError(file.string() + ": it can't be written");
    };
    write(document, level.serializeLevelConfig());
    write(folder / "target.txt", platform::toJson(level.levelTarget));
    return !isStale;
}

}  // namespace tools
