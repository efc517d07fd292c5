#pragma once

#include <functional>
#include <vector>

#include "platform/scene/Scenes.h"
#include "platform/ui/ScrollView.h"

namespace platform {

// A virtualised list: of any length, with objects only for the rows in sight. A row that leaves is recycled for one
// that comes. Its content, the first element below it, gets its height from the rows.
class ScrollList : public ScrollView {
public:
    // A cell serves one row after the other: what its buttons do belongs to a component of its template, as a
    // listener that is connected for a row would stay for the next.
    struct Rows {
        std::function<int()> count;
        std::function<float(int row)> height;
        std::function<Object&(int row)> cell;  // one of `cellFor`, filled for the row
    };

    float spacing = 0;
    float marginTop = 0, marginBottom = 0;
    bool snaps = false;   // never rests between two rows, and turns by one when it is clicked above or below its row
    float snapAt = 0.5f;  // where in the window the middle of a row comes to rest, from the top

    void setRows(Rows rows);  // and reloads
    bool hasRows() const { return bool(_rows.count); }
    void reload();  // from the top

    void jumpTo(int row);    // at once: to where the first one stands at the start
    void snap();             // to the row that is nearest
    int nearestRow() const;  // to where rows rest; the list must have one
    Event<int> snapped;      // came to rest on a row, also after a jump

    Event<> dragStarted;
    Event<> dragEnded;

    // A free object made from a template, below the content.
    Object& cellFor(const Template& model);

    struct Cell {
        int row;
        Handle<Object> object;
    };
    const std::vector<Cell>& cells() const { return _cells; }  // those in sight, from the top

protected:
    void update() override;
    void arrange() override;
    void click(Vec2 point) override;
    bool catchFinger() override;
    void beginDrag(Vec2 point) override;
    void endDrag() override;
    bool turn(Vec2 notches) override;

private:
    struct Made {
        Template model;
        Handle<Object> object;
        bool isFree;
    };

    float begin(int row) const { return _ends[std::size_t(row)] + marginTop; }
    int rowAt(float place) const;
    float restOf(int row) const;
    void restOn(int row);
    void turnBy(int rows);
    void free(const Handle<Object>& object);

    Rows _rows;
    std::vector<float> _ends;  // where the row before each one ends, with the spacing; one more at the end
    std::vector<Cell> _cells, _next;
    std::vector<Made> _made;
    int _first = 0, _last = -1;  // the rows that the cells are for
    int _target = -1;            // the row that it is about to rest on
    float _restedAt = 0;         // where it last did
};
const Type& typeOf(const ScrollList*);

}  // namespace platform
