/*
 * Carries a level from its document to the board. Reading parses the text and lets the checks
 * refuse it, and the rest leans on that: positions and layers are used here without a further
 * test. createLayout() builds the tiles with their links and holes, and the apply methods put
 * floors and elements into a Board, hand on the caller's counter for new ids and return the
 * indices of cells they dealt with. Presets and other elements come from two lists, the design and
 * the seed, joined in a fixed order. The description is counted from the same records.
 */
#include "engine/config/LevelConfig.h"

#include <algorithm>

#include "engine/config/LevelCheck.h"
#include "platform/data/Json.h"

namespace engine {

// Boost.Describe knows only the members named here. A new member has to be added to its list, or
// code that walks the description passes it by.
BOOST_DESCRIBE_STRUCT(LevelDescription, (),
                      (isStandoff, isHaveFireworks, numberTiles, numberPortals, numberLocked, numberStone,
                       numberStopper, numberGrabs, numberSand, numberPlague, numberSubstrate, numberPowers))
BOOST_DESCRIBE_STRUCT(LevelConfig, (),
                      (colorChange, id, numberLevel, sizeField, typeField, levelTarget, seedConfig, paletteConfig,
                       pointSoughing, levelDesign, substrateDesign, maskMoveField, description))

const platform::Type& typeOf(const LevelDescription*) { return platform::record<LevelDescription>("LevelDescription"); }
const platform::Type& typeOf(const LevelConfig*) { return platform::record<LevelConfig>("LevelConfig"); }

// Makes a record for each cell, row by row: a size of 2 by 3 gives six, from (0, 0) to (1, 2).
// Beyond the position the records keep their defaults. Nothing is checked here.
LevelConfig LevelConfig::create(int numberLevel, PVector2 sizeField) {
    LevelConfig level{.numberLevel = numberLevel, .sizeField = sizeField};
    level.levelTarget.defaultConfiguration();
    for (int i = 0; i < sizeField.i; ++i)
        for (int j = 0; j < sizeField.j; ++j) level.maskMoveField.push_back({.position = PVector2{i, j}});
    return level;
}

// The source goes to the parser and again to refuseFaults(), so that errors of syntax and of
// content can both name it. A level with an error never reaches the caller.
LevelConfig LevelConfig::deserializeLevelConfig(std::string_view text, std::string source) {
    auto level = platform::fromJson<LevelConfig>(text, {.source = source});
    refuseFaults(checkLevel(level), source);
    return level;
}

std::string LevelConfig::serializeLevelConfig() const { return platform::toJson(*this); }

// The new seed is swapped in before the check, because it has to be judged together with the
// board, the design and the palette. If anything throws, the old seed, which the parameter holds
// meanwhile, goes back and the level is as it was.
void LevelConfig::setSeed(SeedConfig seed, const std::string& source) {
    std::swap(seedConfig, seed);
    try {
        refuseFaults(checkLevel(*this), source);
    } catch (...) {
        seedConfig = std::move(seed);
        throw;
    }
}

void LevelConfig::emptyStartField() {
    // Presets outlive the start field by moving into the design, unless a record there already
    // names their cell. A moved one counts at once, so of two presets for the same cell the first
    // is kept. Everything else in the field is dropped.
    for (ElementConfig& entry : seedConfig.primaryField)
        if (entry.preset && std::ranges::count(levelDesign, entry.position, &ElementConfig::position) == 0)
            levelDesign.push_back(std::move(entry));
    seedConfig.primaryField.clear();
}

Target deserializeTarget(std::string_view text, std::string source) {
    auto target = platform::fromJson<Target>(text, {.source = source});
    refuseFaults(checkTarget(target), source);
    return target;
}

namespace {

// Tells the holes that the board encloses from what lies outside it. One sweep goes from the corners to the middle
// and marks what hangs together with the border; it is not repeated, so a winding way in may stay a hole.
void correctHoles(BoardLayout& layout) {
    int rows = layout.rows();
    int cols = layout.cols();
    auto isOpen = [&](PVector2 cell) {
        const Tile* tile = layout.find(cell);
        return !tile || tile->typeTile == TypeTile::NO_TYPE;
    };
    // Works through a reference into the layout, so a cell marked here is open for the neighbours
    // that are looked at after it.
    auto correct = [&](PVector2 cell) {
        TypeTile& type = layout[cell].typeTile;
        if (type != TypeTile::HIDE) return;
        for (Direction direction : {Direction::DIR_3, Direction::DIR_1, Direction::DIR_2, Direction::DIR_0})
            if (isOpen(cell + offset(direction))) type = TypeTile::NO_TYPE;
    };
    // Four corners advance together, each through its own quarter. Going up to and including the
    // half covers the middle line of an odd number: with 5 rows i runs to 2, and the mirrored
    // index from 4 down to 2. Cells met twice do no harm.
    for (int i = 0; i <= rows / 2; ++i)
        for (int j = 0; j <= cols / 2; ++j) {
            correct({i, j});
            correct({rows - 1 - i, j});
            correct({rows - 1 - i, cols - 1 - j});
            correct({i, cols - 1 - j});
        }
    for (int index = 0; index < layout.size(); ++index) {
        Tile& tile = layout[index];
        // What is still HIDE was not reached from the border and counts as enclosed. This has to
        // be noted before the next step turns NO_TYPE back into HIDE, after which the two look
        // alike. On a board of 3 by 3, a hole in the middle of eight playing cells is inside, one
        // in a corner is not.
        tile.isInside = tile.typeTile == TypeTile::HIDE;
        if (tile.typeTile == TypeTile::NO_TYPE) tile.typeTile = TypeTile::HIDE;
    }
}

}  // namespace

// Types are set for all records before any link, as setLinks() works on the whole layout and not
// on one tile. The holes come last, because they are told apart by the types of their neighbours.
BoardLayout LevelConfig::createLayout() const {
    BoardLayout layout(typeField, sizeField.i, sizeField.j);
    for (const TileConfig& tile : maskMoveField) tile.setType(layout[*tile.position]);
    // Entrances come last: each also sets the link of its exit, which the exit's own record would overwrite.
    for (bool isPortal : {false, true})
        for (const TileConfig& tile : maskMoveField)
            if (tile.isHavePortalMain() == isPortal) tile.setLinks(layout, layout.indexOf(*tile.position));
    correctHoles(layout);
    return layout;
}

std::vector<int> LevelConfig::applySubstrate(Board& board, std::int32_t& nextId) const {
    std::vector<int> cells;
    for (const SubstrateConfig& config : substrateDesign) {
        // Records with no position, with 0 layers or without a box are left out, and they use up
        // no id.
        Box* box = config.position && config.number ? board.find(*config.position) : nullptr;
        if (!box) continue;
        box->floor = {.id = nextId++, .numberLayer = std::uint8_t(config.number), .present = true};
        cells.push_back(board.indexOf(*config.position));
    }
    return cells;
}

std::vector<int> LevelConfig::applyPresetElemenets(Board& board, std::int32_t& nextId) const {
    std::vector<int> cells;
    for (const ElementConfig* config : getPresetElements()) {
        Box& box = board[*config->position];
        // Asked before the element is applied, because only cells that were empty until now are
        // returned.
        if (!box.hasElement()) cells.push_back(board.indexOf(*config->position));
        config->applyConfig(box, nextId);
    }
    return cells;
}

// Unlike with the presets, the cell is returned whether or not it already held an element.
std::vector<int> LevelConfig::applyUnPresetElements(Board& board, std::int32_t& nextId) const {
    std::vector<int> cells;
    for (const ElementConfig* config : getUnPresetElements()) {
        config->applyConfig(board[*config->position], nextId);
        cells.push_back(board.indexOf(*config->position));
    }
    return cells;
}

// Puts the whole start field on the board, presets or not, and replaces the element of each box it
// names.
std::vector<int> LevelConfig::applySID(Board& board, std::int32_t& nextId) const {
    std::vector<int> cells;
    for (const ElementConfig& config : seedConfig.primaryField) {
        board[*config.position].element = config.convertToElement(nextId);
        cells.push_back(board.indexOf(*config.position));
    }
    return cells;
}

namespace {

// The design comes before the seed, so where both name a cell the seed's record is applied later.
// The pointers lead into the lists of the level and must not be kept once these change, as in
// setSeed() or emptyStartField().
std::vector<const ElementConfig*> elementsOf(const LevelConfig& level, bool preset) {
    std::vector<const ElementConfig*> found;
    for (const auto* list : {&level.levelDesign, &level.seedConfig.primaryField})
        for (const ElementConfig& config : *list)
            if (config.preset == preset) found.push_back(&config);
    return found;
}

}  // namespace

std::vector<const ElementConfig*> LevelConfig::getPresetElements() const { return elementsOf(*this, true); }

std::vector<const ElementConfig*> LevelConfig::getUnPresetElements() const { return elementsOf(*this, false); }

LevelDescription LevelConfig::getLevelDescription() const {
    // Everything is counted afresh except numberPowers, which is taken over from the stored
    // description.
    LevelDescription counted{.numberPowers = description.numberPowers};

    for (const TileConfig& tile : maskMoveField) {
        if (tile.typeTile == TypeTile::HIDE) continue;
        ++counted.numberTiles;
        // An entrance stands for two pictures, its own and that of its exit, so the exits are not
        // counted by themselves.
        for (const TileLinkConfig& link : tile.linksConfig)
            counted.numberPortals += 2 * (link.type == TypeLink::PORTAL_IN);
    }

    // What is `depth` layers deep needs a picture for every depth up to its own.
    auto countDepth = [](std::array<std::int32_t, 3>& depths, int depth) {
        // Depth 2 adds one to the first two counters, and a further one of depth 3 makes them 2,
        // 2, 1. Depth 0 adds nothing, and neither does a depth beyond the three counters.
        for (int layer = 0; layer < depth && depth <= int(depths.size()); ++layer) ++depths[std::size_t(layer)];
    };
    for (const ElementConfig& design : levelDesign) {
        const EProperty& top = design.properties.back();
        switch (top.typeElement) {
            case TypeElement::STONE: ++counted.numberStone; break;
            case TypeElement::LOCKED: ++counted.numberLocked; break;
            case TypeElement::STOPPER: ++counted.numberStopper; break;
            case TypeElement::PLAGUE: ++counted.numberPlague[0]; break;
            // Ice with 0 in numberLayer still shows one layer and is counted as one.
            case TypeElement::FREEZE: countDepth(counted.numberSand, std::max(top.numberLayer, 1)); break;
            default: counted.numberGrabs += isCollectable(top.typeElement);
        }
    }
    // Must follow the loop over the tiles, which gives the number.
    if (counted.numberPlague[0] > 0) counted.numberPlague[1] = counted.numberTiles;  // it may grow everywhere
    for (const SubstrateConfig& floor : substrateDesign) countDepth(counted.numberSubstrate, floor.number);

    counted.isStandoff = levelTarget.type == TypeTarget::STANDOFF;
    counted.isHaveFireworks = levelTarget.type != TypeTarget::HIGHT_SCORE;
    const TrSetting* lastGrab = nullptr;
    // If several kinds are asked for, the last one in the order of collectableKinds sets the
    // number. A goal of 5 with 2 on the board gives 5; with 6 on the board it stays at 6.
    for (TypeElement kind : collectableKinds)
        if (const TrSetting* setting = levelTarget.findSettingByArgs(0, kind)) lastGrab = setting;
    if (lastGrab) counted.numberGrabs = std::max(counted.numberGrabs, lastGrab->needToCollected);

    return counted;
}

}  // namespace engine
