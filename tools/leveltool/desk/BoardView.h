#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/model/PVector2.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Element.h"

namespace tools {

// All that is to be seen of a cell, or of an icon.
struct CellLook {
    // Lengths are parts of the cell's side.
    struct Layer {
        const platform::Picture* picture = nullptr;
        platform::Colour colour;
        float size = 1;
        platform::Vec2 at;                                    // from the cell's middle
        engine::Direction toward = engine::Direction::DIR_3;  // where the picture's lower edge points
    };
    std::vector<Layer> layers;  // from the bottom up

    // Of a board's cells.
    std::string name;
    std::string position;  // is left out where cells are small
    std::string badge;     // its place in a list
    std::string portal;    // the letters of those that begin or end here
};

// Draws the layers of a look into a square element.
class CellView : public platform::Element {
public:
    void show(CellLook look) { _look = std::move(look); }
    const CellLook& look() const { return _look; }

protected:
    void draw(platform::Painter& painter) override;

private:
    CellLook _look;
};
const platform::Type& typeOf(const CellView*);

// A board of square cells, as large as fits into its element.
class BoardView : public platform::Component {
public:
    platform::Template cell;

    void show(engine::Grid grid, const std::function<CellLook(engine::PVector2)>& lookOf);
    platform::Event<engine::PVector2> clicked;

protected:
    void created() override;

private:
    void fit();

    engine::Grid _grid;
};
const platform::Type& typeOf(const BoardView*);

// One step in a direction, on the screen.
inline platform::Vec2 wayOf(engine::Direction direction) {
    return {float(engine::offset(direction).j), float(-engine::offset(direction).i)};
}

}  // namespace tools
