#pragma once

#include <vector>

#include "platform/ui/Element.h"

namespace platform {

struct Margins {
    float left = 0, right = 0, top = 0, bottom = 0;
};

// Puts the active elements below its object in their places, once a frame. Switched off it leaves them alone.
// Their scales don't count, so that a button that swells pushes nothing aside.
class Layout : public Component, protected Arranger {
public:
    Margins margins;
    Vec2 align{0.5f, 0.5f};  // where they stand when there is room left: (0, 0) is the lower left corner
    bool fits = false;       // makes its own element as large as what it holds
    Vec2 smallest;           // but not smaller than this

protected:
    void enabled() override { setArranger(element(), this); }
    void disabled() override { setArranger(element(), nullptr); }

    struct Item {
        Element* element;
        Vec2 size;
    };
    const std::vector<Item>& items();  // until the next call
    Vec2 room(Vec2 content);           // the size within the margins, once it fits

private:
    Element& element() const;

    std::vector<Item> _items;
};

// One after another in a line.
class LineLayout : public Layout {
public:
    float spacing = 0;

protected:
    void arrangeLine(float Vec2::* along, float Vec2::* across);
};

class HorizontalLayout : public LineLayout {  // from the left
protected:
    void arrange() override { arrangeLine(&Vec2::x, &Vec2::y); }
};

class VerticalLayout : public LineLayout {  // from the top
protected:
    void arrange() override { arrangeLine(&Vec2::y, &Vec2::x); }
};

// Rows of equal cells from the top left. Every element gets the size of a cell.
class GridLayout : public Layout {
public:
    int columns = 1;
    Vec2 cell{100, 100};
    Vec2 spacing;

protected:
    void arrange() override;
};

const Type& typeOf(const Margins*);
const Type& typeOf(const HorizontalLayout*);
const Type& typeOf(const VerticalLayout*);
const Type& typeOf(const GridLayout*);

}  // namespace platform
