#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/model/BoardLayout.h"
#include "engine/model/ColorRotation.h"

// What the engine hands out about the board: plain copies, made at the moment of the change, with colours as
// they are shown. None of them points into a live board; a tile's snapshot shares the constant layout.
namespace engine {

struct GEProperty {
    TypeElement type = TypeElement::NO_TYPE;
    std::int32_t id = 0;
    std::uint8_t numberLayer = 0;
    bool operator==(const GEProperty&) const = default;
};

struct GElement {
    std::int32_t id = 0;
    std::int32_t color = 0;
    bool isCreate = false;  // made in this phase
    TypePower power = TypePower::NO_POWER;
    std::optional<PVector2> position;                       // absent outside the board
    platform::FixedList<GEProperty, maxLayers> properties;  // from the bottom up

    const GEProperty& currentProperty() const { return properties.back(); }
    TypeElement type() const { return properties.empty() ? TypeElement::NO_TYPE : properties.back().type; }
    bool operator==(const GElement&) const = default;

    static GElement of(const Element& element, std::optional<PVector2> position, const ColorRotation& rotation);
};

struct GSubstrate {
    std::int32_t id = 0;
    std::uint8_t numberLayer = 0;
    std::optional<PVector2> position;
    bool operator==(const GSubstrate&) const = default;

    static GSubstrate of(const Floor& floor, std::optional<PVector2> position) {
        return {floor.id, floor.numberLayer, position};
    }
};

// A link as it is shown.
struct GTileLink {
    bool visible = false;
    TypeLink type = TypeLink::DISABLE;
    Direction direction = Direction::DIR_NON;
    std::int16_t tile = -1;  // the index of the tile it leads to
    bool operator==(const GTileLink&) const = default;

    static GTileLink of(const TileLink& link, Direction direction);
};

// A tile as it is shown: a place in the level's constant layout.
class GTile {
public:
    GTile() = default;
    GTile(std::shared_ptr<const BoardLayout> layout, int id) : _layout(std::move(layout)), _id(id) {}

    int id() const { return _id; }
    PVector2 position() const { return _layout->cellOf(_id); }
    TypeTile type() const { return tile().typeTile; }
    bool isEmpty() const { return tile().isHidden(); }
    bool isEmptyInner() const { return tile().isInside; }

    std::optional<GTileLink> link(Direction direction) const;
    // Entrance and exit of a portal share a number: that of the entrance among the board's, row by row from 0.
    std::optional<int> portalNumber(bool isIn) const;
    // Whether a link leads to a cell of the playing field; the eight named queries are directions 0 to 7.
    bool hasTile(Direction direction) const;
    bool hasTileLeft() const { return hasTile(Direction::DIR_0); }
    bool hasTileTop() const { return hasTile(Direction::DIR_1); }
    bool hasTileRight() const { return hasTile(Direction::DIR_2); }
    bool hasTileDown() const { return hasTile(Direction::DIR_3); }
    bool hasTileTopLeft() const { return hasTile(Direction::DIR_4); }
    bool hasTileTopRight() const { return hasTile(Direction::DIR_5); }
    bool hasTileDownRight() const { return hasTile(Direction::DIR_6); }
    bool hasTileDownLeft() const { return hasTile(Direction::DIR_7); }
    std::optional<GTile> getTile(Direction direction) const;

private:
    const Tile& tile() const { return (*_layout)[_id]; }

    std::shared_ptr<const BoardLayout> _layout;
    int _id = 0;
};

// One step of an element's way through a fill.
struct Traffic {
    bool isInputTraffic = false;  // the step brings a new element in
    bool isPortalTraffic = false;
    std::int32_t offset = 0;  // sub-steps that the element waited before this step
    PVector2 position;        // the cell that it reaches; behind a portal the exit's
    Direction direction = Direction::DIR_NON;
    Direction invertDirection = Direction::DIR_NON;
    std::int16_t fromTile = -1;  // tiles by index
    std::int16_t toTile = -1;
    std::optional<GTileLink> portalInputLink;
    std::optional<GTileLink> portalOutputLink;
};

// The way of one element in one fill.
struct TrafficInstruction {
    GElement element;  // `position` is where the way starts; for a new element the cell beyond its input
    std::vector<Traffic> instruction;
};

// A route as a list of cells and directions. Nothing in the game makes one.
struct GDirection {
    Direction direction = Direction::DIR_0;
    PVector2 position;
};
struct GEPath {
    Direction directionResponse = Direction::DIR_NON;
    std::vector<GDirection> trajectory;

    void setTrajectory(const BoardLayout& layout, const std::vector<int>& tiles);
};

}  // namespace engine
