/*
 * Reads scene documents into templates, keeps these by name and builds objects from them. get
 * answers from the kept ones or hands the text to parse, and readTemplate leads back to get for a
 * document named within another; _open holds the names being read and so catches a document that
 * contains itself. Lazy content is read later, in fill. load only queues a scene, and repeated
 * calls of update take it through advance until it is created or has failed.
 */
#include "platform/scene/Scenes.h"

#include <algorithm>
#include <filesystem>

#include "platform/scene/TemplateReader.h"

namespace platform {

Scenes::Scenes(Resources assets) : _assets(std::move(assets)) {}

const ComponentClass* Scenes::find(std::string_view name) const {
    auto found = std::ranges::find(_classes, name, [](const ComponentClass& kind) { return kind.type.name; });
    return found == _classes.end() ? nullptr : &*found;
}

// ---------------------------------------------------------------------------------------------------
// Documents.

JsonOptions Scenes::options(std::string source) {
    JsonOptions options{.source = std::move(source), .strict = true, .comments = true, .context = this};
    if (!_hasNames) {
        _hasNames = true;
        if (auto text = _assets.text("names")) {
            JsonReader reader(*text, {.source = "names.json", .strict = true, .comments = true});
            std::string name;
            for (reader.beginObject(); reader.nextKey(name);) _names[name] = reader.skip();
            reader.end();
        }
    }
    // A pointer, not a copy: each model keeps these options, so the map has to outlive their use.
    options.names = &_names;
    return options;
}

void Scenes::read(std::string_view path, const Type& type, void* value) {
    auto text = _assets.text(path);
    if (!text) throw DataError(std::string(path) + ".json: there is no such document");
    Reading nothing(*this, nullptr);
    JsonReader reader(*text, options(std::string(path) + ".json"));
    reader.read(type, value);
    reader.end();
}

Template Scenes::get(std::string_view name) {
    for (const Template& known : _templates)
        if (known.name() == name) return known;
    auto text = _assets.text("scenes/" + std::string(name));
    if (!text) throw DataError("scenes/" + std::string(name) + ".json: there is no such document");
    return parse(std::string(name), std::move(*text));
}

Template Scenes::parse(std::string name, std::string text) {
    if (std::ranges::find(_open, name) != _open.end()) throw DataError(name + " is made of itself");
    Template made;
    made._model = std::make_shared<Template::Model>();
    made._model->options = options("scenes/" + name + ".json");
    made._model->name = name;
    made._model->text = std::move(text);

    _open.push_back(std::move(name));
    try {
        TemplateReader(*this, *made._model).readDocument();
    } catch (...) {
        // Otherwise a name that failed once would still count as being read, and every later try
        // would be refused.
        _open.pop_back();
        throw;
    }
    _open.pop_back();
    // Only a text that was read without error replaces the template known by this name. Whoever
    // holds the old one keeps its model.
    std::erase_if(_templates, [&](const Template& old) { return old.name() == made.name(); });
    _templates.push_back(made);
    return made;
}

Template Scenes::readTemplate(JsonReader& reader) {
    std::string name = reader.readText();
    if (std::ranges::find(_open, name) != _open.end()) reader.fail(name + " is made of itself");
    // A template parsed from a given text may have no document, so the kept ones count too.
    bool isThere = _assets.has("scenes/" + name) ||
                   std::ranges::any_of(_templates, [&](const Template& known) { return known.name() == name; });
    if (!isThere) reader.fail("there is no document " + name);
    return get(name);
}

void Scenes::fill(std::string_view name, Object& host) {
    Template from = get(name);
    Template::Model& model = *from._model;
    if (model.root->hasContent()) {
        // Half a document is of no use to anybody: the next one who needs it hears of the fault as well.
        std::erase(_templates, from);
        TemplateReader(*this, model).readContent();
        _templates.push_back(from);
    }
    from.copyTo(host, false);
}

void Scenes::forgetUnused() {
    // A count of 1 is the list's own hold.
    std::erase_if(_templates, [](const Template& known) { return known._model.use_count() == 1; });
}

void Scenes::forgetAll() {
    _templates.clear();
    _names.clear();
    _hasNames = false;
}

std::vector<std::string> Scenes::names() const {
    std::vector<std::string> names;
    // scenes/popups/quit.json becomes "popups/quit", the form that get takes. Without the folder
    // the list is empty.
    auto folder = _assets.folder() / "scenes";
    if (!std::filesystem::exists(folder)) return names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".json")
            names.push_back(entry.path().lexically_relative(folder).replace_extension().generic_string());
    std::ranges::sort(names);
    return names;
}

bool Scenes::isBase(std::string_view name) const { return std::ranges::find(_bases, name) != _bases.end(); }

void Scenes::check(std::string_view name, const std::function<void(const Object&)>& look) {
    Object& shelf = world().root().addChild("check");
    // Destroys the shelf also when create, the content or look throws.
    struct Clearing {
        Object& shelf;
        ~Clearing() { shelf.destroy(); }
    } clearing{shelf};
    // Switched off before anything is put in, so that nothing of the scene enters the tree and its
    // components aren't run.
    shelf.setActive(false);
    auto completeAll = [](auto& self, Object& object) -> void {
        object.complete();
        for (const auto& child : object.children()) self(self, *child);
    };
    Object& made = create(name, shelf);
    completeAll(completeAll, made);
    if (look) look(made);
}

// ---------------------------------------------------------------------------------------------------
// In the background.

std::shared_ptr<SceneLoad> Scenes::load(std::string name) {
    auto load = std::make_shared<SceneLoad>();
    _loads.push_back({load, {std::move(name)}});
    return load;
}

void Scenes::update() {
    // With 40 documents found, 1 + 40 / 16 gives 3 steps in this frame; with up to 15 it is one.
    constexpr std::size_t documentsPerStep = 16;
    for (std::size_t i = 0; i < _loads.size(); ++i) {
        Loading loading = std::move(_loads[i]);  // a scene that begins may load others
        // A scene of many documents takes several steps a frame, so that it too is there in about half a second.
        for (std::size_t steps = 1 + loading.documents.size() / documentsPerStep; steps > 0 && !loading.load->isDone;
             --steps)
            if (!guarded("a scene can't be loaded", [&] { advance(loading); })) loading.load->isDone = true;
        // Put back by index, as a call of load may have moved the elements. Loads added meanwhile
        // still get their turn in this pass, because the loop reads the size anew.
        _loads[i] = std::move(loading);
    }
    std::erase_if(_loads, [](const Loading& loading) { return loading.load->isDone; });
}

// The documents that a text is made of, without those that only its content needs.
static void collectTemplates(JsonReader& reader, std::vector<std::string>& names) {
    if (reader.next() == JsonReader::Token::Object) {
        std::string key;
        for (reader.beginObject(); reader.nextKey(key);) {
            // Passed over because fill reads it only when it is needed.
            if (key == "content") {
                reader.skip();
            } else if (key == "template" && reader.next() == JsonReader::Token::Text) {
                std::string name = reader.readText();
                if (std::ranges::find(names, name) == names.end()) names.push_back(std::move(name));
            } else {
                collectTemplates(reader, names);
            }
        }
    } else {
        reader.skip();
    }
}

// One document a step, first to see what it needs and then to read it, what others need before them.
void Scenes::advance(Loading& loading) {
    auto& [load, documents, searched, read] = loading;
    // All documents are searched first, then read from the back. If main names a and b, and a
    // names c, the list becomes main, a, b, c and is read as c, b, a, main, so that here get finds
    // the parts of each one already kept.
    if (searched < documents.size()) {
        // This reference must not be used after collectTemplates, which may make documents grow
        // and move its strings.
        const std::string& name = documents[searched++];
        if (auto text = _assets.text("scenes/" + name)) {
            JsonReader reader(*text, {.source = "scenes/" + name + ".json", .comments = true});
            collectTemplates(reader, documents);
        }
    } else if (read < documents.size()) {
        get(documents[documents.size() - ++read]);
    } else if (load->isAllowed) {
        // The first document is the scene itself; the others were found while searching.
        load->scene = create(documents.front());
        load->progress = 1;
        load->isDone = true;
        return;
    }
    // With 4 documents, all searched and 2 read, this is 0.9 * 6 / 8 = 0.675. The maximum keeps
    // progress from falling when a search finds more documents, and the last tenth is left for
    // create.
    load->progress = std::max(load->progress, 0.9f * float(searched + read) / float(2 * documents.size()));
}

}  // namespace platform
