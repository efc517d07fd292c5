#pragma once

#include <boost/core/demangle.hpp>
#include <memory>
#include <stdexcept>
#include <utility>

namespace platform {

template <class T>
class Handle;

// The base of everything that may be destroyed while others still refer to it. They refer to it by a `Handle`.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;

    // A lifetime token: it expires with this object. An event calls a listener as long as its token lives.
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

// A weak reference to an object that has another owner. Once that object is destroyed the handle reads as absent, and
// dereferencing it throws. As a described field of a component it has to be set by the document.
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
        requires std::is_convertible_v<Derived*, T*>
    Handle(const Handle<Derived>& other) : Handle(other.get()) {}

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

// A handle field that a document may leave unset.
template <class T>
class OptionalHandle : public Handle<T> {
public:
    using Handle<T>::Handle;
    OptionalHandle(Handle<T> handle) : Handle<T>(std::move(handle)) {}

    bool operator==(const OptionalHandle&) const = default;
    using Handle<T>::operator==;
};

}  // namespace platform
