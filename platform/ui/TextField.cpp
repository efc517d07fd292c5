#include "platform/ui/TextField.h"

#include <cmath>

#include "platform/device/Device.h"
#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Interface.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(TextField, (Control), (text, label, placeholder, longest, hasLines, changed))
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
    if (placeholder) placeholder->setActive(shown.empty() && !isEdited);
    if (!label) return;
    label->style.hasTags = false;
    label->wraps = hasLines;
    label->text = shown;
    label->marked.reset();
    Vec2 shift;
    if (isEdited) {
        bool isLit = std::fmod(world().time() - _since, 1.0) < 0.55;
        label->marked = Label::Marked{_edit.selectionBegin(), _edit.selectionEnd(), _edit.cursor(), isLit};
        // A long text moves aside until the cursor is in sight.
        Rect cursor = label->cursorArea(_edit.cursor()), own = label->rect();
        shift = label->object().position().flat();
        if (!hasLines) shift.x -= std::max(cursor.right() + shift.x - own.right(), 0.0f);
        if (!hasLines) shift.x += std::max(own.x - cursor.x - shift.x, 0.0f);
    }
    label->object().setPosition(shift);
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
    if (hasFocus()) _edit.moveTo(placeAt(point), TextEdit::Select::Nothing);
}

void TextField::click(Vec2 point) {
    bool isSecond = world().time() - _lastClick < 0.35;
    _lastClick = world().time();
    _since = world().time();
    if (hasFocus()) {
        if (isSecond) _edit.selectWord(placeAt(point));
        return show();
    }
    world().get<Interface>().setFocus(this);
    _edit.hasLines = hasLines;
    _edit.longest = std::size_t(std::max(longest, 0));
    _edit.setText(text);
    _edit.moveTo(placeAt(point), TextEdit::Select::Nothing);
    auto& input = world().get<Input>();
    Rect own = element().rect();
    const Camera* camera = world().get<Graphics>().cameraOf(object());
    Vec2 low = camera->toScreen(object().toWorld({own.x, own.y}));
    Vec2 high = camera->toScreen(object().toWorld({own.right(), own.top()}));
    input.setTyping(true, {low.x, low.y, high.x - low.x, high.y - low.y});
    _typed = input.typed.connect([this](const std::string& typed) { type(typed); });
    _pressed = input.pressed.connect([this](const KeyPress& press) { type(press); });
    show();
}

bool TextField::takesDrag(Vec2 way) const { return hasFocus() && std::abs(way.x) > std::abs(way.y); }

void TextField::drag(Vec2 point, Vec2) {
    _edit.moveTo(placeAt(point), TextEdit::Select::Extend);
    _since = world().time();
}

void TextField::loseFocus() {
    _typed.end();
    _pressed.end();
    world().get<Input>().setTyping(false);
    setText(_edit.text());
    show();
}

// ---------------------------------------------------------------------------------------------------
// Keys.

void TextField::type(const std::string& typed) {
    _edit.insert(typed);
    _since = world().time();
}

void TextField::type(const KeyPress& press) {
    using Select = TextEdit::Select;
    Select select = press.withShift ? Select::Extend : Select::Nothing;
    _since = world().time();
    switch (press.key) {
        case Key::Left: return _edit.step(-1, press.withControl, select);
        case Key::Right: return _edit.step(1, press.withControl, select);
        case Key::Home: return _edit.moveTo(0, select);
        case Key::End: return _edit.moveTo(_edit.text().size(), select);
        case Key::Backspace: return void(_edit.erase(-1, press.withControl));
        case Key::Delete: return void(_edit.erase(1, press.withControl));
        case Key::Enter:
            if (hasLines) return void(_edit.insert("\n"));
            return world().get<Interface>().setFocus(nullptr);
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
