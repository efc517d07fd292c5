#pragma once

#include <boost/core/demangle.hpp>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "platform/scene/Scenes.h"

// What the fields of a component may hold besides plain values. A component's source file includes this
// and describes the component like any other record:
//
//     class QuitPopup : public Component {
//     public:
//         Handle<Label> title;  // "title": "Frame/Title"     an object of the document, or a component of it
//         OptionalHandle<Label> hint;  // the same, but the document may leave it unset
//         Template star;        // "star": "effects/Star"     a document
//         Event<int> chosen;    // "chosen": ["Menu.open", 3] calls an operation with fixed arguments, and
//                               //                            with the event's own after them if it takes more
//         void close();         // an operation, for the events of others: "clicked": "QuitPopup.close"
//         Event<> quitClicked;  // the events of others may raise it: "clicked": "QuitPopup.quitClicked"
//     };
//     BOOST_DESCRIBE_STRUCT(QuitPopup, (), (title, hint, star, chosen, close, quitClicked))
//     const Type& typeOf(const QuitPopup*) { return record<QuitPopup>("QuitPopup"); }
namespace platform {

// Maps each original to its copy while a tree is cloned, so that references within the tree lead into the clone.
class Copies {
public:
    explicit Copies(const std::vector<Object*>& copies, bool isLate = false) : _copies(copies), _isLate(isLate) {}

    Object* of(Object& original) const;
    Component* of(Component& original) const;

    // The copy exists already and is only getting its lazy content: what is set in it stays as it is.
    bool isLate() const { return _isLate; }

private:
    const std::vector<Object*>& _copies;
    bool _isLate;
};

void copyValue(const Type& type, const void* from, void* to, const Copies& copies);

// Reads a reference. Absent as long as it may lead to content that has not been made.
Object* readReference(JsonReader& reader);

namespace detail {

// `H` is a handle of `T`.
template <class H, class T>
const Type& referenceType() {
    static constexpr CustomKind kind{
        [](JsonReader& reader, void* value) {
            Handle<T>& handle = *static_cast<H*>(value);
            handle = nullptr;
            if (reader.readNull()) return;
            Object* object = readReference(reader);
            if (!object) return;
            if constexpr (std::is_same_v<T, Object>) {
                handle = object;
            } else {
                handle = object->get<T>();
                if (!handle) reader.fail(object->name() + " has no " + boost::core::demangle(typeid(T).name()));
            }
        },
        [](std::string& out, const void* value) {
            const Handle<T>& handle = *static_cast<const H*>(value);
            if constexpr (std::is_same_v<T, Object>)
                writeJsonText(out, handle ? handle->path() : "");
            else
                writeJsonText(out, handle ? handle->object().path() : "");
        },
        [](const void* from, void* to, void* context) {
            const auto& copies = *static_cast<const Copies*>(context);
            Handle<T>& handle = *static_cast<H*>(to);
            if (copies.isLate() && handle) return;
            T* original = static_cast<const H*>(from)->get();
            handle = original ? static_cast<T*>(copies.of(*original)) : nullptr;
        },
        [](const void* value) { return std::is_same_v<H, Handle<T>> && !*static_cast<const H*>(value); }};
    return custom<H>("reference", kind);
}

}  // namespace detail

template <class T>
const Type& typeOf(const Handle<T>*) {
    return detail::referenceType<Handle<T>, T>();
}

template <class T>
const Type& typeOf(const OptionalHandle<T>*) {
    return detail::referenceType<OptionalHandle<T>, T>();
}

// An event's call of a named operation, or its raising of a named event.
struct Binding {
    Handle<Component> target;
    const Operation* operation = nullptr;
    const Field* event = nullptr;  // of the target, where the operation is that event's "raise"
    std::vector<std::shared_ptr<Value>> fixed;

    void call(void* const* own) const;
    Binding copied(const Copies& copies) const;

    // `own` are the types of the event's own values; none for one that no document can pass on.
    static std::vector<Binding> read(JsonReader& reader, const std::vector<const Type*>& own);

    template <class... Args>
    static void connect(Event<Args...>& event, Binding binding);
    template <class... Args>
    static std::vector<Binding> of(const Event<Args...>& event);
};

namespace detail {

// What the event keeps as its listener.
template <class... Args>
struct BoundCall {
    Binding binding;

    void operator()(Args... args) const {
        void* own[] = {const_cast<void*>(static_cast<const void*>(&args))..., nullptr};
        binding.call(own);
    }
};

template <class T>
concept Described =
    std::is_arithmetic_v<T> || std::is_same_v<T, std::string> || requires(const T* value) { typeOf(value); };

template <class T>
const Type* typeIfDescribed() {
    if constexpr (Described<T>)
        return &type<T>();
    else
        return nullptr;
}

// An event has one operation, which raises it, if a document can give its values.
template <class... Args>
Type withRaise(Type event) {
    if constexpr ((Described<std::remove_cvref_t<Args>> && ...))
        event.operations.push_back(
            {"raise", {&type<std::remove_cvref_t<Args>>...}, [](void* raised, void* const* values) {
                 [&]<std::size_t... i>(std::index_sequence<i...>) {
                     static_cast<Event<Args...>*>(raised)->raise(
                         *static_cast<std::remove_cvref_t<Args>*>(values[i])...);
                 }(std::index_sequence_for<Args...>());
             }});
    return event;
}

}  // namespace detail

template <class... Args>
void Binding::connect(Event<Args...>& event, Binding binding) {
    if (auto* target = binding.target.get()) event.add(target->life(), detail::BoundCall<Args...>{std::move(binding)});
}

template <class... Args>
std::vector<Binding> Binding::of(const Event<Args...>& event) {
    std::vector<Binding> found;
    if (event._listeners)
        for (const auto& listener : event._listeners->all)
            if (auto* call = listener->function.template target<detail::BoundCall<Args...>>())
                found.push_back(call->binding);
    return found;
}

template <class... Args>
const Type& typeOf(const Event<Args...>*) {
    using E = Event<Args...>;
    static constexpr CustomKind kind{
        [](JsonReader& reader, void* value) {
            auto& event = *static_cast<E*>(value);
            event = E();
            for (Binding& binding : Binding::read(reader, {detail::typeIfDescribed<std::remove_cvref_t<Args>>()...}))
                Binding::connect(event, std::move(binding));
        },
        [](std::string& out, const void*) { out += "null"; },
        [](const void* from, void* to, void* context) {
            const auto& copies = *static_cast<const Copies*>(context);
            auto& event = *static_cast<E*>(to);
            if (copies.isLate() && !Binding::of(event).empty()) return;
            for (const Binding& binding : Binding::of(*static_cast<const E*>(from)))
                Binding::connect(event, binding.copied(copies));
        }};
    static const Type described = detail::withRaise<Args...>(custom<E>("event", kind));
    return described;
}

}  // namespace platform
