#include "platform/ui/ScrollList.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "platform/scene/Fields.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(ScrollList, (ScrollView),
                      (spacing, marginTop, marginBottom, snaps, snapAt, snapped, dragStarted, dragEnded))
const Type& typeOf(const ScrollList*) { return record<ScrollList>("ScrollList"); }

namespace {
constexpr float nowhere = std::numeric_limits<float>::infinity();
}

void ScrollList::setRows(Rows rows) {
    _rows = std::move(rows);
    reload();
}

void ScrollList::reload() {
    for (const Cell& cell : _cells) free(cell.object);
    _cells.clear();
    _first = 0;
    _last = -1;
    _target = -1;
    int count = hasRows() ? _rows.count() : 0;
    _ends.assign(1, 0);
    for (int row = 0; row < count; ++row) _ends.push_back(_ends.back() + _rows.height(row) + spacing);
    if (Element* content = this->content())
        content->setHeight(_ends.back() - (count > 0 ? spacing : 0) + marginTop + marginBottom);
    _y.jump(0);
    _restedAt = 0;
}

void ScrollList::jumpTo(int row) {
    if (_ends.size() < 2) return;
    measure();  // the content may have another height by now
    _y.jump(_ends[std::size_t(std::clamp(row, 0, int(_ends.size()) - 2))]);
    _target = -1;
}

// The row at a place of the content. What lies before the first or behind the last belongs to that one.
int ScrollList::rowAt(float place) const {
    auto next = std::upper_bound(_ends.begin(), _ends.end(), place - marginTop);
    return std::clamp(int(next - _ends.begin()) - 1, 0, int(_ends.size()) - 2);
}

// Where the list stands when the row is where rows rest.
float ScrollList::restOf(int row) const {
    float height = _ends[std::size_t(row) + 1] - _ends[std::size_t(row)] - spacing;
    return std::clamp(begin(row) + height / 2 - snapAt * _y.window, 0.0f, _y.length);
}

int ScrollList::nearestRow() const {
    int row = rowAt(_y.position() + snapAt * _y.window);
    for (int other : {row - 1, row + 1})
        if (other >= 0 && other < int(_ends.size()) - 1 &&
            std::abs(restOf(other) - _y.position()) < std::abs(restOf(row) - _y.position()))
            row = other;
    return row;
}

void ScrollList::restOn(int row) {
    _target = row;
    _y.settle(restOf(row));
}

void ScrollList::snap() {
    if (_ends.size() > 1) restOn(nearestRow());
}

void ScrollList::update() {
    ScrollView::update();
    if (!snaps || _y.isHeld() || _ends.size() < 2) return;
    // What has become slow is led to its row before it stops, so that the movement is one.
    bool isSlow = std::abs(_y.speed()) < _y.window * 0.6f && _y.position() >= 0 && _y.position() <= _y.length;
    if (_target < 0 && isSlow && _y.position() != _restedAt) snap();
    if (_target < 0 || _y.isMoving()) return;
    _restedAt = _y.position();
    snapped.raise(std::exchange(_target, -1));
}

// What is stopped on its way looks for its row anew.
bool ScrollList::catchFinger() {
    _target = -1;
    return ScrollView::catchFinger();
}

void ScrollList::click(Vec2 point) {
    if (!snaps || _ends.size() < 2) return;
    const int clicked = rowAt(_y.position() + element().rect().top() - point.y);
    if (clicked != nearestRow()) turnBy(clicked < nearestRow() ? -1 : 1);
}

void ScrollList::beginDrag(Vec2) {
    _restedAt = nowhere;  // it rests anew even where it was
    dragStarted.raise();
}

void ScrollList::endDrag() { dragEnded.raise(); }

// One row for each notch, where it rests on rows.
bool ScrollList::turn(Vec2 notches) {
    if (!snaps || notches.y == 0 || _ends.size() < 2) return ScrollView::turn(notches);
    turnBy(-int(notches.y));
    return true;
}

void ScrollList::turnBy(int rows) {
    const int row = (_target < 0 ? nearestRow() : _target) + rows;
    restOn(std::clamp(row, 0, int(_ends.size()) - 2));
}

// ---------------------------------------------------------------------------------------------------
// Cells.

void ScrollList::arrange() {
    ScrollView::arrange();
    Element* content = this->content();
    if (!content || !hasRows()) return;
    int first = 0, last = -1;
    if (_ends.size() > 1) {
        first = rowAt(_y.position());
        last = rowAt(_y.position() + _y.window);
    }
    if (first == _first && last == _last) return;
    _first = first;
    _last = last;

    _next.clear();
    for (const Cell& cell : _cells)
        if (cell.row < first || cell.row > last) free(cell.object);
    auto known = _cells.begin();
    for (int row = first; row <= last; ++row) {
        while (known != _cells.end() && known->row < row) ++known;
        if (known != _cells.end() && known->row == row) {
            _next.push_back(*known);
            continue;
        }
        guarded("a list's cell", [&] {
            Object& object = _rows.cell(row);
            _next.push_back({row, object});
            if (_last != last) return;  // its row may be gone: see below
            auto* cell = object.get<Element>();
            if (!cell) throw std::logic_error("a cell needs an element");
            cell->setHeight(_ends[std::size_t(row) + 1] - _ends[std::size_t(row)] - spacing);
            cell->settle();
            cell->moveCornerTo(
                {(content->size().x - cell->size().x) / 2, content->size().y - begin(row) - cell->size().y});
        });
        if (_last != last) {  // the list was loaded anew meanwhile, and gets its cells in the next frame
            for (const Cell& made : _next) free(made.object);
            return;
        }
    }
    std::swap(_cells, _next);
}

Object& ScrollList::cellFor(const Template& model) {
    std::erase_if(_made, [](const Made& made) { return !made.object; });
    for (Made& made : _made)
        if (made.isFree && made.model == model) {
            made.isFree = false;
            made.object->setActive(true);
            return *made.object;
        }
    Element* content = this->content();
    if (!content) throw std::logic_error("a list needs an element for its content");
    Object& object = model.create(content->object());
    object.setActive(true);
    _made.push_back({model, object, false});
    return object;
}

void ScrollList::free(const Handle<Object>& object) {
    for (Made& made : _made)
        if (object && made.object == object) {
            made.isFree = true;
            made.object->setActive(false);
        }
}

}  // namespace platform
