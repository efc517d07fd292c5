#pragma once

#include <array>
#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/data/FixedList.h"
#include "platform/data/OrderedMap.h"

// Reflection for records, built on Boost.Describe. A record is described once, in its own source file:
//
//     BOOST_DESCRIBE_STRUCT(Level, (), (number, title, goals, score))
//     const platform::Type& typeOf(const Level*) { return platform::record<Level>("Level"); }
//
// and its header declares `const platform::Type& typeOf(const Level*);` beside the struct. What comes
// out is a plain table. Documents, the database and forms are ordinary code that walks the table, so
// that a thousand records still build fast. Described member functions stand in it as well.
//
// A member that the description forgets would silently not be stored, so for a plain struct (an aggregate) that does
// not compile. Keep stored and sent records aggregates. What is left out on purpose says so:
//
//     return platform::record<Level, platform::LeftOut<&Level::cache>>("Level");
namespace platform {

class JsonReader;
struct Type;

enum class Kind : std::uint8_t {
    Flag,      // bool
    Integer,   // 8 to 64 bits, signed or not
    Real,      // float or double
    Text,      // std::string
    Choice,    // an enumeration
    Record,    // a described struct
    List,      // std::vector, FixedList, or std::array where the count is fixed
    Map,       // OrderedMap
    Optional,  // std::optional or std::unique_ptr: a list of none or one
    Custom,    // a kind that another floor adds
};

// Marks of a field. They can be combined, and a derived record inherits those of its described bases.
enum Mark : std::uint8_t {
    Plain = 0,
    ReadOnly = 1,        // written, never read back
    NotStored = 2,       // neither written nor read
    Secret = 4,          // hidden wherever a record is shown or logged
    PrimaryKey = 8,      // finds the record's row in a database; several fields may make one key
    AutoIncrement = 16,  // with PrimaryKey: the database numbers the rows, and never uses a number twice
};

using Marks = std::initializer_list<std::pair<std::string_view, int>>;  // by the names of fields

// The members that a description leaves out on purpose.
template <auto... members>
struct LeftOut {
    static constexpr std::size_t count = sizeof...(members);
};

struct Field {
    std::string_view name;
    const Type& (*type)();  // a function, so that records may hold each other
    std::uint32_t offset = 0;
    std::uint8_t marks = Plain;
    // For a value that the record works out (a described member function): puts it into `value`.
    void (*compute)(const void* record, void* value) = nullptr;

    const void* in(const void* record) const { return static_cast<const std::byte*>(record) + offset; }
    void* in(void* record) const { return static_cast<std::byte*>(record) + offset; }
};

struct Choice {
    std::string_view name;
    std::int64_t value;
};

// What lists, maps and optionals have in common: items of one type in an order.
struct Items {
    const Type& (*type)();
    const Type& (*keyType)() = nullptr;  // maps only
    std::size_t (*size)(const void* list);
    const void* (*at)(const void* list, std::size_t index);
    const void* (*keyAt)(const void* list, std::size_t index) = nullptr;  // maps only
    // Appends an item as it is created and returns it. A fixed list has no room for more than `fixed`.
    void* (*add)(void* list) = nullptr;
    void* (*addUnder)(void* list, const void* key) = nullptr;  // maps only; finds the key's item if it is there
    void (*clear)(void* list);                                 // a fixed list gets its items as they are created
    std::size_t fixed = 0;                                     // how many items a fixed list has; 0: any number
    std::size_t most = std::size_t(-1);                        // how many a list has room for
};

// How a kind of another floor is read and written.
struct CustomKind {
    void (*read)(JsonReader& reader, void* value);
    void (*write)(std::string& out, const void* value);
    // For a value that means something else in a copy, such as a reference to a neighbour.
    void (*copy)(const void* from, void* to, void* context) = nullptr;
    // For a value that a document has to set: whether it has not.
    bool (*isMissing)(const void* value) = nullptr;
};

// A described member function that does something, to be called by its name.
struct Operation {
    std::string_view name;
    std::vector<const Type& (*)()> parameters;
    void (*call)(void* record, void* const* arguments);
};

// The run-time description of a type.
struct Type {
    std::string_view name;
    Kind kind;
    bool isSigned = false;
    std::uint32_t size = 0;
    std::uint32_t alignment = 0;
    void (*create)(void* place) = nullptr;
    void (*destroy)(void* value) = nullptr;
    void (*assign)(void* to, const void* from) = nullptr;  // null where a type can't be copied
    void (*afterRead)(void* record) = nullptr;             // a record's own `afterRead()`, where it has one
    std::vector<Field> fields = {};
    std::vector<Operation> operations = {};
    std::vector<Choice> choices = {};
    const Items* items = nullptr;
    const CustomKind* custom = nullptr;

    const Field* find(std::string_view field) const;
    // The name of a choice; empty for a value that is none.
    std::string_view nameOf(std::int64_t value) const;
    std::optional<std::int64_t> valueOf(std::string_view choice) const;
};

// A type-erased value on the heap, made from its description. A computed field is written through one.
class Value {
public:
    explicit Value(const Type& type);
    ~Value();
    Value(const Value&) = delete;
    Value& operator=(const Value&) = delete;

    const Type& type() const { return _type; }
    void* get() { return _memory; }
    const void* get() const { return _memory; }

private:
    const Type& _type;
    void* _memory;
};

std::int64_t integerAt(const Type& type, const void* value);  // flags, integers and choices
void setIntegerAt(const Type& type, void* value, std::int64_t number);

// Whether two values of a type hold the same, field by field. Fields that are not stored don't count.
bool same(const Type& type, const void* a, const void* b);

// The description of any type that a record may hold.
template <class T>
const Type& type();

template <class T>
bool same(const T& a, const T& b) {
    return same(type<T>(), &a, &b);
}

template <class E>
    requires std::is_enum_v<E>
std::string_view nameOf(E value) {
    return type<E>().nameOf(static_cast<std::int64_t>(value));
}

template <class E>
    requires std::is_enum_v<E>
std::optional<E> choice(std::string_view name) {
    auto value = type<E>().valueOf(name);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

// ---------------------------------------------------------------------------------------------------
// How the tables come to be.

namespace detail {

template <class T>
Type bare(std::string_view name, Kind kind) {
    Type type{.name = name, .kind = kind, .size = sizeof(T), .alignment = alignof(T)};
    type.create = [](void* place) { new (place) T(); };
    type.destroy = [](void* value) { static_cast<T*>(value)->~T(); };
    if constexpr (std::is_copy_assignable_v<T>)
        type.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    return type;
}

template <class T>
struct Sequence;  // what a standard container looks like as `Items`

template <class T>
struct Sequence<std::vector<T>> {
    static_assert(!std::is_same_v<T, bool>, "a list of flags has no addresses: use std::array or std::uint8_t");
    using List = std::vector<T>;
    static constexpr Kind kind = Kind::List;
    static constexpr Items items{
        .type = &type<T>,
        .size = [](const void* list) { return static_cast<const List*>(list)->size(); },
        .at = [](const void* list, std::size_t i) -> const void* { return &(*static_cast<const List*>(list))[i]; },
        .add = [](void* list) -> void* { return &static_cast<List*>(list)->emplace_back(); },
        .clear = [](void* list) { static_cast<List*>(list)->clear(); }};
};

template <class T, std::size_t N>
struct Sequence<std::array<T, N>> {
    using List = std::array<T, N>;
    static constexpr Kind kind = Kind::List;
    static constexpr Items items{
        .type = &type<T>,
        .size = [](const void*) { return N; },
        .at = [](const void* list, std::size_t i) -> const void* { return &(*static_cast<const List*>(list))[i]; },
        .clear = [](void* list) { *static_cast<List*>(list) = List{}; },
        .fixed = N};
};

template <class T, std::size_t Most>
struct Sequence<FixedList<T, Most>> {
    using List = FixedList<T, Most>;
    static constexpr Kind kind = Kind::List;
    static constexpr Items items{
        .type = &type<T>,
        .size = [](const void* list) { return static_cast<const List*>(list)->size(); },
        .at = [](const void* list, std::size_t i) -> const void* { return &(*static_cast<const List*>(list))[i]; },
        .add = [](void* list) -> void* { return &static_cast<List*>(list)->push_back(T()); },
        .clear = [](void* list) { static_cast<List*>(list)->clear(); },
        .most = Most};
};

template <class K, class V>
struct Sequence<OrderedMap<K, V>> {
    using List = OrderedMap<K, V>;
    static constexpr Kind kind = Kind::Map;
    static constexpr Items items{.type = &type<V>,
                                 .keyType = &type<K>,
                                 .size = [](const void* list) { return static_cast<const List*>(list)->size(); },
                                 .at = [](const void* list, std::size_t i) -> const void* {
                                     return &(static_cast<const List*>(list)->begin() + i)->second;
                                 },
                                 .keyAt = [](const void* list, std::size_t i) -> const void* {
                                     return &(static_cast<const List*>(list)->begin() + i)->first;
                                 },
                                 .addUnder = [](void* list, const void* key) -> void* {
                                     return &(*static_cast<List*>(list))[*static_cast<const K*>(key)];
                                 },
                                 .clear = [](void* list) { static_cast<List*>(list)->clear(); }};
};

template <class T>
struct Sequence<std::optional<T>> {
    using List = std::optional<T>;
    static constexpr Kind kind = Kind::Optional;
    static constexpr Items items{
        .type = &type<T>,
        .size = [](const void* list) { return std::size_t(static_cast<const List*>(list)->has_value()); },
        .at = [](const void* list, std::size_t) -> const void* { return &**static_cast<const List*>(list); },
        .add = [](void* list) -> void* { return &static_cast<List*>(list)->emplace(); },
        .clear = [](void* list) { static_cast<List*>(list)->reset(); }};
};

template <class T>
struct Sequence<std::unique_ptr<T>> {
    using List = std::unique_ptr<T>;
    static constexpr Kind kind = Kind::Optional;
    static constexpr Items items{
        .type = &type<T>,
        .size = [](const void* list) { return std::size_t(*static_cast<const List*>(list) != nullptr); },
        .at = [](const void* list, std::size_t) -> const void* { return static_cast<const List*>(list)->get(); },
        .add = [](void* list) -> void* { return (*static_cast<List*>(list) = std::make_unique<T>()).get(); },
        .clear = [](void* list) { static_cast<List*>(list)->reset(); }};
};

template <class T>
concept HasItems = requires { Sequence<T>::kind; };

template <class T>
Type builtIn() {
    if constexpr (std::same_as<T, bool>) {
        return bare<T>("flag", Kind::Flag);
    } else if constexpr (std::integral<T>) {
        Type type = bare<T>("integer", Kind::Integer);
        type.isSigned = std::is_signed_v<T>;
        return type;
    } else if constexpr (std::floating_point<T>) {
        return bare<T>("number", Kind::Real);
    } else if constexpr (std::same_as<T, std::string>) {
        return bare<T>("text", Kind::Text);
    } else {
        Type type = bare<T>(Sequence<T>::kind == Kind::Map ? "map" : "list", Sequence<T>::kind);
        type.items = &Sequence<T>::items;
        return type;
    }
}

// Storage for a record that is never constructed: offsetof for a pointer to a member.
template <class T>
union Outline {
    char nothing;
    T record;
    Outline() : nothing(0) {}
    ~Outline() {}
};

template <class T, class Base, class M>
std::uint32_t offsetOf(M Base::* member) {
    static Outline<T> outline;
    return std::uint32_t(reinterpret_cast<const char*>(&(outline.record.*member)) -
                         reinterpret_cast<const char*>(&outline.record));
}

template <class M>
struct MemberOf;
template <class T, class M>
struct MemberOf<M T::*> {
    using type = M;
};

template <class T, auto function, class... P>
void addOperation(Type& type, std::string_view name) {
    type.operations.push_back(
        {name, {&platform::type<std::remove_cvref_t<P>>...}, [](void* record, void* const* arguments) {
             [&]<std::size_t... I>(std::index_sequence<I...>) {
                 (static_cast<T*>(record)->*function)(*static_cast<std::remove_cvref_t<P>*>(arguments[I])...);
             }(std::index_sequence_for<P...>());
             static_cast<void>(arguments);
         }});
}

// A member function without arguments that gives a value is a computed field, any other an operation.
template <class T, auto function, class C, class R, class... P>
void addFunction(Type& type, std::string_view name, R (C::*)(P...) const) {
    if constexpr (sizeof...(P) == 0 && !std::is_void_v<R>)
        type.fields.push_back(
            {name, &platform::type<std::remove_cvref_t<R>>, 0, ReadOnly, [](const void* record, void* value) {
                 *static_cast<std::remove_cvref_t<R>*>(value) = (static_cast<const T*>(record)->*function)();
             }});
    else
        addOperation<T, function, P...>(type, name);
}
template <class T, auto function, class C, class R, class... P>
void addFunction(Type& type, std::string_view name, R (C::*)(P...)) {
    addOperation<T, function, P...>(type, name);
}

// Converts to any member of T, but to no base that has members: brace elision then goes on into that base.
template <class T>
struct AnyMember {
    template <class M>
        requires(!std::is_base_of_v<M, T> || std::is_empty_v<M>)
    operator M() const;
};

template <class T>
struct AnyEmptyBase {
    template <class Base>
        requires(std::is_base_of_v<Base, T> && std::is_empty_v<Base>)
    operator Base() const;
};

// Whether an aggregate has more members than `I` counts: then it can be initialised with one value more.
template <class T, std::size_t... I>
constexpr bool hasMoreMembers(std::index_sequence<I...>) {
    using Any = AnyMember<T>;
    if constexpr (!std::is_aggregate_v<T> || std::is_empty_v<T>)
        return false;
    else if constexpr (requires { T{AnyEmptyBase<T>()}; })
        return requires { T{AnyEmptyBase<T>(), (void(I), Any())..., Any()}; };
    else
        return requires { T{(void(I), Any())..., Any()}; };
}

template <class T>
using DataMembers = boost::describe::describe_members<T, boost::describe::mod_public | boost::describe::mod_inherited>;

template <class T, class Left = LeftOut<>>
constexpr bool forgetsMember =
    hasMoreMembers<T>(std::make_index_sequence<boost::mp11::mp_size<DataMembers<T>>::value + Left::count>());

// Matches where nothing else fits exactly. Otherwise a class that derives from a record would silently pass for it.
template <class T>
const Type& typeOf(const T*) = delete;  // this class has no `typeOf` of its own

template <class T>
const Type& described() {
    return typeOf(static_cast<const T*>(nullptr));  // found beside the record, by argument-dependent lookup
}

void inheritMarks(Type& type, const Type& base);
void addMarks(Type& type, Marks marks);  // throws std::logic_error for a field that isn't there

template <class T>
Type describe(std::string_view name, Marks marks) {
    using namespace boost::describe;
    Type type = bare<T>(name, Kind::Record);
    if constexpr (requires(T& record) { record.afterRead(); })
        type.afterRead = [](void* record) { static_cast<T*>(record)->afterRead(); };
    boost::mp11::mp_for_each<DataMembers<T>>([&](auto member) {
        using M = typename MemberOf<std::remove_const_t<decltype(member.pointer)>>::type;
        type.fields.push_back({member.name, &platform::type<M>, offsetOf<T>(member.pointer)});
    });
    boost::mp11::mp_for_each<describe_members<T, mod_public | mod_inherited | mod_function>>([&](auto member) {
        constexpr auto function = decltype(member)::pointer;
        addFunction<T, function>(type, member.name, function);
    });
    boost::mp11::mp_for_each<describe_bases<T, mod_public>>([&]<class Base>(Base) {
        if constexpr (requires(const typename Base::type* base) { typeOf(base); })
            inheritMarks(type, described<typename Base::type>());
    });
    addMarks(type, marks);
    return type;
}

template <class E>
Type describeChoices(std::string_view name) {
    Type type = bare<E>(name, Kind::Choice);
    type.isSigned = std::is_signed_v<std::underlying_type_t<E>>;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>(
        [&](auto choice) { type.choices.push_back({choice.name, std::int64_t(choice.value)}); });
    return type;
}

}  // namespace detail

// The table of a described struct. Marks are given by field: {{"auth_key", platform::Secret}}.
template <class T, class Left = LeftOut<>>
const Type& record(std::string_view name, Marks marks = {}) {
    static_assert(!detail::forgetsMember<T, Left>,
                  "a member or a base is missing from BOOST_DESCRIBE_STRUCT: add it, or name the member in LeftOut<>");
    static const Type type = detail::describe<T>(name, marks);
    return type;
}

// The table of a described enumeration.
template <class E>
const Type& enumeration(std::string_view name) {
    static const Type type = detail::describeChoices<E>(name);
    return type;
}

// The type of a value that a floor reads and writes in its own way.
template <class T>
const Type& custom(std::string_view name, const CustomKind& kind) {
    static const Type type = [&] {
        Type made = detail::bare<T>(name, Kind::Custom);
        made.custom = &kind;
        return made;
    }();
    return type;
}

template <class T>
const Type& type() {
    if constexpr (std::is_arithmetic_v<T> || std::same_as<T, std::string> || detail::HasItems<T>) {
        static const Type type = detail::builtIn<T>();
        return type;
    } else {
        return detail::described<T>();
    }
}

}  // namespace platform
