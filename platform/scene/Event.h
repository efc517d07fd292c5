#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "platform/scene/Handle.h"
#include "platform/scene/Log.h"

namespace platform {

// Keeps a listener connected until it is destroyed (RAII). A listener has it as a member, so that both end together.
class [[nodiscard]] Connection {
public:
    Connection() = default;
    explicit Connection(std::shared_ptr<const void> life) : _life(std::move(life)) {}
    Connection(Connection&&) = default;
    Connection& operator=(Connection&&) = default;

    void end() { _life.reset(); }
    explicit operator bool() const { return _life != nullptr; }

private:
    std::shared_ptr<const void> _life;
};

// An event with its listeners (the observer pattern), which are called in the order in which they connected.
// While it is raised, listeners may connect, disconnect and be destroyed, and the event itself may be destroyed.
// A listener that has gone is not called any more; a new one is first called by the next `raise`.
template <class... Args>
class Event {
public:
    using Function = std::function<void(Args...)>;

    Event() = default;
    Event(Event&&) = default;
    Event& operator=(Event&&) = default;

    // Calls the function until the connection ends.
    Connection connect(Function function) {
        auto life = std::make_shared<char>();
        add(life, std::move(function));
        return Connection(std::move(life));
    }

    // Calls the function as long as the listener lives.
    void connect(const Tracked& listener, Function function) { add(listener.life(), std::move(function)); }

    // An error in one listener becomes a log line; the others are called all the same.
    void raise(Args... args) {
        if (!_listeners) return;
        auto listeners = _listeners;
        ++listeners->raising;
        for (std::size_t i = 0, count = listeners->all.size(); i < count; ++i) {
            Listener& listener = *listeners->all[i];
            if (listener.life.expired()) continue;
            try {
                listener.function(args...);
            } catch (...) {
                logException("a listener, " + boost::core::demangle(listener.function.target_type().name()));
            }
        }
        if (--listeners->raising == 0) listeners->tidy();
    }

    bool hasListeners() const {
        if (_listeners)
            for (const auto& listener : _listeners->all)
                if (!listener->life.expired()) return true;
        return false;
    }

private:
    friend struct Binding;  // what a document connects

    struct Listener {
        std::weak_ptr<const void> life;
        Function function;
    };
    struct Listeners {
        std::vector<std::unique_ptr<Listener>> all;
        int raising = 0;

        void tidy() {
            std::erase_if(all, [](const auto& listener) { return listener->life.expired(); });
        }
    };

    void add(std::weak_ptr<const void> life, Function function) {
        if (!_listeners) _listeners = std::make_shared<Listeners>();
        if (_listeners->raising == 0) _listeners->tidy();
        _listeners->all.push_back(std::make_unique<Listener>(Listener{std::move(life), std::move(function)}));
    }

    std::shared_ptr<Listeners> _listeners;  // made with the first one
};

}  // namespace platform
