#pragma once

#include <functional>

#include "platform/input/Input.h"
#include "tools/leveltool/desk/CellPictures.h"
#include "tools/leveltool/desk/Form.h"
#include "tools/leveltool/project/ServerActions.h"

// The tabs of the level tool. Each function binds a panel's controls to an editor, and says what the tab does with the
// board.
namespace tools {

// What a tab works with. All of it lives as long as the window.
struct TabContext {
    LevelCreator& creator;
    LevelConstructor& files;
    ServerActions* server;  // null without one
    const CellPictures& pictures;
    const platform::Input& input;
    std::function<Outcome(const Form::Action&)> opening;  // runs an action that brings another level
};

struct Tab {
    // What is drawn in full; the rest is dimmed.
    enum class Shows { Tiles, Elements, Floor, Board };

    Shows shows = Shows::Board;
    std::string_view cellName = "Cell";
    Form::Action open = {};
    std::function<Outcome(engine::PVector2)> click = {};
    std::function<void(engine::PVector2, CellLook&)> mark = {};
};

Tab tilesTab(Form& form, const TabContext& context);
Tab elementsTab(Form& form, const TabContext& context);
Tab floorTab(Form& form, const TabContext& context);
Tab goalTab(Form& form, const TabContext& context);
Tab balanceTab(Form& form, const TabContext& context);
Tab tutorialTab(Form& form, const TabContext& context);
Tab filesTab(Form& form, const TabContext& context);
Tab serverTab(Form& form, const TabContext& context);

}  // namespace tools
