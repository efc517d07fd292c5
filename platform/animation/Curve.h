#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/animation/Ease.h"

namespace platform {

// Key frames: the moments at which something has a given value, and the ease with which it gets there.
class Keys {
public:
    struct Key {
        float time;
        Ease ease;
    };
    struct Place {
        std::size_t from, to;  // two keys, or twice the same
        float progress;        // how far the value has come from the one to the other
    };

    // Reads a list of [time, value] or [time, value, "ease"], and calls `readValue` where a value stands.
    void read(JsonReader& reader, Ease ease, const std::function<void()>& readValue);

    Place at(float time) const;
    float end() const { return _keys.back().time; }
    const Key& operator[](std::size_t index) const { return _keys[index]; }

private:
    std::vector<Key> _keys;
};

// A number that changes over time, as an effect's document gives it: [[0, 1], [0.8, 0.5, "OutQuad"]].
class Curve {
public:
    float at(float time) const;  // 0 for an empty curve; before the first key and after the last one it stands still

private:
    friend const Type& typeOf(const Curve*);
    static void read(JsonReader& reader, void* value);
    static void write(std::string& out, const void* value);

    Keys _keys;
    std::vector<float> _values;
};
const Type& typeOf(const Curve*);

}  // namespace platform
