#pragma once

#include <array>
#include <memory>
#include <span>
#include <typeinfo>
#include <utility>
#include <vector>

#include "platform/scene/Event.h"

// Events with a list of listeners, used instead of callbacks held by hand. Main thread only.
//
//     coinsChanged.addListener<&ShopView::onCoinsChanged>(this);
//     coinsChanged.connect(*this, [this](int coins) { ... });
//
// An object that listens with member functions has to be `Tracked`, as every component is, and is never called after it
// is destroyed. Listeners are called in the order in which they were added. The list is copy-on-write: a dispatch calls
// the listeners that were there when it began, even one that an earlier listener has just removed. A listener that is
// added during a dispatch is first called by the next dispatch.
namespace framework {

namespace detail {

// A signal's listeners with their types erased, in copy-on-write lists. The application has some eighty kinds of
// signals; as a template this would be compiled for each of them, in every source that sees them.
class Listeners {
public:
    struct Callback {
        std::shared_ptr<void> target;  // owns what was connected, and no other listener
        void (*function)();            // takes the target and the signal's arguments
        std::weak_ptr<const void> life;
    };
    using List = std::shared_ptr<const std::vector<Callback>>;
    using Call = void (*)(const Callback& callback, const void* arguments);

    Listeners();
    Listeners(const Listeners&) = delete;
    Listeners& operator=(const Listeners&) = delete;
    ~Listeners();

    void add(const Callback& callback);
    void addOnce(const Callback& callback);
    void remove(const Callback& callback);
    void clear();
    bool isEmpty() const { return !_lists || (!_lists->normal && !_lists->once); }

    List normal() const;
    void setNormal(List list);

    // False when a listener has destroyed the signal, which then calls nobody any more.
    bool dispatch(Call call, const void* arguments) const;

    static std::weak_ptr<const void> forever();

private:
    // Outlives a signal that is destroyed by one of its own listeners.
    struct Lists {
        List normal, once;
        bool gone = false;
    };
    Lists& lists();

    std::shared_ptr<Lists> _lists;
};

template <class Member>
struct ClassOf;
template <class Member, class Class>
struct ClassOf<Member Class::*> {
    using type = Class;
};

}  // namespace detail

// The listeners of a signal: permanent ones and one-shot ones.
template <class... Args>
class Callbacks {
public:
    struct List {
        detail::Listeners::List callbacks;
    };

    // A function of a target, or one that needs none. Each list holds a callback once: adding it again
    // changes nothing.
    template <auto F, class... T>
    void addListener(T*... target) {
        _listeners.add(callback<F>(target...));
    }
    // For the next dispatch alone, in which it runs after the others.
    template <auto F, class... T>
    void addOnce(T*... target) {
        _listeners.addOnce(callback<F>(target...));
    }
    // Doesn't remove one-shot listeners.
    template <auto F, class... T>
    void removeListener(T*... target) {
        _listeners.remove(callback<F>(target...));
    }

    // Calls the function until the connection ends.
    template <class F>
    platform::Connection connect(F function) {
        auto life = std::make_shared<char>();
        _listeners.add(owning(std::move(function), life));
        return platform::Connection(std::move(life));
    }
    // Calls the function as long as the listener lives.
    template <class F>
    void connect(const platform::Tracked& listener, F function) {
        _listeners.add(owning(std::move(function), listener.life()));
    }

    void removeAllListeners() { _listeners.clear(); }

    // The list of permanent listeners, to be put on another signal of the same type.
    List listener() const { return {_listeners.normal()}; }
    void setListener(List list) { _listeners.setNormal(std::move(list.callbacks)); }

protected:
    bool hasListeners() const { return !_listeners.isEmpty(); }

    // False when a listener has destroyed the signal.
    bool dispatch(const Args&... args) const {
        const auto call = [&](const Callback& callback) {
            reinterpret_cast<Function>(callback.function)(callback.target.get(), args...);
        };
        return _listeners.dispatch(
            [](const Callback& callback, const void* typed) { (*static_cast<decltype(&call)>(typed))(callback); },
            &call);
    }

private:
    using Callback = detail::Listeners::Callback;
    using Function = void (*)(void* target, Args... args);

    static Callback erased(std::shared_ptr<void> target, Function function, std::weak_ptr<const void> life) {
        return {std::move(target), reinterpret_cast<void (*)()>(function), std::move(life)};
    }

    template <auto Member, class T>
    static Callback callback(T* target) {
        // The class that declares the function, so that a base and its subclass mean the same callback.
        using C = typename detail::ClassOf<decltype(Member)>::type;
        return erased(
            std::shared_ptr<void>(std::shared_ptr<void>(), static_cast<C*>(target)),
            [](void* object, Args... args) { (static_cast<C*>(object)->*Member)(std::forward<Args>(args)...); },
            target->life());
    }

    template <auto Free>
    static Callback callback() {
        return erased(
            nullptr, [](void*, Args... args) { Free(std::forward<Args>(args)...); }, detail::Listeners::forever());
    }

    template <class F>
    static Callback owning(F function, std::weak_ptr<const void> life) {
        return erased(
            std::make_shared<F>(std::move(function)),
            [](void* held, Args... args) { (*static_cast<F*>(held))(std::forward<Args>(args)...); }, std::move(life));
    }

    detail::Listeners _listeners;
};

// One type-erased argument of a dispatch, for a listener that doesn't know the signal's type. Good during the call
// only.
class Argument {
public:
    template <class T>
    explicit Argument(const T& value) : _type(&typeid(T)), _value(&value) {}

    // The value; a std::bad_cast when it is of another type.
    template <class T>
    const T& as() const {
        if (*_type != typeid(T)) throw std::bad_cast();
        return *static_cast<const T*>(_value);
    }

private:
    const std::type_info* _type;
    const void* _value;
};

using Arguments = std::span<const Argument>;

// What all signals share: listeners that take the signal itself and its arguments without their types.
class BaseSignal : public Callbacks<BaseSignal&, Arguments> {
public:
    virtual ~BaseSignal() = default;
    virtual void removeAllListeners() { Callbacks::removeAllListeners(); }

    // Reaches the untyped listeners alone.
    void dispatch(Arguments arguments) { Callbacks::dispatch(*this, arguments); }
};

template <class... Args>
class Signal : public BaseSignal, public Callbacks<Args...> {
    using Typed = Callbacks<Args...>;

public:
    using Typed::addListener;
    using Typed::addOnce;
    using Typed::connect;
    using Typed::listener;
    using Typed::removeListener;
    using Typed::setListener;

    void removeAllListeners() override {
        Typed::removeAllListeners();
        BaseSignal::removeAllListeners();
    }

    // Calls the listeners, then the one-shot ones, then the untyped ones.
    void dispatch(Args... args) {
        if (!Typed::dispatch(args...) || !BaseSignal::hasListeners()) return;
        const std::array<Argument, sizeof...(Args)> arguments{Argument(args)...};
        BaseSignal::dispatch(arguments);
    }
};

}  // namespace framework
