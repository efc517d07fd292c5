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
// Who listens with member functions is `Tracked`, as every component is, and nobody is called after he
// is gone. Listeners are called in the order in which they came. Every change of a list makes a new one,
// so whoever is on the list when a dispatch begins is called by it, also when an earlier listener has
// just taken him off; who comes during a dispatch is called by the next.
namespace framework {

// The listeners of a signal: those who stay and those who are called once.
template <class... Args>
class Callbacks {
    struct Callback;

public:
    using List = std::shared_ptr<const std::vector<Callback>>;

    Callbacks() = default;
    Callbacks(const Callbacks&) = delete;
    Callbacks& operator=(const Callbacks&) = delete;
    ~Callbacks() {
        if (_lists) _lists->gone = true;
    }

    // A function of a target, or one that needs none. Each list holds a callback once: adding it again
    // changes nothing.
    template <auto Function, class... T>
    void addListener(T*... target) {
        add(lists().normal, callback<Function>(target...));
    }
    // For the next dispatch alone, in which it runs after the others.
    template <auto Function, class... T>
    void addOnce(T*... target) {
        add(lists().once, callback<Function>(target...));
    }
    // Leaves those alone who are called once.
    template <auto Function, class... T>
    void removeListener(T*... target) {
        remove(callback<Function>(target...));
    }

    // Calls the function until the connection ends.
    template <class F>
    platform::Connection connect(F function) {
        auto life = std::make_shared<char>();
        add(lists().normal, owning(std::move(function), life));
        return platform::Connection(std::move(life));
    }
    // Calls the function as long as the listener lives.
    template <class F>
    void connect(const platform::Tracked& listener, F function) {
        add(lists().normal, owning(std::move(function), listener.life()));
    }

    void removeAllListeners() {
        if (_lists) _lists->normal = _lists->once = nullptr;
    }

    // The whole list of those who stay, to be put on another signal of the same type.
    List listener() const { return _lists ? _lists->normal : nullptr; }
    void setListener(List list) { lists().normal = std::move(list); }

protected:
    bool hasListeners() const { return _lists && (_lists->normal || _lists->once); }

    // False when a listener has destroyed the signal, which then calls nobody any more.
    bool dispatch(const Args&... args) const {
        std::shared_ptr<Lists> lists = _lists;
        if (!lists) return true;
        call(*lists, lists->normal, args...);
        // Off the list first: one of them may dispatch the signal again.
        call(*lists, std::exchange(lists->once, nullptr), args...);
        lists->once = nullptr;  // whom they added came too late
        return !lists->gone;
    }

private:
    struct Callback {
        std::shared_ptr<void> target;  // owns what was connected, and no other listener
        void (*function)(void* target, Args... args);
        std::weak_ptr<const void> life;

        bool operator==(const Callback& other) const { return target == other.target && function == other.function; }
    };

    // Outlives a signal that is destroyed by one of its own listeners.
    struct Lists {
        List normal, once;
        bool gone = false;
    };

    template <class M>
    struct ClassOf;
    template <class M, class C>
    struct ClassOf<M C::*> {
        using type = C;
    };

    Lists& lists() {
        if (!_lists) _lists = std::make_shared<Lists>();
        return *_lists;
    }

    template <auto Member, class T>
    static Callback callback(T* target) {
        // The class that declares the function, so that a base and its heir mean the same callback.
        using C = typename ClassOf<decltype(Member)>::type;
        return {std::shared_ptr<void>(std::shared_ptr<void>(), static_cast<C*>(target)),
                [](void* object, Args... args) { (static_cast<C*>(object)->*Member)(std::forward<Args>(args)...); },
                target->life()};
    }

    template <auto Function>
    static Callback callback() {
        static const std::shared_ptr<const void> always = std::make_shared<char>();
        return {nullptr, [](void*, Args... args) { Function(std::forward<Args>(args)...); }, always};
    }

    template <class F>
    static Callback owning(F function, std::weak_ptr<const void> life) {
        return {std::make_shared<F>(std::move(function)),
                [](void* held, Args... args) { (*static_cast<F*>(held))(std::forward<Args>(args)...); },
                std::move(life)};
    }

    static void add(List& list, const Callback& callback) {
        auto changed = std::make_shared<std::vector<Callback>>();
        if (list) {
            for (const Callback& old : *list) {
                if (old.life.expired()) continue;
                if (old == callback) return;
                changed->push_back(old);
            }
        }
        changed->push_back(callback);
        list = std::move(changed);
    }

    void remove(const Callback& callback) {
        if (!_lists || !_lists->normal) return;
        auto changed = std::make_shared<std::vector<Callback>>(*_lists->normal);
        std::erase(*changed, callback);
        _lists->normal = changed->empty() ? nullptr : std::move(changed);
    }

    static void call(const Lists& lists, List list, const Args&... args) {
        if (!list) return;
        for (const Callback& callback : *list) {
            if (lists.gone) return;
            if (!callback.life.expired()) callback.function(callback.target.get(), args...);
        }
    }

    std::shared_ptr<Lists> _lists;
};

// One argument of a dispatch for a listener that doesn't know the signal's type. Good during the call only.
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

    // Calls the listeners, then those who are called once, then the untyped ones.
    void dispatch(Args... args) {
        if (!Typed::dispatch(args...) || !BaseSignal::hasListeners()) return;
        const std::array<Argument, sizeof...(Args)> arguments{Argument(args)...};
        BaseSignal::dispatch(arguments);
    }
};

}  // namespace framework
