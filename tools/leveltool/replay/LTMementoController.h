#pragma once

#include <optional>
#include <string>
#include <vector>

#include "tools/leveltool/editors/ElementSlot.h"
#include "tools/leveltool/editors/Outcome.h"
#include "tools/seedgen/search/LTMemento.h"

namespace tools {

// Steps through a pack of the states that a board went through in one play of the seed generator. It needs no window.
// A pack that is refused leaves the last one as it was.
class LTMementoController {
public:
    // As they were typed: the generator's folder "states", and which play of which seed.
    std::string pathToConfigs;
    int numberSeed = 1;
    int numberBranch = 1;

    Outcome actionLoadConfig();
    Outcome actionLoadLevelStates(const std::filesystem::path& file);
    Outcome actionLoadConfig(std::string_view config, const std::string& source);
    Outcome actionNextMemento();
    Outcome actionPrevMemento();

    // Which marks are shown until the next step. Absent: the possible moves, and over them the one that was made.
    std::optional<engine::TypeSelect> select;

    bool hasPack() const { return !_pack.list.empty(); }
    // The rest needs one.
    std::size_t idxMemento() const { return _idxMemento; }
    std::size_t lastMemento() const { return _pack.list.size() - 1; }
    int numberStep() const { return _numberStep; }  // of the last state that told one
    const LTMemento& memento() const { return _pack.list[_idxMemento]; }

    engine::Grid grid() const;
    const engine::TileConfig& tileAt(engine::PVector2 cell) const;
    std::optional<ElementSlot> elementAt(engine::PVector2 cell) const;
    int floorAt(engine::PVector2 cell) const { return _floors[std::size_t(grid().indexOf(cell))]; }
    engine::TypeSelect markAt(engine::PVector2 cell) const;

private:
    Outcome changeMemento(std::size_t index);

    LTMementoPack _pack;
    std::size_t _idxMemento = 0;
    int _numberStep = 0;
    std::vector<int> _floors;  // of the last state that had a list of them
};

}  // namespace tools
