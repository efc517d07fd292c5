#include "platform/device/Preferences.h"

#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "platform/scene/Log.h"

namespace platform {

Preferences::Preferences(std::filesystem::path file) : _file(std::move(file)) {
    std::optional<std::string> text = readFile(_file);
    if (!text) return;
    try {
        readJson(*text, _values, {.source = _file.string()});
    } catch (const DataError& error) {
        _values.clear();
        log(LogLevel::Warning, std::string("the preferences begin anew: ") + error.what());
    }
}

std::optional<std::string> Preferences::get(const std::string& key) const {
    const std::string* value = _values.find(key);
    return value ? std::optional(*value) : std::nullopt;
}

void Preferences::set(const std::string& key, std::string value) {
    _values[key] = std::move(value);
    store();
}

void Preferences::clear() {
    _values.clear();
    store();
}

void Preferences::store() const {
    if (!writeFile(_file, toJson(_values))) log(LogLevel::Error, "can't write " + _file.string());
}

}  // namespace platform
