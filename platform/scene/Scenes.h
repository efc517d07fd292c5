#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Json.h"
#include "platform/data/Resources.h"
#include "platform/scene/World.h"

namespace platform {

class Scenes;

// A class of components that documents may use, under its name.
struct ComponentClass {
    const Type& type;
    std::unique_ptr<Component> (*make)();
    void* (*on)(const Object& object);  // the object's component of this class; none where it has none
};

// A prototype: a tree of objects that was read from a document, and that instances are cloned from. It is a value that
// may be empty, and a described field of it is written as the document's name.
class Template {
public:
    Template() = default;
    explicit operator bool() const { return _model != nullptr; }
    const std::string& name() const;  // the document's: "ui/Button"

    // A new copy, the parent's last child. Its callbacks have come on return, if it is active.
    Object& create(Object& parent) const;

    bool operator==(const Template&) const = default;

private:
    friend class Scenes;
    friend class TemplateReader;
    struct Model;

    void copyTo(Object& object, bool isNew) const;
    void merge(const Object& original, Object& object, bool isNew) const;
    void copyFields() const;

    std::shared_ptr<Model> _model;
};

// A scene on its way into the world.
struct SceneLoad {
    float progress = 0;  // stays at 0.9 until the scene is allowed
    bool isAllowed = true;
    bool isDone = false;
    Handle<Object> scene;  // absent until done, and where the document is faulty
};

// Makes objects from the documents that people write. A document is one object:
//
//     {
//         // The keys of an object's own, all of them optional.
//         "template": "ui/Panel",        // first: the document that this one goes on from
//         "active": false, "position": [0, 20], "rotation": 45, "scale": 2,
//         "QuitPopup": {"title": "Title"},   // a component: its class, and its fields that differ
//         "children": {"Title": {...}, "Close": {"template": "ui/Button", "Button": {"clicked": "QuitPopup.close"}}},
//         "change": {"Frame/Icon": {...}},   // objects that the template brought along
//         "content": {...}                   // like children, but made when the object is first active
//     }
//
// "$name" stands for a value of "names.json": colours, sizes, styles. A reference is a path to an object
// and is looked for below the object itself, then below its parent and so on. Whatever leads nowhere is
// an error that names file, line and field.
class Scenes : public Component {
public:
    // Documents lie in the folder "scenes".
    explicit Scenes(Resources assets);

    template <class... C>
    void registerComponents() {
        (_classes.push_back({type<C>(), []() -> std::unique_ptr<Component> { return std::make_unique<C>(); },
                             [](const Object& object) -> void* { return object.get<C>(); }}),
         ...);
    }

    // Reads a document on first use and remembers it. Throws a DataError.
    Template get(std::string_view name);
    // From a text that lies nowhere.
    Template parse(std::string name, std::string text);
    // A copy below the parent, or as a scene of its own.
    Object& create(std::string_view name, Object& parent) { return get(name).create(parent); }
    Object& create(std::string_view name) { return create(name, world().root()); }

    // The same in the background, a document at a time, so that the picture goes on moving.
    std::shared_ptr<SceneLoad> load(std::string name);

    // Any other record that people write: a clip, a material. The path is without its extension.
    template <class T>
    T read(std::string_view path) {
        T value{};
        read(path, type<T>(), &value);
        return value;
    }

    // Forgets the documents that nothing in the world was made from.
    void forgetUnused();
    void forgetAll();

    // Makes everything in a document, its lazy content too, and hands the inactive result to `look` for further
    // checks. Throws a DataError.
    void check(std::string_view name, const std::function<void(const Object&)>& look = {});
    std::vector<std::string> names() const;  // of all documents
    // Whether a document that was read so far goes on from this one, and so may set what this one leaves open.
    bool isBase(std::string_view name) const;

    const Resources& assets() const { return _assets; }
    const ComponentClass* find(std::string_view name) const;  // none where none is registered
    // The description of a component that a document made; none for any other.
    static const Type* descriptionOf(const Component& component) {
        return component._kind ? &component._kind->type : nullptr;
    }

    // For kinds of fields, which get the scenes as their reader's context: the object that is being
    // read. None for a record that belongs to no object.
    Object* reading() const { return _reading; }
    Template readTemplate(JsonReader& reader);

protected:
    void update() override;

private:
    friend class TemplateReader;

    struct Loading {
        std::shared_ptr<SceneLoad> load;
        std::vector<std::string> documents;  // the scene first, then what it needs
        std::size_t searched = 0;
        std::size_t read = 0;
    };
    // While it lives, components of this object are read.
    struct Reading {
        Scenes& scenes;
        Object* outer;

        Reading(Scenes& scenes, Object* object) : scenes(scenes), outer(std::exchange(scenes._reading, object)) {}
        ~Reading() { scenes._reading = outer; }
    };

    JsonOptions options(std::string source);
    void read(std::string_view path, const Type& type, void* value);
    void fill(std::string_view name, Object& host);
    void advance(Loading& loading);

    Resources _assets;
    std::deque<ComponentClass> _classes;
    OrderedMap<std::string, std::string> _names;
    std::vector<Template> _templates;
    std::vector<std::string> _open;  // the documents that are being read, each within the one before
    std::vector<std::string> _bases;
    std::vector<Loading> _loads;
    Object* _reading = nullptr;
    bool _hasNames = false;
};

const Type& typeOf(const Template*);

}  // namespace platform
