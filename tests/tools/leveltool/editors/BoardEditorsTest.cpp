#include "Editing.h"
#include "tools/leveltool/editors/Cells.h"

namespace tools {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

class BoardEditors : public Editing {
protected:
    void place(std::string_view name, PVector2 cell) { elements.setElementSlot(cell, entry(name).slot); }
    void makeHole(PVector2 cell) {
        tiles.setTileConfig(cell, false);
        tiles.changeStateTile(TypeTile::HIDE, false);
    }

    ElementConstructor& design = creator.elementConstructor;
    DesignConstructor& elements = creator.designConstructor;
    SubstrateConstructor& floors = creator.substrateConstructor;
};

TEST_F(BoardEditors, PointsKeepTheOrderOfTheClicks) {
    for (PVector2 cell : {PVector2{2, 1}, {0, 0}, {1, 3}, {0, 0}}) tiles.actionSelectPointSloughing(cell);
    EXPECT_THAT(level.pointSoughing, ElementsAre(PVector2{2, 1}, PVector2{1, 3}));
}

TEST_F(BoardEditors, OnlyWithControlAChangeGoesToTheSelection) {
    auto types = [&] { return std::vector{level.maskMoveField[0].typeTile, level.maskMoveField[1].typeTile}; };
    EXPECT_REFUSED(tiles.changeStateTile(TypeTile::HIDE, false), "No tile");
    for (PVector2 cell : {PVector2{0, 0}, {0, 1}}) tiles.setTileConfig(cell, true);
    tiles.changeStateTile(TypeTile::HIDE, true);
    EXPECT_THAT(types(), ElementsAre(TypeTile::HIDE, TypeTile::HIDE));
    tiles.changeStateTile(TypeTile::OUTPUT, false);
    EXPECT_THAT(types(), ElementsAre(TypeTile::HIDE, TypeTile::OUTPUT));
    tiles.setTileConfig({3, 3}, false);
    EXPECT_THAT(tiles.selection(), IsEmpty());
}

TEST_F(BoardEditors, TheLinkThatIsShownIsTheOneThatIsEdited) {
    tiles.updateLinkConfig(Direction::DIR_6);
    tiles.setTileConfig({1, 1}, false);
    EXPECT_REFUSED(tiles.changeStateLink(TypeLink::PORTAL_IN, false), "A portal leads");
    tiles.changeStateLink(TypeLink::DISABLE, false);
    EXPECT_EQ(tileAt(level, {1, 1}).linksConfig[6], TileLinkConfig{.direction = Direction::DIR_6});

    tiles.updateLinkConfig(Direction::DIR_3);
    tiles.changeStateLink(TypeLink::PORTAL_IN, false);
    tiles.setVisiblePortal(true);
    tiles.selectPortal();
    tiles.setTileConfig({4, 5}, false);
    EXPECT_EQ(tiles.tileConfig()->position, (PVector2{1, 1}));
    EXPECT_EQ(tileAt(level, {1, 1}).linksConfig[3],
              (TileLinkConfig{TypeLink::PORTAL_IN, true, true, true, true, PVector2{4, 5}, Direction::DIR_3}));
}

TEST_F(BoardEditors, ATileWithFewerLinksIsPassedOver) {
    LevelConfig opened = level;
    opened.maskMoveField[0].linksConfig.resize(2);
    creator.setLevelConfig(opened, "");
    for (PVector2 cell : {PVector2{0, 1}, {0, 0}}) tiles.setTileConfig(cell, true);
    tiles.updateLinkConfig(Direction::DIR_2);
    EXPECT_REFUSED(tiles.changeStateLink(TypeLink::MAIN, false), "no link right");
    tiles.changeStateLink(TypeLink::MAIN, true);
    EXPECT_EQ(level.maskMoveField[0], opened.maskMoveField[0]);
    EXPECT_TRUE(level.maskMoveField[1].linksConfig[2].enable);
}

TEST_F(BoardEditors, ADesignIsWrittenLayerByLayer) {
    using enum TypeElement;
    using Layers = std::vector<std::pair<TypeElement, int>>;
    auto written = [&] {
        elements.setElementSlot({1, 1}, design.elementSlot());
        EXPECT_EQ(level.levelDesign.size(), 1u);
        Layers layers;
        for (const EProperty& layer : level.levelDesign[0].properties)
            layers.emplace_back(layer.typeElement, layer.numberLayer);
        return layers;
    };
    design.setElementSlot(entry("Green"));
    design.changeCover(FREEZE, true);
    EXPECT_EQ(design.elementSlot().cover.numberLayer, 1);
    design.changeLayer2("3");
    EXPECT_EQ(written(), (Layers{{JEWEL, 1}, {FREEZE, 3}}));
    EXPECT_TRUE(level.levelDesign[0].preset);
    EXPECT_EQ(level.levelDesign[0].color, 2);
    design.changeCover(LOCKED, true);
    EXPECT_FALSE(design.controls().coverCount) << "a lock has no layers to set";
    design.changePower(TypePower::BOOSTER_BOMB_3x3);
    EXPECT_EQ(written(), (Layers{{JEWEL, 2}, {LOCKED, 1}}));
    design.changeCover(LOCKED, false);
    EXPECT_EQ(written().size(), 1u);
    EXPECT_FALSE(level.levelDesign[0].preset);

    design.setElementSlot(entry("Mossy stone"));
    design.changeCover(FREEZE, true);
    EXPECT_EQ(written(), (Layers{{MOSSBEARDS, 0}, {FREEZE, 1}}));
    design.setElementSlot(entry("Stopper"));
    design.changeLayer1("2");
    for (const char* hits : {"0", "4", "", "two"}) EXPECT_REFUSED(design.changeLayer1(hits), "from 1 to 3");
    EXPECT_EQ(written(), (Layers{{STOPPER, 2}}));
    design.setElementSlot(entry("Collectable 3"));
    EXPECT_EQ(written(), (Layers{{GRAB_2, 1}}));

    EXPECT_REFUSED(elements.setElementSlot({1, 1}, {.base = {SUBSTRATE, 1}}), "no template");
    EXPECT_EQ(elements.elementAt({1, 1})->base.type, GRAB_2);
}

TEST_F(BoardEditors, AnyJewelStandsInTheStartField) {
    place("Any jewel", {2, 2});
    EXPECT_EQ(level.seedConfig.primaryField.size(), 1u);
    EXPECT_THAT(level.levelDesign, IsEmpty());
    place("Stone", {2, 2});
    EXPECT_THAT(level.seedConfig.primaryField, IsEmpty());
    EXPECT_EQ(level.levelDesign.size(), 1u);
}

TEST_F(BoardEditors, WhatIsClearedOrHiddenLeavesBothLists) {
    place("Stone", {0, 0});
    place("Stone", {0, 1});
    LevelConfig opened = level;
    opened.seedConfig.primaryField = opened.levelDesign;
    const ElementConfig outside{.position = PVector2{40, 0}};
    opened.levelDesign.push_back(outside);
    creator.setLevelConfig(opened, "");

    place("Eraser", {0, 0});
    makeHole({0, 1});
    EXPECT_EQ(elements.recreateField(), "Dropped 2 elements from holes");
    EXPECT_REFUSED(place("Stone", (PVector2{0, 1})), "hole");
    EXPECT_THAT(level.seedConfig.primaryField, IsEmpty());
    EXPECT_THAT(level.levelDesign, ElementsAre(outside));
}

TEST_F(BoardEditors, AFloorHasOneEntryUntilItsCellIsHidden) {
    floors.setSubstrate({3, 4});
    floors.updateValue("2");
    floors.setSubstrate({3, 4});
    EXPECT_REFUSED(floors.updateValue("4"), "from 0 to 3");
    EXPECT_THAT(level.substrateDesign, ElementsAre(SubstrateConfig{2, PVector2{3, 4}}));
    makeHole({3, 4});
    EXPECT_EQ(floors.recreateField(), "Dropped 1 floor from holes");
    EXPECT_FALSE(floors.position());
}

}  // namespace
}  // namespace tools
