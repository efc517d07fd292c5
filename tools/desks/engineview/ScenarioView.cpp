#include "tools/desks/engineview/ScenarioView.h"

#include <algorithm>

#include "platform/scene/Fields.h"
#include "platform/scene/World.h"

namespace tools {

using namespace platform;

BOOST_DESCRIBE_STRUCT(ScenarioView, (Element), (title, said, assets, seconds, turn))
const Type& typeOf(const ScenarioView*) { return record<ScenarioView>("ScenarioView"); }

void ScenarioView::show(const Scenario& scenario, const Resources& resources, Rng rng) {
    _name = scenario.name;
    _entries.clear();
    ScenarioPlayer player(resources, rng, [this](const std::string& text, const engine::Board& board) {
        // The picture says more than a table does.
        const bool isTable = text.find('\n') != text.npos;
        if (isTable && !_entries.empty() && std::ranges::equal(_entries.back().board, board)) return;
        _entries.push_back({isTable ? "" : text, board});
    });
    player.play(scenario);
    moveTo(0);
}

void ScenarioView::turn(int entries) {
    _isTurned = true;
    moveTo(_at + entries);
}

void ScenarioView::moveTo(int entry) {
    _at = std::clamp(entry, 0, int(_entries.size()) - 1);
    _waited = 0;
    title->text = _name + "  " + std::to_string(_at + 1) + " / " + std::to_string(_entries.size());
    said->text = _entries[std::size_t(_at)].text;
}

void ScenarioView::update() {
    _waited += world().delta();
    if (!_isTurned && _waited >= seconds && _at + 1 < int(_entries.size())) moveTo(_at + 1);
}

void ScenarioView::draw(Painter& painter) {
    if (_entries.empty()) return;
    const engine::Board& board = _entries[std::size_t(_at)].board;
    const Rect area = rect();
    const float side = std::min(area.width / float(board.cols()), area.height / float(board.rows()));
    const Vec2 corner{area.x + (area.width - side * float(board.cols())) / 2,
                      area.y + (area.height + side * float(board.rows())) / 2};
    for (int cell = 0; cell < board.size(); ++cell) {
        const engine::PVector2 at = board.cellOf(cell);
        const Rect place{corner.x + side * float(at.j), corner.y - side * float(at.i + 1), side, side};
        if (const Picture* ground = assets->tileCellSprite()) painter.picture(*ground, place);
        const engine::Box& box = board[cell];
        if (const Picture* floor = assets->tileBaseSprite(box.floor.numberLayer)) painter.picture(*floor, place);
        for (const engine::Layer& layer : box.element.layers)
            if (const Picture* piece = assets->elementSprite(box.element.color, box.element.power,
                                                             {layer.typeElement, layer.id, layer.numberLayer}))
                painter.picture(*piece, place);
    }
}

}  // namespace tools
