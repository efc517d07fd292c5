#include "tools/leveltool/desk/BoardView.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/Fields.h"
#include "platform/ui/Control.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"

namespace tools {

using namespace platform;
using engine::PVector2;

BOOST_DESCRIBE_STRUCT(CellView, (Element), ())
BOOST_DESCRIBE_STRUCT(BoardView, (), (cell))
const Type& typeOf(const CellView*) { return record<CellView>("CellView"); }
const Type& typeOf(const BoardView*) { return record<BoardView>("BoardView"); }

namespace {

constexpr float smallestWithPosition = 54;

void showText(Object& part, const std::string& text) {
    part.setActive(!text.empty());
    part.find<Label>(Among::All)->text = text;
}

}  // namespace

void CellView::draw(Painter& painter) {
    const Rect area = rect();
    for (const CellLook::Layer& layer : _look.layers) {
        if (!layer.picture) continue;
        const float side = area.width * layer.size;
        const Vec2 down = wayOf(layer.toward) / wayOf(layer.toward).length();
        const Painter::Dot dot{area.centre() + layer.at * area.width, Vec2{-down.y, down.x} * (side / 2), layer.colour};
        painter.dots(*layer.picture, {&dot, 1}, side, Painter::Within::Thing);
    }
}

void BoardView::created() {
    object().get<Element>()->resized.connect(*this, [this] { fit(); });
}

// Cells that a smaller board doesn't need are only hidden.
void BoardView::show(engine::Grid grid, const std::function<CellLook(PVector2)>& lookOf) {
    _grid = grid;
    for (int index = int(object().children().size()); index < grid.size(); ++index)
        cell.create(object()).get<Button>()->clicked.connect(*this,
                                                             [this, index] { clicked.raise(_grid.cellOf(index)); });
    int index = 0;
    for (const auto& child : object().children()) {
        child->setActive(index < grid.size());
        if (!child->isActive()) continue;
        CellLook look = lookOf(grid.cellOf(index++));
        child->setName(look.name);
        child->child("Position")->get<Label>()->text = look.position;
        showText(*child->child("Badge"), look.badge);
        showText(*child->child("Portal"), look.portal);
        child->get<CellView>()->show(std::move(look));
    }
    fit();
}

void BoardView::fit() {
    if (_grid.size() == 0) return;
    const Vec2 room = object().get<Element>()->size();
    const float side = std::floor(std::min(room.x / float(_grid.cols()), room.y / float(_grid.rows())));
    GridLayout& layout = *object().get<GridLayout>();
    layout.columns = _grid.cols();
    layout.cell = {side, side};
    for (const auto& child : object().children()) child->child("Position")->setActive(side >= smallestWithPosition);
}

}  // namespace tools
