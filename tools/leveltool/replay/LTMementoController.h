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
    Outcome actionLoadLevelStates(const std::filesystem::path& file);  // the fields follow "states/SEED/BRANCH.txt"
    Outcome actionLoadConfig(std::string_view config, const std::string& source);
    Outcome actionNextMemento();
    Outcome actionPrevMemento();

    // Which marks are shown until the next step. Absent: the possible moves, and over them the one that was made.
    std::optional<engine::TypeSelect> select;

    bool hasPack() const { return !_pack.list.empty(); }
    // The rest needs one.
    std::size_t idxMemento() const { return _idxMemento; }
    std::size_t lastMemento() const { return _pack.list.size() - 1; }
    int numberStep() const;  // the last one told, up to this state
    const LTMemento& memento() const { return _pack.list[_idxMemento]; }

    engine::Grid grid() const;
    const engine::TileConfig& tileAt(engine::PVector2 cell) const;
    std::optional<ElementSlot> elementAt(engine::PVector2 cell) const;
    int floorAt(engine::PVector2 cell) const;  // as the last list of them says, up to this state
    engine::TypeSelect markAt(engine::PVector2 cell) const;

private:
    Outcome changeMemento(std::size_t index);
    // The last state, up to the one that is shown, of which that is true; null without one.
    template <class Condition>
    const LTMemento* last(Condition condition) const;

    LTMementoPack _pack;
    std::size_t _idxMemento = 0;
};

}  // namespace tools
