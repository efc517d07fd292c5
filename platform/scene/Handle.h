#pragma once

#include <boost/core/demangle.hpp>
#include <memory>
#include <stdexcept>

namespace platform {

template <class T>
class Handle;

// What can be destroyed while others still remember it. They remember it by a `Handle`.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;

    // Ends with this object. An event's listener lives as long as its `life`.
    std::weak_ptr<const void> life() const {
        if (!_life && !_gone) _life = std::make_shared<char>();
        return _life;
    }

protected:
    ~Tracked() = default;

    // From here on all handles read as absent, although the memory may live on for a moment.
    void vanish() {
        _gone = true;
        _life.reset();
    }

private:
    mutable std::shared_ptr<const void> _life;  // made with the first handle
    bool _gone = false;
};

// Remembers an object that belongs to somebody else. Once that object is destroyed the handle reads
// as absent.
template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* target) : _target(target) {
        if (target) _life = target->life();
    }
    Handle(T& target) : Handle(&target) {}
    template <class Derived>
    requires std::is_convertible_v<Derived*, T*> Handle(const Handle<Derived>& other) : Handle(other.get()) {}

    T* get() const { return _life.expired() ? nullptr : _target; }
    explicit operator bool() const { return !_life.expired(); }
    T& operator*() const {
        if (_life.expired()) fail();
        return *_target;
    }
    T* operator->() const { return &**this; }

    bool operator==(const Handle& other) const { return get() == other.get(); }
    bool operator==(const T* other) const { return get() == other; }

private:
    [[noreturn]] static void fail() {
        throw std::logic_error("a handle has no " + boost::core::demangle(typeid(T).name()) +
                               ": it was never set, or that is gone");
    }

    T* _target = nullptr;
    std::weak_ptr<const void> _life;
};

}  // namespace platform
