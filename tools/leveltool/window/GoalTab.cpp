/*
 * Binds the limits, stars and goals of the level to the editor of its target. All controls are
 * bound once, and the type of the target decides which of the four parts for its details is shown.
 * Readers ask the editor again at each showing, so a change of type or of rows needs no new
 * binding. Opening the tab first brings the balance and the target up to date with the level.
 */
#include "tools/leveltool/window/Tabs.h"

namespace tools {

using namespace engine;

namespace {

constexpr std::pair<std::string_view, TypeTarget> kinds[] = {{"Score", TypeTarget::HIGHT_SCORE},
                                                             {"Recipe", TypeTarget::RECIPE},
                                                             {"Collect", TypeTarget::RECIPE_SPECIAL},
                                                             {"Clear floor", TypeTarget::CLEAR_FLOOR},
                                                             {"Standoff", TypeTarget::STANDOFF}};

// One button of the recipe's palette. Its colour and kind are handed to addRecipeComponent as they
// are, and they also make up the icon.
struct Ingredient {
    const char* name;
    int color;
    TypeElement kind;
};
// Jewels are told apart by colour, 1 to 7. The other kinds carry 0 and differ by their kind alone.
constexpr Ingredient ingredients[] = {
    {"Blue", 1, TypeElement::JEWEL},        {"Green", 2, TypeElement::JEWEL}, {"Orange", 3, TypeElement::JEWEL},
    {"Violet", 4, TypeElement::JEWEL},      {"Red", 5, TypeElement::JEWEL},   {"Yellow", 6, TypeElement::JEWEL},
    {"Mossy stone", 7, TypeElement::JEWEL}, {"Stone", 0, TypeElement::STONE}, {"Stopper", 0, TypeElement::STOPPER},
    {"Lock", 0, TypeElement::LOCKED},       {"Ice", 0, TypeElement::FREEZE},
};

void bindLimits(Form& form, const TabContext& context) {
    TargetConstructor& goal = context.creator.targetConstructor;
    // A reference that the readers keep, so target() has to return the same lasting object even
    // when the type of the target changes.
    const Target& target = goal.target();
    form.number(
        "Moves", [&] { return target.limitation.baseValue; }, [&](auto text) { return goal.changeNumberSteps(text); });
    form.number(
        "Extra moves", [&] { return target.limitation.extraValue; },
        [&](auto) { return goal.changeNumberExtraStep(); });
    // The counter is copied into the callbacks, as it would be gone by the time they run. The
    // controls count from 1 and the editor from 0: "Star 3" changes stars[2].
    for (std::size_t star = 0; star < 3; ++star)
        form.number(
            "Star " + std::to_string(star + 1), [&, star] { return target.stars[star].numberPoints; },
            [&, star](auto text) { return goal.changeScoreStar(star, text); });
    form.toggle(
        "Colours may change", [&] { return context.creator.levelConfig().colorChange; },
        [&](bool value) { return goal.actionChangeColorPalette(value); });
}

// What the rows of both kinds of recipe have.
void bindRow(Form& form, std::size_t row, const TabContext& context) {
    TargetConstructor& goal = context.creator.targetConstructor;
    // A row is bound to its place in the list and not to a certain goal. After a removal the same
    // controls show whatever goal now stands at that place, so they must read goal.row(row) anew
    // and keep no copy of it.
    form.icon("Icon", [&, row] { return context.pictures.goalIcon(goal.row(row)); });
    form.number(
        "Amount", [&, row] { return goal.row(row).needToCollected; },
        [&, row](auto text) { return goal.changeNeedToCollect(row, text); });
    form.button("Remove", [&, row] { return goal.removeRecipeComponent(row); });
}

// Binds two lists: a fixed one of ingredients to add, and the goals already in the recipe, whose
// number is asked again through numberRows().
void bindRecipe(Form& form, const TabContext& context) {
    TargetConstructor& goal = context.creator.targetConstructor;
    auto bindIngredient = [&](Form& button, std::size_t index) {
        const Ingredient& ingredient = ingredients[index];
        button.object().setName(ingredient.name);
        button.icon(
            "", [&] { return context.pictures.elementIcon({.color = ingredient.color, .base = {ingredient.kind}}); });
        button.button("", [&] { return goal.addRecipeComponent(ingredient.color, ingredient.kind); });
    };
    auto bindGoal = [&](Form& line, std::size_t row) {
        bindRow(line, row, context);
        // The button sits in a part of its own so that it can be hidden for a row where
        // hasColorButton says no.
        line.part("Next colour", [&, row] { return goal.hasColorButton(row); }).button("", [&, row] {
            return goal.changeColor(row);
        });
    };
    form.rows("Add", "leveltool/IconButton", [] { return std::size(ingredients); }, bindIngredient);
    form.rows("Goals", "leveltool/GoalRow", [&] { return goal.numberRows(); }, bindGoal);
}

// Works on the same rows of the editor as bindRecipe. The conditions in goalTab exclude each
// other, so only one of the two lists is shown at a time.
void bindCollectables(Form& form, const TabContext& context) {
    TargetConstructor& goal = context.creator.targetConstructor;
    auto bindGoal = [&](Form& line, std::size_t row) {
        bindRow(line, row, context);
        line.button("Kind", [&, row] { return goal.changeTypeGrabElement(row); });
        line.field(
            "After moves", [&, row] { return goal.stepInjects(row); },
            [&, row](auto text) { return goal.updateStepInjection(row, text); });
    };
    form.button("Add a collectable", [&] { return goal.addRecipeComponent(0, TypeElement::GRAB); });
    form.rows("Goals", "leveltool/GrabRow", [&] { return goal.numberRows(); }, bindGoal);
}

}  // namespace

Tab goalTab(Form& form, const TabContext& context) {
    TargetConstructor& goal = context.creator.targetConstructor;
    // Makes a condition that can outlive this call: the type is copied, while the editor is held
    // by reference because it lives as long as the window.
    auto is = [&](TypeTarget type) { return [&goal, type] { return goal.target().type == type; }; };
    bindLimits(form, context);
    for (const auto& kind : kinds)
        form.choice(kind.first, is(kind.second), [&] { return goal.changeTypeTarget(kind.second); });

    form.part("Points", is(TypeTarget::HIGHT_SCORE))
        .number(
            "", [&] { return goal.amount(TypeTrSetting::SCORE); },
            [&](auto text) { return goal.changeValueHightScore(text); });
    form.part("Layers of floor", is(TypeTarget::CLEAR_FLOOR))
        .number(
            "", [&] { return goal.amount(TypeTrSetting::FLOOR); },
            [&](auto text) { return goal.changeNumberFloor(text); });
    bindRecipe(form.part("Ingredients", is(TypeTarget::RECIPE)), context);
    bindCollectables(form.part("Collectables", is(TypeTarget::RECIPE_SPECIAL)), context);

    // Only open is set. The board is therefore drawn in full, by the default of Tab, and a click
    // on it is answered by the window with a message that this tab edits nothing there. The empty
    // outcome leaves the status line to the tab's usual hint.
    return {.open = [&] {
        context.creator.balancController.actionUpdateByLevelConfig();
        context.creator.completeTarget();
        return Outcome();
    }};
}

}  // namespace tools
