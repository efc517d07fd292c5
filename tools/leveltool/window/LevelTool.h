#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "tools/leveltool/window/Tabs.h"
#include "tools/leveltool/window/TestPlay.h"

namespace tools {

// The level tool's window (docs/level_tool.md): the top row, the tabs around the board, the test play and the faults.
// When it goes, what is unsaved is kept in the data folder.
class LevelTool : public platform::Component {
public:
    // Opens the scene. Throws a DataError for a server to which the password would go in the open.
    static LevelTool& open(platform::Scenes& scenes, const std::optional<AdminServer>& server = {});
    LevelTool(platform::Object& scene, NetworkService* network);

    void openDocument(std::string path);  // as if it had been typed

    const LevelCreator& levelCreator() const { return _creator; }

protected:
    void created() override;
    void update() override { _testPlay.update(); }
    void destroyed() override;

private:
    void bindTopRow(Form& form);
    void bindTabs(Form& form);
    void bindBoard(Form& form);
    void bindFaults();
    Outcome openTab(std::size_t tab);
    Outcome opening(const Form::Action& action);
    Outcome loadLevel();

    level::GameController& _game;
    LevelCreator _creator;
    LevelConstructor _files{_creator};
    std::unique_ptr<ServerActions> _server;
    CellPictures _pictures{*_game.assets};
    TabContext _context;
    Form _form;
    TestPlay _testPlay{_game, _form, _pictures};
    std::vector<Tab> _tabs;
    std::size_t _tab = 0;
    bool _isTabStale = false;  // it was opened for the level before
};

}  // namespace tools
