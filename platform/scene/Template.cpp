#include <algorithm>
#include <stdexcept>

#include "platform/scene/Fields.h"
#include "platform/scene/TemplateReader.h"

namespace platform {

const std::string& Template::name() const {
    static const std::string none;
    return _model ? _model->name : none;
}

Object& Template::create(Object& parent) const {
    if (!_model) throw std::logic_error("there is no template to copy");
    std::unique_ptr<Object> copy(new Object(parent.world(), _model->root->name()));
    copyTo(*copy, true);
    return parent.adopt(std::move(copy));
}

void Template::copyTo(Object& object, bool isNew) const {
    _model->copies.assign(_model->objects.size(), nullptr);
    _model->wasThere.assign(_model->objects.size(), false);
    merge(*_model->root, object, isNew);
    copyFields();
}

// Makes an object like the original, with all that is below it. One that was there before only gets the
// children that it lacks.
void Template::merge(const Object& original, Object& object, bool isNew) const {
    _model->copies[original._id] = &object;
    _model->wasThere[original._id] = !isNew;
    if (isNew) {
        object._isActive = original._isActive;
        object._position = original._position;
        object._rotation = original._rotation;
        object._scale = original._scale;
        object._content = original._content;
        for (const auto& component : original._components)
            object.add(component->_kind->make())._kind = component->_kind;
    }
    for (const auto& child : original._children) {
        Object* there = isNew ? nullptr : object.child(child->_name);
        merge(*child, there ? *there : object.addChild(child->_name), !there);
    }
}

void Template::copyFields() const {
    for (const Object* original : _model->objects) {
        Object& object = *_model->copies[original->_id];
        Copies copies(_model->copies, _model->wasThere[original->_id]);
        for (std::size_t i = 0; i < std::min(original->_components.size(), object._components.size()); ++i) {
            Component& from = *original->_components[i];
            Component& to = *object._components[i];
            if (to._kind != from._kind) break;  // somebody has put another object in its place
            copyValue(from._kind->type, dynamic_cast<void*>(&from), dynamic_cast<void*>(&to), copies);
        }
    }
}

const Type& typeOf(const Template*) {
    static constexpr CustomKind kind{
        [](JsonReader& reader, void* value) {
            auto& made = *static_cast<Template*>(value);
            made = reader.readNull() ? Template() : reader.context<Scenes>().readTemplate(reader);
        },
        [](std::string& out, const void* value) { writeJsonText(out, static_cast<const Template*>(value)->name()); }};
    return custom<Template>("template", kind);
}

}  // namespace platform
