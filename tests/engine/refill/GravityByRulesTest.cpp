/*
 * Checks the gravity service against a slow second implementation on thousands of random boards.
 * Each round draws a board, makes two equal plays from it and lets the service move one and
 * `GravityByRules` the other. The ways of all moved elements, with their waiting times and order,
 * must agree, and so must the final boards. In the slow version a step lets elements enter, fall
 * and slide, and each element moves at most once in a step.
 */
#include <gtest/gtest.h>
#include <map>

#include "Field.h"
#include "engine/refill/ServiceSloughingField.h"

namespace engine {
namespace {

// The rules of gravity word by word, without a thought for speed: what an element has done is kept by its id, and every
// question is asked of the tiles themselves.
class GravityByRules {
public:
    // The play is kept by reference and changed by `run`, so each run needs a play of its own.
    GravityByRules(Play& play) : _play(play), _board(play.state.board), _layout(*play.layout) {}

    std::vector<std::string> run() {
        // Ends at the first step in which nothing moves; 100 is only an upper bound.
        for (_step = 0; _step < 100; ++_step) {
            _acted = false;
            const bool entered = enter();
            for (PVector2 start : _play.level->pointSoughing) fall(_layout.indexOf(start));
            slide();
            // New elements enter once in a step: here only if no input could be filled before the
            // falls, which may have emptied one since.
            if (!entered) enter();
            for (int tile = 0; tile < _board.size(); ++tile)
                if (_board[tile].hasElement() && !hasMoved(tile)) {
                    // This also enters a resting element in `_order`, which fixes its place among
                    // the lines even if it moves much later.
                    Way& way = wayOf(tile);
                    way.step = _step;
                    ++way.waited;
                }
            if (!_acted) break;
        }
        std::vector<std::string> lines;
        for (std::int32_t id : _order)
            if (!_ways[id].text.empty()) lines.push_back(std::to_string(id) + ":" + _ways[id].text);
        return lines;
    }

private:
    struct Way {
        // The last step in which the element moved or was seen resting; -1 leaves it free to move
        // in step 0.
        int step = -1;
        int waited = 0;
        std::string text;
    };

    // -1 is neither empty nor falling, so the results of `up` and `down` can be passed in
    // unchecked.
    bool isEmpty(int tile) const { return tile >= 0 && !_layout[tile].isHidden() && !_board[tile].hasElement(); }
    bool falls(int tile) const { return tile >= 0 && _board[tile].hasElement() && _board[tile].element.has(canFall); }
    bool isInput(int tile) const {
        return _layout[tile].typeTile == TypeTile::INPUT || _layout[tile].typeTile == TypeTile::INPUT_SPECIAL;
    }
    const TileLink* mainLink(int tile) const { return _layout[tile].link(_layout[tile].findMainLink()); }
    const TileLink* portalLink(int tile) const { return _layout[tile].link(_layout[tile].findPortalLink()); }

    bool hasMoved(int tile) const {
        // Looks the id up without adding it, since `wayOf` would change the order of the lines.
        auto way = _ways.find(_board[tile].element.id);
        return way != _ways.end() && way->second.step >= _step;
    }
    Way& wayOf(int tile) {
        const std::int32_t id = _board[tile].element.id;
        if (!_ways.contains(id)) _order.push_back(id);
        return _ways[id];
    }
    // Called when the element is already on its new tile. One that rested two steps and then came
    // to row 3, column 4 adds ` 3,4+2`.
    void note(int tile) {
        Way& way = wayOf(tile);
        const PVector2 cell = _board.cellOf(tile);
        way.text += " " + std::to_string(cell.i) + "," + std::to_string(cell.j) + "+" + std::to_string(way.waited);
        way.waited = 0;
        way.step = _step;
        _acted = true;
    }

    // The reverse of `down`: a visible neighbour whose main link leads here comes first, then a
    // portal that ends here. -1 means that the line has no tile further up.
    int up(int tile) const {
        for (const TileLink& link : _layout[tile].links)
            if (link.present && !_layout[link.tile].isHidden())
                if (const TileLink* main = mainLink(link.tile); main && main->tile == tile) return link.tile;
        for (int from = 0; from < _layout.size(); ++from)
            if (const TileLink* portal = portalLink(from); portal && portal->linkPortal == tile) return from;
        return -1;
    }
    int down(int tile) const {
        if (const TileLink* main = mainLink(tile)) return main->tile;
        const TileLink* portal = portalLink(tile);
        return portal ? portal->linkPortal : -1;
    }

    bool enter() {
        bool entered = false;
        for (int tile : _layout.getInputTiles()) {
            if (!isEmpty(tile) || (!mainLink(tile) && !portalLink(tile))) continue;
            _board[tile].element = *createElement(*_play.rules, TypeElement::JEWEL, _play.state.nextId);
            // Time runs from the start of the run, so a jewel that enters in step 3 is noted with
            // +3.
            wayOf(tile).waited = _step;
            note(tile);
            entered = true;
        }
        return entered;
    }
    void move(int from, int to) {
        wayOf(from);
        // The target is empty, so the swap frees the old tile at once and the element above can
        // follow in the same step.
        std::swap(_board[from].element, _board[to].element);
        note(to);
    }
    // Climbs from the lowest tile, so a whole column moves together: with two jewels over a gap,
    // the lower one drops and the upper one takes its place.
    void fall(int tile) {
        for (; tile >= 0; tile = up(tile))
            if (falls(tile) && !hasMoved(tile) && isEmpty(down(tile))) move(tile, down(tile));
    }

    // Each cursor climbs its own line, one tile per pass. If a slide has opened a straight fall,
    // that fall goes first, and all other cursors return to their starts, as tiles they have
    // passed may now be able to move. This ends because each restart uses up at least one
    // element's move for the step.
    void slide() {
        std::vector<int> starts;
        for (PVector2 start : _play.level->pointSoughing) starts.push_back(_layout.indexOf(start));
        std::vector<int> cursors = starts;
        while (std::any_of(cursors.begin(), cursors.end(), [](int tile) { return tile >= 0; })) {
            std::size_t final = 0;
            while (final < cursors.size() && !slideFrom(cursors[final])) ++final;
            for (std::size_t k = 0; k < cursors.size(); ++k) {
                if (final == cursors.size())
                    cursors[k] = cursors[k] < 0 ? -1 : up(cursors[k]);
                else if (k != final)
                    cursors[k] = starts[k];
            }
        }
    }
    // True only for a straight fall, which makes the other cursors restart; after a slide to the
    // side the climb simply goes on.
    bool slideFrom(int tile) {
        if (!falls(tile) || hasMoved(tile)) return false;
        if (isEmpty(down(tile))) {
            fall(tile);
            return true;
        }
        for (Direction direction : _layout[tile].enabledLinks) {
            const TileLink* link = _layout[tile].link(direction);
            // A tile that an input can still fill from above is left to that input.
            if (link->type != TypeLink::SIDE || isMainLine(link->tile)) continue;
            const int above = up(link->tile);
            // The slide also gives way to an element that could fall into the tile from above. A
            // stone, a hole, an empty tile or the end of the line does not hold it back.
            if (!isEmpty(link->tile) || !(isEmpty(above) || !falls(above))) continue;
            move(tile, link->tile);
            break;
        }
        return false;
    }
    // Climbs through empty tiles and falling elements until it meets an input. A stone or a hole
    // on the way cuts the line off, and the tiles below it may be filled from the side.
    bool isMainLine(int tile) const {
        for (; tile >= 0 && !_layout[tile].isHidden() && (isEmpty(tile) || falls(tile)); tile = up(tile))
            if (isInput(tile)) return true;
        return false;
    }

    Play& _play;
    Board& _board;
    const BoardLayout& _layout;
    std::map<std::int32_t, Way> _ways;
    // Ids in the order they were first noted, which is the order of the lines from `run`.
    std::vector<std::int32_t> _order;
    int _step = 0;
    bool _acted = false;
};

TEST(Gravity, KeepsToItsRulesOnAnyBoard) {
    // The fixed seed gives the same boards in every run, so the round number in a failure is
    // enough to find its board again.
    platform::Rng rng(11);
    for (int round = 0; round < 3000; ++round) {
        const int rows = 1 + rng.below(9), cols = 1 + rng.below(9);
        const int holes = rng.below(8), stones = rng.below(20), empties = 5 + rng.below(90);
        std::vector<std::string> drawn(std::size_t(rows), std::string(std::size_t(cols), '1'));
        std::vector<PVector2> inputs;
        for (int i = 0; i < rows; ++i)
            for (int j = 0; j < cols; ++j) {
                const int draw = rng.below(100);
                char& cell = drawn[std::size_t(i)][std::size_t(j)];
                // With 5 for holes and 10 for stones, draws 0 to 4 give a hole and 5 to 14 a
                // stone; the rest are empty or a jewel by a second draw.
                cell = draw < holes ? '#' : draw < holes + stones ? 'S' : rng.below(100) < empties ? '*' : '1';
                // Only the top row gets inputs, as the bound is 0 elsewhere.
                if (cell != '#' && rng.below(10) < (i == 0 ? 8 : 0)) inputs.push_back({i, j});
            }
        const std::vector<std::string_view> views(drawn.begin(), drawn.end());
        LevelConfig level = levelOf(views, inputs);
        // Portals only lead upwards and to the right, so that nothing falls in a circle.
        for (int k = rng.below(4); k > 0 && rows > 2 && cols > 1; --k) {
            // With 5 rows the entrance lies in row 3 or 4 and the exit in rows 0 to 2. The loop's
            // condition keeps every range above zero.
            const PVector2 from{rows - 1 - rng.below(2), rng.below(cols - 1)};
            const PVector2 to{rng.below(rows - 2), from.j + 1 + rng.below(cols - 1 - from.j)};
            if (drawn[std::size_t(from.i)][std::size_t(from.j)] == '#' ||
                drawn[std::size_t(to.i)][std::size_t(to.j)] == '#')
                continue;
            auto& links = level.maskMoveField[std::size_t(from.i * cols + from.j)].linksConfig;
            // The portal replaces all links of the tile, so nothing falls straight down or slides
            // from it.
            links = {{.type = TypeLink::PORTAL_IN, .enable = true, .posPortalOut = to, .direction = Direction::DIR_3}};
        }

        Play play = playOf(level, views), byRules = playOf(level, views);
        std::vector<std::string> ways;
        for (const TrafficInstruction& instruction :
             ServiceSloughingField(*play.layout, level.pointSoughing).sloughingField(play)) {
            // Written just as `note` writes it, so that the lines can be compared as text.
            ways.push_back(std::to_string(instruction.element.id) + ":");
            for (const Traffic& step : instruction.instruction)
                ways.back() += " " + std::to_string(step.position.i) + "," + std::to_string(step.position.j) + "+" +
                               std::to_string(step.offset);
        }
        std::string board = "round " + std::to_string(round);
        for (const std::string& row : drawn) board += "\n" + row;
        ASSERT_EQ(ways, GravityByRules(byRules).run()) << board;
        for (int cell = 0; cell < play.state.board.size(); ++cell)
            ASSERT_EQ(play.state.board[cell].element.id, byRules.state.board[cell].element.id) << board;
    }
}

}  // namespace
}  // namespace engine
