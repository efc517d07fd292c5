#pragma once

namespace engine {

inline constexpr int maxColors = 7;     // the colours of a palette; 0 is blank, 7 is the special one
inline constexpr int defMaxColors = 6;  // those that rotate
inline constexpr int colorMossbeards = 7;

// How the colours look in this play of a level. The rules never see it: it is applied when something is
// handed out, so that no level plays differently because of it.
struct ColorRotation {
    bool on = false;
    int indent = 0;

    int shown(int color) const {
        if (!on || color < 1 || color > defMaxColors) return color;
        return (color - 1 + indent) % defMaxColors + 1;
    }
    // The colour of the rules behind a colour as it is shown.
    int stored(int color) const {
        if (!on || color < 1 || color > defMaxColors) return color;
        return (color - 1 + defMaxColors - indent % defMaxColors) % defMaxColors + 1;
    }
    bool operator==(const ColorRotation&) const = default;
};

}  // namespace engine
