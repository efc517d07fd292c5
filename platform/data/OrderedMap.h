#pragma once

#include <stdexcept>
#include <utility>
#include <vector>

namespace platform {

// A small map in insertion order: a vector of pairs with a linear search. Documents are written in that order, and
// some of the game's rules iterate in it.
template <class K, class V>
class OrderedMap {
public:
    using Entry = std::pair<K, V>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) : _entries(entries) {}

    // The value under a key, created at the end when the key is new.
    V& operator[](const K& key) {
        if (V* value = find(key)) return *value;
        return _entries.emplace_back(key, V()).second;
    }

    V* find(const K& key) {
        for (Entry& entry : _entries)
            if (entry.first == key) return &entry.second;
        return nullptr;
    }
    const V* find(const K& key) const { return const_cast<OrderedMap*>(this)->find(key); }

    V valueOr(const K& key, V otherwise) const {
        const V* value = find(key);
        return value ? *value : otherwise;
    }

    // Adds a new key; one that is there already is refused.
    void add(const K& key, V value) {
        if (find(key)) throw std::invalid_argument("the key is in the map already");
        _entries.emplace_back(key, std::move(value));
    }

    // Whether the key was there. The others keep their order.
    bool erase(const K& key) {
        return std::erase_if(_entries, [&](const Entry& entry) { return entry.first == key; }) > 0;
    }

    bool contains(const K& key) const { return find(key) != nullptr; }
    bool empty() const { return _entries.empty(); }
    std::size_t size() const { return _entries.size(); }
    void clear() { _entries.clear(); }

    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

    bool operator==(const OrderedMap&) const = default;

private:
    std::vector<Entry> _entries;
};

}  // namespace platform
