// The tabs that bring a level to the disk and to the server.
#include "platform/ui/Control.h"
#include "tools/leveltool/window/Tabs.h"

namespace tools {

namespace {

// Each entry holds a member function without arguments, so that one loop can bind all the buttons.
// A new action needs only a line here and a control of that name in the panel.
constexpr std::pair<std::string_view, Outcome (ServerActions::*)()> serverButtons[] = {
    {"Fetch", &ServerActions::loadLevelConfigFromServer},
    {"Upload", &ServerActions::uploadLevelConfigToServer},
    {"Update", &ServerActions::updateLevelConfigServer},
    {"Upload the seed of the last test", &ServerActions::uploadSeedConfigToServer},
    {"Test with this seed", &ServerActions::testSeedFromServer},
    {"Upload seeds and statistics", &ServerActions::loadLevelSIDResult},
};

}  // namespace

Tab filesTab(Form& form, const TabContext& context) {
    LevelConstructor& files = context.files;
    form.field("Project folder", files.pathLevelProject);
    // The only button here that goes through context.opening: it brings another level, so the
    // window must go to the Tiles tab afterwards. The others leave the open tab as it is.
    form.button("Open project", [&] { return context.opening([&] { return files.loadProject(); }); });
    form.button("Save project", [&] { return files.saveProject(); });
    form.field("Seed folder", files.pathForSID);
    form.button("Write five seeds", [&] { return files.generateSID(); });
    form.field("Seed file", files.pathSeedConfig);
    form.field("Tutorial for tests", files.pathTutorialFotTest);
    form.button("Test with these files", [&] { return files.testLevelSeed(); });
    form.button("Rewrite every target.txt", [&] { return files.testCreateTarget(); });
    return {};
}

Tab serverTab(Form& form, const TabContext& context) {
    ServerActions* server = context.server;
    // Everything below the early return dereferences the server. Without one, the controls under
    // "Column" are switched off and none is bound, and the returned open() puts the reason on the
    // status line in place of the usual hint.
    form.object("No server").setActive(!server);
    if (!server) {
        for (platform::Control* control : form.object("Column").findAll<platform::Control>(platform::Among::All))
            control->isInteractable = false;
        return {.open = [] { return "There is no server: start the tool with --server FILE"; }};
    }
    form.number("Level number", server->fieldLevelID);
    form.number("Record id", server->fieldID);
    form.number("Seed id", server->seedIdOnServer);
    form.number("For level", server->levelIdForSeed);
    form.field("Results folder", server->pathForSeedDResults);
    for (const auto& button : serverButtons)
        form.button(button.first, [server, &button] { return (server->*button.second)(); });
    return {};
}

}  // namespace tools
