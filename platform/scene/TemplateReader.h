#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/scene/Scenes.h"

namespace platform {

// The originals are objects like any other, but they stand in no tree and get no callbacks. Their ids are
// their indices in `objects`.
struct Template::Model {
    // A component's fields as they are written. They are read when all objects are there.
    struct Part {
        Component* component;
        JsonReader reader;
    };

    std::string name;
    std::string text;
    JsonOptions options;
    std::unique_ptr<Object> root;
    std::vector<Object*> objects;

    // What waits until somebody needs the content: the root's new children, changes in those that its
    // template brings along, and the root's own fields, which may refer to them.
    std::optional<JsonReader> content;
    std::vector<std::pair<std::string, JsonReader>> changes;
    std::vector<Part> rootParts;
    std::function<void(Object&)> inherited;

    // During a copy, by the originals' ids.
    std::vector<Object*> copies;
    std::vector<char> wasThere;
};

// Reads a document into the model of a template.
class TemplateReader {
public:
    using Model = Template::Model;

    TemplateReader(Scenes& scenes, Model& model) : _scenes(scenes), _model(model) {}

    void readDocument();
    void readContent();

private:
    void readObject(JsonReader& reader, Object& object);
    void readChildren(JsonReader& reader, Object& object);
    void readChanges(JsonReader& reader, Object& object);
    void readComponent(JsonReader& reader, Object& object, std::string_view className);
    void readParts();
    void number();

    Scenes& _scenes;
    Model& _model;
    std::vector<Model::Part> _parts;
};

}  // namespace platform
