#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "platform/data/OrderedMap.h"

namespace platform {

// A key-value store for small things that the player's device remembers: texts under keys, in one file. Every change is
// on the disk when the call returns.
class Preferences {
public:
    explicit Preferences(std::filesystem::path file);

    std::optional<std::string> get(const std::string& key) const;
    void set(const std::string& key, std::string value);
    void clear();  // forgets all keys

private:
    void store() const;

    std::filesystem::path _file;
    OrderedMap<std::string, std::string> _values;
};

}  // namespace platform
