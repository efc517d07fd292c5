/*
 * Turns drawn rows into a playable state for tests and back into text. `levelOf` makes the tiles,
 * links and starting points of falls, and `playOf` builds the layout from them and sets the
 * elements on the board. Both read the same rows, because the level holds the holes but not the
 * elements. A test may change the level between the two calls, but not after, since the layout is
 * made in `playOf`.
 */
#pragma once

#include <string_view>

#include "engine/config/Play.h"
#include "platform/data/Resources.h"

// Small boards as they are drawn. `1` to `7`: a jewel of that colour; `0`: a blank one; `S`: a stone; `*`: an empty
// cell; `#`: a hole. Elements fall down, and slide down-right and down-left; ids count from 1, row by row.
namespace engine {

// Loaded from the assets at the first call and then shared by every board.
inline std::shared_ptr<const RuleSet> defaultRules() {
    static const std::shared_ptr<const RuleSet> rules = RuleSet::load(platform::Resources(platform::assetsFolder()));
    return rules;
}

// There must be at least one row, and all must be as long as the first, which sets the width.
inline LevelConfig levelOf(const std::vector<std::string_view>& rows, const std::vector<PVector2>& inputs = {}) {
    auto level = LevelConfig::create(1, {int(rows.size()), int(rows[0].size())});
    for (TileConfig& tile : level.maskMoveField) {
        tile.typeTile = rows[std::size_t(tile.position->i)][std::size_t(tile.position->j)] == '#' ? TypeTile::HIDE
                                                                                                  : TypeTile::NORMAL;
        tile.linksConfig = {{.type = TypeLink::MAIN, .enable = true, .direction = Direction::DIR_3},
                            {.type = TypeLink::SIDE, .enable = true, .direction = Direction::DIR_6},
                            {.type = TypeLink::SIDE, .enable = true, .direction = Direction::DIR_7}};
    }
    auto tileAt = [&](PVector2 cell) -> TileConfig& {
        return level.maskMoveField[std::size_t(cell.i * level.sizeField.j + cell.j)];
    };
    // Done after the tiles are drawn, as the loop above sets every type anew. An input given on a
    // hole would turn the hole into an open tile.
    for (PVector2 input : inputs) tileAt(input).typeTile = TypeTile::INPUT;
    // A chain of falls starts above the floor and above every hole.
    for (int i = level.sizeField.i - 1; i >= 0; --i)
        for (int j = 0; j < level.sizeField.j; ++j)
            if (i == level.sizeField.i - 1 || tileAt({i + 1, j}).typeTile == TypeTile::HIDE)
                level.pointSoughing.push_back({i, j});
    return level;
}

// The layout, the size and the target are read before the level is moved away.
inline Play playOf(LevelConfig level, const std::vector<std::string_view>& rows) {
    Play play;
    play.rules = defaultRules();
    play.layout = std::make_shared<const BoardLayout>(level.createLayout());
    play.state.board = Board(level.sizeField.i, level.sizeField.j);
    play.state.target = level.levelTarget.clone();
    play.level = std::make_shared<const LevelConfig>(std::move(level));
    Board& board = play.state.board;
    std::int32_t id = 1;
    for (int cell = 0; cell < board.size(); ++cell) {
        char drawn = rows[std::size_t(cell / board.cols())][std::size_t(cell % board.cols())];
        if (drawn == '*' || drawn == '#') continue;
        Element& element = board[cell].element;
        element =
            *createElement(*play.rules, drawn == 'S' ? TypeElement::STONE : TypeElement::JEWEL, play.state.nextId);
        // Ids follow the drawing alone, so a test can name an element by its place: in `1*S` the
        // stone has id 2.
        element.id = id++;
        if (drawn != 'S') element.color = std::int8_t(drawn - '0');
    }
    // Elements that enter later go on from here and share no id with the drawn ones.
    play.state.nextId = id;
    return play;
}

inline Play playOf(const std::vector<std::string_view>& rows, const std::vector<PVector2>& inputs = {}) {
    return playOf(levelOf(rows, inputs), rows);
}

// The board as it would be drawn, but with its colours only.
inline std::vector<std::string> colorsOf(const Board& board) {
    std::vector<std::string> rows(std::size_t(board.rows()));
    for (int i = 0; i < board.rows(); ++i)
        for (int j = 0; j < board.cols(); ++j) {
            const Element* element = board.findElement({i, j});
            // A hole holds no element and so comes out as `*` too. One character per cell is
            // enough for colours up to 9.
            rows[std::size_t(i)] += !element                                ? '*'
                                    : element->type() == TypeElement::STONE ? 'S'
                                                                            : char('0' + element->color);
        }
    return rows;
}

}  // namespace engine
