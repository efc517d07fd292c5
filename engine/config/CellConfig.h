#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/model/BoardLayout.h"

// The records with which documents describe a board, cell by cell.
namespace engine {

// A property layer in documents, and the template from which the factory makes layers of a kind.
struct EProperty {
    TypeElement typeElement = TypeElement::NO_TYPE;
    bool grab = false;              // a collectable: it leaves through an OUTPUT tile
    bool swap = false;              // the player may swap it
    bool match = false;             // it takes part in colour matches
    bool remove = false;            // it can be hit
    bool falling = false;           // gravity moves it
    bool shuffling = false;         // the shuffle moves it
    bool impactMatch = false;       // it takes a hit when a match removes a neighbour
    bool impactBooster = false;     // it takes a hit when a booster removes a neighbour
    bool impactFloor = false;       // a hit on it goes on to the floor below
    bool stopsBooster = false;      // a BALANCE booster spreads no further than here
    bool usingPower = false;        // its booster may be set off by others
    bool additionProperty = false;  // the factory puts a jewel below it
    std::int32_t id = 0;
    std::int32_t numberLayer = 0;
    std::optional<std::vector<std::int32_t>> args;  // carried along, read by nothing

    Layer layer() const;
    static EProperty of(const Layer& layer);
    std::string text() const;
    bool operator==(const EProperty&) const = default;
};

// A designed element.
struct ElementConfig {
    bool preset = false;  // true: placed before the first fall; false: written over what fell there
    std::int32_t color = 0;
    TypePower power = TypePower::NO_POWER;
    std::optional<PVector2> position;
    std::vector<EProperty> properties;  // from the bottom up

    // The element as it goes on the board, with ids drawn from `nextId`: its own first, then its layers'.
    Element convertToElement(std::int32_t& nextId) const;
    // Rewrites the element of a box, which keeps its id, or creates one.
    void applyConfig(Box& box, std::int32_t& nextId) const;
    static ElementConfig convertToConfig(const Element& element, std::optional<PVector2> position);
    void afterRead();
    bool operator==(const ElementConfig&) const = default;
};

struct TileLinkConfig {
    TypeLink type = TypeLink::DISABLE;
    bool move = false;
    bool affect = false;
    bool enable = false;
    bool visible = false;
    std::optional<PVector2> posPortalOut;
    Direction direction = Direction::DIR_0;
    bool operator==(const TileLinkConfig&) const = default;
};

struct TileConfig {
    TypeTile typeTile = TypeTile::NO_TYPE;
    std::optional<PVector2> position;
    std::vector<TileLinkConfig> linksConfig;

    bool isHavePortalMain() const;
    void setType(Tile& tile) const { tile.typeTile = typeTile; }
    void setLinks(BoardLayout& layout, int tile) const;
    bool operator==(const TileConfig&) const = default;
};

struct SubstrateConfig {
    std::int32_t number = 0;  // layers; 0 is no floor
    std::optional<PVector2> position;
    bool operator==(const SubstrateConfig&) const = default;
};

// A short form of a tile's links. No document holds one.
struct LinkConfig {
    std::optional<std::vector<Direction>> enableLinks;
    std::optional<std::vector<Direction>> moveLinks;
    std::optional<std::vector<Direction>> affectLinks;

    void applyLinkConfig(BoardLayout& layout, int tile) const;
};

const platform::Type& typeOf(const EProperty*);
const platform::Type& typeOf(const ElementConfig*);
const platform::Type& typeOf(const TileLinkConfig*);
const platform::Type& typeOf(const TileConfig*);
const platform::Type& typeOf(const SubstrateConfig*);
const platform::Type& typeOf(const LinkConfig*);

}  // namespace engine
