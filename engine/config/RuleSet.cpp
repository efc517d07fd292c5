#include "engine/config/RuleSet.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/data/Json.h"

namespace engine {

using PairOfPowers = KVPair<TypePower, TypePower>;

BOOST_DESCRIBE_STRUCT(MShape, (), (type, priority, color, mask))
BOOST_DESCRIBE_STRUCT(MShapeItem, (),
                      (isSide, isStartPoint, isCheckSwap, isCheckColor, isCheckMatch, checkPower, checkType,
                       startDirection, position))
BOOST_DESCRIBE_STRUCT(MShapeStep, (),
                      (priority, isCombo, isBooster, isHaveSide, isCanRotate, typeMatch, cursor, mask, startDirection))
BOOST_DESCRIBE_STRUCT(JSBTile, (), (number, links))
BOOST_DESCRIBE_STRUCT(JSBooster, (), (typeBalance, typePower, typeField, removeImpact, size, mask))
BOOST_DESCRIBE_STRUCT(PairOfPowers, (), (key1, key2, value))
BOOST_DESCRIBE_STRUCT(ServiceConnectorDesigns, (),
                      (tiedMatchBoosters, combosBoosters, pointsPrePoperties, pointsPreBooster, pointsPreBoosterItems,
                       pointsPreMatch, scoreFireworkBooster))
BOOST_DESCRIBE_STRUCT(RuleDocuments, (),
                      (configMatchShape, configMatchStep, configBooster, configElement, configConnector))
BOOST_DESCRIBE_STRUCT(JSPath, (), (paths))

const platform::Type& typeOf(const MShape*) { return platform::record<MShape>("MShape"); }
const platform::Type& typeOf(const MShapeItem*) { return platform::record<MShapeItem>("MShapeItem"); }
const platform::Type& typeOf(const MShapeStep*) { return platform::record<MShapeStep>("MShapeStep"); }
const platform::Type& typeOf(const JSBTile*) { return platform::record<JSBTile>("JSBTile"); }
const platform::Type& typeOf(const JSBooster*) { return platform::record<JSBooster>("JSBooster"); }
const platform::Type& typeOf(const PairOfPowers*) { return platform::record<PairOfPowers>("KVPair"); }
const platform::Type& typeOf(const ServiceConnectorDesigns*) {
    return platform::record<ServiceConnectorDesigns>("ServiceConnectorDesigns");
}
const platform::Type& typeOf(const RuleDocuments*) { return platform::record<RuleDocuments>("RuleDocuments"); }
const platform::Type& typeOf(const JSPath*) { return platform::record<JSPath>("JSPath"); }

std::string MShape::text() const {
    std::string text = "type = " + std::string(platform::nameOf(type)) + "\ncursor \nmask\n";
    for (PVector2 cell : mask) text += cell.text() + '\n';
    return text;
}

std::shared_ptr<const RuleSet> RuleSet::load(const platform::Resources& resources, const std::string& pointer) {
    auto read = [&](const std::string& path, const platform::Type& type, void* document) {
        std::optional<std::string> text = resources.text(path);
        if (!text) throw platform::DataError(path + ": there is no such document");
        platform::JsonReader reader(*text, {.source = path});
        reader.read(type, document);
        reader.end();
    };
    JSPath where;
    read(pointer, platform::type<JSPath>(), &where);

    RuleDocuments documents;
    for (const platform::Field& field : platform::type<RuleDocuments>().fields) {
        const std::string* path = where.paths.find(std::string(field.name));
        if (!path) throw platform::DataError(pointer + ": paths." + std::string(field.name) + ": this path is missing");
        read(*path, field.type(), field.in(&documents));
    }
    return of(documents);
}

namespace {

constexpr std::size_t mostRecords = 256;  // of shapes and of patterns

[[noreturn]] void refuse(const char* document, std::size_t index, const std::string& fault) {
    throw platform::DataError(std::string(document) + '[' + std::to_string(index) + "]" + fault);
}

bool isNear(PVector2 offset) { return std::abs(offset.i) < maxSide && std::abs(offset.j) < maxSide; }

void check(const MShape& shape, std::size_t index) {
    if (shape.mask.empty() || shape.mask.size() > maxShapeCells)
        refuse("configMatchShape", index, ".mask: a shape has 1 to " + std::to_string(maxShapeCells) + " cells");
    if (!std::all_of(shape.mask.begin(), shape.mask.end(), isNear))
        refuse("configMatchShape", index, ".mask: a cell lies too far from the first");
    if (convertMatchType(shape.type) == TypeMatchShape::NONE)
        refuse("configMatchShape", index,
               ".type: no package can tell of a " + std::string(platform::nameOf(shape.type)) +
                   ", which has no namesake in TypeMatchShape");
}

void check(const MShapeStep& pattern, std::size_t index) {
    if (pattern.mask.empty() || pattern.mask.size() > maxShapeCells)
        refuse("configMatchStep", index, ".mask: a pattern has 1 to " + std::to_string(maxShapeCells) + " items");
    if (!std::all_of(pattern.mask.begin(), pattern.mask.end(),
                     [](const MShapeItem& item) { return isNear(item.position); }))
        refuse("configMatchStep", index, ".mask: an item lies too far from the start");
    auto count = [&](bool MShapeItem::* mark) {
        return std::count_if(pattern.mask.begin(), pattern.mask.end(),
                             [&](const MShapeItem& item) { return item.*mark; });
    };
    if (count(&MShapeItem::isStartPoint) != 1) refuse("configMatchStep", index, ".mask: one item must be the start");
    if (count(&MShapeItem::isSide) != int(pattern.isHaveSide))
        refuse("configMatchStep", index,
               ".isHaveSide: it must say whether there is a side item, and there is one at most");
}

void checkPoints(const ServiceConnectorDesigns& connector) {
    constexpr int most = 100'000;  // so that no score grows beyond its number
    auto check = [](const char* field, int points) {
        if (std::abs(std::int64_t(points)) > most)
            throw platform::DataError(std::string("configConnector.") + field + ": nothing is worth more than " +
                                      std::to_string(most) + " points");
    };
    for (auto [kind, points] : connector.pointsPrePoperties) check("pointsPrePoperties", points);
    for (auto [power, points] : connector.pointsPreBooster) check("pointsPreBooster", points);
    for (auto [power, points] : connector.pointsPreBoosterItems) check("pointsPreBoosterItems", points);
    for (auto [match, points] : connector.pointsPreMatch) check("pointsPreMatch", points);
    check("scoreFireworkBooster", connector.scoreFireworkBooster);
}

// Not std::sort: this order among equals decides which match a cell belongs to, and with it the whole game.
template <class Rule>
void sortByPriority(std::vector<Rule>& rules, int low, int high) {
    while (low < high) {
        TypePriority pivot = rules[std::size_t(low + (high - low) / 2)].priority;
        int i = low;
        int j = high;
        for (;;) {
            while (i < high && rules[std::size_t(i)].priority < pivot) ++i;
            while (j > low && pivot < rules[std::size_t(j)].priority) --j;
            if (i > j) break;
            std::swap(rules[std::size_t(i++)], rules[std::size_t(j--)]);
        }
        if (low < j) sortByPriority(rules, low, j);
        low = i;
    }
}

template <class Rule>
std::vector<Rule> sorted(std::vector<Rule> rules, const char* document) {
    if (rules.size() > mostRecords)
        refuse(document, mostRecords, ": there are more than " + std::to_string(mostRecords) + " records");
    for (std::size_t i = 0; i < rules.size(); ++i) check(rules[i], i);
    sortByPriority(rules, 0, int(rules.size()) - 1);
    return rules;
}

}  // namespace

std::shared_ptr<const RuleSet> RuleSet::of(const RuleDocuments& documents) {
    auto rules = std::make_shared<RuleSet>();
    rules->shapes = sorted(documents.configMatchShape, "configMatchShape");
    rules->patterns = sorted(documents.configMatchStep, "configMatchStep");

    for (std::size_t i = 0; i < documents.configBooster.size(); ++i) {
        const JSBooster& booster = documents.configBooster[i];
        if (rules->findBooster(booster.typePower))
            refuse("configBooster", i, ".typePower: this power has a mask already");
        try {
            rules->boosters.push_back(BoosterMask::of(booster));
        } catch (const platform::DataError& error) {
            refuse("configBooster", i, std::string(".") + error.what());
        }
    }
    for (std::size_t i = 0; i < documents.configElement.size(); ++i) {
        const EProperty& property = documents.configElement[i];
        if (property.numberLayer < 0 || property.numberLayer > 255)
            refuse("configElement", i, ".numberLayer: a layer takes 0 to 255 hits");
        auto& layer = rules->templates[std::size_t(property.typeElement)];
        if (!layer) layer = property.layer();
    }
    for (TypeElement kind : collectableKinds) {
        auto& layer = rules->templates[std::size_t(kind)];
        layer = rules->templates[std::size_t(TypeElement::GRAB)];
        if (layer) layer->typeElement = kind;
    }
    checkPoints(documents.configConnector);
    rules->connector = documents.configConnector;
    return rules;
}

const BoosterMask* RuleSet::findBooster(TypePower typePower) const {
    for (const BoosterMask& booster : boosters)
        if (booster.typePower == typePower) return &booster;
    return nullptr;
}

namespace {

// Walks a mask depth first, as the blast will.
class MaskWalk {
public:
    MaskWalk(const JSBooster& booster, std::vector<BoosterMask::Step>& steps)
        : _booster(booster), _steps(steps), _isOnWay(booster.mask.size()) {}

    void visit(PVector2 cell, Direction from, std::size_t parent) {
        auto index = std::size_t(cell.i * _booster.size.j + cell.j);
        const JSBTile& tile = _booster.mask[index];
        auto fail = [&](const char* text) { throw platform::DataError("mask[" + std::to_string(index) + "]." + text); };
        if (tile.number < 0 || tile.number > 255) fail("number: a number is 0 to 255");
        if (_isOnWay[index]) fail("links: the links run in a circle");
        if (_steps.size() == BoosterMask::mostSteps) fail("links: the blast has too many ways");

        std::size_t step = _steps.size();
        _steps.push_back({.direction = from, .number = std::uint8_t(tile.number), .parent = std::uint16_t(parent)});
        _isOnWay[index] = true;
        for (Direction direction : tile.links) {
            PVector2 next = cell + offset(direction);
            // What leads out of the mask is left out.
            if (isDirection(direction) && next.i >= 0 && next.i < _booster.size.i && next.j >= 0 &&
                next.j < _booster.size.j)
                visit(next, direction, step);
        }
        _isOnWay[index] = false;
        _steps[step].end = std::uint16_t(_steps.size());
    }

private:
    const JSBooster& _booster;
    std::vector<BoosterMask::Step>& _steps;
    std::vector<bool> _isOnWay;
};

}  // namespace

BoosterMask BoosterMask::of(const JSBooster& booster) {
    constexpr int largest = 4 * maxSide;
    auto [rows, cols] = booster.size;
    if (rows < 1 || rows > largest || cols < 1 || cols > largest)
        throw platform::DataError("size: a mask has 1 to " + std::to_string(largest) + " rows and columns");
    auto cells = std::size_t(rows * cols);
    if (booster.mask.size() < cells) throw platform::DataError("mask: it has fewer cells than its size says");

    auto centre = std::find_if(booster.mask.begin(), booster.mask.begin() + std::ptrdiff_t(cells),
                               [](const JSBTile& tile) { return tile.number == 0; });
    int index = int(centre - booster.mask.begin());
    if (index == int(cells)) throw platform::DataError("mask: no cell has number 0, the booster's own");

    BoosterMask mask{booster.typeBalance, booster.typePower, booster.removeImpact, {}};
    MaskWalk(booster, mask.steps).visit({index / cols, index % cols}, Direction::DIR_NON, 0);
    return mask;
}

TypePower ServiceConnectorDesigns::findTiedMatchBooster(TypeMatchMask typeMask) const {
    return tiedMatchBoosters.valueOr(typeMask, TypePower::NO_POWER);
}

TypePower ServiceConnectorDesigns::findComboBooster(TypePower powerA, TypePower powerB) const {
    for (const PairOfPowers& combo : combosBoosters)
        if (combo.isKeysValid(powerA, powerB)) return combo.value;
    return TypePower::NO_POWER;
}

int ServiceConnectorDesigns::findPointsPreProperty(TypeElement typeElement) const {
    return pointsPrePoperties.valueOr(typeElement, 0);
}

int ServiceConnectorDesigns::findPointsPreBooster(TypePower typePower) const {
    return pointsPreBooster.valueOr(typePower, 0);
}

int ServiceConnectorDesigns::findPointsPreBoosterItem(TypePower typePower) const {
    return pointsPreBoosterItems.valueOr(typePower, 0);
}

int ServiceConnectorDesigns::findPointsPreMatch(TypeMatchMask typeMask) const {
    return pointsPreMatch.valueOr(typeMask, 0);
}

std::optional<Layer> getProperty(const RuleSet& rules, TypeElement typeElement, std::int32_t& nextId) {
    std::optional<Layer> layer = rules.templates[std::size_t(typeElement)];
    if (layer) layer->id = nextId++;
    return layer;
}

std::optional<Element> createElement(const RuleSet& rules, TypeElement typeElement, std::int32_t& nextId) {
    const std::optional<Layer> top = getProperty(rules, typeElement, nextId);
    if (!top) return std::nullopt;
    Element element{.id = nextId++};
    if (top->has(additionProperty))
        if (const std::optional<Layer> jewel = getProperty(rules, TypeElement::JEWEL, nextId))
            element.layers.push_back(*jewel);
    element.layers.push_back(*top);
    return element;
}

}  // namespace engine
