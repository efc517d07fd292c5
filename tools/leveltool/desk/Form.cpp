#include "tools/leveltool/desk/Form.h"

#include <stdexcept>
#include <utility>

#include "platform/scene/Scenes.h"
#include "platform/ui/Interface.h"
#include "platform/ui/TextField.h"
#include "platform/ui/Toggle.h"

namespace tools {

using namespace platform;

namespace {

constexpr Colour toldColour{0.9f, 0.89f, 0.93f};
constexpr Colour refusedColour{1, 0.56f, 0.56f};

Object* findBelow(const Object& object, std::string_view name) {
    if (Object* child = object.child(name)) return child;
    for (const auto& child : object.children())
        if (Object* found = findBelow(*child, name)) return found;
    return nullptr;
}

}  // namespace

void Form::act(const Action& action) {
    if (_window._isShowing) return;
    try {
        tell(action(), false);
    } catch (const Refusal& refusal) {
        tell(refusal.what(), true);
    }
    // A field's last text arrives while the window is taken down.
    if (_window._root.isActiveInTree() && !_root.world().isQuitting()) _window.show();
}

void Form::tell(const Outcome& outcome, bool isRefused) {
    if (outcome.empty()) return;
    Label& status = _window.get<Label>("Status");
    status.text = outcome;
    status.style.colour = isRefused ? refusedColour : toldColour;
}

void Form::show() {
    const bool wasShowing = std::exchange(_window._isShowing, true);
    for (const auto& show : _shows) guarded("a control", show);
    _window._isShowing = wasShowing;
}

void Form::showIf(bool isShown) {
    _root.setActive(isShown);
    if (isShown) show();
}

void Form::dropEdit() {
    const bool wasShowing = std::exchange(_window._isShowing, true);
    _root.world().get<Interface>().setFocus(nullptr);
    _window._isShowing = wasShowing;
}

// ---------------------------------------------------------------------------------------------------

Form& Form::part(std::string_view name, Condition isShown) {
    Form& part = _parts.emplace_back(object(name), _window);
    onShow([&part, isShown] { part.showIf(isShown()); });
    return part;
}

// A row that is no longer needed is only hidden: it may be the one whose button has just been pressed.
void Form::rows(std::string_view name, std::string document, std::function<std::size_t()> count,
                std::function<void(Form&, std::size_t)> bind) {
    Form& list = _parts.emplace_back(object(name), _window);
    onShow([=, this, &list] {
        const std::size_t wanted = count();
        for (std::size_t index = list._parts.size(); index < wanted; ++index) {
            Object& made = _root.world().get<Scenes>().create(document, list._root);
            made.setName(std::to_string(index + 1));
            bind(list._parts.emplace_back(made, _window), index);
        }
        std::size_t index = 0;
        for (Form& row : list._parts) row.showIf(index++ < wanted);
    });
}

void Form::button(std::string_view name, Action action) {
    get<Button>(name).clicked.connect(*this, [this, action] { act(action); });
}

void Form::toggle(std::string_view name, Condition isOn, std::function<Outcome(bool)> change) {
    Toggle& toggle = get<Toggle>(name);
    toggle.changed.connect(*this, [this, change](bool on) { act([&] { return change(on); }); });
    onShow([&toggle, isOn] { toggle.setOn(isOn()); });
}

void Form::choice(std::string_view name, Condition isChosen, Action choose) {
    toggle(name, std::move(isChosen), [choose](bool) { return choose(); });
}

void Form::field(std::string_view name, Text text, Edit edit) {
    TextField& field = get<TextField>(name);
    field.changed.connect(*this, [this, edit](const std::string& typed) { act([&] { return edit(typed); }); });
    onShow([&field, text] {
        if (field.world().get<Interface>().focus() != &field) field.setText(text());
    });
}

void Form::number(std::string_view name, std::function<int()> value, Edit edit) {
    field(name, [value] { return std::to_string(value()); }, std::move(edit));
}

void Form::field(std::string_view name, std::string& stored) {
    auto store = [&stored, caption = std::string(name)](std::string_view typed) {
        return caption + ": " + (stored = typed);
    };
    field(name, [&stored] { return stored; }, store);
}

void Form::number(std::string_view name, int& stored, int least, int most) {
    auto store = [=, &stored, caption = std::string(name)](std::string_view typed) {
        stored = least == 0 ? parseInt(typed, most) : parseCount(typed, least, most);
        return caption + ": " + std::to_string(stored);
    };
    number(name, [&stored] { return stored; }, store);
}

void Form::label(std::string_view name, Text text) {
    onShow([&label = get<Label>(name), text] { label.text = text(); });
}

void Form::icon(std::string_view name, std::function<CellLook()> look) {
    onShow([&view = get<CellView>(name), look] { view.show(look()); });
}

Object& Form::object(std::string_view name) const {
    if (Object* found = name.empty() ? &_root : findBelow(_root, name)) return *found;
    fail(name);
}

void Form::fail(std::string_view name) const {
    throw std::logic_error(_root.path() + " has no such control: " + std::string(name));
}

}  // namespace tools
