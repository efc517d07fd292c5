#include "platform/ui/TextField.h"

#include <algorithm>
#include <cmath>

#include "platform/device/Device.h"
#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/text/Bidi.h"
#include "platform/ui/Interface.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(TextField, (Control), (text, label, placeholder, longest, changed))
const Type& typeOf(const TextField*) { return record<TextField>("TextField"); }

void TextField::setText(const std::string& next) {
    if (hasFocus()) _edit.setText(next);
    if (next == text) return;
    text = next;
    show();
    changed.raise(text);
}

bool TextField::hasFocus() const { return world().get<Interface>().focus() == this; }

// What is shown besides the text itself: the cursor, the selection, or what the field is for.
void TextField::show() {
    bool isEdited = hasFocus();
    const std::string& shown = isEdited ? _edit.text() : text;
    if (placeholder) placeholder->setActive(shown.empty());
    if (!label) return;
    label->style.hasTags = label->wraps = false;
    label->text = shown;
    label->marked.reset();
    float shift = 0;
    if (isEdited) {
        bool isLit = std::fmod(world().time() - _since, 1.0) < 0.55;
        label->marked = Label::Marked{_edit.selectionBegin(), _edit.selectionEnd(), _edit.cursor(), isLit};
        // A long text moves aside until the cursor is in sight, and comes back when it gets shorter.
        Rect cursor = label->cursorArea(_edit.cursor()), all = label->textArea(), own = label->rect();
        shift = std::clamp(label->object().position().x, std::min(own.right() - all.right(), 0.0f),
                           std::max(own.x - all.x, 0.0f));
        shift -= std::max(cursor.right() + shift - own.right(), 0.0f);
        shift += std::max(own.x - cursor.x - shift, 0.0f);
    }
    label->object().setPosition(Vec2{shift, 0});
}

void TextField::update() {
    Control::update();
    show();
}

void TextField::disabled() {
    if (hasFocus()) world().get<Interface>().setFocus(nullptr);
    Control::disabled();
}

// ---------------------------------------------------------------------------------------------------
// Fingers.

std::size_t TextField::placeAt(Vec2 point) const {
    return label ? label->placeAt(label->object().toLocal(object().toWorld(Vec3(point))).flat()) : 0;
}

void TextField::press(Vec2 point) {
    _touchedAt = point;
    if (hasFocus()) _edit.moveTo(placeAt(point), TextEdit::Select::Nothing);
}

void TextField::click(Vec2 point) {
    bool isSecond = world().time() - _lastClick < 0.35;
    _lastClick = world().time();
    if (hasFocus()) {
        if (isSecond) _edit.selectWord(placeAt(point));
    } else {
        world().get<Interface>().setFocus(this);
        _edit.moveTo(placeAt(point), TextEdit::Select::Nothing);
    }
    _since = world().time();
}

// Also before it has the focus, or a list around it would take the finger.
bool TextField::takesDrag(Vec2 way) const { return std::abs(way.x) > std::abs(way.y); }

void TextField::beginDrag(Vec2) {
    if (!hasFocus()) click(_touchedAt);
}

void TextField::drag(Vec2 point, Vec2) {
    _edit.moveTo(placeAt(point), TextEdit::Select::Extend);
    _since = world().time();
}

// ---------------------------------------------------------------------------------------------------
// Typing.

// All of the text is selected, so that it can be written over at once.
void TextField::takeFocus() {
    _since = world().time();
    _edit.longest = std::size_t(std::max(longest, 0));
    _edit.setText(text);
    _edit.selectAll();
    auto& input = world().get<Input>();
    Rect own = element().rect();
    const Camera* camera = world().get<Graphics>().cameraOf(object());
    Vec2 low = camera->toScreen(object().toWorld({own.x, own.y}));
    Vec2 high = camera->toScreen(object().toWorld({own.right(), own.top()}));
    input.setTyping(true, {low.x, low.y, high.x - low.x, high.y - low.y});
    _typed = input.typed.connect([this](const std::string& typed) { type(typed); });
    _pressed = input.pressed.connect([this](const KeyPress& press) { type(press); });
}

void TextField::loseFocus() {
    _typed.end();
    _pressed.end();
    world().get<Input>().setTyping(false);
    setText(_edit.text());
    show();
}

// To another field of the same screen, in the order of the tree.
void TextField::passOn(int fields) {
    const Canvas* screen = object().findAbove<Canvas>();
    if (!screen) return;
    std::vector<TextField*> all = screen->object().findAll<TextField>();
    std::erase_if(all, [](const TextField* field) { return !field->isInteractable; });
    if (all.empty()) return;
    auto next = std::ranges::find(all, this) - all.begin() + fields + std::ssize(all);
    world().get<Interface>().setFocus(all[std::size_t(next) % all.size()]);
}

void TextField::type(const std::string& typed) {
    _edit.insert(typed);
    _since = world().time();
}

void TextField::type(const KeyPress& press) {
    using Select = TextEdit::Select;
    Select select = press.withShift ? Select::Extend : Select::Nothing;
    _since = world().time();
    int right = Bidi(_edit.text()).rightToLeft() ? -1 : 1;
    switch (press.key) {
        case Key::Left: return _edit.step(-right, press.withControl, select);
        case Key::Right: return _edit.step(right, press.withControl, select);
        case Key::Home: return _edit.moveTo(0, select);
        case Key::End: return _edit.moveTo(_edit.text().size(), select);
        case Key::Backspace: return void(_edit.erase(-1, press.withControl));
        case Key::Delete: return void(_edit.erase(1, press.withControl));
        case Key::Tab: return passOn(press.withShift ? -1 : 1);
        case Key::Enter: return world().get<Interface>().setFocus(nullptr);
        case Key::Escape:
            _edit.setText(text);  // as it was
            return world().get<Interface>().setFocus(nullptr);
        default: break;
    }
    if (!press.withControl) return;
    if (press.key == Key('a')) _edit.selectAll();
    if (press.key == Key('c') || press.key == Key('x')) {
        if (!_edit.selected().empty()) setClipboard(std::string(_edit.selected()));
        if (press.key == Key('x')) _edit.insert("");
    }
    if (press.key == Key('v')) _edit.insert(clipboard());
}

}  // namespace platform
