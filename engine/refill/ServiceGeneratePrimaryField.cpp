#include "engine/refill/ServiceGeneratePrimaryField.h"

#include <algorithm>
#include <optional>

#include "engine/refill/ServiceSloughingField.h"

namespace engine {

namespace {

constexpr int startMoves = 5;    // as many as a refill wants where the level doesn't say
constexpr int maxAttempts = 50;  // a palette of very few colours may have no fair field

// Every preset design of a level, the level's own first.
std::vector<ElementConfig*> presetElements(LevelConfig& levelConfig) {
    std::vector<ElementConfig*> presets;
    for (std::vector<ElementConfig>* designs : {&levelConfig.levelDesign, &levelConfig.seedConfig.primaryField})
        for (ElementConfig& design : *designs)
            if (design.preset && design.position) presets.push_back(&design);
    return presets;
}

bool isWithoutColor(const ElementConfig& design) {
    return design.color == 0 && design.power == TypePower::NO_POWER && !design.properties.empty() &&
           design.properties.front().typeElement == TypeElement::JEWEL;
}

}  // namespace

void ServiceGeneratePrimaryField::generateSIDPrimaryField(LevelConfig& levelConfig) {
    Play play;
    play.rules = _rules;
    play.layout = std::make_shared<const BoardLayout>(levelConfig.createLayout());
    Board& board = play.state.board = Board(levelConfig.sizeField.i, levelConfig.sizeField.j);

    std::vector<std::pair<std::int32_t, ElementConfig*>> presets;  // by the id of their element
    for (ElementConfig* design : presetElements(levelConfig)) {
        Element& element = board[*design->position].element;
        element = design->convertToElement(play.state.nextId);
        presets.emplace_back(element.id, design);
    }
    ServiceSloughingField(*play.layout, levelConfig.pointSoughing).sloughingField(play);
    levelConfig.applyUnPresetElements(board, play.state.nextId);
    generateField(play, levelConfig.paletteConfig);

    std::vector<ElementConfig> primaryField;
    for (int cell = 0; cell < board.size(); ++cell) {
        if (!board[cell].hasElement() || (*play.layout)[cell].isHidden()) continue;
        const Element& element = board[cell].element;
        auto preset =
            std::find_if(presets.begin(), presets.end(), [&](auto& entry) { return entry.first == element.id; });
        if (preset == presets.end()) {
            primaryField.push_back(ElementConfig::convertToConfig(element, board.cellOf(cell)));
            continue;
        }
        if (isWithoutColor(*preset->second)) {
            preset->second->color = element.color;
            preset->second->properties.back().typeElement = element.type();  // the seventh colour is a kind of its own
        }
        primaryField.push_back(*preset->second);
    }
    levelConfig.seedConfig.primaryField = std::move(primaryField);
}

void ServiceGeneratePrimaryField::generateField(Play& play, const PaletteConfig& palette) {
    Board& board = play.state.board;
    const std::vector<int> colors = palette.getArrayColors();
    Cells cells;
    for (int cell = 0; cell < board.size(); ++cell) {
        const Box& box = board[cell];
        if (box.hasElement() && !(*play.layout)[cell].isHidden() && box.element.type() == TypeElement::JEWEL &&
            box.element.color == 0 && box.element.power == TypePower::NO_POWER)
            cells.push_back(std::int16_t(cell));
    }

    // A field that would lose its first match before the player has seen it, or that offers no move, is drawn again.
    for (int attempt = 0; attempt < maxAttempts; ++attempt) {
        for (int cell : cells) board[cell].element.color = 0;
        colour(play, cells, colors);
        const bool isMatch =
            std::any_of(cells.begin(), cells.end(), [&](int cell) { return _searchMatch.isFindShape(board, cell); });
        if (!isMatch && _searchSteps.isHaveOneStepMatch(board)) break;
    }
    for (int cell : cells)
        if (board[cell].element.color == colorMossbeards)
            board[cell].element.property().typeElement = TypeElement::MOSSBEARDS;
}

void ServiceGeneratePrimaryField::colour(Play& play, const Cells& cells, const std::vector<int>& colors) {
    Board& board = play.state.board;
    ServiceIntellij probes(play, _searchMatch, _searchSteps);
    auto isFindMatch = [&](int cell) { return _searchMatch.isFindShape(board, cell); };
    auto color = [&](int cell) -> std::int8_t& { return board[cell].element.color; };
    const int count = int(colors.size());
    // Tries the colours from a place in the list on; the first that pleases stays, or else the last.
    auto tryColors = [&](int cell, int first, auto pleases) {
        for (int k = 0; k < count; ++k) {
            color(cell) = std::int8_t(colors[std::size_t((first + k) % count)]);
            if (pleases(cell)) return true;
        }
        return false;
    };

    // No two equal colours side by side.
    for (int cell : cells)
        if (!tryColors(cell, _rng.below(count), [&](int at) { return probes.isHaveColorAround(at) == 0; }))
            color(cell) = 0;

    // Fewer moves that lie ready.
    for (int cell : cells) {
        const std::int8_t current = color(cell);
        if (current == 0 || !probes.isFindStepMatch(cell)) continue;
        for (int other : colors) {
            if (other == current) continue;
            color(cell) = std::int8_t(other);
            if (!probes.isFindStepMatch(cell) || !isFindMatch(cell)) break;
        }
        if (isFindMatch(cell)) color(cell) = 0;
    }

    // The gaps that the two left.
    const int first = _rng.below(count);
    for (int cell : cells)
        if (color(cell) == 0) tryColors(cell, first, [&](int at) { return !isFindMatch(at); });

    // Matches that stand ready all the same. What the level has designed keeps its colour.
    for (int cell : cells) {
        const std::optional<MShapeContainer> match = _searchMatch.findMatch(board, cell, false);
        if (!match) continue;
        for (std::int16_t other : match->elements) {
            if (std::find(cells.begin(), cells.end(), other) == cells.end()) continue;
            const std::int8_t current = color(other);
            if (!tryColors(other, 0, [&](int at) { return !isFindMatch(at); })) color(other) = current;
        }
    }

    // Where no colour touches its like there is no move yet: some cells, here and there, make one.
    int moves = 0;
    for (std::size_t tries = 4 * cells.size(); tries > 0 && moves < startMoves; --tries) {
        const int cell = cells[std::size_t(_rng.below(int(cells.size())))];
        const std::int8_t current = color(cell);
        if (probes.isFindStepMatch(cell)) continue;
        if (tryColors(cell, _rng.below(count), [&](int at) { return probes.isFindStepMatch(at) && !isFindMatch(at); }))
            ++moves;
        else
            color(cell) = current;
    }
}

ElementConfig* ServiceGeneratePrimaryField::isPressetElement(PVector2 position, LevelConfig& levelConfig) {
    for (ElementConfig* design : presetElements(levelConfig))
        if (design->position == position) return design;
    return nullptr;
}

void ServiceGeneratePrimaryField::setConfigRandomPreset(std::span<const PVector2> cells, const Board& board,
                                                        LevelConfig& levelConfig) {
    std::vector<ElementConfig>& primaryField = levelConfig.seedConfig.primaryField;
    for (PVector2 cell : cells) {
        const ElementConfig* design = isPressetElement(cell, levelConfig);
        const bool isInSeed = !primaryField.empty() && design >= primaryField.data() &&
                              design < primaryField.data() + primaryField.size();
        if (!design || design->color != 0 || isInSeed) continue;
        ElementConfig copy = *design;
        copy.color = board[cell].element.color;
        primaryField.push_back(std::move(copy));
    }
}

bool ServiceGeneratePrimaryField::tryCreateElement(Play& play, int cell) {
    Box& box = play.state.board[cell];
    if ((*play.layout)[cell].isHidden() || box.hasElement()) return false;
    std::optional<Element> element = createElement(*play.rules, TypeElement::JEWEL, play.state.nextId);
    if (element) box.element = *element;
    return element.has_value();
}

}  // namespace engine
