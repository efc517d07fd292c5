#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "framework/core/DebugUtils.h"

// For the sources of models and controllers: searching their lists, and telling of what is passed over.
namespace app {

// The first item whose field (or any other projection) has the value; absent when none has.
template <class Items, class Field, class Value>
auto findBy(Items&& items, Field field, const Value& value) -> decltype(&*std::ranges::begin(items)) {
    for (auto& item : items)
        if (std::invoke(field, item) == value) return &item;
    return nullptr;
}

// The same for a list of shared records.
template <class Record, class Field, class Value>
std::shared_ptr<Record> findShared(const std::vector<std::shared_ptr<Record>>& records, Field field,
                                   const Value& value) {
    for (const auto& record : records)
        if (record && std::invoke(field, *record) == value) return record;
    return nullptr;
}

template <class Item>
void eraseFirst(std::vector<Item>& items, const Item& item) {
    if (auto found = std::ranges::find(items, item); found != items.end()) items.erase(found);
}

inline void logOther(std::string_view line) { framework::DebugUtils::log(line, framework::DebugGroup::Other); }

// Something of a reply that can't be used. The rest of the reply is applied all the same.
void logSkipped(std::string_view what, int id);

}  // namespace app
