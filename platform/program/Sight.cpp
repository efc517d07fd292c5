#include "platform/program/Sight.h"

#include <cctype>

#include "platform/data/Json.h"
#include "platform/render/Graphics.h"
#include "platform/ui/Interface.h"
#include "platform/ui/Label.h"

namespace platform {
namespace {

bool pathEndsWith(const Object& object, std::string_view path) {
    const std::size_t slash = path.rfind('/');
    if (object.name() != path.substr(slash + 1)) return false;
    return slash == path.npos || (object.parent() && pathEndsWith(*object.parent(), path.substr(0, slash)));
}

void collectActive(const Object& object, std::string_view path, std::vector<Object*>& found) {
    for (const auto& child : object.children()) {
        if (!child->isActiveInTree()) continue;
        if (pathEndsWith(*child, path)) found.push_back(child.get());
        collectActive(*child, path, found);
    }
}

std::optional<Vec2> pointOnScreen(const Object& object) {
    const Vec2 screen = object.world().screen;
    const std::optional<Vec2> point = screenPoint(object);
    return point && Rect{0, 0, screen.x, screen.y}.contains(*point) ? point : std::nullopt;
}

bool isTransparent(const Object* object) {
    for (; object; object = object->parent())
        if (const auto* element = object->get<Element>(); element && element->opacity <= 0) return true;
    return false;
}

bool isSeen(const Label& label) {
    const std::optional<Vec2> point = pointOnScreen(label.object());
    if (!point || label.text.empty() || isTransparent(&label.object())) return false;
    // The graphics know what is clipped.
    return label.world().get<Graphics>().topmost(*point, [&](Visible& visible, Vec2) { return &visible == &label; });
}

}  // namespace

std::vector<Object*> findActive(const World& world, std::string_view path) {
    std::vector<Object*> found;
    collectActive(world.root(), path, found);
    return found;
}

std::optional<Vec2> screenPoint(const Object& object) {
    const Camera* camera = object.world().get<Graphics>().cameraOf(object);
    if (!camera) return std::nullopt;
    const Element* element = object.get<Element>();
    return camera->toScreen(object.toWorld(Vec3(element ? element->rect().centre() : Vec2())));
}

std::string obstacle(const Object& object, Reach reach) {
    const std::optional<Vec2> point = pointOnScreen(object);
    if (!point) return "is off the screen";
    if (reach == Reach::Pass) return {};

    const Control* own = object.findAbove<Control>();
    const bool isControl = object.get<Control>() != nullptr;
    const auto& interface = object.world().get<Interface>();
    if (interface.isAfterthought(*point)) return "lies where something else has just been tapped";
    const Element* element = interface.elementAt(*point);
    if (!element) return own ? "takes no touches there" : "";

    const Object& hit = element->object();
    const Control* answering = hit.findAbove<Control>();
    const bool isOwn = answering && answering == own;
    const bool isWithin = hit.isBelow(object) || (isOwn && !isControl);
    const bool mustBeOwn = reach == Reach::Tap && isControl;
    if (mustBeOwn ? !isOwn : !isWithin) return "is covered or cut off: a finger there hits " + hit.path();
    if (reach == Reach::Tap && answering && !(answering->isRunning() && answering->isInteractable))
        return "is not interactable";
    return {};
}

std::string shownText(const Label& label) {
    std::string text = label.text;
    if (!label.style.hasTags) return text;
    for (std::size_t open = 0; (open = text.find('<', open)) != text.npos;) {
        const std::size_t close = text.find('>', open);
        const auto first = static_cast<unsigned char>(text[open + 1]);
        if (close != text.npos && (first == '/' || std::islower(first)))
            text.erase(open, close + 1 - open);
        else
            ++open;
    }
    return text;
}

std::string listScreen(const World& world) {
    std::string list;
    for (const Control* control : world.root().findAll<Control>())
        if (obstacle(control->object(), Reach::Tap).empty()) list += "control " + control->object().path() + '\n';
    for (const Label* label : world.root().findAll<Label>())
        if (isSeen(*label)) list += "label   " + label->object().path() + ' ' + toJson(shownText(*label)) + '\n';
    return list;
}

}  // namespace platform
