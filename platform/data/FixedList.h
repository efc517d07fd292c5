#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <stdexcept>
#include <type_traits>

namespace platform {

// A vector of fixed capacity with inline storage (a static vector): no heap, and a copy is as cheap as its bytes.
// Access goes through std::span, so that _GLIBCXX_ASSERTIONS checks it against the size, not only the capacity.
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
    void pop_back() { erase(&back()); }
    // Those behind move up. Returns the place of the first of them.
    T* erase(const T* first, const T* last) {
        const std::span<T> gone = used().subspan(std::size_t(first - begin()), std::size_t(last - first));
        std::copy(gone.data() + gone.size(), end(), gone.data());
        _size = Size(_size - gone.size());
        return gone.data();
    }
    T* erase(const T* item) { return erase(item, item + 1); }
    void clear() { _size = 0; }

    std::size_t size() const { return _size; }
    bool empty() const { return _size == 0; }
    bool full() const { return _size == Most; }
    T& operator[](std::size_t index) { return used()[index]; }
    const T& operator[](std::size_t index) const { return used()[index]; }
    T& back() { return used().back(); }
    const T& back() const { return used().back(); }
    T* begin() { return _items.data(); }
    T* end() { return _items.data() + _size; }
    const T* begin() const { return _items.data(); }
    const T* end() const { return _items.data() + _size; }

    bool operator==(const FixedList& other) const { return std::equal(begin(), end(), other.begin(), other.end()); }

private:
    using Size = std::conditional_t<(Most < 256), std::uint8_t, std::uint32_t>;

    std::span<T> used() { return {_items.data(), _size}; }
    std::span<const T> used() const { return {_items.data(), _size}; }

    std::array<T, Most> _items{};
    Size _size = 0;
};

}  // namespace platform
