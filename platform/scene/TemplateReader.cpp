#include "platform/scene/TemplateReader.h"

#include <cstdint>

namespace platform {

void TemplateReader::readDocument() {
    _model.root.reset(new Object(_scenes.world(), _model.name.substr(_model.name.rfind('/') + 1)));
    JsonReader reader(_model.text, _model.options);
    readObject(reader, *_model.root);
    reader.end();
    if (_model.content || !_model.changes.empty()) {
        _model.inherited = _model.root->_content;
        _model.root->setContent([name = _model.name](Object& host) { host.world().get<Scenes>().fill(name, host); });
        for (const Model::Part& part : _parts)
            if (&part.component->object() == _model.root.get()) _model.rootParts.push_back(part);
    }
    readParts();
    number();
}

void TemplateReader::readContent() {
    _model.root->setContent(std::exchange(_model.inherited, nullptr));
    _model.root->complete();
    if (_model.content) readChildren(*_model.content, *_model.root);
    for (auto& [path, reader] : _model.changes) {
        Object* object = _model.root->child(path);
        if (!object) reader.fail("there is no object " + path);
        readObject(reader, *object);
    }
    _parts.insert(_parts.begin(), _model.rootParts.begin(), _model.rootParts.end());
    readParts();
    number();
    _model.content.reset();
    _model.changes.clear();
    _model.rootParts.clear();
}

void TemplateReader::readObject(JsonReader& reader, Object& object) {
    std::string key;
    bool isFirst = true;
    for (reader.beginObject(); reader.nextKey(key); isFirst = false) {
        if (key == "template") {
            if (!isFirst) reader.fail("the template comes first, the differences after it");
            const Template base = _scenes.readTemplate(reader);
            if (!_scenes.isBase(base.name())) _scenes._bases.push_back(base.name());
            base.copyTo(object, true);
        } else if (key == "active") {
            object._isActive = reader.readFlag();
        } else if (key == "position") {
            reader.read(type<Vec3>(), &object._position);
        } else if (key == "rotation") {
            reader.read(type<float>(), &object._rotation);
        } else if (key == "scale") {
            Vec2 scale;
            reader.read(type<Vec2>(), &scale);
            object._scale = Vec3(scale, 1);
        } else if (key == "children") {
            readChildren(reader, object);
        } else if (key == "change") {
            readChanges(reader, object);
        } else if (key == "content") {
            if (&object != _model.root.get()) reader.fail("only a whole document can have content for later");
            reader.next();
            _model.content = reader;
            reader.skip();
        } else if (key[0] >= 'A' && key[0] <= 'Z') {
            readComponent(reader, object, key);
        } else {
            reader.fail("an object has no field of this name");
        }
    }
}

void TemplateReader::readChildren(JsonReader& reader, Object& object) {
    std::string name;
    for (reader.beginObject(); reader.nextKey(name);) {
        if (name.empty() || name.find('/') != name.npos) reader.fail("this is no name for an object");
        if (object.child(name)) reader.fail("there is such a child already; \"change\" is the place for differences");
        readObject(reader, object.addChild(name));
    }
}

void TemplateReader::readChanges(JsonReader& reader, Object& object) {
    std::string path;
    for (reader.beginObject(); reader.nextKey(path);) {
        Object* changed = object.child(path);
        if (!changed && object.hasContent() && &object == _model.root.get()) {
            reader.next();
            _model.changes.emplace_back(path, reader);
            reader.skip();
            continue;
        }
        if (!changed) {
            object.complete();
            changed = object.child(path);
        }
        if (!changed) reader.fail("there is no object " + path);
        readObject(reader, *changed);
    }
}

void TemplateReader::readComponent(JsonReader& reader, Object& object, std::string_view className) {
    const ComponentClass* kind = _scenes.find(className);
    if (!kind) reader.fail("there is no component of this name, or nobody has made it known to the scenes");
    Component* component = nullptr;
    for (const auto& there : object.components())
        if (there->_kind == kind) component = there.get();
    if (!component) {
        component = &object.add(kind->make());
        component->_kind = kind;
    }
    reader.next();
    _parts.push_back({component, reader});
    reader.skip();
}

void TemplateReader::readParts() {
    for (Model::Part& part : _parts) {
        Scenes::Reading object(_scenes, &part.component->object());
        JsonReader reader = part.reader;
        reader.read(part.component->_kind->type, dynamic_cast<void*>(part.component));
    }
    _parts.clear();
}

void TemplateReader::number() {
    _model.objects.clear();
    _model.root->gather(_model.objects, true);
    for (std::size_t i = 0; i < _model.objects.size(); ++i) _model.objects[i]->_id = std::uint32_t(i);
}

}  // namespace platform
