#include "platform/ui/Label.h"

#include "platform/render/Graphics.h"
#include "platform/scene/Fields.h"
#include "platform/scene/World.h"
#include "platform/ui/Localization.h"

namespace platform {

BOOST_DESCRIBE_ENUM(Rise, Top, Middle, Bottom)
BOOST_DESCRIBE_STRUCT(Label, (Element), (text, key, style, rise, wraps, smallest, fits))
const Type& typeOf(const Rise*) { return enumeration<Rise>("Rise"); }
const Type& typeOf(const Label*) { return record<Label>("Label"); }

void Label::created() {
    Element::created();
    translate();
    if (auto* texts = world().root().get<Localization>()) texts->changed.connect(*this, [this] { translate(); });
}

// A key without a text leaves what stands there.
void Label::translate() {
    _key = key;
    auto* texts = world().root().get<Localization>();
    if (key.empty() || !texts) return;
    const std::string& translated = texts->text(key);
    if (!translated.empty()) text = translated;
}

TextLayout& Label::layout() {
    Fonts& fonts = world().get<Graphics>().fonts();
    Vec2 size = this->size();
    if (smallest > 0)
        _layout.fit(fonts, text, style, size, smallest, wraps);
    else
        _layout.set(fonts, text, style, wraps ? size.x : 0);
    return _layout;
}

void Label::fit() {
    if (key != _key) translate();
    if (!fits) return;
    Vec2 size = layout().size();
    setSize({wraps ? this->size().x : size.x, size.y});
}

Rect Label::textArea() {
    Rect area = rect();
    Vec2 size = layout().size(), free = area.size() - size;
    // Lines that are broken fill the width by themselves.
    bool isRight = style.align == Align::Right || (style.align == Align::Left && layout().isRightToLeft());
    float left = wraps && area.width > 0 ? 0 : style.align == Align::Centre ? free.x / 2 : isRight ? free.x : 0;
    float up = rise == Rise::Top ? free.y : rise == Rise::Bottom ? 0 : free.y / 2;
    return {area.x + left, area.y + up, size.x, size.y};
}

Vec2 Label::corner() {
    Rect area = textArea();
    return {area.x, area.top()};
}

Rect Label::cursorArea(std::size_t place) {
    Vec2 from = corner();
    Rect area = layout().cursor(place);
    return {from.x + area.x, from.y + area.y, area.width, area.height};
}

std::size_t Label::placeAt(Vec2 point) { return layout().placeAt(point - corner()); }

void Label::draw(Painter& painter) {
    if (marked && marked->begin < marked->end)
        for (Rect area : layout().areas(marked->begin, marked->end))
            painter.rectangle({corner().x + area.x, corner().y + area.y, area.width, area.height},
                              style.colour.faded(0.25f));
    if (!text.empty()) painter.text(layout(), corner(), style);
    if (marked && marked->isLit) painter.rectangle(cursorArea(marked->cursor), style.colour);
}

}  // namespace platform
