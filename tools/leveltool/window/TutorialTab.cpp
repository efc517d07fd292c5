#include "tools/leveltool/editors/Cells.h"
#include "tools/leveltool/window/Tabs.h"

namespace tools {

using namespace engine;

namespace {

constexpr std::pair<std::string_view, TutorialConstructor::CellsOfStep> lists[] = {
    {"Input cells", &SGTutorialConfig::inputPosition}, {"Lit cells", &SGTutorialConfig::backlightPosition}};

void bindStep(Form& form, std::size_t step, TutorialConstructor& tutorial) {
    auto config = [&tutorial, step]() -> const SGTutorialConfig& { return tutorial.getConfig()[step]; };
    form.label("Number", [step] { return std::to_string(step + 1); });
    form.label("Kind", [=] { return std::string(platform::nameOf(config().type)); });
    form.button("Kind", [&, step] { return tutorial.actionChangeTypeTutorial(step); });
    form.button("Remove", [&, step] { return tutorial.actionRemoveConfig(step); });

    Form& powerUp = form.part("Power-up", [=] { return TutorialConstructor::hasPowerUp(config().type); });
    powerUp.label("", [=] { return std::string(TutorialConstructor::converPowerUp(config().activePowerUp)); });
    powerUp.button("", [&, step] { return tutorial.actionChangeTypePowerUp(step); });

    for (const auto& list : lists) {
        form.label(list.first, [&, config] {
            return std::string(list.first) + ": " + std::to_string((config().*list.second).size());
        });
        form.choice(
            list.first, [&, step] { return tutorial.isPicking(step, list.second); },
            [&, step] { return tutorial.actionSelectItems(step, list.second); });
    }
}

}  // namespace

Tab tutorialTab(Form& form, const TabContext& context) {
    TutorialConstructor& tutorial = context.creator.tutorial;
    LevelConstructor& files = context.files;
    form.field("Tutorial file", files.pathTutorial);
    form.part("Unsaved tutorial", [&] { return tutorial.isUnsaved(); });
    form.button("New tutorial", [&] { return files.actionCreateConfigs(); });
    form.button("Open tutorial", [&] { return files.actionLoadTutorial(); });
    form.button("Save tutorial", [&] { return files.actionSaveTutorial(); });
    form.button("Add a step", [&] { return tutorial.actionCreateConfig(); });
    form.part("Done", [&] { return tutorial.currList() != nullptr; }).button("", [&] {
        tutorial.closePicker();
        return "The cells are chosen";
    });
    form.rows(
        "Steps", "leveltool/TutorialRow", [&] { return tutorial.getConfig().size(); },
        [&](Form& row, std::size_t step) { bindStep(row, step, tutorial); });

    auto mark = [&](PVector2 cell, CellLook& look) {
        const TutorialConstructor::Cells* cells = tutorial.currList();
        if (!cells) return;
        look.position = "[ " + std::to_string(cell.i) + ", " + std::to_string(cell.j) + " ]";
        for (std::size_t place = 0; place < cells->size(); ++place)
            if ((*cells)[place] == cell) look.badge = std::to_string(place);
        if (!look.badge.empty()) context.pictures.addMark(look, CellPictures::selected);
    };
    return {.click = [&](PVector2 cell) { return tutorial.actionOnClickItem(cell); }, .mark = mark};
}

}  // namespace tools
