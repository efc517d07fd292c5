/*
 * Lets elements enter, fall and slide into empty cells until no hole is left, nothing moves or the
 * limit of sub-steps is reached, and gives the steps of each element that moved. The constructor
 * reduces the layout to one Way for each tile, with its links down, sideways and up, and to the
 * chains that climb from the given points. Each call of sloughingField runs a Pass over these
 * tables; it changes the play's board at once and notes the steps in _moves. That buffer belongs
 * to the service, so two passes of one service must not overlap. Instructions are built last,
 * because they need each element's final cell.
 */
#include "engine/refill/ServiceSloughingField.h"

#include <algorithm>
#include <array>
#include <optional>

namespace engine {

// One pass. Elements move on the board at once; what they did is noted briefly and written out at the end, when it
// is known how many steps each of them made.
class ServiceSloughingField::Pass {
public:
    Pass(ServiceSloughingField& service, Play& play)
        : _service(service), _moves(service._moves), _play(play), _board(play.state.board) {
        // The notes of the pass before are still in the service's buffer.
        _moves.clear();
        for (int tile = 0; tile < _board.size(); ++tile) {
            const Box& box = _board[tile];
            // Hidden is tested first, so a hidden cell never counts as a hole, nor as a target for
            // a fall or slide.
            const Stand stand = way(tile).isHidden         ? HIDDEN
                                : !box.hasElement()        ? EMPTY
                                : box.element.has(canFall) ? FALLING
                                                           : FIXED;
            _cells[std::size_t(tile)] = {stand, -1, -1};
            _holes += stand == EMPTY;
        }
    }

    void run() {
        // Only fillInput lowers _holes, since a fall or slide just shifts a hole to another cell.
        for (_numberStep = 0; _numberStep < maxSteps && _holes > 0; ++_numberStep) {
            std::size_t before = _moves.size();
            // The second chance to enter is for inputs that the falls of this sub-step have freed.
            bool entered = fillInput();
            fallByMainLinks();
            slideBySideLinks();
            if (!entered) fillInput();
            if (_numberStep == 0) meetOthers();
            // Holes can remain that nothing reaches, such as those below a fixed element; a
            // sub-step without a note then ends the pass.
            if (_moves.size() == before) break;
        }
    }

    std::vector<TrafficInstruction> instructions() const {
        std::vector<TrafficInstruction> result;
        result.reserve(std::size_t(std::count_if(_movers.begin(), _movers.begin() + _moverCount,
                                                 [](const Mover& mover) { return mover.steps > 0; })));
        // Filled only for movers with steps; no note refers to the others.
        std::array<std::int16_t, maxCells> places;
        for (int k = 0; k < _moverCount; ++k) {
            const Mover& mover = _movers[std::size_t(k)];
            if (mover.steps == 0) continue;
            places[std::size_t(k)] = std::int16_t(result.size());
            TrafficInstruction& instruction = result.emplace_back();
            PVector2 start = _board.cellOf(mover.start);
            // An entered element starts one cell outside its input, against the direction in which
            // it goes on: if that is down, it starts in the cell above.
            if (mover.entered) start = start + offset(reverse(way(mover.start).down.direction));
            // The element is read from the cell where it ended but gets the position where it
            // began, so run has to be over by now.
            instruction.element = GElement::of(_board[mover.finish].element, start, _play.rotation);
            instruction.instruction.reserve(std::size_t(mover.steps));
        }
        // The notes lie in order of time, so each element gets its steps in the order in which it
        // made them.
        for (const Move& move : _moves)
            result[std::size_t(places[std::size_t(move.mover)])].instruction.push_back(traffic(move));
        return result;
    }

private:
    // The number of the last sub-step, 99, has to fit into the 8 bits of Cell::lastStep.
    static constexpr int maxSteps = 100;

    // The order counts: meetOthers takes each stand from FALLING on as a cell with an element.
    enum Stand : std::uint8_t { HIDDEN, EMPTY, FALLING, FIXED };
    struct Cell {
        Stand stand;
        std::int8_t lastStep;  // the sub-step in which the element moved last; -1 before
        std::int16_t mover;    // -1 as long as it hasn't been met
    };
    struct Mover {
        std::int16_t start;  // for an element that entered its input
        std::int16_t finish;
        std::int16_t steps;
        bool entered;
    };

    const Way& way(int tile) const { return _service._ways[std::size_t(tile)]; }
    const Cell& cell(int tile) const { return _cells[std::size_t(tile)]; }
    bool isEmpty(int tile) const { return tile >= 0 && cell(tile).stand == EMPTY; }
    // Holds an element to one step in each sub-step; one that has just entered also waits for the
    // next.
    bool isMovable(int tile) const { return cell(tile).stand == FALLING && cell(tile).lastStep != _numberStep; }

    bool fillInput() {
        bool entered = false;
        for (std::int16_t tile : _service._inputs) {
            if (!isEmpty(tile)) continue;
            std::optional<Element> element = createElement(*_play.rules, TypeElement::JEWEL, _play.state.nextId);
            // The input stays empty and its hole stays counted, so it is tried again later if the
            // pass goes on.
            if (!element) continue;
            element->mark(markCreate);
            _board[tile].element = *element;
            // The mover is registered before note is called, because note finds it through the
            // cell.
            _cells[std::size_t(tile)] = {element->has(canFall) ? FALLING : FIXED, -1, meet(tile, true)};
            --_holes;
            // A source of -1 stands for entering; the target is the input itself.
            note(tile, -1, {way(tile).down.direction, tile});
            entered = true;
        }
        return entered;
    }

    // Because the chains climb, a whole column drops by one cell.
    void fallByMainLinks() {
        for (std::int16_t tile : _service._climb) fall(tile);
    }

    void fall(int tile) {
        // A tile without a way down has a negative target, which isEmpty refuses.
        if (isMovable(tile) && isEmpty(way(tile).down.tile)) move(tile, way(tile).down);
    }

    // All chains climb side by side. A straight fall that turns up on the way sends the others back to their starts.
    void slideBySideLinks() {
        if (!mayAnySlide()) return;
        const std::vector<std::int16_t>& starts = _service._starts;
        std::array<std::int16_t, maxCells> cursors;
        // The constructor keeps _starts to maxCells entries, so they fit.
        std::copy(starts.begin(), starts.end(), cursors.begin());
        for (bool climbing = !starts.empty(); climbing;) {
            std::size_t fallen = 0;
            while (fallen < starts.size() && slideFrom(cursors[fallen]) != CommandRearrange::FINAL) ++fallen;
            if (fallen < starts.size()) {
                // The chain that fell keeps its cursor. Each restart has used up the step of at
                // least one element in this sub-step, so the restarts come to an end.
                for (std::size_t chain = 0; chain < starts.size(); ++chain)
                    if (chain != fallen) cursors[chain] = starts[chain];
                continue;
            }
            climbing = false;
            for (std::size_t chain = 0; chain < starts.size(); ++chain) {
                // Chains differ in length: a finished one stays at -1, which slideFrom passes
                // over, until the longest is done.
                if (cursors[chain] >= 0) cursors[chain] = way(cursors[chain]).up;
                climbing |= cursors[chain] >= 0;
            }
        }
    }

    // On most boards every hole is fed from above, and there is no need to climb.
    bool mayAnySlide() const {
        // Two things call for a climb: a hole that neither a fall nor an input will fill, and a
        // straight fall that is still open after fallByMainLinks.
        for (int tile = 0; tile < _board.size(); ++tile)
            if (cell(tile).stand == EMPTY ? isFreeLineLink(tile) && !isMainLine(tile)
                                          : isMovable(tile) && isEmpty(way(tile).down.tile))
                return true;
        return false;
    }

    CommandRearrange slideFrom(int tile) {
        if (tile < 0 || !isMovable(tile)) return CommandRearrange::CHANGE_TILE;
        if (isEmpty(way(tile).down.tile)) {
            // The column follows from below upwards, so each fall frees the cell for the next
            // element above it.
            for (int above = tile; above >= 0; above = way(above).up) fall(above);
            return CommandRearrange::FINAL;
        }
        // The first side link that qualifies wins, in the order in which the constructor stored
        // them.
        for (const Link& link : way(tile).side) {
            if (!isFreeLineLink(link.tile) || isMainLine(link.tile)) continue;
            move(tile, link);
            break;
        }
        return CommandRearrange::CHANGE_TILE;
    }

    // An empty cell onto which nothing can fall right now.
    bool isFreeLineLink(int tile) const {
        return isEmpty(tile) && (way(tile).up < 0 || cell(way(tile).up).stand != FALLING);
    }

    // A cell that will be filled from an input never receives a slide.
    bool isMainLine(int tile) const {
        // A fixed element or a hidden cell breaks the line. A hole right below a fixed element
        // therefore counts as not fed, even with an input further up, and may receive a slide. The
        // climb ends because the constructor has cut all circles.
        for (; tile >= 0 && (cell(tile).stand == EMPTY || cell(tile).stand == FALLING); tile = way(tile).up)
            if (way(tile).isInput) return true;
        return false;
    }

    void move(int tile, Link link) {
        _board[link.tile].element = _board[tile].element;
        _board[tile].clearElement();
        Cell& from = _cells[std::size_t(tile)];
        // On an element's first step the cell it leaves is its start.
        if (from.mover < 0) from.mover = meet(tile, false);
        // The record travels with the element and keeps the old lastStep, from which note works
        // out the pause. The source may be emptied only after this copy.
        _cells[std::size_t(link.tile)] = from;
        from = {EMPTY, -1, -1};
        note(link.tile, tile, link);
    }

    void note(int tile, int from, Link link) {
        Cell& cell = _cells[std::size_t(tile)];
        Mover& mover = _movers[std::size_t(cell.mover)];
        mover.finish = std::int16_t(tile);
        ++mover.steps;
        // The third value is the number of sub-steps spent waiting: after a step in 2 and the next
        // in 5 it is 5 - 2 - 1 = 2. For an element that enters in sub-step 4 lastStep is -1, which
        // gives 4.
        _moves.push_back({cell.mover, std::int16_t(from), std::int16_t(_numberStep - cell.lastStep - 1), link});
        cell.lastStep = std::int8_t(_numberStep);
    }

    std::int16_t meet(int tile, bool entered) {
        // An element is met once, and each one that enters uses up a hole, so there are never more
        // movers than cells on the board.
        _movers[std::size_t(_moverCount)] = {std::int16_t(tile), std::int16_t(tile), 0, entered};
        return std::int16_t(_moverCount++);
    }

    // The order of the result: who moves in the first sub-step, then the others row by row, then who enters later.
    void meetOthers() {
        for (int tile = 0; tile < _board.size(); ++tile)
            if (cell(tile).stand >= FALLING && cell(tile).mover < 0)
                _cells[std::size_t(tile)].mover = meet(tile, false);
    }

    Traffic traffic(const Move& move) const {
        Traffic traffic{
            .isInputTraffic = move.from < 0,
            .offset = move.offset,
            .position = _board.cellOf(move.link.tile),
            .direction = move.link.direction,
            .invertDirection = reverse(move.link.direction),
            .fromTile = move.from,
            .toTile = move.link.tile,
        };
        // A tile with a portal can also be left sideways; only a step in the direction of its way
        // down goes through the portal.
        if (move.from >= 0 && way(move.from).isPortal && move.link.direction == way(move.from).down.direction) {
            traffic.isPortalTraffic = true;
            const TileLink* entrance = (*_play.layout)[move.from].link(traffic.direction);
            const TileLink* exit = (*_play.layout)[move.link.tile].link(traffic.invertDirection);
            traffic.portalInputLink = GTileLink::of(*entrance, traffic.direction);
            // The tile at the exit may have no link on the opposite side, and then the output link
            // keeps its default.
            if (exit) traffic.portalOutputLink = GTileLink::of(*exit, traffic.invertDirection);
        }
        return traffic;
    }

    const ServiceSloughingField& _service;
    std::vector<Move>& _moves;
    Play& _play;
    Board& _board;
    std::array<Cell, maxCells> _cells;
    std::array<Mover, maxCells> _movers;
    int _moverCount = 0;
    int _holes = 0;
    int _numberStep = 0;
};

ServiceSloughingField::ServiceSloughingField(const BoardLayout& layout, const std::vector<PVector2>& pointSoughing)
    : _ways(std::size_t(layout.size())) {
    std::vector<std::int16_t> entranceOf(_ways.size(), -1);  // by the tile where a portal ends
    for (int index = 0; index < layout.size(); ++index) {
        const Tile& tile = layout[index];
        Way& way = _ways[std::size_t(index)];
        way.isHidden = tile.isHidden();
        way.isInput = tile.isInput();
        Direction main = tile.findMainLink(), portal = tile.findPortalLink();
        way.isHavePortal = portal != Direction::DIR_NON;
        // A main link hides the portal of its tile, even while it is blocked.
        way.isPortal = way.isHavePortal && main == Direction::DIR_NON;
        if (const TileLink* link = tile.link(main)) way.down = {main, link->tile};
        if (way.isHavePortal) {
            std::int16_t exit = tile.link(portal)->linkPortal;
            if (way.isPortal) way.down = {portal, exit};
            // If several portals end in one tile, the one with the lowest index becomes its way
            // up.
            if (exit >= 0 && entranceOf[std::size_t(exit)] < 0) entranceOf[std::size_t(exit)] = std::int16_t(index);
        }
        // Links that lead to no tile are left out, so the target of a side link can be used as an
        // index unchecked.
        for (Direction direction : tile.enabledLinks)
            if (const TileLink* link = tile.link(direction); link && link->type == TypeLink::SIDE && link->tile >= 0)
                way.side.push_back({direction, link->tile});
        // Through an input that leads nowhere nothing enters.
        if (way.isInput && way.down.direction != Direction::DIR_NON) _inputs.push_back(std::int16_t(index));
    }

    // Runs only after the loop above, since it needs isHidden and entranceOf for all tiles. A
    // neighbour whose main link ends here goes before a portal; without either the result is -1.
    auto findUp = [&](int index) -> std::int16_t {
        for (const TileLink& link : layout[index].links) {
            if (!link.present || link.tile < 0 || _ways[std::size_t(link.tile)].isHidden) continue;
            const TileLink* main = layout[link.tile].link(layout[link.tile].findMainLink());
            if (main && main->tile == index) return link.tile;
        }
        return entranceOf[std::size_t(index)];
    };
    for (int index = 0; index < layout.size(); ++index) _ways[std::size_t(index)].up = findUp(index);

    // Links that run in a circle would make a climb endless: it ends where it would come back.
    std::vector<int> climbs(_ways.size(), -1);
    for (int start = 0; start < layout.size(); ++start)
        for (int tile = start; tile >= 0 && climbs[std::size_t(tile)] < 0; tile = _ways[std::size_t(tile)].up) {
            climbs[std::size_t(tile)] = start;
            // In a circle 0, 1, 2 the walk from 0 reaches 2, finds that its way up was visited in
            // the same walk, and cuts it there. Tiles of earlier walks end the loop, as their
            // circles are already cut.
            std::int16_t& up = _ways[std::size_t(tile)].up;
            if (up >= 0 && climbs[std::size_t(up)] == start) up = -1;
        }

    // Points outside the layout are dropped, and the limit keeps the cursors of slideBySideLinks
    // within their array.
    for (PVector2 cell : pointSoughing)
        if (layout.isInside(cell) && _starts.size() < maxCells) _starts.push_back(std::int16_t(layout.indexOf(cell)));
    // Needs the circles cut, or this climb would not end. Each chain is stored from its start
    // upwards, the order on which fallByMainLinks relies.
    for (std::int16_t start : _starts)
        for (std::int16_t tile = start; tile >= 0; tile = _ways[std::size_t(tile)].up) _climb.push_back(tile);
}

std::vector<TrafficInstruction> ServiceSloughingField::sloughingField(Play& play) {
    Pass pass(*this, play);
    pass.run();
    return pass.instructions();
}

bool ServiceSloughingField::isHaveEmptySideLink(const Board& board, int tile) const {
    const auto& side = _ways[std::size_t(tile)].side;
    return std::any_of(side.begin(), side.end(), [&](const Link& link) {
        return !_ways[std::size_t(link.tile)].isHidden && !board[link.tile].hasElement();
    });
}

bool ServiceSloughingField::isFreeMainLineToUp(const Board& board, int tile) const {
    // The first element on the way up decides: true if it is fixed, false if it can fall. It is
    // tested before the input, so an input that holds a fixed element gives true, while an empty
    // one gives false.
    for (; tile >= 0 && !_ways[std::size_t(tile)].isHidden; tile = _ways[std::size_t(tile)].up) {
        if (board[tile].hasElement()) return !board[tile].element.has(canFall);
        if (_ways[std::size_t(tile)].isInput) return false;
    }
    return true;
}

// Writes one line for each row, with the element's id or n where findElement gives none.
std::string debugField(const Board& board) {
    std::string text = "Debug Field (" + std::to_string(board.rows()) + ", " + std::to_string(board.cols()) + ") \n";
    for (int i = 0; i < board.rows(); ++i, text += "\n")
        for (int j = 0; j < board.cols(); ++j) {
            const Element* element = board.findElement({i, j});
            text += element ? "[ " + std::to_string(element->id) + " ] " : "[ n ] ";
        }
    return text;
}

}  // namespace engine
