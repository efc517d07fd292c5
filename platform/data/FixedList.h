#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <stdexcept>
#include <type_traits>

namespace platform {

// A short list that lives where it stands: no heap, and a copy is as cheap as its bytes.
template <class T, std::size_t Most>
class FixedList {
    static_assert(std::is_trivially_copyable_v<T>);

public:
    static constexpr std::size_t most = Most;
    using value_type = T;
    using iterator = T*;
    using const_iterator = const T*;

    FixedList() = default;
    FixedList(std::initializer_list<T> items) {
        for (const T& item : items) push_back(item);
    }

    T& push_back(const T& item) {
        if (_size == Most) throw std::length_error("the list is full");
        return _items[_size++] = item;
    }
    void pop_back() { --_size; }
    void clear() { _size = 0; }

    std::size_t size() const { return _size; }
    bool empty() const { return _size == 0; }
    bool full() const { return _size == Most; }
    T& operator[](std::size_t index) { return _items[index]; }
    const T& operator[](std::size_t index) const { return _items[index]; }
    T& back() { return _items[_size - 1]; }
    const T& back() const { return _items[_size - 1]; }
    T* begin() { return _items.data(); }
    T* end() { return _items.data() + _size; }
    const T* begin() const { return _items.data(); }
    const T* end() const { return _items.data() + _size; }

    bool operator==(const FixedList& other) const {
        if (_size != other._size) return false;
        for (std::size_t i = 0; i < _size; ++i)
            if (!(_items[i] == other._items[i])) return false;
        return true;
    }

private:
    std::array<T, Most> _items{};
    std::conditional_t<(Most < 256), std::uint8_t, std::uint32_t> _size = 0;
};

}  // namespace platform
