/*
 * Resolves the references and event bindings that a scene document names, calls bound operations,
 * and carries field values over when a tree is cloned. Reading a binding finds a target component
 * near the object being read, then the operation or event on it, then typed values for the fixed
 * arguments; a call puts those before the event's own values. Cloning walks a described type
 * recursively and asks the map of copies wherever a value points at an object or component. Both
 * lookups stay silent instead of failing when the root still has content to come.
 */
#include "platform/scene/Fields.h"

#include <algorithm>
#include <array>
#include <string_view>

namespace platform {
namespace {

// The size of the argument array in `call`, which doesn't check it; `read` refuses an operation
// with more parameters.
constexpr std::size_t mostArguments = 8;

// The nearest component of a class: on the object, above it, or else anywhere in its document.
Component* nearest(Object& from, std::string_view kind, const auto& kindOf) {
    auto on = [&](const Object& object) -> Component* {
        for (const auto& component : object.components())
            if (kindOf(*component) == kind) return component.get();
        return nullptr;
    };
    // Trails `object` by one step, so that it is the topmost object once the walk upwards has
    // found nothing.
    const Object* root = &from;
    for (const Object* object = &from; object; root = object, object = object->parent())
        if (Component* found = on(*object)) return found;
    // Depth first, a parent before its children. The lambda gets itself as `self`, since it has no
    // name to call itself by.
    auto below = [&](auto& self, const Object& object) -> Component* {
        if (Component* found = on(object)) return found;
        for (const auto& child : object.children())
            if (Component* found = self(self, *child)) return found;
        return nullptr;
    };
    return below(below, *root);
}

const Operation* operationOf(const Type& type, std::string_view name) {
    auto found = std::ranges::find(type.operations, name, &Operation::name);
    return found == type.operations.end() ? nullptr : &*found;
}

}  // namespace

// The id of an original is the index of its copy.
Object* Copies::of(Object& original) const { return _copies[original.id()]; }

Component* Copies::of(Component& original) const {
    const auto& originals = original.object().components();
    // A component is matched by its place in the list, so a copied object must hold its components
    // in the original's order.
    auto place = std::ranges::find(originals, &original, &std::unique_ptr<Component>::get) - originals.begin();
    return of(original.object())->components()[std::size_t(place)].get();
}

void copyValue(const Type& type, const void* from, void* to, const Copies& copies) {
    switch (type.kind) {
        case Kind::Custom:
            // The function gets the copies as its untyped context, which is how references and
            // events find their way into the clone.
            if (type.custom->copy) return type.custom->copy(from, to, const_cast<Copies*>(&copies));
            break;
        case Kind::Record:
            for (const Field& field : type.fields)
                if (!field.compute) copyValue(field.type(), field.in(from), field.in(to), copies);
            return;
        case Kind::List:
        case Kind::Map:
        case Kind::Optional: {
            const Items& items = *type.items;
            std::size_t count = items.size(from);
            // Elements that exist already are written in place; otherwise the target is emptied
            // and filled one by one, a map under the original's keys.
            bool isThere = copies.isLate() || items.fixed;
            if (copies.isLate() && items.size(to) != count) return;  // the game has filled it by now
            if (!isThere) items.clear(to);
            for (std::size_t i = 0; i < count; ++i)
                copyValue(items.type(), items.at(from, i),
                          isThere       ? const_cast<void*>(items.at(to, i))
                          : items.keyAt ? items.addUnder(to, items.keyAt(from, i))
                                        : items.add(to),
                          copies);
            return;
        }
        default: break;
    }
    // Plain values and custom ones without a copy function end here. A late copy keeps its own,
    // and only what has a copy function may still change.
    if (!copies.isLate()) type.assign(to, from);
}

Object* readReference(JsonReader& reader) {
    std::string path = reader.readText();
    const Object* from = reader.context<Scenes>().reading();
    if (!from) reader.fail("only the objects of a scene refer to each other");
    const Object* root = from;
    if (path == ".") return const_cast<Object*>(from);
    // The object itself is asked first, then each one above it, so a nearer match hides a farther
    // one.
    for (const Object* object = from; object; root = object, object = object->parent())
        if (Object* found = object->child(path)) return found;
    if (root->hasContent()) return nullptr;
    reader.fail("there is no object " + path);
}

void Binding::call(void* const* own) const {
    std::array<void*, mostArguments> arguments{};
    // With one fixed value and two parameters, arguments[0] is fixed[0] and arguments[1] is
    // own[0]. Own values beyond the parameters are not used.
    for (std::size_t i = 0; i < operation->parameters.size(); ++i)
        arguments[i] = i < fixed.size() ? fixed[i]->get() : own[i - fixed.size()];
    Component& called = *target;  // which may be gone on return
    try {
        // The operation expects the address of the whole component, which may differ from that of
        // its Component base. To raise an event it needs the address of that field instead.
        void* record = dynamic_cast<void*>(&called);
        operation->call(event ? event->in(record) : record, arguments.data());
    } catch (...) {
        logException(called.object().path() + ": " + std::string(called._kind->type.name) + '.' +
                     std::string(operation->name));
    }
}

Binding Binding::copied(const Copies& copies) const {
    Binding copy{copies.of(*target), operation, event, {}};
    // Each copy gets values of its own: a reference among them must lead into the clone while the
    // original's stays as it is.
    for (const auto& value : fixed) {
        copy.fixed.push_back(std::make_shared<Value>(value->type()));
        copyValue(value->type(), value->get(), copy.fixed.back()->get(), copies);
    }
    return copy;
}

// "Class.operation", or a list of that and the fixed arguments, or a list of such lists.
std::vector<Binding> Binding::read(JsonReader& reader, const std::vector<const Type*>& own) {
    std::vector<Binding> bindings;
    if (reader.readNull()) return bindings;

    // `isAlone` means a bare text without a list around it, so there are no further items to ask
    // the reader for.
    auto one = [&](bool isAlone) {
        std::string name = reader.readText();
        // "QuitPopup.close" gives "QuitPopup". Without a dot the whole name is taken, and the
        // equal sizes below reveal that.
        std::string className = name.substr(0, name.find('.'));
        Object* object = reader.context<Scenes>().reading();
        if (!object || className.size() == name.size()) reader.fail("an event names a Class.operation");

        Binding binding;
        binding.target = nearest(*object, className, [](const Component& component) {
            return component._kind ? component._kind->type.name : std::string_view();
        });
        if (!binding.target) {
            const Object* root = object;
            while (root->parent()) root = root->parent();
            // The target may come with content not made yet, so the binding is left out. The rest
            // of its list is still consumed, or the reader would stand in the middle of it.
            if (!root->hasContent()) reader.fail("no object here has a " + className);
            while (!isAlone && reader.nextItem()) reader.skip();
            return;
        }
        const Type& target = binding.target->_kind->type;
        const std::string_view member = std::string_view(name).substr(className.size() + 1);
        // A field wins over an operation of the same name, and has to be of a type that can be
        // raised.
        binding.event = target.find(member);
        binding.operation = binding.event ? operationOf(binding.event->type(), "raise") : operationOf(target, member);
        if (!binding.operation) reader.fail("there is no operation " + name);

        const auto& parameters = binding.operation->parameters;
        while (!isAlone && reader.nextItem()) {
            // Checked before the value is made, as its type is looked up at this very index.
            if (binding.fixed.size() == parameters.size()) reader.fail(name + " takes fewer arguments");
            binding.fixed.push_back(std::make_shared<Value>(parameters[binding.fixed.size()]()));
            reader.read(binding.fixed.back()->type(), binding.fixed.back()->get());
        }
        // What the event itself must supply. Two parameters and one fixed value leave one, so
        // own[0] must have the type of parameters[1].
        std::size_t left = parameters.size() - binding.fixed.size();
        bool fits = left <= own.size() && parameters.size() <= mostArguments;
        // Types are compared by address. An own value that no document can pass on is null here
        // and so fits no parameter.
        for (std::size_t i = 0; fits && i < left; ++i) fits = own[i] == &parameters[binding.fixed.size() + i]();
        if (!fits) reader.fail(name + " needs other arguments than these");
        bindings.push_back(std::move(binding));
    };

    if (reader.next() == JsonReader::Token::Text) {
        one(true);
        return bindings;
    }
    reader.beginList();
    if (!reader.nextItem()) return bindings;
    // A text in first place means that this list is itself the one binding, and it is already
    // open.
    if (reader.next() == JsonReader::Token::Text) {
        one(false);
        return bindings;
    }
    do {
        reader.beginList();
        if (!reader.nextItem()) reader.fail("an event names a Class.operation");
        one(false);
    } while (reader.nextItem());
    return bindings;
}

}  // namespace platform
