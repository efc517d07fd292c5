#pragma once

#include <optional>
#include <sstream>
#include <stdexcept>
#include <unordered_map>
#include <vector>

namespace framework {

// A bidirectional map: pairs that are found from either side.
template <class First, class Second>
class BiDictionary {
public:
    int count() const { return int(_firstToSecond.size()); }

    std::vector<First> keys() const {
        std::vector<First> keys;
        for (const auto& [first, second] : _firstToSecond) keys.push_back(first);
        return keys;
    }
    std::vector<Second> values() const {
        std::vector<Second> values;
        for (const auto& [first, second] : _firstToSecond) values.push_back(second);
        return values;
    }
    auto begin() const { return _firstToSecond.begin(); }
    auto end() const { return _firstToSecond.end(); }

    // Refuses a pair when one of its sides is taken, and says which.
    void add(const First& first, const Second& second) {
        if (_firstToSecond.contains(first)) refuse("Duplicate first ", first);
        if (_secondToFirst.contains(second)) refuse("Duplicate second ", second);
        set(first, second);
    }
    bool tryAdd(const First& first, const Second& second) {
        if (_firstToSecond.contains(first) || _secondToFirst.contains(second)) return false;
        set(first, second);
        return true;
    }

    // Overwrites either side. An earlier partner still finds the side that it was bound to.
    void set(const First& first, const Second& second) {
        _firstToSecond[first] = second;
        _secondToFirst[second] = first;
    }

    // These four require the pair to exist.
    const Second& getByFirst(const First& first) const { return need(_firstToSecond, first, "first"); }
    const First& getBySecond(const Second& second) const { return need(_secondToFirst, second, "second"); }
    void removeByFirst(const First& first) {
        if (!tryRemoveByFirst(first)) throw std::invalid_argument("first");
    }
    void removeBySecond(const Second& second) {
        if (!tryRemoveBySecond(second)) throw std::invalid_argument("second");
    }

    std::optional<Second> tryGetByFirst(const First& first) const { return find(_firstToSecond, first); }
    std::optional<First> tryGetBySecond(const Second& second) const { return find(_secondToFirst, second); }
    bool tryRemoveByFirst(const First& first) { return remove(_firstToSecond, _secondToFirst, first); }
    bool tryRemoveBySecond(const Second& second) { return remove(_secondToFirst, _firstToSecond, second); }

    void clear() {
        _firstToSecond.clear();
        _secondToFirst.clear();
    }

private:
    template <class K>
    [[noreturn]] static void refuse(const char* what, const K& key) {
        std::ostringstream text;
        text << what << key;
        throw std::invalid_argument(text.str());
    }

    template <class K, class V>
    static const V& need(const std::unordered_map<K, V>& map, const K& key, const char* side) {
        auto found = map.find(key);
        if (found == map.end()) throw std::invalid_argument(side);
        return found->second;
    }

    template <class K, class V>
    static std::optional<V> find(const std::unordered_map<K, V>& map, const K& key) {
        auto found = map.find(key);
        return found == map.end() ? std::nullopt : std::optional(found->second);
    }

    template <class K, class V>
    static bool remove(std::unordered_map<K, V>& map, std::unordered_map<V, K>& other, const K& key) {
        auto found = map.find(key);
        if (found == map.end()) return false;
        other.erase(found->second);
        map.erase(found);
        return true;
    }

    std::unordered_map<First, Second> _firstToSecond;
    std::unordered_map<Second, First> _secondToFirst;
};

}  // namespace framework
