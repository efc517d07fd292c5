/*
 * Works on values known only by a Type table and an address: looks up fields and choices, merges
 * marks, and reads, writes and compares what lies in memory. Comparison recurses from records and
 * lists down to single values, where whole numbers go through integerAt. Value owns the raw memory
 * of one such object and keeps a reference to its Type, which therefore has to outlive it.
 */
#include "platform/data/Record.h"

#include <new>
#include <stdexcept>

namespace platform {

const Field* Type::find(std::string_view field) const {
    for (const Field& candidate : fields)
        if (candidate.name == field) return &candidate;
    return nullptr;
}

std::string_view Type::nameOf(std::int64_t value) const {
    // Nearly every enumeration counts up from 0, so that its value is its place.
    if (std::size_t(value) < choices.size() && choices[std::size_t(value)].value == value)
        return choices[std::size_t(value)].name;
    // Gaps and other starting points end up here: with choices 1, 2 and 4, place 2 holds 4, so the
    // value 2 is searched for. A negative value becomes a huge index and comes here too.
    for (const Choice& choice : choices)
        if (choice.value == value) return choice.name;
    return {};
}

std::optional<std::int64_t> Type::valueOf(std::string_view name) const {
    for (const Choice& choice : choices)
        if (choice.name == name) return choice.value;
    return std::nullopt;
}

// Bits are only ever added, so a derived record can't drop a mark of its base. Fields are matched
// by name.
void detail::inheritMarks(Type& type, const Type& base) {
    for (Field& field : type.fields)
        if (const Field* inherited = base.find(field.name)) field.marks |= inherited->marks;
}

void detail::addMarks(Type& type, Marks marks) {
    for (const auto& [name, mark] : marks) {
        const Field* field = type.find(name);
        if (!field) throw std::logic_error(std::string(type.name) + " has no field " + std::string(name) + " to mark");
        // The lookup gives a pointer to const, so its distance from the start of the vector finds
        // the writable field.
        type.fields[std::size_t(field - type.fields.data())].marks |= std::uint8_t(mark);
    }
}

Value::Value(const Type& type) : _type(type), _memory(::operator new(type.size, std::align_val_t(type.alignment))) {
    type.create(_memory);
}

// The object ends before its memory goes, and the delete has to name the same alignment as the
// new.
Value::~Value() {
    _type.destroy(_memory);
    ::operator delete(_memory, std::align_val_t(_type.alignment));
}

namespace {

template <class T>
std::int64_t load(const void* value) {
    T number;
    // Copying bytes lets an enumeration be read as a plain number of its size without breaking the
    // aliasing rules.
    std::memcpy(&number, value, sizeof number);
    return std::int64_t(number);
}

template <class T>
void store(void* value, std::int64_t number) {
    T narrow = T(number);
    std::memcpy(value, &narrow, sizeof narrow);
}

}  // namespace

std::int64_t integerAt(const Type& type, const void* value) {
    // The sign decides how a narrow value widens: the byte 0xFF gives -1 when signed and 255 when
    // not.
    switch (type.size) {
        case 1: return type.isSigned ? load<std::int8_t>(value) : load<std::uint8_t>(value);
        case 2: return type.isSigned ? load<std::int16_t>(value) : load<std::uint16_t>(value);
        case 4: return type.isSigned ? load<std::int32_t>(value) : load<std::uint32_t>(value);
        default: return load<std::int64_t>(value);
    }
}

// Only the low bits are kept, so the sign doesn't matter here, and 300 stored in one byte becomes
// 44.
void setIntegerAt(const Type& type, void* value, std::int64_t number) {
    switch (type.size) {
        case 1: return store<std::uint8_t>(value, number);
        case 2: return store<std::uint16_t>(value, number);
        case 4: return store<std::uint32_t>(value, number);
        default: return store<std::int64_t>(value, number);
    }
}

bool same(const Type& type, const void* a, const void* b) {
    switch (type.kind) {
        case Kind::Flag:
        case Kind::Integer:
        case Kind::Choice: return integerAt(type, a) == integerAt(type, b);
        case Kind::Real:
            return type.size == sizeof(float) ? *static_cast<const float*>(a) == *static_cast<const float*>(b)
                                              : *static_cast<const double*>(a) == *static_cast<const double*>(b);
        case Kind::Text: return *static_cast<const std::string*>(a) == *static_cast<const std::string*>(b);
        // A custom kind brings no comparison of its own, so two values count as the same when they
        // are written alike.
        case Kind::Custom: {
            std::string textA, textB;
            type.custom->write(textA, a);
            type.custom->write(textB, b);
            return textA == textB;
        }
        case Kind::Record:
            for (const Field& field : type.fields)
                if (!(field.marks & NotStored) && !field.compute && !same(field.type(), field.in(a), field.in(b)))
                    return false;
            return true;
        case Kind::List:
        case Kind::Map:
        case Kind::Optional: {
            const Items& items = *type.items;
            std::size_t count = items.size(a);
            // Equal counts keep the index valid for both sides below. Order matters, also for
            // maps: the same pairs in another order are not the same.
            if (count != items.size(b)) return false;
            for (std::size_t i = 0; i < count; ++i) {
                if (items.keyAt && !same(items.keyType(), items.keyAt(a, i), items.keyAt(b, i))) return false;
                if (!same(items.type(), items.at(a, i), items.at(b, i))) return false;
            }
            return true;
        }
    }
    return false;
}

}  // namespace platform
