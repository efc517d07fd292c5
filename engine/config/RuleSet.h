#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/config/CellConfig.h"
#include "platform/data/OrderedMap.h"
#include "platform/data/Resources.h"

// The rules that come from the configuration documents. They are read once, checked, and constant from then on,
// so that all cores of a process share one set. They hold no scratch data: that belongs to the searches.
namespace engine {

// The most cells of a shape or a move pattern. Whoever reads the documents refuses more.
inline constexpr int maxShapeCells = 8;

// A shape of cells of one colour that is a match.
struct MShape {
    TypeMatchMask type = TypeMatchMask::NO_MASK;
    TypePriority priority = TypePriority::HIGH;
    std::int32_t color = 0;      // 0: any
    std::vector<PVector2> mask;  // the order counts: anchors are tried and results listed in it

    std::string text() const;
    bool operator==(const MShape&) const = default;
};

// One cell of a move pattern.
struct MShapeItem {
    bool isSide = false;        // the cell into which the start element is swapped
    bool isStartPoint = false;  // the element that the move swaps
    bool isCheckSwap = false;
    bool isCheckColor = false;
    bool isCheckMatch = false;
    TypePower checkPower = TypePower::NO_POWER;
    TypeElement checkType = TypeElement::NO_TYPE;
    Direction startDirection = Direction::DIR_0;
    PVector2 position;
    bool operator==(const MShapeItem&) const = default;
};

// A swap that would complete a match or join two boosters.
struct MShapeStep {
    TypePriority priority = TypePriority::HIGH;
    bool isCombo = false;
    bool isBooster = false;
    bool isHaveSide = false;
    bool isCanRotate = false;
    TypeMatchShape typeMatch = TypeMatchShape::NONE;
    std::optional<PVector2> cursor;  // stored, always absent
    std::vector<MShapeItem> mask;
    Direction startDirection = Direction::DIR_0;
    bool operator==(const MShapeStep&) const = default;
};

// A cell of a booster's mask in documents.
struct JSBTile {
    std::int32_t number = 0;
    std::vector<Direction> links;
    bool operator==(const JSBTile&) const = default;
};

struct JSBooster {
    TypeBalancePower typeBalance = TypeBalancePower::BALANCE;
    TypePower typePower = TypePower::NO_POWER;
    TypeField typeField = TypeField::RECT;
    bool removeImpact = false;
    PVector2 size;
    std::vector<JSBTile> mask;  // row by row
    bool operator==(const JSBooster&) const = default;
};

// The way of a blast over the board, as a tree of steps, flattened in depth-first order. A blast that can't pass a cell
// skips the rest of that branch.
struct BoosterMask {
    static constexpr std::size_t mostSteps = 4096;

    struct Step {
        Direction direction = Direction::DIR_NON;  // from the cell before it; DIR_NON for the booster's own cell
        std::uint8_t number = 0;                   // the order in the blast
        std::uint16_t parent = 0;
        std::uint16_t end = 0;  // the step after its branch
    };
    TypeBalancePower typeBalance = TypeBalancePower::BALANCE;
    TypePower typePower = TypePower::NO_POWER;
    bool impactRemove = false;
    std::vector<Step> steps;  // the booster's own cell first

    // Throws platform::DataError for a mask without that cell and for links that run in a circle.
    static BoosterMask of(const JSBooster& booster);
};

template <class K, class V>
struct KVPair {
    K key1{};
    K key2{};
    V value{};
    bool isKeyValid(K key) const { return key1 == key; }
    bool isKeysValid(K a, K b) const { return (key1 == a && key2 == b) || (key1 == b && key2 == a); }
    bool operator==(const KVPair&) const = default;
};

// Which match makes which booster, which two boosters make which combination, and what everything is worth.
struct ServiceConnectorDesigns {
    platform::OrderedMap<TypeMatchMask, TypePower> tiedMatchBoosters;
    std::vector<KVPair<TypePower, TypePower>> combosBoosters;  // the first that fits counts
    platform::OrderedMap<TypeElement, std::int32_t> pointsPrePoperties;
    platform::OrderedMap<TypePower, std::int32_t> pointsPreBooster;
    platform::OrderedMap<TypePower, std::int32_t> pointsPreBoosterItems;
    platform::OrderedMap<TypeMatchMask, std::int32_t> pointsPreMatch;
    std::int32_t scoreFireworkBooster = 0;

    // A missing entry answers NO_POWER or 0.
    TypePower findTiedMatchBooster(TypeMatchMask typeMask) const;
    TypePower findComboBooster(TypePower powerA, TypePower powerB) const;
    int findPointsPreProperty(TypeElement typeElement) const;
    int findPointsPreBooster(TypePower typePower) const;
    int findPointsPreBoosterItem(TypePower typePower) const;
    int findPointsPreMatch(TypeMatchMask typeMask) const;
    bool operator==(const ServiceConnectorDesigns&) const = default;
};

// The five configuration documents. Each is stored under the name of its field.
struct RuleDocuments {
    std::vector<MShape> configMatchShape;
    std::vector<MShapeStep> configMatchStep;
    std::vector<JSBooster> configBooster;
    std::vector<EProperty> configElement;
    ServiceConnectorDesigns configConnector;
};

// The pointer document: where the configuration documents lie.
struct JSPath {
    platform::OrderedMap<std::string, std::string> paths;
};

struct RuleSet {
    std::vector<MShape> shapes;                      // sorted by priority; the order among equals is part of the rules
    std::vector<MShapeStep> patterns;                // the same
    std::vector<BoosterMask> boosters;               // one for a power at most
    std::array<std::optional<Layer>, 17> templates;  // by TypeElement; GRAB_1 to GRAB_3 have that of GRAB
    ServiceConnectorDesigns connector;

    // Reads the pointer document and what it names: all five documents, or none. Throws platform::DataError
    // naming file and field.
    static std::shared_ptr<const RuleSet> load(const platform::Resources& resources,
                                               const std::string& pointer = "GameData/configPath");
    static std::shared_ptr<const RuleSet> of(const RuleDocuments& documents);

    const BoosterMask* findBooster(TypePower typePower) const;
};

// The factory. Ids are drawn from `nextId`; a kind without template gives nothing and draws none.
std::optional<Layer> getProperty(const RuleSet& rules, TypeElement typeElement, std::int32_t& nextId);
// An element as it enters the board. The id of its top layer is drawn first, then its own, then that of a jewel below.
std::optional<Element> createElement(const RuleSet& rules, TypeElement typeElement, std::int32_t& nextId);

const platform::Type& typeOf(const MShape*);
const platform::Type& typeOf(const MShapeItem*);
const platform::Type& typeOf(const MShapeStep*);
const platform::Type& typeOf(const JSBTile*);
const platform::Type& typeOf(const JSBooster*);
const platform::Type& typeOf(const KVPair<TypePower, TypePower>*);
const platform::Type& typeOf(const ServiceConnectorDesigns*);
const platform::Type& typeOf(const RuleDocuments*);
const platform::Type& typeOf(const JSPath*);

}  // namespace engine
