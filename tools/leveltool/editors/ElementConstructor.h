#pragma once

#include "tools/leveltool/editors/ElementSlot.h"
#include "tools/leveltool/editors/Outcome.h"

namespace tools {

// The working design: an entry of the palette, as the designer has adjusted it. It never touches the level.
class ElementConstructor {
public:
    // What makes sense for the working design.
    struct Controls {
        bool preset = false;
        bool boosters = false;
        bool baseCount = false;
        bool covers = false;
        bool coverCount = false;
        bool operator==(const Controls&) const = default;
    };
    static constexpr int mostLayers = 3;

    Outcome setElementSlot(const PaletteEntry& entry);
    Outcome presetChange(bool value);
    Outcome changePower(engine::TypePower power);
    Outcome changeLayer1(std::string_view text);
    Outcome changeLayer2(std::string_view text);  // of the ice
    // LOCKED or FREEZE, which takes the place of the other.
    Outcome changeCover(engine::TypeElement cover, bool value);

    const ElementSlot& elementSlot() const { return _entry.slot; }
    std::string_view name() const { return _entry.name; }
    Controls controls() const;

private:
    PaletteEntry _entry = elementPalette().front();
};

}  // namespace tools
