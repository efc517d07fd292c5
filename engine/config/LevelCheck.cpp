/*
 * Reading a level, a target or a seed ends here: the checks walk the parsed values and gather
 * faults, each with the dotted path of its field, a text and a mark that tells warnings from
 * errors. One Check object serves one document, and its parts share the list of faults and the
 * path prefix. A level is looked at in two rounds. The first tests ranges and positions, and only
 * when it finds no error does the second build a BoardLayout and look for what spoils play, since
 * that round uses positions and layers without asking again. The free functions wrap this, and
 * refuseFaults turns the first error into an exception.
 */
#include "engine/config/LevelCheck.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "platform/data/Json.h"

namespace engine {

namespace {

constexpr std::int32_t mostOfAnything = 1'000'000'000;  // so that sums of a few still fit
constexpr std::int32_t longestLine = 11;  // from one end to the other: its mask reaches ten cells to each side

std::string item(const char* list, std::size_t index) { return std::string(list) + '[' + std::to_string(index) + ']'; }

std::string text(PVector2 cell) { return '(' + std::to_string(cell.i) + ", " + std::to_string(cell.j) + ')'; }

bool isAmount(std::int32_t value) { return value >= 0 && value <= mostOfAnything; }
bool isCount(std::int32_t value) { return value >= 0 && value <= 1'000'000; }

// Relies on DIR_0 to DIR_3 standing next to each other in the enumeration; the other directions up
// to 7 are refused for portals.
bool isStraight(Direction direction) { return direction >= Direction::DIR_0 && direction <= Direction::DIR_3; }

// Collects the faults of one document. Names are put together only for what is wrong.
class Check {
public:
    explicit Check(std::string path = {}) : _path(std::move(path)) {}

    void error(const std::string& field, std::string text) {
        _faults.push_back({_path + field, std::move(text), false});
    }
    void warn(const std::string& field, std::string text) { _faults.push_back({_path + field, std::move(text), true}); }

    // Goes on inside a field.
    template <class Inside>
    void in(const std::string& field, Inside inside) {
        // The new prefix is put together before the old one is handed over, so the old one comes
        // back whole after the call. Inside "levelTarget", for instance, "stars[1].numberPoints"
        // is reported as "levelTarget.stars[1].numberPoints".
        std::string path = std::exchange(_path, _path + field + '.');
        inside();
        _path = std::move(path);
    }

    // Gives the list away instead of copying it, so it is the last call on a Check.
    std::vector<Fault> faults() { return std::move(_faults); }
    // An empty list and a list of nothing but warnings both count as sound. level() uses this as
    // the gate to its second round.
    bool isSound() const {
        return std::all_of(_faults.begin(), _faults.end(), [](const Fault& fault) { return fault.isWarning; });
    }

    void target(const Target& target);
    // The size is null when a seed is checked by itself: there is no board then, and positions
    // only have to be present.
    void seed(const SeedConfig& seed, const PVector2* sizeField);
    void level(const LevelConfig& level);

private:
    void element(const ElementConfig& design, const char* list, std::size_t index, const PVector2* sizeField);
    void tile(const TileConfig& tile, std::size_t index, PVector2 sizeField);
    void palette(const PaletteConfig& palette);
    void startField(const LevelConfig& level, const BoardLayout& layout);
    void ways(const LevelConfig& level, const BoardLayout& layout);
    void design(const LevelConfig& level, const BoardLayout& layout);
    void goals(const LevelConfig& level, const BoardLayout& layout);

    std::string _path;
    std::vector<Fault> _faults;
};

bool isInside(PVector2 cell, PVector2 size) { return cell.i >= 0 && cell.i < size.i && cell.j >= 0 && cell.j < size.j; }

// True for an element whose outermost layer is a bare jewel with colour 0. BOOSTER_SUPER is exempt
// because it does without a colour. The list of layers must not be empty, which element() has made
// sure of before this is reached.
bool isBlank(const ElementConfig& design) {
    return design.color == 0 && design.power != TypePower::BOOSTER_SUPER &&
           design.properties.back().typeElement == TypeElement::JEWEL;
}

// The cells in which the first fill leaves a jewel that nothing colours. Those that only a slide reaches may as well
// stay empty, and are not among them.
std::vector<PVector2> blankCells(const LevelConfig& level, const BoardLayout& layout) {
    // One slot for each cell, holding the record that has the last word there, or null where no
    // record names the cell.
    std::vector<const ElementConfig*> designs(std::size_t(layout.size()));
    auto designAt = [&](int index) -> auto& { return designs[std::size_t(index)]; };
    std::size_t fallen =
        0;  // presets that leave their cell to another element and come to rest in one without a record
    for (const auto& list : {level.getPresetElements(), level.getUnPresetElements()})
        for (const ElementConfig* design : list) {
            // Presets are entered first and the others after them, so a record that is no preset
            // takes the cell from a preset. The record it pushes out is what the exchange returns,
            // and it is counted in `fallen`.
            const ElementConfig* before = std::exchange(designAt(layout.indexOf(*design->position)), design);
            fallen += before && before->preset && !design->preset;
        }

    std::vector<bool> isFed(designs.size());
    auto isFixed = [](const ElementConfig* design) {
        return design && design->preset && !design->properties.back().falling;
    };
    for (int index : layout.getInputTiles()) {
        if (layout[index].fallsTo() < 0) continue;  // without a way on, an input lets nothing in
        // Follows the fall from the entrance and marks the cells it passes. A hole or a preset
        // that does not fall blocks the way. Stopping at a cell already marked spares a second
        // walk where two runs meet, and also ends a run that goes round in a circle.
        for (; index >= 0 && !isFed[std::size_t(index)] && !layout[index].isHidden() && !isFixed(designAt(index));
             index = layout[index].fallsTo())
            isFed[std::size_t(index)] = true;
    }

    std::vector<PVector2> blank, unnamed;
    for (int index = 0; index < layout.size(); ++index) {
        // A cell with a record is judged by that record alone; a cell without one matters only if
        // the fall reaches it.
        if (designAt(index) && isBlank(*designAt(index))) blank.push_back(layout.cellOf(index));
        if (!designAt(index) && isFed[std::size_t(index)]) unnamed.push_back(layout.cellOf(index));
    }
    // Each fallen preset may fill one cell without a record. With 3 such cells and 3 fallen
    // presets nothing is left blank; with 4 cells and 3 presets one must be, and as it is not
    // known which, all 4 are listed.
    if (unnamed.size() > fallen) blank.insert(blank.end(), unnamed.begin(), unnamed.end());
    return blank;
}

// Looks at a target without any board, so it can run for a document that holds nothing else. What
// depends on the cells of a level is left to goals().
void Check::target(const Target& target) {
    if (!target.findSetting(TypeTrSetting::USER_SCORE))
        error("configuration", "there is no USER_SCORE setting, and nothing else counts the player's score");
    for (std::size_t i = 0; i < target.configuration.size(); ++i) {
        const TrSetting& setting = target.configuration[i];
        auto field = [&](const char* name) { return item("configuration", i) + name; };
        if (!isAmount(setting.needToCollected)) error(field(".needToCollected"), "an amount is 0 or more");
        // Optional settings may stand at 0 without a warning.
        if (!setting.optional && setting.needToCollected == 0)
            warn(field(".needToCollected"), "the goal is met before the first move");
        if (setting.type != TypeTrSetting::ELEMENT) continue;
        if (!setting.component) {
            warn(field(".component"), "it does not say what to collect");
            // The tests below read the component, so a goal without one ends here.
            continue;
        }
        int color = setting.component->colorCmp;
        if (color < 0 || color > maxColors) error(field(".component.colorCmp"), "a colour is 0 to 7");
        const TypeElement kind = setting.component->typeElement;
        // The lookup by colour and kind yields one setting. If two goals ask for the same pair,
        // the one that the lookup does not return gets the warning.
        if (target.findSettingByArgs(color, kind) != &setting)
            warn(field(".component"), "another goal collects the same");
        // A goal counts what leaves the board, and the jewel under a cover stays.
        if (kind == TypeElement::LOCKED || kind == TypeElement::FREEZE)
            warn(field(".component.typeElement"), "nothing counts locks and ice");
    }

    const TrLimitation& limit = target.limitation;
    for (auto [name, value] : {std::pair{"extraValue", limit.extraValue},
                               {"baseValue", limit.baseValue},
                               {"currentValue", limit.currentValue}})
        if (std::abs(std::int64_t(value)) > mostOfAnything)
            error(std::string("limitation.") + name, "the number is too large");
    if (limit.baseValue < 1) warn("limitation.baseValue", "the level has no moves");

    for (std::size_t i = 0; i < target.stars.size(); ++i) {
        if (!isAmount(target.stars[i].numberPoints)) error(item("stars", i) + ".numberPoints", "points are 0 or more");
        // The first star has nothing to be compared with. Equal points are reported too: 100, 200,
        // 200 gives a warning for stars[2].
        if (i && target.stars[i].numberPoints <= target.stars[i - 1].numberPoints)
            warn(item("stars", i) + ".numberPoints", "a star needs more points than the one before it");
    }
    if (target.stars.size() != 3) warn("stars", "a level has three stars");

    // Only warns: a level whose type and settings don't match can still be loaded.
    auto mustCount = [&](TypeTrSetting kind, const char* name) {
        if (!target.findSetting(kind))
            warn("configuration", std::string("a level of this type needs a setting of type ") + name);
    };
    switch (target.type) {
        case TypeTarget::NONE: warn("type", "the level has no goal"); break;
        case TypeTarget::HIGHT_SCORE: mustCount(TypeTrSetting::SCORE, "SCORE"); break;
        case TypeTarget::RECIPE:
        case TypeTarget::RECIPE_SPECIAL: mustCount(TypeTrSetting::ELEMENT, "ELEMENT"); break;
        case TypeTarget::CLEAR_FLOOR: mustCount(TypeTrSetting::FLOOR, "FLOOR"); break;
        case TypeTarget::STANDOFF: mustCount(TypeTrSetting::UNION, "UNION"); break;
    }
}

void Check::element(const ElementConfig& design, const char* list, std::size_t index, const PVector2* sizeField) {
    auto field = [&](const char* name) { return item(list, index) + name; };
    // The position is tested for being there before it is read, and against the board only if
    // there is one.
    if (!design.position)
        error(field(".position"), "it says nothing about the cell");
    else if (sizeField && !isInside(*design.position, *sizeField))
        error(field(".position"), text(*design.position) + " lies outside the board");
    if (design.color < 0 || design.color > maxColors) error(field(".color"), "a colour is 0 to 7");
    if (design.power > TypePower::BOOSTER_SUPER)
        error(field(".power"), "an element carries a booster, 1 to 4, or none");

    std::size_t layers = design.properties.size();
    // At least one layer is a rule that later code builds on: isBlank(), design(), goals() and
    // getLevelDescription() take the last layer without asking whether there is one.
    if (layers < 1 || layers > maxLayers)
        error(field(".properties"), "an element has 1 to " + std::to_string(maxLayers) + " layers");
    for (std::size_t k = 0; k < layers; ++k) {
        const EProperty& layer = design.properties[k];
        if (layer.numberLayer < 0 || layer.numberLayer > 255)
            error(field(".") + item("properties", k) + ".numberLayer", "a layer takes 0 to 255 hits");
    }
}

// Used both for a seed of its own and for the one inside a level. The prefix set by in() makes the
// field names fit either case.
void Check::seed(const SeedConfig& seed, const PVector2* sizeField) {
    for (std::size_t i = 0; i < seed.balancing.size(); ++i) {
        const TuningStep& step = seed.balancing[i];
        auto field = [&](const char* name) { return item("balancing", i) + name; };
        if (!isAmount(step.numberStep)) error(field(".numberStep"), "a number of moves is 0 or more");
        if (!isCount(step.numberMatches)) error(field(".numberMatches"), "a number of moves is 0 to 1000000");
        for (std::size_t k = 0; k < step.colourBalance.size(); ++k)
            if (!isCount(step.colourBalance[k]))
                error(field(".") + item("colourBalance", k), "a number of elements is 0 to 1000000");
    }
    for (std::size_t i = 0; i < seed.primaryField.size(); ++i)
        element(seed.primaryField[i], "primaryField", i, sizeField);
}

void Check::tile(const TileConfig& tile, std::size_t index, PVector2 sizeField) {
    auto field = [&](const char* name) { return item("maskMoveField", index) + name; };
    // Without a usable position the links are not looked at. The error is enough to keep the level
    // from the second round, where createLayout() reads the position of every record.
    if (!tile.position) return error(field(".position"), "it says nothing about the cell");
    if (!isInside(*tile.position, sizeField))
        return error(field(".position"), text(*tile.position) + " lies outside the board");

    for (std::size_t k = 0; k < tile.linksConfig.size(); ++k) {
        const TileLinkConfig& link = tile.linksConfig[k];
        auto linkField = [&](const char* name) { return field(".") + item("linksConfig", k) + name; };
        if (!isDirection(link.direction)) error(linkField(".direction"), "a link has a direction from 0 to 7");
        // Only an entrance has to name its exit, so the other links are done after the test of
        // their direction. For an entrance both tests apply: direction 9 is reported twice, as no
        // direction at all and as one that is not straight.
        if (link.type != TypeLink::PORTAL_IN) continue;
        if (!isStraight(link.direction)) error(linkField(".direction"), "a portal leads left, up, right or down");
        if (!link.posPortalOut)
            error(linkField(".posPortalOut"), "the portal has no exit");
        else if (!isInside(*link.posPortalOut, sizeField))
            error(linkField(".posPortalOut"), text(*link.posPortalOut) + " lies outside the board");
    }
}

// The order matters: size first, then the parts by themselves, then the parts on a board. Errors
// from the first round are gathered together, so one run shows as many of them as it can.
void Check::level(const LevelConfig& level) {
    PVector2 size = level.sizeField;
    // Everything after this measures positions against the size, so a wrong size ends the check
    // with this single fault.
    if (size.i < 1 || size.i > maxSide || size.j < 1 || size.j > maxSide)
        return error("sizeField", "a board has 1 to " + std::to_string(maxSide) + " rows and columns");

    // Called without in(), because palette() writes out the whole name of its field.
    palette(level.paletteConfig);
    in("levelTarget", [&] { target(level.levelTarget); });
    in("seedConfig", [&] { seed(level.seedConfig, &size); });
    for (std::size_t i = 0; i < level.levelDesign.size(); ++i) element(level.levelDesign[i], "levelDesign", i, &size);
    for (std::size_t i = 0; i < level.maskMoveField.size(); ++i) tile(level.maskMoveField[i], i, size);
    for (std::size_t i = 0; i < level.substrateDesign.size(); ++i) {
        const SubstrateConfig& floor = level.substrateDesign[i];
        // applySubstrate() stores the number in eight bits, where 256 would turn into 0.
        if (floor.number < 0 || floor.number > 255)
            error(item("substrateDesign", i) + ".number", "a floor has 0 to 255 layers");
        // Only a warning, since applySubstrate() passes over a record that has no position or
        // finds no box.
        if (!floor.position || !isInside(*floor.position, size))
            warn(item("substrateDesign", i) + ".position", "the floor lies outside the board and is left out");
    }
    for (std::size_t i = 0; i < level.pointSoughing.size(); ++i)
        if (!isInside(level.pointSoughing[i], size))
            warn(item("pointSoughing", i), text(level.pointSoughing[i]) + " lies outside the board and is left out");
    // From here on positions are read without a test and layers are taken from the end of their
    // list. Warnings don't stop the check, an error does.
    if (!isSound()) return;

    // What a player would stumble over on a board that is sound in itself.
    if (std::max(size.i, size.j) > longestLine)
        warn("sizeField", "a line booster clears " + std::to_string(longestLine) + " cells at most");
    const BoardLayout layout = level.createLayout();
    // The passes below are skipped for any other shape, so this warning is the last one such a
    // level gets.
    if (level.typeField != TypeField::RECT) return warn("typeField", "only a RECT board can be played");
    startField(level, layout);
    ways(level, layout);
    design(level, layout);
    goals(level, layout);
}

void Check::palette(const PaletteConfig& palette) {
    const char* field = "paletteConfig.activeColors";
    // None or one colour is an error and keeps the level out, two are only a warning, and from
    // three on there is nothing to say.
    switch (palette.calcNumberActiveColors()) {
        case 0: return error(field, "no colour is active");
        case 1: return error(field, "with one colour a cascade never ends");
        case 2: return warn(field, "with two colours a cascade hardly ends");
        default: return;
    }
}

void Check::startField(const LevelConfig& level, const BoardLayout& layout) {
    const SeedConfig& seed = level.seedConfig;
    // The positions can be read directly, as the first round has refused records without one or
    // with one outside the board.
    for (std::size_t i = 0; i < seed.primaryField.size(); ++i)
        if (const PVector2 cell = *seed.primaryField[i].position; layout[cell].isHidden())
            error(item("seedConfig.primaryField", i) + ".position", text(cell) + " is a hole");
    if (!seed.isPlayedAsItStands()) return;  // its gaps are coloured when it is loaded
    // However many cells stay blank, one fault is reported, and it names the first of them.
    if (const std::vector<PVector2> blank = blankCells(level, layout); !blank.empty())
        error("seedConfig.primaryField", "it leaves " + text(blank.front()) + " without a colour");
}

// Walks over the cells that are no holes and looks at each one three times: at where it falls, at
// its links, and at the end of the run it belongs to.
void Check::ways(const LevelConfig& level, const BoardLayout& layout) {
    int playing = 0;
    std::vector<int> ways(std::size_t(layout.size()));  // that fall into each cell
    for (int index = 0; index < layout.size(); ++index) {
        const Tile& tile = layout[index];
        if (tile.isHidden()) continue;
        ++playing;
        // The comparison with 2 makes the warning come once for a cell, when the second way is
        // found; a third adds nothing. Cells that fall nowhere give a negative index and are not
        // counted.
        if (const int next = tile.fallsTo(); next >= 0 && ++ways[std::size_t(next)] == 2 && !layout[next].isHidden())
            warn("maskMoveField",
                 "two ways lead into " + text(layout.cellOf(next)) + ": jewels come in from one side only");
        // Only the four straight links are tested. Portals are left out of the first warning, as
        // they are not a way to a neighbour, and get a warning of their own if their exit is a
        // hole.
        for (int k = 0; k < 4; ++k) {
            const TileLink& link = tile.links[std::size_t(k)];
            if (link.present && !link.move && !isPortal(link.type) && !layout[link.tile].isHidden())
                warn("maskMoveField", "the way from " + text(layout.cellOf(index)) + " to " +
                                          text(layout.cellOf(link.tile)) +
                                          " has no `move`: hints may show a swap there that is refused");
            if (link.present && link.type == TypeLink::PORTAL_IN && layout[link.linkPortal].isHidden())
                warn("maskMoveField", "the portal at " + text(layout.cellOf(index)) + " leads into a hole");
        }

        // Down to the last cell of the run: there must a chain of gravity start.
        int last = index;
        int steps = 0;
        // A run without a circle passes a cell once at most, so on a board of 9 cells it ends
        // after 8 steps or fewer. Only a circle lets the count go past the size of the board:
        // there the loop runs out with 10.
        for (; steps <= layout.size(); ++steps) {
            int next = layout[last].fallsTo();
            if (next < 0 || layout[next].isHidden()) break;
            last = next;
        }
        if (steps > layout.size())
            warn("maskMoveField", "what falls from " + text(layout.cellOf(index)) + " goes round in a circle");
        else if (last == index &&
                 std::count(level.pointSoughing.begin(), level.pointSoughing.end(), layout.cellOf(last)) == 0)
            warn("pointSoughing", "nothing falls in the run that ends at " + text(layout.cellOf(last)));
    }
    if (playing == 0) warn("maskMoveField", "the board has no cell to play on");
    if (layout.getInputTiles().empty()) warn("maskMoveField", "nothing enters the board: it has no INPUT");
}

void Check::design(const LevelConfig& level, const BoardLayout& layout) {
    // Floors without a position or outside the board have only had a warning, so both have to be
    // ruled out before the layout is asked.
    auto isHidden = [&](const std::optional<PVector2>& cell) {
        return cell && layout.isInside(*cell) && layout[*cell].isHidden();
    };
    for (std::size_t i = 0; i < level.levelDesign.size(); ++i) {
        const ElementConfig& design = level.levelDesign[i];
        if (isHidden(design.position)) warn(item("levelDesign", i) + ".position", "the cell is a hole");
        // Layers are listed from the inside out: the jewel is the first and its cover comes after
        // it. A jewel followed by FREEZE with colour 0 is therefore reported, a lone jewel with
        // colour 0 is not.
        const bool isCovered = design.properties.size() > 1 && design.properties[0].typeElement == TypeElement::JEWEL;
        if (isCovered && design.color == 0 && design.power != TypePower::BOOSTER_SUPER)
            warn(item("levelDesign", i) + ".color", "a covered jewel needs a colour: the refill gives it none");
    }
    for (std::size_t i = 0; i < level.substrateDesign.size(); ++i)
        if (isHidden(level.substrateDesign[i].position))
            warn(item("substrateDesign", i) + ".position", "the cell is a hole");
}

// Compares what the goals ask for with what the board can supply. These are warnings throughout,
// since the level can be loaded even if a goal is out of reach.
void Check::goals(const LevelConfig& level, const BoardLayout& layout) {
    int floors = 0;
    // Adds up layers and not cells: three floors of 2 layers make 6, so a goal of 7 gets the
    // warning.
    for (const SubstrateConfig& floor : level.substrateDesign) floors += floor.number;
    const bool canEnter = std::ranges::count(level.maskMoveField, TypeTile::INPUT_SPECIAL, &TileConfig::typeTile) > 0;

    const Target& target = level.levelTarget;
    for (std::size_t i = 0; i < target.configuration.size(); ++i) {
        const TrSetting& goal = target.configuration[i];
        std::string field = "levelTarget." + item("configuration", i);
        if (goal.type == TypeTrSetting::FLOOR && goal.needToCollected > floors)
            warn(field + ".needToCollected", "the board has only " + std::to_string(floors) + " layers of floor");
        if (goal.type != TypeTrSetting::ELEMENT || !goal.component) continue;
        TypeElement kind = goal.component->typeElement;
        int color = goal.component->colorCmp;
        // Colour 0 names no colour of the palette and is not tested; neither are optional goals,
        // which the player may leave unmet.
        if (color > 0 && !level.paletteConfig.isActiveColor(color) && !goal.optional)
            warn(field + ".component.colorCmp", "the palette leaves this colour out");
        // Counts by the outermost layer, and only in levelDesign: what lies beneath a cover or
        // stands in the seed alone is not in this number.
        const auto there = std::ranges::count(
            level.levelDesign, kind, [](const ElementConfig& design) { return design.properties.back().typeElement; });
        if ((kind == TypeElement::STONE || kind == TypeElement::STOPPER) && there < goal.needToCollected)
            warn(field + ".needToCollected", "the board has only " + std::to_string(there) + " of them");
        // Too few on the board is no trouble as long as more can enter, so the number matters only
        // without an INPUT_SPECIAL. With 2 on the board, a goal of 2 passes and a goal of 3 is
        // reported.
        if (isCollectable(kind) && !canEnter && there < goal.needToCollected)
            warn(field, "collectables can't enter: the board has no INPUT_SPECIAL");
        if (isCollectable(kind) && layout.getOutputTiles().empty())
            warn(field, "collectables can't leave: the board has no OUTPUT");
    }
}

}  // namespace

std::vector<Fault> checkTarget(const Target& target) {
    Check check;
    check.target(target);
    return check.faults();
}

std::vector<Fault> checkSeed(const SeedConfig& seed) {
    Check check;
    check.seed(seed, nullptr);
    return check.faults();
}

std::vector<Fault> checkLevel(const LevelConfig& level) {
    Check check;
    check.level(level);
    return check.faults();
}

// Reads the text twice: first only the keys of the outermost object, to find out what it is, and
// then the whole as that type.
std::vector<Fault> checkDocument(std::string_view text, const platform::JsonOptions& options) {
    platform::JsonReader reader(text, {.source = options.source});
    std::string key;
    // Values of keys that decide nothing are skipped, so names nested deeper can't mislead: a
    // level keeps its "configuration" inside "levelTarget". The first telling key settles the
    // matter, and a document without one, even an empty object, is checked as a level.
    for (reader.beginObject(); reader.nextKey(key); reader.skip()) {
        if (key == "configuration" || key == "limitation")
            return checkTarget(platform::fromJson<Target>(text, options));
        if (key == "primaryField" || key == "balancing")
            return checkSeed(platform::fromJson<SeedConfig>(text, options));
    }
    return checkLevel(platform::fromJson<LevelConfig>(text, options));
}

void refuseFaults(const std::vector<Fault>& faults, const std::string& source) {
    // Stops at the first error, so the exception carries one fault even if there are more.
    // Warnings are passed over. The message reads source, field and text, parted by colons, and
    // leaves the source out if it is empty.
    for (const Fault& fault : faults)
        if (!fault.isWarning)
            throw platform::DataError((source.empty() ? "" : source + ": ") + fault.field + ": " + fault.text);
}

}  // namespace engine
