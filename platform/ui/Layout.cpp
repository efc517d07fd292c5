#include "platform/ui/Layout.h"

#include <algorithm>
#include <stdexcept>

#include "platform/scene/Fields.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(Margins, (), (left, right, top, bottom))
BOOST_DESCRIBE_STRUCT(Layout, (), (margins, align, fits, smallest))
BOOST_DESCRIBE_STRUCT(LineLayout, (Layout), (spacing))
BOOST_DESCRIBE_STRUCT(HorizontalLayout, (LineLayout), ())
BOOST_DESCRIBE_STRUCT(VerticalLayout, (LineLayout), ())
BOOST_DESCRIBE_STRUCT(GridLayout, (Layout), (columns, cell, spacing))
const Type& typeOf(const Margins*) { return record<Margins>("Margins"); }
const Type& typeOf(const HorizontalLayout*) { return record<HorizontalLayout>("HorizontalLayout"); }
const Type& typeOf(const VerticalLayout*) { return record<VerticalLayout>("VerticalLayout"); }
const Type& typeOf(const GridLayout*) { return record<GridLayout>("GridLayout"); }

Element& Layout::element() const {
    if (auto* element = object().get<Element>()) return *element;
    throw std::logic_error("a layout needs an element on its object");
}

const std::vector<Layout::Item>& Layout::items() {
    _items.clear();
    for (const auto& child : object().children()) {
        Element* element = child->isActive() ? child->get<Element>() : nullptr;
        if (element && !element->ignoresLayout) _items.push_back({element, element->size()});
    }
    return _items;
}

Vec2 Layout::room(Vec2 content) {
    Vec2 border{margins.left + margins.right, margins.top + margins.bottom};
    if (fits) {
        Vec2 size = content + border;
        element().setSize({std::max(size.x, smallest.x), std::max(size.y, smallest.y)});
    }
    return element().size() - border;
}

void LineLayout::arrangeLine(float Vec2::* along, float Vec2::* across) {
    const std::vector<Item>& all = items();
    Vec2 content;
    if (!all.empty()) content.*along = spacing * float(all.size() - 1);
    for (const Item& item : all) {
        content.*along += item.size.*along;
        content.*across = std::max(content.*across, item.size.*across);
    }
    Vec2 inner = room(content);

    // A column begins at its top and goes down.
    bool isDown = along == &Vec2::y;
    float at = (inner.*along - content.*along) * (align.*along) + (isDown ? content.y : 0);
    for (const Item& item : all) {
        Vec2 corner{margins.left, margins.bottom};
        corner.*across += (inner.*across - item.size.*across) * (align.*across);
        corner.*along += isDown ? at - item.size.y : at;
        item.element->moveCornerTo(corner);
        at += (item.size.*along + spacing) * (isDown ? -1.0f : 1.0f);
    }
}

void GridLayout::arrange() {
    const std::vector<Item>& all = items();
    int width = std::max(columns, 1), count = int(all.size());
    int rows = (count + width - 1) / width;
    Vec2 step = cell + spacing;
    Vec2 content = step * Vec2{float(std::min(width, count)), float(rows)} - (count > 0 ? spacing : Vec2());
    Vec2 first = (room(content) - content) * align + Vec2{margins.left, margins.bottom + content.y - cell.y};
    for (int i = 0; i < count; ++i) {
        Element& element = *all[std::size_t(i)].element;
        element.setSize(cell);
        element.moveCornerTo(first + step * Vec2{float(i % width), -float(i / width)});
    }
}

}  // namespace platform
