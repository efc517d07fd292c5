#include "platform/animation/Curve.h"

#include <algorithm>

#include "platform/data/Json.h"

namespace platform {

void Keys::read(JsonReader& reader, Ease ease, const std::function<void()>& readValue) {
    _keys.clear();
    for (reader.beginList(); reader.nextItem();) {
        reader.beginList();
        if (!reader.nextItem()) reader.fail("a key is [time, value] or [time, value, ease]");
        JsonReader at = reader;
        auto time = float(reader.readReal());
        if (time < (_keys.empty() ? 0 : end())) at.fail("keys come in the order of their times");
        _keys.push_back({time, ease});

        if (!reader.nextItem()) reader.fail("a key has a value after its time");
        readValue();
        if (!reader.nextItem()) continue;
        reader.read(type<Ease>(), &_keys.back().ease);
        if (reader.nextItem()) reader.fail("nothing follows the ease");
    }
    if (_keys.empty()) reader.fail("there must be a key");
}

Keys::Place Keys::at(float time) const {
    auto next =
        std::upper_bound(_keys.begin(), _keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    auto index = std::size_t(next - _keys.begin());
    if (next == _keys.begin()) return {0, 0, 0};
    if (next == _keys.end()) return {index - 1, index - 1, 0};
    const Key& before = next[-1];
    return {index - 1, index, eased(next->ease, (time - before.time) / (next->time - before.time))};
}

float Curve::at(float time) const {
    if (_values.empty()) return 0;
    auto [from, to, progress] = _keys.at(time);
    return _values[from] + (_values[to] - _values[from]) * progress;
}

void Curve::read(JsonReader& reader, void* value) {
    Curve& curve = *static_cast<Curve*>(value);
    curve._values.clear();
    curve._keys.read(reader, Ease::Linear, [&] { curve._values.push_back(float(reader.readReal())); });
}

void Curve::write(std::string& out, const void* value) {
    const Curve& curve = *static_cast<const Curve*>(value);
    out += '[';
    for (std::size_t i = 0; i < curve._values.size(); ++i) {
        out += i ? ",[" : "[";
        writeJsonReal(out, curve._keys[i].time, true);
        out += ',';
        writeJsonReal(out, curve._values[i], true);
        out += ',';
        writeJsonText(out, nameOf(curve._keys[i].ease));
        out += ']';
    }
    out += ']';
}

const Type& typeOf(const Curve*) {
    static constexpr CustomKind kind{Curve::read, Curve::write};
    return custom<Curve>("curve", kind);
}

}  // namespace platform
