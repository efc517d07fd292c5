/*
 * Puts the window together and steers which tab is open. User actions run through the form's
 * act(), and after that the board and the faults are rebuilt from the level by onShow handlers. An
 * action that brings another level goes through opening(), which ends on the first tab; when a
 * level is replaced in another way, a flag marks the open tab as stale. The tabs have to be bound
 * before the first showing, since the board's handler indexes them.
 */
#include "tools/leveltool/window/LevelTool.h"

#include <algorithm>

#include "platform/device/Device.h"
#include "platform/ui/Label.h"
#include "tools/leveltool/editors/Cells.h"
#include "tools/leveltool/window/EditedBoard.h"

namespace tools {

using namespace platform;
using engine::PVector2;

namespace {

struct TabKind {
    const char* name;
    Tab (*bind)(Form&, const TabContext&);
    const char* use;  // what the status line says of it
};
// The order counts: a tab's index is its place here, and opening() goes to index 0 for the tiles.
// Each name also forms the names of two controls, such as "Tabs/Tiles" and "TilesPanel", which the
// scene must have.
constexpr TabKind tabKinds[] = {{"Tiles", tilesTab, "Click a tile to change it"},
                                {"Elements", elementsTab, "Choose an element, and click the cells that it is for"},
                                {"Floor", floorTab, "Click a cell to set its layers"},
                                {"Goal", goalTab, "What the level asks for"},
                                {"Balance", balanceTab, "The level's colours, and what the refill aims at"},
                                {"Tutorial", tutorialTab, "The steps of a tutorial, which has a file of its own"},
                                {"Files", filesTab, "Projects, seeds, and the files for a test"},
                                {"Server", serverTab, "Levels and seeds of the admin server"}};

}  // namespace

LevelTool& LevelTool::open(Scenes& scenes, const std::optional<AdminServer>& server) {
    Object& scene = scenes.create("leveltool/LevelTool");
    // Without a server the pointer is null. No ServerActions is then made, and the server tab gets
    // a null server in its context.
    return scene.add<LevelTool>(scene, server ? &scene.add<NetworkService>(*server) : nullptr);
}

// Members are initialised in the order of their declaration, not of this list. The context takes
// the raw pointer from _server and the test play takes _form, so each must stay declared after
// what it uses.
LevelTool::LevelTool(Object& scene, NetworkService* network)
    : _game(*scene.find<level::GameController>()),
      _creator(scene.world().get<Scenes>().assets(), scene.world().get<Device>().folder() / "unsaved",
               Rng(scene.world().random.next())),
      _server(network ? std::make_unique<ServerActions>(_creator, _files, *network) : nullptr),
      _context{_creator,
               _files,
               _server.get(),
               _pictures,
               scene.world().get<Input>(),
               [this](const Form::Action& action) { return opening(action); }},
      _form(*scene.child("Window")) {}

void LevelTool::created() {
    Form& editing = _form.part("Editing", [this] { return !_testPlay.isShown(); });
    bindTopRow(editing);
    bindTabs(editing);
    bindBoard(editing);
    bindFaults();

    _creator.testLoaded.connect(*this, [this](auto configurator) { _testPlay.load(std::move(configurator)); });
    // A half-typed edit belongs to the level before and is dropped. The tab is only marked here;
    // openTab() clears the mark when it opens one.
    _creator.replaced.connect(*this, [this] {
        _form.dropEdit();
        _isTabStale = true;
    });
    if (_server)
        _server->told.connect(*this, [this](const Outcome& outcome) {
            // An action may tell of its own steps as well: then this is one act within another.
            _form.act([&] { return both(outcome, _isTabStale ? openTab(_tab) : ""); });
        });
    _form.act([] { return "A new level. It needs INPUT tiles, and a point at the foot of every run"; });
}

void LevelTool::openDocument(std::string path) {
    _files.pathLevelConfig = std::move(path);
    _form.act([this] { return loadLevel(); });
}

void LevelTool::destroyed() { _creator.keepUnsaved(); }

// ---------------------------------------------------------------------------------------------------

void LevelTool::bindTopRow(Form& form) {
    form.number("Rows", _files.width, 1, engine::maxSide);
    form.number("Columns", _files.height, 1, engine::maxSide);
    // The name of the outer call is the member function. It runs createLevel and then goes to the
    // Tiles tab, so the user doesn't stay on a tab opened for the old level.
    form.button("New", [this] { return opening([this] { return _files.createLevel(); }); });
    form.field("Level file", _files.pathLevelConfig);
    form.button("Open", [this] { return loadLevel(); });
    form.button("Save", [this] { return _files.saveLevel(); });
    form.part("Unsaved", [this] { return _creator.isUnsaved(); });
    form.button("Test", [this] { return _creator.testLevelConfig(); });
}

void LevelTool::bindTabs(Form& form) {
    for (const TabKind& kind : tabKinds) {
        // The size before push_back is the index that the new tab will get. It is copied into the
        // callbacks, while kind can be held by reference because its table is static.
        const std::size_t tab = _tabs.size();
        auto isOpen = [this, tab] { return _tab == tab; };
        form.choice(std::string("Tabs/") + kind.name, isOpen, [this, tab, &kind] {
            const Outcome told = openTab(tab);
            // What the tab says on opening comes before the general hint, which is used only if
            // the tab says nothing.
            return told.empty() ? kind.use : told;
        });
        _tabs.push_back(kind.bind(form.part(std::string(kind.name) + "Panel", isOpen), _context));
    }
}

void LevelTool::bindBoard(Form& form) {
    BoardView& view = form.get<BoardView>("Board");
    view.clicked.connect(*this, [this](PVector2 cell) {
        _form.act([&] { return _tabs[_tab].click ? _tabs[_tab].click(cell) : "This tab edits nothing on the board"; });
    });
    form.onShow([this, &view] {
        // A fresh board for each showing keeps its references to links in step with the level. The
        // callback holds it by reference, so show() must be done with it before this handler ends.
        const EditedBoard board(_context, _tabs[_tab]);
        view.show(gridOf(_creator.levelConfig()), [&](PVector2 cell) { return board.lookOf(cell); });
    });
}

void LevelTool::bindFaults() {
    _form.onShow([this, &errors = _form.get<Label>("Errors"), &warnings = _form.get<Label>("Warnings"),
                  &summary = _form.get<Label>("Summary")] {
        errors.text = warnings.text = "";
        const std::vector<engine::Fault> faults = _creator.faults();
        for (const engine::Fault& fault : faults) {
            std::string& list = fault.isWarning ? warnings.text : errors.text;
            list += (list.empty() ? "" : "\n") + fault.field + ": " + fault.text;
        }
        errors.object().setActive(!errors.text.empty());
        // Errors are what is left after the warnings: 5 faults with 2 warnings give 3 errors.
        const auto count = std::size_t(std::ranges::count(faults, true, &engine::Fault::isWarning));
        summary.text = countText(faults.size() - count, "error") + '\n' + countText(count, "warning");
    });
}

// The index and the flag are set before open() runs. The tab therefore stays switched if open()
// throws, and a replacement of the level during open() can mark it as stale again.
Outcome LevelTool::openTab(std::size_t tab) {
    _tab = tab;
    _isTabStale = false;
    return _tabs[tab].open ? _tabs[tab].open() : "";
}

// Work on another level begins with its tiles.
Outcome LevelTool::opening(const Form::Action& action) {
    // Runs first, so that an action that throws leaves the user on the tab where they were.
    Outcome outcome = action();
    return both(std::move(outcome), openTab(0));
}

Outcome LevelTool::loadLevel() {
    return opening([this] { return _files.loadLevel(); });
}

}  // namespace tools
