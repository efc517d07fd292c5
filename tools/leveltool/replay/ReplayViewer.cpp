#include "tools/leveltool/replay/ReplayViewer.h"

#include "platform/ui/Interface.h"

namespace tools {

using namespace engine;
using platform::Key;
using std::to_string;

namespace {

struct Marks {
    const char* name;
    std::optional<TypeSelect> select;
};
constexpr Marks marks[] = {{"No marks", TypeSelect::NO_SELECT},
                           {"Both", std::nullopt},
                           {"Possible moves", TypeSelect::SELECT_1},
                           {"Move made", TypeSelect::SELECT_2},
                           {"Other marks", TypeSelect::SELECT_3}};

// By TypeSelect.
constexpr platform::Colour markColours[] = {{}, CellPictures::selected, {1, 0.35f, 0.7f}, {1, 1, 1}};

}  // namespace

ReplayViewer& ReplayViewer::open(platform::Scenes& scenes) {
    platform::Object& scene = scenes.create("leveltool/ReplayViewer");
    return scene.add<ReplayViewer>(scene);
}

ReplayViewer::ReplayViewer(platform::Object& scene)
    : _pictures(*scene.find<level::LevelAssets>()), _form(*scene.child("Window")) {}

void ReplayViewer::created() {
    bindInputs();
    bindSteps();
    bindState(_form.part("Shown", [this] { return _controller.hasPack(); }));
    _form.act([] { return "Name the folder \"states\" of a job of seedgen, a seed and a branch"; });
}

void ReplayViewer::openPack(const std::string& path) {
    _form.act([&] { return _controller.actionLoadLevelStates(validPath(path)); });
}

void ReplayViewer::bindInputs() {
    _form.field("States folder", _controller.pathToConfigs);
    _form.number("Seed", _controller.numberSeed);
    _form.number("Branch", _controller.numberBranch);
    _form.button("Load", [this] { return _controller.actionLoadConfig(); });
}

void ReplayViewer::bindSteps() {
    auto previous = [this] { return _controller.actionPrevMemento(); };
    auto next = [this] { return _controller.actionNextMemento(); };
    _form.button("Previous", previous);
    _form.button("Next", next);
    world().get<platform::Input>().pressed.connect(*this, [=, this](const platform::KeyPress& press) {
        if (world().get<platform::Interface>().focus()) return;  // there they move the cursor
        if (press.key == Key::Left) _form.act(previous);
        if (press.key == Key::Right) _form.act(next);
    });

    for (const Marks& kind : marks) {
        auto choose = [&] {
            _controller.select = kind.select;
            return std::string("Marks: ") + kind.name;
        };
        _form.choice(kind.name, [&] { return _controller.select == kind.select; }, choose);
    }
}

void ReplayViewer::bindState(Form& form) {
    form.label("Index", [this] { return to_string(_controller.idxMemento()); });
    form.label("Last", [this] { return to_string(_controller.lastMemento()); });
    form.label("Kind", [this] { return std::string(platform::nameOf(_controller.memento().type)); });
    form.label("Move", [this] { return to_string(_controller.numberStep()); });
    form.onShow([this, &board = form.get<BoardView>("Board")] {
        board.show(_controller.grid(), [this](PVector2 cell) { return lookOf(cell); });
    });

    auto bindGoal = [this](Form& view, std::size_t index) {
        auto goal = [this, index] { return _controller.memento().targetConfig[index]; };
        view.onShow([&view, goal] { view.object().setName(std::string(platform::nameOf(goal().type))); });
        view.icon("", [this, goal] { return _pictures.goalIcon(goal()); });
        view.label("", [goal] { return to_string(goal().collected) + " / " + to_string(goal().needToCollected); });
        view.part("Complete", [goal] { return goal().collected == goal().needToCollected; });
    };
    form.rows("Goals", "leveltool/GoalView", [this] { return _controller.memento().targetConfig.size(); }, bindGoal);
}

CellLook ReplayViewer::lookOf(PVector2 cell) const {
    CellLook look{.name = "Cell [" + to_string(_controller.grid().indexOf(cell)) + ']'};
    const TileConfig& tile = _controller.tileAt(cell);
    if (tile.typeTile == TypeTile::HIDE) return look;

    _pictures.addTile(look, tile);
    _pictures.addFloor(look, _controller.floorAt(cell));
    if (const TypeSelect mark = _controller.markAt(cell); mark != TypeSelect::NO_SELECT)
        _pictures.addMark(look, markColours[std::size_t(mark)]);
    if (const std::optional<ElementSlot> element = _controller.elementAt(cell)) _pictures.addElement(look, *element);
    for (Direction side : gatesOf(tile)) _pictures.addGate(look, tile.typeTile, side);
    return look;
}

}  // namespace tools
