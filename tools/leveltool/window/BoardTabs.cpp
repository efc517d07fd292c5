// The tabs that edit the board cell by cell.
#include "tools/leveltool/editors/Cells.h"
#include "tools/leveltool/window/Tabs.h"

namespace tools {

using namespace engine;
using platform::Key;

namespace {

// Ties the name of a control to the value it stands for. The tables below have static storage, so
// the callbacks can hold a reference to an entry long after the loop that bound it has ended.
template <class Value>
struct Named {
    std::string_view name;  // of its control
    Value value;
};

constexpr Named<TypeTile> tileTypes[] = {{"Normal", TypeTile::NORMAL},
                                         {"Hole", TypeTile::HIDE},
                                         {"Input", TypeTile::INPUT},
                                         {"Special input", TypeTile::INPUT_SPECIAL},
                                         {"Output", TypeTile::OUTPUT}};
constexpr Named<TypeLink> linkTypes[] = {
    {"Off", TypeLink::DISABLE}, {"Main", TypeLink::MAIN}, {"Side", TypeLink::SIDE}, {"Portal", TypeLink::PORTAL_IN}};
constexpr Named<TypePower> boosters[] = {{"Plain", TypePower::NO_POWER},
                                         {"Row", TypePower::BOOSTER_LINE_HOR},
                                         {"Column", TypePower::BOOSTER_LINE_VER},
                                         {"Bomb", TypePower::BOOSTER_BOMB_3x3}};
constexpr Named<TypeElement> covers[] = {{"Lock", TypeElement::LOCKED}, {"Ice", TypeElement::FREEZE}};

// Either Control key counts. The answer goes along with a change of tile, a change of link or a
// click on a tile, and it is read at the moment of the act, not when the tab is bound.
bool isControlHeld(const platform::Input& input) {
    return input.isHeld(Key::LeftControl) || input.isHeld(Key::RightControl);
}

// The readers here dereference tileConfig() without a check, so the form given must be one that
// shows only while a tile is chosen. tilesTab sees to that with its Inspector part.
void bindTile(Form& form, const TabContext& context) {
    TileConstructor& tiles = context.creator.tileConstructor;
    form.label("Tile", [&] {
        const std::size_t selected = tiles.selection().size();
        return "Tile " + cellText(*tiles.tileConfig()->position) +
               (selected ? ", " + std::to_string(selected) + " selected" : "");
    });
    for (const auto& type : tileTypes)
        form.choice(
            type.name, [&] { return tiles.tileConfig()->typeTile == type.value; },
            [&] { return tiles.changeStateTile(type.value, isControlHeld(context.input)); });
}

// Draws the chosen tile with its gates in the middle, and around it one choice and one icon for
// each entry of directionOffsets. Picking a direction sets what lastLink() returns, and the
// controls of bindLink follow that.
void bindCompass(Form& form, const TabContext& context) {
    TileConstructor& tiles = context.creator.tileConstructor;
    form.icon("Middle", [&] {
        CellLook look;
        context.pictures.addTile(look, *tiles.tileConfig());
        for (Direction side : gatesOf(*tiles.tileConfig()))
            context.pictures.addGate(look, tiles.tileConfig()->typeTile, side);
        return look;
    });
    for (std::size_t index = 0; index < directionOffsets.size(); ++index) {
        // The index is cast straight to a Direction, so the enum and directionOffsets must keep
        // the same order. The value is copied into the callbacks, because it is gone when the loop
        // moves on.
        const auto direction = Direction(index);
        form.choice(
            directionText(direction), [&, direction] { return tiles.lastLink() == direction; },
            [&, direction] { return tiles.updateLinkConfig(direction); });
        form.icon(directionText(direction), [&, direction] {
            // A direction without a link gives a null pointer, and its icon is then an empty look.
            const TileLinkConfig* link = tiles.link(direction);
            return link ? context.pictures.linkIcon(link->type, direction) : CellLook();
        });
    }
}

void bindLink(Form& form, const TabContext& context) {
    TileConstructor& tiles = context.creator.tileConstructor;
    // Looks the link up anew at each call, so the controls follow the direction last picked in the
    // compass. The result can be null. The callbacks take a copy of this lambda, since it is a
    // local that ends with bindLink.
    auto link = [&] { return tiles.link(tiles.lastLink()); };
    form.label("Link", [&] { return "Link " + std::string(directionText(tiles.lastLink())); });
    for (const auto& type : linkTypes)
        form.choice(
            type.name, [&, link] { return link() && link()->type == type.value; },
            [&] { return tiles.changeStateLink(type.value, isControlHeld(context.input)); });

    // The condition also protects the readers inside the part: they dereference link() with no
    // check of their own. A new control here can rely on that, but one bound to the outer form
    // can't.
    Form& portal = form.part("Portal info", [link] { return link() && link()->type == TypeLink::PORTAL_IN; });
    portal.label("Exit", [link] { return link()->posPortalOut ? cellText(*link()->posPortalOut) : "[-, -]"; });
    portal.button("Pick exit", [&] { return tiles.selectPortal(); });
    portal.toggle(
        "Visible", [link] { return link()->visible; }, [&](bool state) { return tiles.setVisiblePortal(state); });
}

// Shows the design that a click on the board will place. The readers go through slot each time
// they run, which needs elementSlot() to return a reference to a slot that lasts as long as the
// form.
void bindWorkingDesign(Form& form, const TabContext& context) {
    ElementConstructor& design = context.creator.elementConstructor;
    const ElementSlot& slot = design.elementSlot();
    // Makes a part that is shown while one flag of controls() is set. The flag is passed as a
    // pointer to member and read again at each showing, so the part comes and goes as the design
    // changes.
    auto part = [&](std::string_view name, bool ElementConstructor::Controls::* control) -> Form& {
        return form.part(name, [&design, control] { return design.controls().*control; });
    };
    form.label("Design", [&] { return std::string(design.name()); });
    form.icon("Preview", [&] { return context.pictures.elementIcon(slot); });

    part("Preset", &ElementConstructor::Controls::preset)
        .toggle("", [&] { return slot.preset; }, [&](bool value) { return design.presetChange(value); });
    part("Hits", &ElementConstructor::Controls::baseCount)
        .number("", [&] { return slot.base.numberLayer; }, [&](auto text) { return design.changeLayer1(text); });
    part("Layers of ice", &ElementConstructor::Controls::coverCount)
        .number("", [&] { return slot.cover.numberLayer; }, [&](auto text) { return design.changeLayer2(text); });

    Form& boosterRow = part("Boosters", &ElementConstructor::Controls::boosters);
    for (const auto& booster : boosters)
        boosterRow.choice(
            booster.name, [&] { return slot.typePower == booster.value; },
            [&] { return design.changePower(booster.value); });
    // Covers are toggles and not choices, so one can be switched off again: changeCover gets both
    // the cover and the wanted state. As slot.cover has one type, at most one toggle reads as on.
    Form& coverRow = part("Covers", &ElementConstructor::Controls::covers);
    for (const auto& cover : covers)
        coverRow.toggle(
            cover.name, [&] { return slot.cover.type == cover.value; },
            [&](bool value) { return design.changeCover(cover.value, value); });
}

}  // namespace

Tab tilesTab(Form& form, const TabContext& context) {
    TileConstructor& tiles = context.creator.tileConstructor;
    form.part("No tile", [&] { return !tiles.tileConfig(); });
    form.part("Picking", [&] { return tiles.isSelectingPortal(); });
    // Shown only with a tile chosen and no portal exit being picked. The three binders below
    // depend on the first half of this condition.
    Form& inspector = form.part("Inspector", [&] { return tiles.tileConfig() && !tiles.isSelectingPortal(); });
    bindTile(inspector, context);
    bindCompass(inspector, context);
    bindLink(inspector, context);

    // Space is tested first, so with Space and Control both held the click goes to
    // actionSelectPointSloughing and Control has no effect.
    auto click = [&](PVector2 cell) {
        return context.input.isHeld(Key::Space) ? tiles.actionSelectPointSloughing(cell)
                                                : tiles.setTileConfig(cell, isControlHeld(context.input));
    };
    // The three tests are independent, so one cell can bear the mark of the selection, the mark of
    // the tile in the inspector and a badge. The badge is the number found for the cell in
    // pointSoughing.
    auto mark = [&](PVector2 cell, CellLook& look) {
        if (findPosition(tiles.selection(), cell)) context.pictures.addMark(look, CellPictures::selected);
        if (tiles.tileConfig() && tiles.tileConfig()->position == cell) context.pictures.addMark(look, {});
        if (const auto point = findPosition(context.creator.levelConfig().pointSoughing, cell))
            look.badge = std::to_string(*point);
    };
    return {.shows = Tab::Shows::Tiles, .cellName = "TileController", .click = click, .mark = mark};
}

// Two editors share the work: one holds the working design, which the palette and the controls
// change, and the other puts that design into the cells.
Tab elementsTab(Form& form, const TabContext& context) {
    ElementConstructor& design = context.creator.elementConstructor;
    DesignConstructor& elements = context.creator.designConstructor;
    auto bindEntry = [&](Form& swatch, std::size_t index) {
        // The callbacks keep this reference after bindEntry returns, so the palette's entries must
        // stay where they are. The index is needed only while binding and is not captured.
        const PaletteEntry& entry = elementPalette()[index];
        swatch.object().setName(std::string(entry.name));
        swatch.icon("", [&] { return context.pictures.elementIcon(entry.slot); });
        swatch.choice("", [&] { return design.name() == entry.name; }, [&] { return design.setElementSlot(entry); });
    };
    form.rows("Palette", "leveltool/Swatch", [] { return elementPalette().size(); }, bindEntry);
    bindWorkingDesign(form, context);

    // The slot is read at the click, so a cell gets the design as it stands then, with the latest
    // changes to hits, covers or booster.
    return {.shows = Tab::Shows::Elements,
            .cellName = "Element",
            .open = [&] { return elements.recreateField(); },
            .click = [&](PVector2 cell) { return elements.setElementSlot(cell, design.elementSlot()); }};
}

Tab floorTab(Form& form, const TabContext& context) {
    SubstrateConstructor& floors = context.creator.substrateConstructor;
    // Dereferences position(), so it may run only while a cell is chosen. Its users are all inside
    // the Editor part, which has that as its condition. The preview copies this lambda because it
    // is a local.
    auto layers = [&] { return floors.numberLayer(*floors.position()); };
    Form& editor = form.part("Editor", [&] { return floors.position().has_value(); });
    editor.label("Cell", [&] { return cellText(*floors.position()); });
    editor.number("Layers", layers, [&](auto text) { return floors.updateValue(text); });
    editor.icon("Preview", [&, layers] {
        CellLook look;
        // A default tile serves as the ground under the floor layers, so the preview doesn't
        // depend on the type of the chosen cell.
        context.pictures.addTile(look, {});
        context.pictures.addFloor(look, layers());
        return look;
    });

    auto mark = [&](PVector2 cell, CellLook& look) {
        // With no cell chosen, position() is empty and equals no cell, so nothing is marked.
        if (floors.position() == cell) context.pictures.addMark(look, CellPictures::selected);
    };
    return {.shows = Tab::Shows::Floor,
            .cellName = "Substrate",
            .open = [&] { return floors.recreateField(); },
            .click = [&](PVector2 cell) { return floors.setSubstrate(cell); },
            .mark = mark};
}

}  // namespace tools
