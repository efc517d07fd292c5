#pragma once

#include <filesystem>
#include <string>

#include "platform/data/Json.h"
#include "platform/data/Resources.h"

// Reading the server's files. All of these throw a DataError that names the file.
namespace server {

inline std::string readWhole(const std::filesystem::path& file) {
    auto bytes = platform::readFile(file);
    if (!bytes) throw platform::DataError(file.string() + " can't be read");
    return std::move(*bytes);
}

// `strict`: a key that the record doesn't have is an error.
template <class Record>
Record readDocument(const std::filesystem::path& file, bool strict = true) {
    return platform::fromJson<Record>(readWhole(file), {.source = file.string(), .strict = strict, .comments = true});
}

// A field of a document, for checks that say where something is wrong.
class Place {
public:
    explicit Place(const std::filesystem::path& file) : _name(file.string() + ": ") {}

    Place item(std::string_view list, std::size_t index) const {
        Place place = *this;
        place._name.append(list).append("[" + std::to_string(index) + "].");
        return place;
    }
    void require(bool holds, std::string_view field, std::string_view rule) const {
        if (!holds) throw platform::DataError(_name + std::string(field) + " " + std::string(rule));
    }
    // Hands each item of a list to the check, with its place.
    template <class List, class Check>
    void each(std::string_view name, const List& list, Check check) const {
        for (std::size_t i = 0; i < list.size(); ++i) check(list[i], item(name, i));
    }
    // The same for rows whose ids count from 1.
    template <class List, class Check>
    void eachNumbered(std::string_view name, const List& list, Check check) const {
        std::int32_t id = 0;
        each(name, list, [&](const auto& row, const Place& place) {
            ++id;
            place.require(row.id == id, "id", "must be " + std::to_string(id));
            check(row, place);
        });
    }

private:
    std::string _name;
};

}  // namespace server
