/*
 * Gathers the faults of pictures and scene documents as lines of text. findFaults has Scenes check
 * each document, and an Inspection walks the objects made from it and notes findings; a document
 * that throws adds its message. The findings are sorted out at the end, where those left open are
 * dropped for documents that are a base of others.
 */
#include "platform/program/Check.h"

#include "platform/render/Pictures.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Localization.h"

namespace platform {
namespace {

struct Finding {
    std::string document;
    std::string text;
    bool isLeftOpen;  // a document that goes on from this one may still set it
};

// Adds the names of all that a document has to set in a value and has not: "Desk.stars[2]".
void collectMissing(const Type& type, const void* value, const std::string& name, std::vector<std::string>& missing) {
    // Goes down through fields and list items and lengthens the name on the way, so that the
    // message leads to the exact place.
    if (type.custom && type.custom->isMissing && type.custom->isMissing(value)) missing.push_back(name);
    // Computed, read-only and unstored fields are passed over with all that is below them.
    for (const Field& field : type.fields)
        if (!field.compute && !(field.marks & (ReadOnly | NotStored)))
            collectMissing(field.type(), field.in(value), name + '.' + std::string(field.name), missing);
    for (std::size_t i = 0; type.items && i < type.items->size(value); ++i)
        collectMissing(type.items->type(), type.items->at(value, i), name + '[' + std::to_string(i) + ']', missing);
}

bool hasNoSize(const Image& image) {
    const Object& object = image.object();
    const Layout* layout = object.get<Layout>();
    // A scaler, a fitting layout or the parent's grid may give the size instead. Anchors that
    // differ count as a size too, so a zero sizeDelta is a fault only where both anchors coincide.
    const bool isSizedByOthers = object.get<CanvasScaler>() || (layout && layout->fits) ||
                                 (object.parent()->get<GridLayout>() && !image.ignoresLayout);
    return !isSizedByOthers && image.anchorMin == image.anchorMax && image.sizeDelta == Vec2();
}

// Looks at every object that was made from one document.
struct Inspection {
    const std::string& document;
    std::vector<Finding>& findings;

    void inspect(const Object& object, const std::string& path) const {
        auto note = [&](const std::string& text, bool isLeftOpen) {
            findings.push_back({document, path + ": " + text, isLeftOpen});
        };
        const Label* label = object.get<Label>();
        if (label && !label->key.empty() && object.world().get<Localization>().text(label->key).empty())
            note("there is no text " + label->key, false);
        if (object.get<Canvas>() && !object.get<Element>()) note("a Canvas needs an Element on its object", true);
        if (const Image* image = object.get<Image>(); image && hasNoSize(*image)) note("the Image has no size", true);

        std::vector<std::string> missing;
        // Fields are located from the start of the whole component. The dynamic_cast to void gives
        // that address even where the Component part doesn't lie at the beginning.
        for (const auto& component : object.components())
            if (const Type* type = Scenes::descriptionOf(*component))
                collectMissing(*type, dynamic_cast<const void*>(component.get()), std::string(type->name), missing);
        for (const std::string& field : missing) note(field + " is not set, and is no OptionalHandle", true);

        // The path grows by one name at each level, as in "Menu/Quit".
        for (const auto& child : object.children()) inspect(*child, path + '/' + child->name());
    }
};

}  // namespace

std::vector<std::string> findFaults(Scenes& scenes) {
    std::vector<std::string> faults = checkPictures(scenes.assets().folder() / "pictures");
    std::vector<Finding> findings;
    for (const std::string& name : scenes.names()) {
        // Caught for each document, so that one that can't be made doesn't hide the faults of the
        // rest.
        try {
            scenes.check(name, [&](const Object& made) { Inspection{name, findings}.inspect(made, made.name()); });
        } catch (const std::exception& error) {
            faults.emplace_back(error.what());
        }
    }
    for (const Finding& finding : findings)
        if (!finding.isLeftOpen || !scenes.isBase(finding.document))
            faults.push_back("scenes/" + finding.document + ".json: " + finding.text);
    return faults;
}

}  // namespace platform
