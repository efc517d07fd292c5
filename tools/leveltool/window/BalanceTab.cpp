#include "tools/leveltool/desk/Controls.h"
#include "tools/leveltool/window/Tabs.h"

namespace tools {

using namespace engine;

namespace {

std::size_t allColors() { return maxColors; }

void bindColors(Form& form, const TabContext& context) {
    BalanceController& balance = context.creator.balancController;
    const PaletteConfig& palette = context.creator.levelConfig().paletteConfig;
    form.rows("Palette", "leveltool/Swatch", allColors, [&](Form& swatch, std::size_t index) {
        const int color = int(index) + 1;
        swatch.toggle(
            "", [&, color] { return palette.isActiveColor(color); },
            [&, color](bool isActive) { return balance.actionCheckColor(color, isActive); });
        swatch.icon("", [&, color] {
            CellLook look = context.pictures.colorIcon(color);
            if (!palette.isActiveColor(color)) look.layers[0].colour.a = 0.25f;
            return look;
        });
    });
    form.rows("Counts", "leveltool/ColourCount", allColors, [&](Form& row, std::size_t index) {
        const int color = int(index) + 1;
        Form& counter = row.part("", [&, color] { return palette.isActiveColor(color); });
        counter.icon("Icon", [&, color] { return context.pictures.colorIcon(color); });
        counter.number(
            "", [&, index] { return balance.currConfig().colourBalance[index]; },
            [&, color](auto text) { return balance.actionChangeColorBalance(color, text); });
        counter.onShow(
            [&, &numeric = counter.get<UINumeric>("")] { numeric.maxValue = balance.countNumberActionTiles(); });
    });
}

void bindCurrentStep(Form& form, BalanceController& balance) {
    form.label("Step", [&] { return balance.currentEntry() ? "A step of the level" : "A fresh step, not yet added"; });
    form.label("Kind", [&] { return std::string(platform::nameOf(balance.currConfig().type)); });
    form.button("Kind", [&] { return balance.actionChangeType(); });
    form.number(
        "From move", [&] { return balance.currConfig().numberStep; },
        [&](auto text) { return balance.actionChangeNumberStep(text); });
    form.number(
        "Possible moves", [&] { return balance.currConfig().numberMatches; },
        [&](auto text) { return balance.actionChangeNumberMatches(text); });
    form.label("Left", [&] { return balance.leftElements(); });
}

void bindEntries(Form& form, BalanceController& balance) {
    form.button("Fresh step", [&] { return balance.actionCreateConfig(); });
    form.button("Add", [&] { return balance.actionAddedConfig(); });
    form.button("To file", [&] { return balance.actionSaveToFile(); });
    auto bindEntry = [&](Form& row, std::size_t entry) {
        row.label("Entry", [&, entry] { return "From move " + std::to_string(balance.entries()[entry].numberStep); });
        row.choice(
            "Entry", [&, entry] { return balance.currentEntry() == entry; },
            [&, entry] { return balance.actionViewConfig(entry); });
        row.button("Remove", [&, entry] { return balance.actionRemoveBalanceItem(entry); });
    };
    form.rows("Steps", "leveltool/BalanceRow", [&] { return balance.entries().size(); }, bindEntry);
}

}  // namespace

Tab balanceTab(Form& form, const TabContext& context) {
    bindColors(form, context);
    bindCurrentStep(form, context.creator.balancController);
    bindEntries(form, context.creator.balancController);
    return {};
}

}  // namespace tools
