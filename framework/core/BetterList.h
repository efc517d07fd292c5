#pragma once

#include <algorithm>
#include <cstddef>
#include <span>
#include <type_traits>
#include <vector>

namespace framework {

// A dynamic array with its capacity exposed, for code that runs every frame. It may grow while somebody walks it: `for
// (auto item : list)` and index loops see what came meanwhile, but hold no reference across it.
// No caller yet.
template <class T>
class BetterList {
public:
    std::vector<T> buffer;  // its length is the capacity
    int size = 0;           // how many of its items are in use

    struct Iterator {
        BetterList* list;
        int index;

        T& operator*() const { return list->buffer[std::size_t(index)]; }
        Iterator& operator++() { return ++index, *this; }
        bool operator!=(std::nullptr_t) const { return index < list->size; }
    };
    Iterator begin() { return {this, 0}; }
    std::nullptr_t end() { return nullptr; }

    // Any place of the storage, in use or not.
    T& operator[](int index) { return buffer.at(std::size_t(index)); }
    const T& operator[](int index) const { return buffer.at(std::size_t(index)); }

    // Empties the list and keeps the storage.
    void clear() {
        if constexpr (!std::is_trivially_destructible_v<T>) std::fill_n(buffer.begin(), size, T());
        size = 0;
    }
    void release() {
        size = 0;
        buffer = {};
    }

    void add(T item) {
        allocateMore();
        buffer[std::size_t(size++)] = std::move(item);
    }

    // Before the item at `index`; at the end when there is none.
    void insert(int index, T item) {
        add(std::move(item));
        if (index >= 0 && index < size - 1) std::rotate(buffer.begin() + index, buffer.begin() + size - 1, used());
    }

    bool contains(const T& item) const { return indexOf(item) >= 0; }
    int indexOf(const T& item) const {
        auto found = std::find(buffer.begin(), buffer.begin() + size, item);
        return found == buffer.begin() + size ? -1 : int(found - buffer.begin());
    }

    // Takes the first equal item out.
    bool remove(const T& item) {
        int index = indexOf(item);
        if (index >= 0) removeAt(index);
        return index >= 0;
    }

    // These two answer a new `T` where there is no item.
    T removeAt(int index) {
        if (index < 0 || index >= size) return T();
        T item = std::move(buffer[std::size_t(index)]);
        std::move(buffer.begin() + index + 1, used(), buffer.begin() + index);
        buffer[std::size_t(--size)] = T();
        return item;
    }
    T pop() { return removeAt(size - 1); }

    // The items in use, where they are: good until the list grows.
    std::span<T> toArray() {
        buffer.resize(std::size_t(size));
        buffer.shrink_to_fit();
        return buffer;
    }

    // `compare(left, right)` is below, at or above 0 as `left` comes before, with or after `right`. The sort is stable.
    template <class Compare>
    void sort(Compare compare) {
        std::stable_sort(buffer.begin(), used(), [&](const T& a, const T& b) { return compare(a, b) < 0; });
    }

private:
    auto used() { return buffer.begin() + size; }

    void allocateMore() {
        if (std::size_t(size) == buffer.size()) buffer.resize(std::max<std::size_t>(2 * buffer.size(), 32));
    }
};

}  // namespace framework
